using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Shows dialogs by name, one above the other; only the top one can be closed. Those that are not seen wait in a panel of
/// templates, and whatever is not there yet is loaded. The global manager is reached by the static methods; pages may
/// have their own.
/// </summary>
[Order(-200)]
public class TavoModalDialogManager : Component
{
    public const string MESSAGEBOX_OK = "MessageBoxOK", MESSAGEBOX_YES_NO = "MessageBoxYesNo", MESSAGEBOX_MESSAGE_GO_NAME = "Message";

    /// <summary>The folders of the templates, among what the game ships with and in the bundles.</summary>
    public string msgBoxResPath = "GUI/MessageBox", msgBoxABPath = "GUI/MessageBox";
    public SceneObject panelMDShown, panelPrefab;
    public bool global = true;

    /// <summary>What is open; the last one is the top.</summary>
    [NotAuthored] public LinkedList<TavoModalDialog> callStack = new();

    public static TavoModalDialogManager instance { get; private set; }

    TavoModalDialog top => callStack.Last?.Value;

    protected override void Created()
    {
        if (global) instance = this;
        Object.LocalPosition = default;
        foreach (var template in panelPrefab.Children) template.IsOn = false;
    }

    // ---- showing ----

    /// <summary>Opens it above everything else; null after a logged error.</summary>
    public TavoModalDialog Show(string msgBoxName)
    {
        var window = panelPrefab.Find(msgBoxName);
        if (window != null) window.SetParent(panelMDShown, keepPlace: false);
        else window = Load(msgBoxName, panelMDShown);
        if (window == null) return null;
        window.LocalPosition = default;
        window.MakeLast();

        var dialog = window.GetOrAdd<TavoModalDialog>();
        dialog.Reset(this);
        _Enter(dialog);
        dialog.Appear();
        callStack.AddLast(dialog);
        return dialog;
    }

    /// <summary>The object of a dialog that is not open, to prepare it.</summary>
    public SceneObject Get(string msgBoxName, bool inShown)
    {
        if (inShown) return null;
        var waiting = panelPrefab.Find(msgBoxName);
        if (waiting != null) return waiting;
        var window = Load(msgBoxName, panelPrefab);
        if (window != null) window.IsOn = false;
        return window;
    }

    SceneObject Load(string msgBoxName, SceneObject parent)
    {
        var template = TavoResourceManager.instance.LoadAsset<Template>(msgBoxABPath, msgBoxName) ??
            Resources.Load<Template>($"{msgBoxResPath}/{msgBoxName}");
        if (template == null)
        {
            TavoLog.Error("Load MessageBox fail: " + msgBoxName);
            return null;
        }
        var window = template.Copy(parent);
        window.Name = msgBoxName;
        if (window.Get<TavoModalDialogPopup>() == null) UiRect.Of(window).Stretch();
        window.LocalPosition = default;
        window.LocalScale = Vector2.One;
        return window;
    }

    /// <summary>Stops the game, as far as the dialog wants.</summary>
    public void _Enter(TavoModalDialog md)
    {
        if (md.changeGamePause) md.pauseSetting = TavoPauseManager.Set(md.gamePause);
        if (md.changeTimeScale) md.timeScaleSetting = TavoTimeScaleManager.Set(md.timeScale);
    }

    public void _Leave(TavoModalDialog md) => md.LetGameRun();

    // ---- closing ----

    void CloseTop(ModalDialogExitCode result)
    {
        if (callStack.Count == 0) return;
        var dialog = top;
        callStack.RemoveLast();
        dialog.exitCode = result;
        dialog.Disappear();
        // The delayed end is tagged with the dialog's object, since a dialog kills its own tweens when it hides.
        if (dialog.hideAnimDelay > 0) Tween.After(dialog.hideAnimDelay, () => Leave(dialog)).OnRealTime().Tag(dialog.Object);
        else Leave(dialog);
    }

    void Leave(TavoModalDialog dialog)
    {
        dialog.Object.SetParent(panelPrefab, keepPlace: false);
        _Leave(dialog);
        dialog.TellEnd();
    }

    public void Exit(ModalDialogExitCode result) => CloseTop(result);

    // Closes the top dialog if it is the one that is meant. Without a result it ends with its own default.
    bool CloseTopIf(Predicate<TavoModalDialog> isMeant, ModalDialogExitCode? result)
    {
        if (callStack.Count == 0 || !isMeant(top)) return false;
        CloseTop(result ?? top.defaultExitCode);
        return true;
    }

    public bool Exit(TavoModalDialog md, ModalDialogExitCode result) => CloseTopIf(d => d == md, result);
    public bool Exit(TavoModalDialog md) => CloseTopIf(d => d == md, null);
    public bool Exit(string MDName, ModalDialogExitCode result) => CloseTopIf(d => d.Name == MDName, result);
    public bool Exit(string MDName) => CloseTopIf(d => d.Name == MDName, null);
    public bool Exit(object id, ModalDialogExitCode result) => CloseTopIf(d => id != null && ReferenceEquals(d.id, id), result);
    public bool Exit(object id) => CloseTopIf(d => id != null && ReferenceEquals(d.id, id), null);

    // Closes the topmost dialog that is meant with this result, and each dialog above it with its own default.
    bool CloseDownTo(Predicate<TavoModalDialog> isMeant, ModalDialogExitCode? result)
    {
        if (!callStack.LastOrDefault(d => isMeant(d)).Lives(out var meant)) return false;
        while (top != meant && callStack.Contains(meant)) CloseTop(top.defaultExitCode);
        return CloseTopIf(d => d == meant, result);
    }

    public bool ExitIncludeAbove(TavoModalDialog md, ModalDialogExitCode result) => CloseDownTo(d => d == md, result);
    public bool ExitIncludeAbove(TavoModalDialog md) => CloseDownTo(d => d == md, null);
    public bool ExitIncludeAbove(string MDName, ModalDialogExitCode result) => CloseDownTo(d => d.Name == MDName, result);
    public bool ExitIncludeAbove(string MDName) => CloseDownTo(d => d.Name == MDName, null);
    public bool ExitIncludeAbove(object id, ModalDialogExitCode result) => CloseDownTo(d => IsAbout(d, id), result);
    public bool ExitIncludeAbove(object id) => CloseDownTo(d => IsAbout(d, id), null);

    static bool IsAbout(TavoModalDialog dialog, object id) => dialog.id != null && dialog.id.Equals(id);

    /// <summary>Closes a popup and those that it was opened from.</summary>
    public bool ExitPopup(TavoModalDialog md, ModalDialogExitCode result)
    {
        if (!Exit(md, result)) return false;
        ExitAllPopup();
        return true;
    }

    public void ExitAllPopup()
    {
        while (top is TavoModalDialogPopup popup) CloseTop(popup.defaultExitCode);
    }

    /// <summary>Closes everything at once. Callers are told only if that is wanted.</summary>
    public void ExitAll(bool enableCallback) => ExitAll(null, enableCallback);
    public void ExitAll(ModalDialogExitCode result, bool enableCallback) => ExitAll((ModalDialogExitCode?)result, enableCallback);

    void ExitAll(ModalDialogExitCode? result, bool enableCallback, TavoModalDialog downTo = null)
    {
        while (callStack.Count > 0 && top != downTo)
        {
            var dialog = top;
            callStack.RemoveLast();
            dialog.exitCode = result ?? dialog.defaultExitCode;
            dialog.Object.SetParent(panelPrefab, keepPlace: false);
            dialog.Disappear();
            _Leave(dialog);
            if (enableCallback) dialog.TellEnd();
        }
    }

    // ---- asking ----

    public bool IsInShown(string name) => callStack.Any(d => d.Name == name);
    public bool IsTop(TavoModalDialog md) => callStack.Count > 0 && top == md;
    public bool IsTop(string name) => callStack.Count > 0 && top.Name == name;
    public bool IsTop(object id) => callStack.Count > 0 && IsAbout(top, id);

    // ---- the global one ----

    /// <summary>Some dialog is open.</summary>
    public static bool inModel => instance != null && instance.callStack.Count > 0;

    public static TavoModalDialog ShowWindow(string msgBoxName) => instance != null ? instance.Show(msgBoxName) : null;

    public static SceneObject ShowOld(string msgBoxName, Dictionary<ModalDialogExitCode, ModalDialogExitCallback> callbacks)
    {
        var dialog = ShowWindow(msgBoxName);
        if (dialog == null) return null;
        dialog.callDict = callbacks;
        return dialog.Object;
    }

    /// <summary>A notice with one button.</summary>
    public static TavoMessageBox ShowWindow_MessageBoxOK() => ShowMessageBox(MESSAGEBOX_OK);

    /// <summary>A question.</summary>
    public static TavoMessageBox ShowWindow_MessageBoxYesNo() => ShowMessageBox(MESSAGEBOX_YES_NO);

    static TavoMessageBox ShowMessageBox(string name)
    {
        var dialog = ShowWindow(name);
        return dialog != null ? dialog.Get<TavoMessageBox>().Init() : null;
    }

    public static void ExitWindow(ModalDialogExitCode result)
    {
        if (instance != null) instance.Exit(result);
    }

    public static bool ExitWindow(TavoModalDialog md, ModalDialogExitCode result) => instance != null && instance.Exit(md, result);
    public static bool ExitWindow(object id, ModalDialogExitCode result) => instance != null && instance.Exit(id, result);
    public static bool ExitWindow(string name, ModalDialogExitCode result) => instance != null && instance.Exit(name, result);

    public static bool ExitWindowIncludeAbove(TavoModalDialog md, ModalDialogExitCode result) =>
        instance != null && instance.ExitIncludeAbove(md, result);
    public static bool ExitWindowIncludeAbove(object id, ModalDialogExitCode result) => instance != null && instance.ExitIncludeAbove(id, result);
    public static bool ExitWindowIncludeAbove(string name, ModalDialogExitCode result) => instance != null && instance.ExitIncludeAbove(name, result);

    public static void ExitAllWindow()
    {
        if (instance != null) instance.ExitAll(false);
    }

    public static void ExitAllWindow(ModalDialogExitCode result)
    {
        if (instance != null) instance.ExitAll(result, false);
    }

    /// <summary>Closes what lies above the topmost dialog about this, or all when there is none. Nobody is told.</summary>
    public static void ExitAllWindowAbove(object id)
    {
        if (instance != null) instance.ExitAll(null, false, instance.callStack.LastOrDefault(dialog => IsAbout(dialog, id)));
    }

    public static bool IsWindowInShown(string name) => instance != null && instance.IsInShown(name);
}

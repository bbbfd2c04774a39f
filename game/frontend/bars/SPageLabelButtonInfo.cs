using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A button that a page wants in the guide bar. Its name also finds its icon (GUI/PageGuideLabelIcon) and its caption
/// (UI/PageGuideLabel).
/// </summary>
/// <param name="onShow">Called whenever the guide bar has put it up, to change the caption.</param>
public readonly record struct SPageLabelButtonInfo(string name, Action<Button> onClick, Func<ToDoTipsType> onCheckToDo = null,
    KzAudio audio = KzAudio.UIMenuSwitch, Action<LobbyPageGuideDirectButton> onShow = null)
{
    /// <summary>Closes the dialog that lies over the page.</summary>
    public static SPageLabelButtonInfo Close(KzAudio audio = KzAudio.UIMenuSwitch) =>
        new("Close", _ => KzLobbyMain.pageMDManager.Exit(ModalDialogExitCode.Close), audio: audio);

    /// <summary>Leads to the page of that name.</summary>
    public static SPageLabelButtonInfo ToPage(string page) => new(page, _ => LobbyPageManager.instance.Show(page));
}

/// <summary>One of the toggles with which a page changes between its panels.</summary>
/// <param name="onValueChanged">Told whether it is on, and whether that comes from a tap.</param>
public class LobbyPageGuideToggleButtonInfo(string name, Action<bool, bool> onValueChanged, Func<ToDoTipsType> onCheckToDo = null, bool value = false)
{
    public readonly string name = name;
    public readonly Action<bool, bool> onValueChanged = onValueChanged;
    public readonly Func<ToDoTipsType> onCheckToDo = onCheckToDo;

    /// <summary>Whether this toggle is the one that is on when the bar shows the toggles.</summary>
    public bool value = value;

    public static void SetValue(List<LobbyPageGuideToggleButtonInfo> infos, string name, int defaultIndex)
    {
        if (infos is not { Count: > 0 }) return;
        var chosen = infos.Find(info => info.name == name) ?? infos.ElementAtOrDefault(defaultIndex) ?? infos[0];
        foreach (var info in infos) info.value = info == chosen;
    }
}

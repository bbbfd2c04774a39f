using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Leads players through the game's screens: lights what they are to use, points at it, explains, and waits until they have
/// done it. What it says stands in a table of lessons; <c>TavoUIGuide.Show("Shop", null)</c> starts one. Lessons that
/// come meanwhile wait their turn.
/// </summary>
[Order(-200)]
[Needs(typeof(CanvasGroup))]
public class TavoUIGuide : Component, ILanguageChanged
{
    const float textFadeTime = 0.2f;

    public SceneObject mainPanel, inputBlock, nodeFunction, nodePointer;

    /// <summary>The masks that lie over the screen: one with lit areas, one unseen, one dark.</summary>
    public TavoUIGuideFocusMask focusMask;
    public TavoUIGuideMask maskNoBG, maskBG;

    public Text textMain;
    public CanvasGroup canvasGroupTextMain;

    /// <summary>They have a child "Mask" that darkens the screen.</summary>
    public SceneObject touchContinueTips, inputWaitTips;
    public TavoTextLocalize inputWaitTipsText;

    /// <summary>The screen for which fixed areas are given.</summary>
    public Vector2 referenceResolution = Screen.Area.Size;
    public int localizeFile = TavoLocalization.UI;
    public string localizeType = "UIGuide";

    /// <summary>Popups and tips may be closed by a touch while the present step runs.</summary>
    [NotAuthored] public bool enablePopupWindowTouchToClose;

    readonly TavoQueueExecutor<Task> queue = new(unscaledTime: true);
    string shownText = "";
    float textMainOrignPosY;

    public static TavoUIGuide instance { get; protected set; }

    /// <summary>Whether the player is being guided right now.</summary>
    public static bool isGuiding => instance != null && instance.isShown;

    public TavoUIGuideItemExcutor itemExcutor { get; private set; }
    public bool mainTextShown => shownText != "";
    public bool isShown => Object.IsActive;

    internal static Vector2 Reference => instance != null && instance.referenceResolution.X > 0 ? instance.referenceResolution : Screen.Area.Size;

    /// <summary>False while a lesson wants popups and tips to stay.</summary>
    internal static bool LetsPopupsClose => !isGuiding || instance.enablePopupWindowTouchToClose;

    // A step, or what follows a lesson.
    readonly record struct Task(TavoUIGuideInfoItem Item, Action OnComplete);

    protected override void Created()
    {
        instance = this;
        itemExcutor = Object.GetOrAdd<TavoUIGuideItemExcutor>();
        textMainOrignPosY = canvasGroupTextMain.Object.LocalPosition.Y;
        canvasGroupTextMain.Alpha = 0;
        mainPanel.IsOn = true;
        foreach (var mask in (ReadOnlySpan<TavoUIGuideMask>)[focusMask, maskNoBG, maskBG]) mask.Object.IsOn = false;
        foreach (var hidden in (IEnumerable<SceneObject>)[touchContinueTips, inputWaitTips, .. nodeFunction.Children, .. nodePointer.Children])
            hidden.IsOn = false;
        Object.IsOn = false;
    }

    // ---- for everybody ----

    public static void Init() => TavoUIGuideInfo.InitFromResource("Data/Info/UIGuide");

    /// <param name="onComplete">Called when the whole lesson is over; not when it is closed.</param>
    public static void Show(string stageName, Action onComplete)
    {
        if (instance != null) instance.Show_(stageName, onComplete);
    }

    public static void Close()
    {
        if (instance != null) instance.Close_();
    }

    /// <summary>Hides the guide without ending its lesson, or shows it again.</summary>
    public static void Hide(bool yes)
    {
        if (instance == null) return;
        var group = instance.Get<CanvasGroup>();
        group.Alpha = yes ? 0 : 1;
        group.CatchesHits = !yes;
    }

    public static bool InWorking() => instance != null && instance.itemExcutor != null && instance.itemExcutor.inWorking;

    // ---- lessons ----

    public virtual void Show_(string stageName, Action onComplete)
    {
        if (TavoUIGuideInfo.GetStage(stageName) is not { } stage) return;
        TavoLog.MInfo2("TavoUIGuide", "Show_:" + stageName);
        Object.IsOn = true;
        inputBlock.IsOn = !itemExcutor.inWorking;
        foreach (var item in stage.items) queue.Enqueue(new Task(item, null));
        if (onComplete != null) queue.Enqueue(new Task(null, onComplete));
    }

    /// <summary>Ends what runs and forgets what waits.</summary>
    public virtual void Close_()
    {
        TavoLog.MInfo2("TavoUIGuide", "Close_");
        queue.Clear();
        if (itemExcutor != null) itemExcutor.End();
    }

    protected override void Frame()
    {
        queue.Update(0, Begin, () => itemExcutor.inWorking);
        if (queue.Count > 0 || itemExcutor.inWorking) return;
        TavoLog.MInfo2("TavoUIGuide", "Frame, queue=0");
        Object.IsOn = false;
        inputBlock.IsOn = true;
    }

    void Begin(Task task)
    {
        if (task.Item != null) itemExcutor.Excute(task.Item);
        else task.OnComplete();
    }

    // ---- texts ----

    /// <param name="key">Of the guide's own texts, or "Category.Key".</param>
    public string GetLangText(string key) => string.IsNullOrEmpty(key) ? "" : key.Split('.') switch
    {
        [var only] => TavoLocalization.Get(localizeFile, localizeType, only),
        [var type, var name, ..] => TavoLocalization.Get(localizeFile, type, name),
        _ => "",
    };

    public void ShowText(string textKey, TavoUIGuideInfoMask.TextPosition position, float postionYAdjust)
    {
        shownText = textKey;
        textMain.Content = GetLangText(textKey);
        var panel = canvasGroupTextMain.Object;
        panel.LocalPosition = panel.LocalPosition with
        {
            Y = postionYAdjust + position switch
            {
                TavoUIGuideInfoMask.TextPosition.Lower => textMainOrignPosY,
                TavoUIGuideInfoMask.TextPosition.Upper => -textMainOrignPosY,
                _ => 0,
            },
        };
        panel.IsOn = true;
        canvasGroupTextMain.Alpha = 0;
        canvasGroupTextMain.FadeTo(1, textFadeTime).OnRealTime().Tag(canvasGroupTextMain);
    }

    public void HideText()
    {
        shownText = textMain.Content = "";
        canvasGroupTextMain.Object.IsOn = false;
    }

    public void LanguageChanged()
    {
        if (mainTextShown) textMain.Content = GetLangText(shownText);
    }

    public Vector2 WorldToCanvasPos(Vector3 world) => Object.Rect.FromScreen(new Vector2(world.X, world.Y));
}

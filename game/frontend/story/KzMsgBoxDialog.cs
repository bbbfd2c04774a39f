using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The place of one of the two speakers, with what is said there.</summary>
public class KzDialogSide : Component
{
    public Text textContent, textName;
    public Image imageAvatar;
    public SceneObject textContinue, search;
}

/// <summary>Plays a conversation of the story. A touch finishes the line, the next one goes on.</summary>
public class KzMsgBoxDialog : Component, IPointerDown
{
    public const string windowName = "MessageBoxKzDialog";
    const float fadeTime = 0.5f;

    public KzDialogSide left, right;
    public Image background;
    public SceneObject lightning, dialogWindow, textOnHide;
    public Button buttonSkip;
    public AudioSource audioSource;

    KzDialogStage stage;
    SceneObject uiShowPanel, curUIShow;
    KzDialogSide side;
    TypedText typed;
    int m_CurIdx;
    float _nextAddTimer;
    bool _setState;

    internal static float charDuration => TypedText.isLatin ? 0.03f : 0.06f;

    KzDialogItem line => stage.dialogItems[m_CurIdx];

    /// <summary>Plays what is to be said at this moment, unless it has been heard or somebody is talking. Null when nothing is played.</summary>
    public static TavoModalDialog Play(KzDialogCondition condition, int param = -1, SceneObject uiShowPanel = null)
    {
        if (KzDialog.Find(condition, param) is not { } stage || TavoModalDialogManager.IsWindowInShown(windowName)) return null;
        var window = TavoModalDialogManager.ShowWindow(windowName);
        window.Get<KzMsgBoxDialog>().Init(stage, uiShowPanel, true);
        return window;
    }

    protected override void Created() => buttonSkip.Click += OnClickSkip;

    /// <param name="uiShowPanel">Holds what the lines point at.</param>
    /// <param name="setState">False for a replay, which is not noted as heard.</param>
    public void Init(KzDialogStage stage, SceneObject uiShowPanel, bool setState)
    {
        this.stage = stage;
        this.uiShowPanel = uiShowPanel;
        _setState = setState;
        background.Alpha = 0;
        background.FadeTo(0.5f, fadeTime).OnRealTime();
        audioSource.Mute = !SystemOptionHelper.soundEnable;
        side = null;
        GoTo(0);
    }

    public void OnPointerDown(PointerEvent data)
    {
        if (stage == null) return;
        if (line.hide) Close();
        else if (typed.IsComplete) GoTo(m_CurIdx + 1);
        else
        {
            typed.TypeAll();
            ShowTyped();
        }
    }

    public void OnClickSkip()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (stage != null) Close();
    }

    void GoTo(int index)
    {
        m_CurIdx = stage.dialogItems.FindIndex(index, MayBeSaid);
        if (m_CurIdx < 0) Close();
        else ShowLine();
    }

    bool MayBeSaid(KzDialogItem item) =>
        !PointedAt(item).Lives(out var shown) || !shown.Get<DialogShowContiditon>().Lives(out var condition) || condition.IsShow();

    SceneObject PointedAt(KzDialogItem item) => item.uiShow == "" || uiShowPanel == null ? null : uiShowPanel.Find(item.uiShow);

    void Point(SceneObject pointer)
    {
        if (curUIShow != null) curUIShow.IsOn = false;
        curUIShow = pointer;
        if (pointer != null) pointer.IsOn = true;
    }

    void ShowLine()
    {
        Point(PointedAt(line));
        textOnHide.IsOn = line.hide;
        dialogWindow.IsOn = !line.hide;
        if (line.hide) return;

        TurnTo(line.lr ? left : right);
        left.search.IsOn = line.isSearchL;
        right.search.IsOn = line.isSearchR;
        lightning.IsOn = line.bgEffect == BgEffect.Lightning;
        if (line.bgEffect == BgEffect.MoveShock) Shake();
        side.imageAvatar.Sprite = KzUIUtils.LoadSprite("GUI/Avatar", line.avatar) ?? KzUIUtils.LoadSprite("GUI/Avatar", "Null");
        side.textName.Content = line.name;
        typed = new TypedText(line.content);
        _nextAddTimer = 0;
        ShowTyped();
    }

    // Whoever goes on talking stays in sight.
    void TurnTo(KzDialogSide speaker)
    {
        if (speaker == side) return;
        side = speaker;
        (left.Object.IsOn, right.Object.IsOn) = (side == left, side == right);
        var bubble = side.Get<CanvasGroup>();
        Tween.Kill(bubble);
        bubble.Alpha = 0;
        bubble.FadeTo(1, fadeTime).OnRealTime();
    }

    void Shake()
    {
        var shaken = background.Object;
        Tween.Kill(shaken);
        shaken.LocalPosition = default;
        shaken.MoveLocalY(20, 0.2f).Loop(LoopKind.Restart, 10).OnRealTime().OnDone(() => shaken.LocalPosition = default);
    }

    protected override void Frame()
    {
        if (stage == null || line.hide || typed.IsComplete) return;
        if (!audioSource.IsPlaying) audioSource.Play();
        if ((_nextAddTimer += Clock.RealDelta) <= charDuration) return;
        for (; _nextAddTimer > charDuration; _nextAddTimer -= charDuration) typed.Typed++;
        ShowTyped();
    }

    void ShowTyped()
    {
        side.textContent.Content = typed.ToString();
        side.textContinue.IsOn = typed.IsComplete;
        if (typed.IsComplete) audioSource.Stop();
    }

    void Close()
    {
        var isNews = _setState && stage.oneTimeOnly && !KzWorldData.userState.dialog.Contains(stage.name);
        if (isNews && Deals.canSend) DataAPI.UserState_DialogAdd(stage.name);    // otherwise it is told once more
        stage = null;
        Get<TavoModalDialog>().Exit(ModalDialogExitCode.Ok);
    }

    protected override void Disabled() => Point(null);
}

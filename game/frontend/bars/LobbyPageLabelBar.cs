using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A row of buttons that scripts may put up through the page manager. They rise one after another, or fade in together.</summary>
public class LobbyPageLabelBar : Component
{
    bool start;

    public List<LobbyPageLabelButton> buttons { get; private set; }

    protected override void Created() => buttons = Object.AllBelow<LobbyPageLabelButton>(inactiveToo: true);
    protected override void Start() => start = true;

    public void Show(List<SPageLabelButtonInfo> infos, float totalTime, float delay)
    {
        var time = Math.Clamp(totalTime / buttons.Count, 0.1f, 0.2f);
        for (var i = 0; i < infos.Count; i++)
        {
            if (buttons[i].fadeOrMove) buttons[i].Show(infos[i], time / 2, delay);
            else buttons[i].Show(infos[i], time, delay + (infos.Count - 1 - i) * (time + 0.075f));
        }
    }

    public void Hide(float totalTime, float delay)
    {
        if (!start) return;
        var time = Math.Clamp(totalTime / buttons.Count, 0.05f, 0.15f);
        for (var i = 0; i < buttons.Count; i++)
        {
            if (buttons[i].fadeOrMove) buttons[i].Hide(time / 2, delay);
            else buttons[i].Hide(time, delay + (buttons.Count - 1 - i) * time);
        }
    }
}

[Needs(typeof(Button), typeof(CanvasGroup))]
public class LobbyPageLabelButton : Component
{
    const string idleName = "LabelButton";

    public Text textTitle;
    public Image imageIcon;
    public ToDoTipsPoint todoTipsPoint;

    /// <summary>How a button comes: true fades it in at its place, false lets it rise from below.</summary>
    public bool fadeOrMove;

    Action<Button> onClick;

    protected override void Created()
    {
        Get<Button>().Click += OnClick;
        Object.Name = idleName;
        if (fadeOrMove) (Get<CanvasGroup>().Alpha, Get<CanvasGroup>().CatchesHits) = (0, false);
        else Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { Y = -Object.Rect.Height };
    }

    public void Show(SPageLabelButtonInfo info, float time, float delay)
    {
        Object.Name = info.name;
        imageIcon.Sprite = Resources.Load<Sprite>("GUI/PageSubLabelIcon/" + info.name);
        textTitle.Content = TavoLocalization.GetUI("PageSubLabel", info.name);
        onClick = info.onClick;
        todoTipsPoint.Show(info.onCheckToDo);
        Change(isShown: true, time, delay);
    }

    public void Hide(float time, float delay)
    {
        Object.Name = idleName;
        onClick = null;
        Change(isShown: false, time, delay);
    }

    void Change(bool isShown, float time, float delay)
    {
        Tween.Kill(this);
        if (fadeOrMove) Get<CanvasGroup>().CatchesHits = isShown;
        var change = fadeOrMove ? Get<CanvasGroup>().FadeTo(isShown ? 1 : 0, time) : Object.Rect.MoveY(isShown ? 0 : -Object.Rect.Height, time);
        change.Delay(delay).OnRealTime().Tag(this);
    }

    void OnClick()
    {
        if (GlobalTutorial.TestWindowDisable(Name, Object.Rect)) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        onClick?.Invoke(Get<Button>());
    }
}

/// <summary>Shows and hides the panel of all label bars. It begins hidden; a negative time is the usual one.</summary>
public class LobbyPageLabelBarAnim : Component
{
    public static LobbyPageLabelBarAnim instance;

    public SceneObject panelLabelBars;
    public bool fadeOrMove;

    float orignY;

    protected override void Created()
    {
        instance = this;
        orignY = panelLabelBars.Rect.AnchoredPosition.Y;
        Hide(0, 0);
    }

    public void Show(float time, float delay) => Change(1, orignY, time, delay);
    public void Hide(float time, float delay) => Change(0, orignY - panelLabelBars.Rect.Height, time, delay);

    void Change(float alpha, float y, float time, float delay)
    {
        if (time < 0) time = 0.25f;
        Tween.Kill(this);
        var change = fadeOrMove ? panelLabelBars.GetOrAdd<CanvasGroup>().FadeTo(alpha, time) : panelLabelBars.Rect.MoveY(y, time);
        change.Delay(delay).OnRealTime().Tag(this);
    }
}

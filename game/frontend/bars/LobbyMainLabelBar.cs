using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum LobbyMainLabel { Armory, Base, World, Fleet, Shop }

public static class LobbyMainLabelInfo
{
    public static LobbyMainLabel curMainLabel;

    /// <summary>The first page of each label.</summary>
    public static readonly string[] mainPages = ["Armory", "Base", "World", "FleetView", "Shop"];

    public static string curMainPage => mainPages[(int)curMainLabel];
}

/// <summary>The five buttons at the foot of the lobby. The chosen one comes in last and leaves first.</summary>
public class LobbyMainLabelBar : Component
{
    // How long a button waits before it comes in: by the place of the chosen button, then by its own.
    static readonly float[][] show_delay =
    [
        [0.6f, 0.45f, 0.3f, 0.15f, 0], [0.4f, 0.6f, 0.4f, 0.2f, 0], [0, 0.25f, 0.5f, 0.25f, 0], [0, 0.2f, 0.4f, 0.6f, 0.4f],
        [0, 0.15f, 0.3f, 0.45f, 0.6f],
    ];
    static readonly float[][] hide_delay =
    [
        [0, 0.15f, 0.2f, 0.25f, 0.3f], [0.15f, 0, 0.15f, 0.225f, 0.3f], [0.3f, 0.15f, 0, 0.15f, 0.3f], [0.3f, 0.225f, 0.15f, 0, 0.15f],
        [0.3f, 0.25f, 0.2f, 0.15f, 0],
    ];

    public static LobbyMainLabelBar instance;

    List<LobbyMainLabelButton> buttons;
    bool shown;

    int chosenPlace => buttons.FindIndex(button => button.stateOn);

    protected override void Created()
    {
        instance = this;
        buttons = Object.AllBelow<LobbyMainLabelButton>(inactiveToo: true);
    }

    public void InitState()
    {
        foreach (var button in buttons) button.InitState();
        shown = false;
    }

    public void PageChangeCheck()
    {
        foreach (var button in buttons) button.PageChangeCheck();
    }

    public void Show(float delay = 0)
    {
        if (shown) return;
        shown = true;
        for (var i = 0; i < buttons.Count; i++) buttons[i].Show(0.2f, delay + 0.2f + show_delay[chosenPlace][i]);
    }

    public void Hide()
    {
        if (!shown) return;
        shown = false;
        for (var i = 0; i < buttons.Count; i++) buttons[i].Hide(0.1f, hide_delay[chosenPlace][i]);
    }
}

[Needs(typeof(Button), typeof(ToDoTipsPoint))]
public class LobbyMainLabelButton : Component
{
    const float hidePosY = 130, dimmed = 0.3f;

    public LobbyMainLabel mainLabel;
    public Text textLabel;
    public Image imageIcon;

    /// <summary>The lit frame of the chosen button, and the sparks in it.</summary>
    public CanvasGroup light;
    public SceneObject psEffect;

    float orign;
    bool shown;

    public bool stateOn { get; private set; }

    protected override void Created()
    {
        Get<Button>().Click += OnClick;
        if (mainLabel == LobbyMainLabel.Fleet) Get<ToDoTipsPoint>().Show(Kz2FleetPage.AnythingWaits);
        orign = Object.Rect.AnchoredPosition.Y;
        InitState();
    }

    public void InitState()
    {
        stateOn = mainLabel == LobbyMainLabelInfo.curMainLabel;
        shown = false;
        Tween.Kill(this);
        Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { Y = orign - hidePosY };
        ShowLight(0);
    }

    /// <summary>The label that was left fades; the new one lights up when it has come in again.</summary>
    public void PageChangeCheck()
    {
        var wasOn = stateOn;
        stateOn = mainLabel == LobbyMainLabelInfo.curMainLabel;
        if (wasOn && !stateOn) FadeLight(0, 0.1f);
    }

    public void Show(float time, float delay)
    {
        if (shown) return;
        shown = true;
        Tween.Kill(this);
        if (!stateOn) ShowLight(0);
        Object.Rect.MoveY(orign, time).Delay(delay).OnRealTime().Tag(this).OnDone(() =>
        {
            if (stateOn) FadeLight(1, 0.3f);
        });
    }

    public void Hide(float time, float delay)
    {
        if (!shown) return;
        shown = false;
        Tween.Kill(Object);    // it may still be waiting for its turn to come in
        Object.Rect.MoveY(orign - hidePosY, time).Delay(delay).OnRealTime().Tag(this);
    }

    void FadeLight(float to, float time) => Tween.Number(light.Alpha, to, time, ShowLight).Delay(0.1f).OnRealTime().Tag(this);

    void ShowLight(float share)
    {
        light.Alpha = share;
        psEffect.IsOn = share > 0;
        textLabel.Alpha = imageIcon.Alpha = Maths.Lerp(dimmed, 1, share);
    }

    void OnClick()
    {
        if (GlobalTutorial.TestWindowDisable(Name, Object.Rect)) return;
        if (mainLabel == LobbyMainLabel.Base && !KzUIUtils.CheckLevel(this, ConfigMisc._.BaseModeOpenLevelCondition)) return;
        if (stateOn) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        KzLobbyMain.pageManager.ShowMainLabel(mainLabel);
    }
}

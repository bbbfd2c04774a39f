using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The strip above the main labels: from the left a page's toggles, from the right its buttons. Pages only say what they
/// want; the same few buttons serve them all.
/// </summary>
public class LobbyPageGuideLabelBar : Component
{
    const float lowPos = 35;

    public static LobbyPageGuideLabelBar instance;

    /// <summary>The panel of the strip. Its pivot lies on its lower edge.</summary>
    public SceneObject rtMainPanel;

    List<LobbyPageGuideToggleButton> guideToggles;
    List<LobbyPageGuideDirectButton> guideDirects;
    float startPos;

    protected override void Created()
    {
        instance = this;
        guideToggles = Object.AllBelow<LobbyPageGuideToggleButton>(inactiveToo: true);
        guideDirects = Object.AllBelow<LobbyPageGuideDirectButton>(inactiveToo: true);
        startPos = rtMainPanel.Rect.AnchoredPosition.Y;
    }

    public void ShowToggle(List<LobbyPageGuideToggleButtonInfo> infos, bool hideMainLabel, float time, float delay)
    {
        Place(hideMainLabel);
        for (var i = 0; i < guideToggles.Count; i++)
        {
            if (i < infos?.Count) guideToggles[i].Show(infos[i], time, delay);
            else guideToggles[i].Hide(0, 0);
        }
    }

    public void ShowDirect(List<SPageLabelButtonInfo> infos, bool hideMainLabel, float time, float delay)
    {
        Place(hideMainLabel);
        for (var i = 0; i < guideDirects.Count; i++)
        {
            if (i < infos?.Count) guideDirects[i].Show(infos[i], time, delay);
            else guideDirects[i].Hide(0, 0);
        }
    }

    void Place(bool hideMainLabel) =>
        rtMainPanel.Rect.AnchoredPosition = rtMainPanel.Rect.AnchoredPosition with { Y = hideMainLabel ? lowPos : startPos };

    public void HideAll(float totalTime)
    {
        foreach (var button in guideToggles.Concat<LobbyPageGuideButton>(guideDirects))
            if (button.shown) button.Hide(totalTime, 0);
    }

    public void RefreshCaptions()
    {
        foreach (var button in guideDirects) button.RefreshCaption();
    }

    public void CancelState(LobbyPageGuideToggleButton selected)
    {
        foreach (var toggle in guideToggles)
            if (toggle != selected) toggle.StateCancel();
    }
}

/// <summary>A button of the guide bar. It is named after what it shows, so that lessons can find it.</summary>
[Needs(typeof(Button), typeof(CanvasGroup))]
public abstract class LobbyPageGuideButton : Component
{
    const string idleName = "LabelButton";

    public Text textLabel;
    public Image imageIcon;
    public ToDoTipsPoint todoTipsPoint;

    public bool shown { get; private set; }

    protected abstract void OnTap();

    protected override void Created() => Get<Button>().Click += () =>
    {
        if (shown && !GlobalTutorial.TestWindowDisable(Name, Object.Rect)) OnTap();
    };

    protected void Appear(string name, Func<ToDoTipsType> onCheckToDo, float time, float delay)
    {
        Object.IsOn = shown = true;
        Object.Name = name;
        imageIcon.Sprite = Resources.Load<Sprite>("GUI/PageGuideLabelIcon/" + name);
        textLabel.Content = TavoLocalization.GetUI("PageGuideLabel", name);
        todoTipsPoint.Show(onCheckToDo);
        Get<CanvasGroup>().Alpha = 0;
        Fade(1, time, delay);
    }

    public virtual void Hide(float time, float delay)
    {
        shown = false;
        Object.Name = idleName;
        Tween.Kill(this);
        if (time <= 0) Object.IsOn = false;
        else Fade(0, time, delay).OnDone(() => Object.IsOn = false);
    }

    Tween Fade(float alpha, float time, float delay)
    {
        Tween.Kill(this);
        return Get<CanvasGroup>().FadeTo(alpha, time).Delay(delay).OnRealTime().Tag(this);
    }
}

public class LobbyPageGuideDirectButton : LobbyPageGuideButton
{
    SPageLabelButtonInfo info;

    public void Show(SPageLabelButtonInfo info, float time, float delay)
    {
        this.info = info;
        Appear(info.name, info.onCheckToDo, time, delay);
        RefreshCaption();
    }

    public void RefreshCaption()
    {
        if (shown) info.onShow?.Invoke(this);
    }

    protected override void OnTap()
    {
        if (info.audio != KzAudio.None) KzAudioPlayer.PlayOneShot(info.audio);
        info.onClick?.Invoke(Get<Button>());
    }
}

public class LobbyPageGuideToggleButton : LobbyPageGuideButton
{
    const float lightTime = 0.15f;
    /// <summary>The lit frame of the toggle that is on.</summary>
    public CanvasGroup light;

    LobbyPageGuideToggleButtonInfo info;
    Color orignColorLabel, orignColorIcon;

    public bool stateOn { get; private set; }

    protected override void Created()
    {
        base.Created();
        orignColorLabel = textLabel.Color;
        orignColorIcon = imageIcon.Color;
    }

    public void Show(LobbyPageGuideToggleButtonInfo info, float time, float delay)
    {
        this.info = info;
        Appear(info.name, info.onCheckToDo, time, delay);
        _SetState(info.value, byClick: false);
    }

    public override void Hide(float time, float delay)
    {
        if (stateOn) _SetState(false, byClick: false);
        base.Hide(time, delay);
    }

    public void StateCancel()
    {
        if (shown && stateOn) _SetState(false, byClick: true);
    }

    protected override void OnTap()
    {
        if (stateOn) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIMenuSwitch);
        LobbyPageGuideLabelBar.instance.CancelState(this);
        _SetState(true, byClick: true);
    }

    void _SetState(bool isOn, bool byClick)
    {
        stateOn = isOn;
        if (byClick) info.value = isOn;    // the bar shows the same choice again after a dialog has borrowed it
        Tween.Kill(light);
        Tween.Number(light.Alpha, isOn ? 1 : 0, lightTime, ShowLight).OnRealTime().Tag(light);
        info.onValueChanged?.Invoke(isOn, byClick);
    }

    void ShowLight(float share)
    {
        light.Alpha = share;
        textLabel.Color = Color.Lerp(Palette.Faint, orignColorLabel, share);
        imageIcon.Color = Color.Lerp(Palette.Faint, orignColorIcon, share);
    }
}

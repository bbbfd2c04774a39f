using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How the launch buttons of a lane battle differ from those of a drill.</summary>
/// <param name="FlashesWhenReady">In a drill the lights belong to the lesson.</param>
/// <param name="BreathesWhenLit">The frame of the button in use fades and brightens.</param>
/// <param name="FlagshipSoundsAtDrop">Otherwise when it is taken up.</param>
/// <param name="MarkScale">Of the marks that are dragged for flagship and skill.</param>
public record LaunchStyle(bool FlashesWhenReady, bool ShowsLimits, bool BreathesWhenLit, bool FlagshipSoundsAtDrop, float MarkScale);

/// <summary>The display over a battle in which the player buys ships: the aim, and the buttons from which things are dragged.</summary>
[Order(-200)]
public abstract class LaunchHud : Component
{
    const float slideTime = 0.25f;

    /// <summary>Seconds until the same refusal is written again: by then its notice has gone.</summary>
    const float refusalTime = 3;

    /// <summary>The display of the running battle, once it has been filled.</summary>
    public static LaunchHud current;

    public SceneObject uiBottom;

    /// <summary>The aim, and the plate on which it slides in from the left.</summary>
    public Text textQuestInfo;
    public SceneObject panelQuestInfo;

    public Kz2BattleUnitButton[] buttonUnits;
    public Kz2BattleSkillButton buttonSkill;
    public Kz2BattleCustomUnitButton buttonCustomUnit;
    public Kz2ChannelArea[] channelAreas;

    /// <summary>Hidden when no ship of the roster costs skill points.</summary>
    public SceneObject[] skillPointPanel = [];

    // For lessons: lanes into which nothing can be dropped, and an aim that stays in view.
    public readonly bool[] channelAreasDisable = new bool[Kz2BattleMain.chlCount];
    [NotAuthored] public bool questInfoAutoHideDisable;

    public Kz2PlayerBuilding player0Building { get; private set; }

    string _lastQuestInfo = "";
    float _questXPos;

    /// <summary>The game time at which the aim slides out again.</summary>
    float questLeavesAt;

    public abstract LaunchStyle style { get; }

    /// <summary>Seconds for which the aim stays in view: the first time, and after a change.</summary>
    protected abstract (float First, float Later) questTime { get; }

    string lastRefusal;
    float refusedAt;

    UiRect questPlate => panelQuestInfo.Rect;
    float questHiddenX => _questXPos - questPlate.Width;

    public void Init(Kz2PlayerBuilding building, BaseSkill skill, int faction)
    {
        current = this;
        player0Building = building;
        uiBottom.IsOn = Object.IsOn = true;
        for (var slot = 0; slot < buttonUnits.Length; slot++) buttonUnits[slot].Init(building, slot, faction);
        buttonSkill.Init(building, skill, faction);
        buttonCustomUnit.Init(building, faction);
        for (var lane = 0; lane < channelAreas.Length; lane++)
        {
            channelAreas[lane].channelIdx = lane;
            channelAreas[lane].Hide();
        }

        var hasSkillUnit = buttonUnits.Any(button => button.isSkillUnit);
        foreach (var panel in skillPointPanel) panel.IsOn = hasSkillUnit;
        _questXPos = questPlate.AnchoredPosition.X;
        questPlate.AnchoredPosition = questPlate.AnchoredPosition with { X = questHiddenX };
    }

    public void Hide() => uiBottom.IsOn = Object.IsOn = false;

    public void ShowChannelAreas()
    {
        for (var lane = 0; lane < channelAreas.Length; lane++)
            if (!channelAreasDisable[lane]) channelAreas[lane].Show();
    }

    public void HideChannelAreas()
    {
        for (var lane = 0; lane < channelAreas.Length; lane++)
            if (!channelAreasDisable[lane] && channelAreas[lane] != null) channelAreas[lane].Hide();
    }

    /// <summary>Only one kind of ship is chosen at a time.</summary>
    public void ClearState(Kz2BattleUnitButton exclude)
    {
        foreach (var button in buttonUnits)
            if (button != exclude) button.ClearState();
    }

    /// <summary>Answers a touch that launches nothing. Whoever drums on a button hears it each time, and reads it once.</summary>
    public void Refuse(string reason)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        if (reason == lastRefusal && Clock.RealNow < refusedAt + refusalTime) return;
        lastRefusal = reason;
        refusedAt = Clock.RealNow;
        TavoMsgScrollManager.ShowSceneMsgWithKey(reason);
    }

    /// <summary>Once a frame. Every change brings the aim back for a while, and none cuts its first showing short.</summary>
    protected void ShowQuest(string aim)
    {
        if (aim == _lastQuestInfo || aim == "") return;
        var stay = _lastQuestInfo == "" ? questTime.First : Math.Max(questTime.Later, questLeavesAt - Clock.Now);
        questLeavesAt = Clock.Now + stay;
        textQuestInfo.Content = _lastQuestInfo = aim;
        FitPlateToAim();
        Tween.Kill(panelQuestInfo);
        questPlate.MoveX(_questXPos, slideTime);
        if (!questInfoAutoHideDisable) questPlate.MoveX(questHiddenX, slideTime).Delay(stay);
    }

    // The aim's plate hides no more of the field than its words need.
    void FitPlateToAim()
    {
        var words = textQuestInfo.Object.Rect;
        questPlate.Width += MathF.Ceiling(textQuestInfo.PreferredWidth) - words.Width;
        questPlate.Height += MathF.Ceiling(textQuestInfo.PreferredHeight) - words.Height;
    }
}

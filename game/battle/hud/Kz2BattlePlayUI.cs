using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The display over a lane battle: both bases, the clock, the aim, and the buttons from which ships and skills are dragged.</summary>
[Order(-200)]
public class Kz2BattlePlayUI : Component
{
    const int lastSeconds = 60;
    const float blinkTime = 0.2f, slideTime = 0.25f, firstQuestTime = 5, laterQuestTime = 3;

    static readonly Color red = new(1, 0, 0), yellow = new(1, 0.92156863f, 0.015686275f), green = new(0, 1, 0);

    public static Kz2BattlePlayUI instance;

    public SceneObject uiBottom;
    public Image imageMyHpBar, imageEnemyHpBar;
    public Text textTime;

    /// <summary>The aim, and the plate on which it slides in from the left.</summary>
    public Text textQuestInfo;
    public SceneObject panelQuestInfo;

    public Kz2BattleUnitButton[] buttonUnits;
    public Kz2BattleSkillButton buttonSkill;
    public Kz2BattleCustomUnitButton buttonCustomUnit;
    public Kz2ChannelArea[] channelAreas;

    /// <summary>Hidden when no ship of the roster costs skill points.</summary>
    public SceneObject[] skillPointPanel = [];

    /// <summary>What the computer has in mind; filled only while it is shown.</summary>
    public Text textAnalysis;

    // For lessons: lanes into which nothing can be dropped, and an aim that stays in view.
    public readonly bool[] channelAreasDisable = new bool[Kz2BattleMain.chlCount];
    [NotAuthored] public bool questInfoAutoHideDisable;

    public Kz2PlayerBuilding player0Building { get; private set; }

    string _lastQuestInfo = "";
    float _questXPos;
    int secondsShown = -1;

    UiRect questPlate => panelQuestInfo.Rect;
    float questHiddenX => _questXPos - questPlate.Width;

    protected override void Created() => instance = this;

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }

    public void Init(Kz2PlayerBuilding building, BaseSkill skill, int faction)
    {
        uiBottom.IsOn = Object.IsOn = true;
        player0Building = building;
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

    protected override void Frame()
    {
        if (player0Building == null) return;
        var battle = Kz2BattleMain.instance;
        imageMyHpBar.FillAmount = (float)battle.baseHulls[0].curHp / battle.baseHulls[0].hp;
        imageEnemyHpBar.FillAmount = (float)battle.baseHulls[1].curHp / battle.baseHulls[1].hp;
        ShowClock();
        if (battle.questInfo != _lastQuestInfo && battle.questInfo != "") ShowQuest(battle.questInfo);
        if (textAnalysis != null && textAnalysis.Object.IsActive) textAnalysis.Content = battle.enemyAi.ToText();
    }

    void ShowClock()
    {
        var seconds = (int)KzBattle.gameTimer;
        var isRunningOut = KzBattle.gameTime - seconds <= lastSeconds;
        textTime.Color = isRunningOut ? Color.Lerp(red, yellow, Maths.PingPong(Clock.Now, blinkTime) / blinkTime) : green;
        if (seconds != secondsShown) textTime.Content = $"{seconds / 60}:{seconds % 60:00}";
        secondsShown = seconds;
    }

    // Every change brings the aim back for a moment.
    void ShowQuest(string aim)
    {
        var stay = _lastQuestInfo == "" ? firstQuestTime : laterQuestTime;
        textQuestInfo.Content = _lastQuestInfo = aim;
        Tween.Kill(panelQuestInfo);
        questPlate.MoveX(_questXPos, slideTime);
        if (!questInfoAutoHideDisable) questPlate.MoveX(questHiddenX, slideTime).Delay(stay);
    }
}

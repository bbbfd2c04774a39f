using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The briefing of a raid on the pirates, which is made anew for the player's level and the chosen difficulty.</summary>
public class KzMsgBoxBattlePirateInfo : BriefingDialog
{
    /// <summary>The page's data while the briefing lies open.</summary>
    public const string pageData = "BattlePirateInfo";
    const int variants = 5, lowestLevel = 5, highestLevel = 60;

    /// <summary>The kind of pirates that the briefing is about. All kinds but the plain raid are fought as they were made.</summary>
    public static KzPirateMode pirateMode;

    static int _difficult;

    /// <summary>The toggles for the difficulties, in their order.</summary>
    public Toggle[] chooseDifficult = [];

    /// <summary>Holds the toggles; arrows move it where they do not all fit.</summary>
    public SceneObject chooseDifficultButtons;

    // Which two pairs of pirates the next raid meets.
    int firstPair, secondPair;

    protected override bool isStarting { get; set; }
    protected override int fuelCost => ConfigMisc._.BattlePirateFuelCost;

    public static KzMsgBoxBattlePirateInfo ShowSubWindow()
    {
        var page = LobbyPageManager.CurPage;
        return page.OpenSubWindow("MessageBoxBattlePirateInfo", page.subWindow, pageData, KzAccountStatePanel.State.PirateInfo, labels)
            .Get<KzMsgBoxBattlePirateInfo>().Init();
    }

    protected override void Created()
    {
        base.Created();
        foreach (var toggle in chooseDifficult) toggle.ValueChanged += ToggleValueChanged;
    }

    public KzMsgBoxBattlePirateInfo Init()
    {
        LobbyLessons.TeachOnce("PirateModeTips", TutorialStateName.PirateModeTips);
        chooseDifficult[_difficult].IsOn = true;
        _SetMissionInfo();
        _SetState();
        return this;
    }

    void _SetMissionInfo()
    {
        if (pirateMode == KzPirateMode.Pirate)
            KzMissionDefine.missionList.SetRandomLevel(KzWorldData.playerBase.level, _difficult, firstPair, secondPair);
        (firstPair, secondPair) = (TavoRandom.Range(0, variants), TavoRandom.Range(0, variants));
        var level = KzMissionDefine.Get(KzGameMode.Pirate, 1, _difficult).level;
        Describe(new BattleEnterInfo { mode = KzGameMode.Pirate, id = 1, diffcult = _difficult }, Math.Clamp(level, lowestLevel, highestLevel));
    }

    protected override void _SetState()
    {
        buttonBattle.textTips.Content = MissionTexts.FuelCost(fuelCost);
        buttonBattle.UpdateState();
    }

    void ToggleValueChanged(bool isOn)
    {
        var chosen = Array.FindIndex(chooseDifficult, toggle => toggle.IsOn);
        if (!isOn || !shown || isStarting || chosen == _difficult) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        _difficult = chosen;
        _SetMissionInfo();
    }

    public void OnclickMoveLeft() => MoveStrip(120, stripX <= -100);
    public void OnclickMoveRight() => MoveStrip(-120, stripX >= -450);

    float stripX => chooseDifficultButtons.LocalPosition.X;

    void MoveStrip(float step, bool hasRoom)
    {
        if (!hasRoom) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        chooseDifficultButtons.MoveLocalX(stripX + step, 0.15f).OnRealTime();
    }
}

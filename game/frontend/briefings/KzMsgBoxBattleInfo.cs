using static Lampwarden.Game.TutorialStateName;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The briefing of a story mission. From here it is fought or swept, or its story heard again.</summary>
public class KzMsgBoxBattleInfo : BriefingDialog
{
    public const string subWindowName = "BattleInfo";
    const string token = PlayerItemName.FastFightToken;
    const int allStars = 3, longSweep = 10, shortSweep = 3;
    const float circleSpeed = 60;

    /// <summary>True when the start button has been pressed since the briefing opened.</summary>
    public static bool enterBattle;

    public Image[] imageStars = [];
    public Sprite starOn, starOff;

    /// <summary>The three missions of the planet.</summary>
    public Graphic[] imageCircles = [], imageStage = [];
    public Text[] textQuest = [];
    public Text textLimit;
    public SceneObject goDrop;
    public RewardGridListPanel dropList;
    public TavoNetButton buttonFastBattle10, buttonUseFuelBox;
    public Button buttonPlayDialog;

    bool costFuel;

    protected override bool isStarting { get => enterBattle; set => enterBattle = value; }
    protected override int fuelCost => costFuel ? rules.BattleFuelCost : 0;

    static ConfigMisc rules => ConfigMisc._;
    int stars => KzWorldData.missionPass.GetStarCount(_enterInfo.id, _enterInfo.diffcult);
    int placeOnPlanet => MissionNumbers.PlaceOnPlanet(_enterInfo.id);
    int battlesToday => KzWorldData.missionCounters.Get(KzUtils.GetBigMissionId(_enterInfo.mode, _enterInfo.diffcult, _enterInfo.id));
    int battlesLeft => Math.Max(0, rules.MissionBattleCount - battlesToday);
    KzDialogStage story => KzDialog.FindNoCheck(KzDialogCondition.WorldMapMissionEnter, _enterInfo.id);

    public static KzMsgBoxBattleInfo ShowSubWindow(BattleEnterInfo enterInfo)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonEnter);
        return LobbyPageManager.CurPage.OpenSubWindow("MessageBoxBattleInfo", subWindowName, enterInfo, KzAccountStatePanel.State.BattleInfo, labels)
            .Get<KzMsgBoxBattleInfo>().Init(enterInfo);
    }

    protected override void Created()
    {
        base.Created();
        buttonFastBattle10.AddListener(OnClickFast10, OnCheckFast, KzUIUtils.ButtonClickError);
        buttonUseFuelBox.AddListener(OnClickUseFuelBox, OnCheckUseFuelBox, KzUIUtils.ButtonClickError);
        buttonPlayDialog.Click += OnClickPlayDialog;
    }

    public KzMsgBoxBattleInfo Init(BattleEnterInfo data)
    {
        var isFirstMission = data is { id: 1, diffcult: 0, mode: KzGameMode.Mission };
        costFuel = !isFirstMission || !LobbyLessons.isBeforeFirstVictory;
        var teachesFleet = isFirstMission ? !costFuel && TeachFirstBattle() : TeachWhatIsNew();

        var mission = KzMissionDefine.Get(data.mode, data.id, data.diffcult);
        Describe(data, data.diffcult > 0 ? mission.level : mission.Recommend);
        for (var i = 0; i < imageStars.Length; i++) imageStars[i].Sprite = i < stars ? starOn : starOff;
        MissionTexts.ShowQuests(textQuest, mission.quest);
        ShowPlanet();
        ShowDrop();
        _SetState();
        buttonPlayDialog.Object.IsOn = story != null && KzWorldData.missionPass.IsPassNormal(data.id);    // the story tells how the battle ends
        if (!teachesFleet) KzMsgBoxFleetSuggest.CheckAndShow();
        return this;
    }

    // ---- lessons; true when one leads to the fleet ----

    static bool TeachFirstBattle()
    {
        var hasFlagship = LobbyLessons.hasFlagshipInFleet;
        if (!hasFlagship) KzOption.battleShowHpBar.value = true;
        TavoUIGuide.Show(hasFlagship ? "Mission1Start" : "BattleInfoFirstFleetEnter", null);
        TavoAppTool.AnalyticsEvent(hasFlagship ? "guide_m1_enter_battle" : "guide_m1_prepare_set_fleet", "guide", "1");
        return !hasFlagship;
    }

    static bool TeachWhatIsNew()
    {
        var hasFirstShip = !LobbyLessons.HasSeenInMain(FirstUnitUnlock) && KzWorldData.units.HasReady(GenericType.Unit);
        var hasFirstCommander = !LobbyLessons.HasSeenInMain(SkillPointUnitUnlock) &&
            KzWorldData.units.Get("Human_Boss1") is { isReadyForUnlock: true };
        if (hasFirstShip || hasFirstCommander)
        {
            TavoUIGuide.Show("BattleInfoFleetEnter", null);
            return true;
        }
        var isLowOnFuel = KzWorldData.playerInfo.fuel < KzWorldData.playerInfo.maxFuel / 2;
        if (isLowOnFuel && KzWorldData.missionPass.IsPassNormal(3)) LobbyLessons.TeachOnce("UseFuelBox", UseFulBox);
        return false;
    }

    // ---- what is shown ----

    void ShowPlanet()
    {
        var isFreed = placeOnPlanet == MissionNumbers.perPlanet - 1 && stars > 0;
        for (var i = 0; i < MissionNumbers.perPlanet; i++)
            imageCircles[i].Color = imageStage[i].Color = isFreed || i < placeOnPlanet ? Palette.Cyan
                : i == placeOnPlanet ? Palette.Amber : Palette.Faint;
    }

    void ShowDrop()
    {
        var drop = _enterInfo.mode == KzGameMode.Mission ? InfoMissionDrop.GetReward(_enterInfo.diffcult, _enterInfo.id) : null;
        goDrop.IsOn = drop != null;
        if (drop != null) dropList.Show([RewardFactory.CreateFromQuest(drop)]);
    }

    protected override void _SetState()
    {
        var sweeps = Math.Max(1, SweepCount(longSweep));
        var fuel = MissionTexts.Cost("Fuel", sweeps * rules.BattleFuelCost, KzWorldData.playerInfo.fuel < rules.BattleFuelCost);
        var tokens = MissionTexts.Cost(token, sweeps * rules.BattleFastFightTokenCost, KzWorldData.items[token] < rules.BattleFastFightTokenCost);
        buttonBattle.textTips.Content = MissionTexts.FuelCost(fuelCost);
        buttonFastBattle10.textTitle.Content = $"{TavoLocalization.GetUI("Button", "FastFight")} x{sweeps}";
        buttonFastBattle10.textTips.Content = $"{fuel}  {tokens}";
        buttonUseFuelBox.textTips.Content = MissionTexts.Cost(PlayerItemName.FuelBox, KzUIUtils.usableFuelBoxes, false);
        foreach (var button in (TavoButton[])[buttonUseFuelBox, buttonFastBattle10, buttonBattle]) button.UpdateState();

        int most = rules.MissionBattleCount;
        var limit = $"{TavoLocalization.GetUI("BattleInfoLimit")} <b>{Math.Min(battlesToday, most)}/{most}</b>";
        textLimit.Content = battlesLeft > 0 ? limit : Palette.Red.Write(limit);
    }

    protected override void Frame()
    {
        base.Frame();
        if (_enterInfo == null) return;
        for (var i = 0; i <= placeOnPlanet; i++) imageCircles[i].Object.LocalAngle += circleSpeed * Clock.RealDelta;
    }

    // ---- what can be done ----

    protected override bool OnCheckBattle(TavoButton button) => base.OnCheckBattle(button) && (battlesLeft > 0 || button.Refuse("BattleCountLimit"));

    bool OnCheckFast(TavoButton button)
    {
        if (stars < allStars) return button.Refuse("FastBattle3StarNeed");
        if (KzWorldData.playerInfo.fuel < rules.BattleFuelCost) return button.Refuse("NoEnoughFuel");
        if (KzWorldData.items[token] < rules.BattleFastFightTokenCost)
            return button.Refuse("AmountNoEnough", TavoLocalization.Get("PlayerItem", token));
        return OnCheckBattle(button);
    }

    int SweepCount(int most) => KzFastFight.GetFastFightCount(Math.Min(battlesLeft, most));

    public void OnClickFast10(TavoButton button) => Sweep(SweepCount(longSweep));
    public void OnClickFast3(TavoButton button) => Sweep(SweepCount(shortSweep));

    void Sweep(int count)
    {
        if (count < 1 || !Exit(ModalDialogExitCode.Redirect)) return;
        KzFastFightMainPanel.ShowSubWindow(_enterInfo, count, count * rules.BattleFastFightTokenCost, count * rules.BattleFuelCost);
    }

    static bool OnCheckUseFuelBox(TavoButton button) => (button.errorMsg = KzUIUtils.FuelBoxRefusal()) == null;

    void OnClickUseFuelBox(TavoButton button)
    {
        KzUIUtils.UseFuelBoxes();
        _SetState();
    }

    // The briefing steps aside while the story is told.
    void OnClickPlayDialog()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var self = Get<CanvasGroup>();
        self.Alpha = 0;
        self.CatchesHits = false;
        TavoModalDialogManager.ShowWindow(KzMsgBoxDialog.windowName).SetExitCallback(_ => ShowSelf()).Get<KzMsgBoxDialog>().Init(story, null, false);
    }

    void ShowSelf()
    {
        Get<CanvasGroup>().Alpha = 1;
        Get<CanvasGroup>().CatchesHits = true;
    }

    protected override void Enabled() => ShowSelf();
}

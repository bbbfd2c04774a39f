namespace Lampwarden.Game;

/// <summary>Sweeps a mission, or the pirates.</summary>
public class KzFastFightMainPanel : SweepDialog
{
    const int stars = 3;

    public readonly List<List<IReward>> recordRewardShow = [];

    protected override List<List<IReward>> records => recordRewardShow;

    public static KzFastFightMainPanel ShowSubWindow(BattleEnterInfo data, int fightCount, int fastFightTokenCost, int fuelCost)
    {
        var panel = LobbyPageManager.CurPage.OpenSubWindow("MessageBoxFastFight", "", null, KzAccountStatePanel.State.BattleInfo)
            .Get<KzFastFightMainPanel>();
        panel.Init(data, fightCount, fastFightTokenCost, fuelCost);
        return panel;
    }

    public void Init(BattleEnterInfo data, int fightCount, int fastFightTokenCost, int fuelCost)
    {
        List<IReward> rewards = [];
        KzFastFight.GenRecordReward(data, fightCount, recordRewardShow, rewards, out var luck);
        var request = DataAPI.Mission_FastFight(data.mode, data.id, data.diffcult, KzUtils.GetMissionStr(data.mode, data.diffcult, data.id),
            fightCount, rewards, new PlayerItemChange(KzFastFight.token, fastFightTokenCost), fuelCost, luck);
        request.AddRspSucc(_ => KzWorldData.OnGameWin(data.mode, data.diffcult, data.id, stars, fightCount, rewards));
        var title = MissionTexts.Title(data.mode, data.id, data.diffcult);
        if (data.mode == KzGameMode.Pirate) KzMissionDefine.missionList.CreateRandom(KzConst.rebelFaction, KzWorldData.playerBase.level);
        Await(request, title);
    }
}

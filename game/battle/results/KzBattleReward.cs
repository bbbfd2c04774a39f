using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Turns the outcome of one battle and its loot into rewards, tells the server, and later claims their doubling.</summary>
public class KzBattleReward
{
    /// <summary>Better things are never doubled, and use up some of the player's luck.</summary>
    internal const int bestOrdinaryQuality = 3;

    /// <summary>All rewards, in the order in which they are shown.</summary>
    public readonly RewardList rewardList = [];

    /// <summary>The rewards that are doubled.</summary>
    public readonly RewardList rewardListDouble = [];

    public RewardPlayerItem rewardEndlessWinPoint = new(), rewardCruiseWinPoint = new();

    /// <summary>What lay in the chest that comes with the doubling.</summary>
    public IReward vidoeChestReward;

    public KzGameMode mode;

    /// <summary>The stars that the mission had before this battle.</summary>
    public int oldStar;

    public int missionId { get; protected set; }
    public int diffcult { get; protected set; }

    /// <summary>The stars of this battle; 0 after a loss.</summary>
    public int star { get; protected set; }
    public string missionIdStr { get; protected set; }

    readonly List<RewardBlueprint> rewardBlueprints = [];

    protected static KzBattleLoot loot => KzBattle.loot;
    bool isWon => star > 0;

    public virtual TavoRequest MissionComplete(KzGameMode mode, int missionId, int diffcult, int star, int oldStar)
    {
        this.mode = mode;
        this.missionId = missionId;
        this.diffcult = diffcult;
        this.star = star;
        this.oldStar = oldStar;
        missionIdStr = KzUtils.GetMissionStr(mode, diffcult, missionId);
        CalcRewards();
        return isWon ? _MissionComplete_GetReward() : _MissionFail_GetReward();
    }

    // ---- what the battle has brought ----

    public virtual void CalcRewards()
    {
        rewardList.Clear();
        rewardListDouble.Clear();
        rewardBlueprints.Clear();

        if (isWon) Add(QuestMoney(), isDoubled: true);
        _CreateReward(loot.lootDict, loot.dropRandom, false);
        _CreateReward(loot.lootHQDict, loot.bossDropRandom, false);
        _CreateReward(loot.lootGLDict, loot.goodLuckDropRandom, true);
        foreach (var blueprint in rewardBlueprints) Add(blueprint, isDoubled: blueprint.quality <= bestOrdinaryQuality);

        var byClass = rewardList.OrderBy(reward => reward.clazz).ToArray();
        rewardList.Clear();
        rewardList.Add(new RewardPlayerBaseExp(loot.questPlayerBaseExp));
        if (isWon) Add(PrizeOfMode(), isDoubled: false);
        rewardList.AddRange(byClass);
    }

    void Add(IReward reward, bool isDoubled)
    {
        if (reward == null) return;
        rewardList.Add(reward);
        if (isDoubled) rewardListDouble.Add(reward);
    }

    IReward QuestMoney()
    {
        var amount = star switch { 2 => (int)(loot.questMoneyBase * 1.5f), 3 => loot.questMoneyBase * 2, _ => loot.questMoneyBase };
        return new RewardAccount(AccountType.Money, amount, -1) { userNameText = TavoLocalization.GetUI("MissionQuestMoney") };
    }

    IReward PrizeOfMode() => mode switch
    {
        KzGameMode.Endless => rewardEndlessWinPoint =
            new(PlayerItemName.EndlessWinPoint, ConfigBattleDrop._.QuestEndlessWinPoint.GetInt(missionId, 0), -1),
        KzGameMode.Cruise => rewardCruiseWinPoint = new(PlayerItemName.CruiseWinPoint, cruiseWinPoints, -1),
        KzGameMode.Mission => MissionDrop(),
        _ => null,
    };

    IReward MissionDrop()
    {
        if (InfoMissionDrop.GetReward(diffcult, missionId) is not { } row) return null;
        if (!TavoProbabilityFloat.FastNewAndTest(ConfigBattleDrop._.MissionDropRewardProb, 100)) return null;
        var reward = RewardFactory.CreateFromQuest(row);
        reward?.userOtherInfo = TavoLocalization.GetUI("MissionDropReward");
        return reward;
    }

    protected virtual void _CreateReward(Dictionary<string, DropInfo> dropDict, ConfigRewardRandom rewardRandom, bool isGoodLuck)
    {
        foreach (var (category, drop) in dropDict)
        {
            if (ConfigRewardRandom.IsSummative(category)) AddAmount(category, drop.count);
            else if (category is KzBattleLoot.part or KzBattleLoot.blueprint)
                for (var i = 0; i < drop.count; i++) AddFind(rewardRandom.CreateForSingleRandom(category, loot.MFLevel, loot.CLevel), isGoodLuck);
        }
    }

    // Only amounts shrink after a loss.
    void AddAmount(string category, int amount)
    {
        var isMoney = category == KzBattleLoot.money;
        if (isMoney) amount = Math.Min(amount, loot.lootMoneyAmountMaxLimit);
        if (!isWon) amount = (int)MathF.Ceiling(loot.loseLootFactor * amount);
        if (isMoney) amount = (int)MathF.Ceiling(loot.lootMoneyFactor * amount);
        if (amount < 1 || ConfigRewardRandom.CreateForSummary(category, amount) is not { } reward) return;

        if (isMoney) reward.userNameText = TavoLocalization.GetUI("BattleLootMoney");
        Add(reward, isDoubled: true);
    }

    void AddFind(IReward find, bool isGoodLuck)
    {
        if (find is RewardBlueprint blueprint) AddBlueprint(blueprint);
        else Add(find, isDoubled: false);
        if (!isGoodLuck && find?.quality > bestOrdinaryQuality) loot.dtrlGoodLuckBattleDrop.ReduceGoodLuck();
    }

    void AddBlueprint(RewardBlueprint blueprint)
    {
        var hasEnoughKinds = rewardBlueprints.Count >= Math.Max(loot.dropBlueprintTypeMaxCount, 1);
        if (hasEnoughKinds && blueprint.quality < 1) TavoRandom.OneInArray(rewardBlueprints).Add(blueprint.amount);
        else if (rewardBlueprints.Find(known => known.name == blueprint.name) is { } same) same.Merge(blueprint);
        else rewardBlueprints.Add(blueprint);
    }

    // ---- telling the server ----

    static KzCruiseMode cruiseMode => KzGlobalBattleCruise.enemyInfo.mode;
    static int cruiseWinPoints => ConfigCruise.GetWinPoint(cruiseMode);
    static DataCruiseFleet cruiseFleet => KzWorldData.cruiseFleets.Get(KzGlobalBattleCruise.player0FleetId);

    protected virtual TavoRequest _MissionComplete_GetReward()
    {
        var luck = loot.dtrlGoodLuckBattleDrop;
        var request = mode != KzGameMode.Cruise
            ? DataAPI.Mission_Complete(mode, missionId, diffcult, star, missionIdStr, rewardList, rewardEndlessWinPoint.amount, luck)
            : DataAPI.Mission_Complete(mode, missionId, diffcult, star, missionIdStr, rewardList, cruiseFleet, cruiseWinPoints, cruiseMode,
                KzGlobalBattleCruise.player1UserId, KzGlobalBattleCruise.player1FleetId, KzGlobalBattleCruise.pvpRecordId, luck);
        request.AddRspSucc(_ => TavoNetworkTime.StartRoutineTask(FollowWin()));
        return request;
    }

    IEnumerator FollowWin()
    {
        // A result that had to be sent again is answered in the middle of a login.
        if (!GameClient.isLoginOK) yield return Wait.Until(() => GameClient.isLoginOK);
        if (mode == KzGameMode.Pirate) KzMissionDefine.missionList.CreateRandom(KzConst.rebelFaction, KzWorldData.playerBase.level);
        if (mode == KzGameMode.Endless) KzWorldData.endless.GenNextLevel();
        KzWorldData.OnGameWin(mode, diffcult, missionId, star, 1, rewardList);
    }

    protected virtual TavoRequest _MissionFail_GetReward() => mode != KzGameMode.Cruise
        ? DataAPI.Mission_Fail(mode, missionId, diffcult, star, missionIdStr, rewardList, loot.dtrlGoodLuckBattleDrop)
        : DataAPI.Mission_Fail(mode, missionId, diffcult, star, missionIdStr, rewardList, cruiseFleet, cruiseMode,
            KzGlobalBattleCruise.player1UserId, KzGlobalBattleCruise.player1FleetId, KzGlobalBattleCruise.pvpRecordId, loot.dtrlGoodLuckBattleDrop);

    /// <summary>Claims the doubled rewards once more, and the chest's for the first time.</summary>
    /// <param name="dtrl">The luck of that chest, if it has any.</param>
    public virtual TavoRequest GetDoubleReward(IReward vidoeChestReward, DtrlPlayerStateGoodLuckOpenChest dtrl)
    {
        this.vidoeChestReward = vidoeChestReward;
        var request = DataAPI.Mission_DoubleReward(mode, missionId, diffcult, missionIdStr, [.. rewardListDouble, vidoeChestReward], dtrl);
        request.AddRspSucc(_ => MarkDoubled());
        return request;
    }

    protected void MarkDoubled()
    {
        foreach (var reward in rewardListDouble) reward.userOtherInfo = TavoLocalization.GetUI("VideoReward_Double");
        vidoeChestReward.userOtherInfo = TavoLocalization.GetUI("VideoReward_Chest");
        rewardListDouble.Add(vidoeChestReward);
    }
}

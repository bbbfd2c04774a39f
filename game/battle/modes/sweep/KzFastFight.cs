using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A sweep wins a mission several times without a battle. Each win pays as a battle would, with one draw for all its loot.</summary>
public static class KzFastFight
{
    public const string token = PlayerItemName.FastFightToken;

    /// <summary>How many wins fuel and tokens allow.</summary>
    public static int GetFastFightCount(int maxCount)
    {
        var byFuel = KzWorldData.playerInfo.fuel / ConfigMisc._.BattleFuelCost;
        var byTokens = KzWorldData.items[token] / ConfigMisc._.BattleFastFightTokenCost;
        return Math.Min(maxCount, Math.Min(byFuel, byTokens));
    }

    /// <param name="recordRewardShow">Gets experience, money and find of each battle.</param>
    /// <param name="totalRewardList">Gets all finds, then the sums of experience and money.</param>
    public static void GenRecordReward(BattleEnterInfo data, int fightCount, List<List<IReward>> recordRewardShow, List<IReward> totalRewardList,
        out DtrlPlayerStateGoodLuckBattleDrop glDrop)
    {
        var table = ConfigBattleDrop._;
        glDrop = new KzBattleLoot(true) { goodLuckDrop = table.GoodLuckDrop, goodLuckDropRandom = table.GoodLuckDropRandom }.dtrlGoodLuckBattleDrop;
        var moneyBase = ConfigBattleDrop.GetQuestMoneyBase(data.mode, data.diffcult, data.id);
        int experience = table.QuestPlayerBaseExp;
        var missionDrop = data.mode == KzGameMode.Mission ? InfoMissionDrop.GetReward(data.diffcult, data.id) : null;

        recordRewardShow.Clear();
        totalRewardList.Clear();
        var allMoney = 0;
        for (var i = 0; i < fightCount; i++)
        {
            var money = TavoRandom.Range(0, 100) switch { < 33 => 2 * moneyBase, < 66 => (int)(moneyBase * 1.5f), _ => moneyBase };
            List<IReward> finds = DrawFind(missionDrop, moneyBase, glDrop) is { } find ? [find] : [];
            recordRewardShow.Add([new RewardPlayerBaseExp(experience), Money(money), .. finds]);
            totalRewardList.AddRange(finds);
            allMoney += money;
        }
        totalRewardList.Add(new RewardPlayerBaseExp(fightCount * experience));
        totalRewardList.Add(Money(allMoney));
    }

    static RewardAccount Money(int amount) => new(AccountType.Money, amount, -1);

    static IReward DrawFind(InfoReward missionDrop, int moneyBase, DtrlPlayerStateGoodLuckBattleDrop luck)
    {
        var table = ConfigBattleDrop._;
        if (missionDrop != null && TavoRandom.Range(0f, 100f) < table.MissionDropRewardProb) return RewardFactory.CreateFromQuest(missionDrop);

        var cLevel = ConfigCLevel.RandomByMaxPass() + KzWorldData.player.GetCLevelAdd();
        var mfLevel = KzWorldData.player.GetMFLevelAdd();
        if (luck.CheckGoodLuck(true)) return table.GoodLuckDropRandom.Create(mfLevel, cLevel, moneyBase);
        var find = table.FastRewardRandom.Create(mfLevel, cLevel, moneyBase);
        if (find?.quality > KzBattleReward.bestOrdinaryQuality) luck.ReduceGoodLuck();
        return find;
    }
}

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Wins a cruise fleet's stored battles one after another without playing them, until it meets an enemy that the player must
/// fight in person. What the last run has brought is kept here for its dialog.
/// </summary>
public static class KzCruiseFastFight
{
    /// <summary>The rewards of each fight: experience, cruise points, money and its find.</summary>
    public static readonly List<List<IReward>> recordRewardShowList = [];

    /// <summary>All finds, then the sums of experience, money and cruise points.</summary>
    public static readonly List<IReward> totalRewardList = [];

    /// <summary>The text keys of the fleets that were met, one for each fight.</summary>
    public static readonly List<string> fleetNameKeyList = [];

    /// <summary>The finds by the kind of enemy: one for each fight won against that kind, though it may be nothing.</summary>
    static readonly Dictionary<KzCruiseMode, List<IReward>> cruiseModeLoot = [];

    public static int requireFightCount { get; private set; }
    public static int realFightCount => recordRewardShowList.Count;

    // What one fight costs.
    public static int fuelCost => ConfigMisc._.BattleCruiseFuelCost;
    public static int tokenCost => ConfigMisc._.BattleCruiseFastFightTokenCost;

    /// <summary>How many of the stored battles the player's tokens and fuel allow.</summary>
    public static int GetFastFightCount(int maxCount, int battleCount)
    {
        var byTokens = tokenCost < 1 ? 0 : KzWorldData.items[KzFastFight.token] / tokenCost;
        var byFuel = fuelCost < 1 ? int.MaxValue : KzWorldData.playerInfo.fuel / fuelCost;
        return Math.Min(Math.Min(maxCount, battleCount), Math.Min(byTokens, byFuel));
    }

    public static TavoRequest FastFight(DataCruiseFleet playerFleet, KzCruiseEnemyInfo curEnemyInfo, int fightCount)
    {
        requireFightCount = fightCount;
        var winPoints = Fight(playerFleet, curEnemyInfo);

        var id = playerFleet.winPoint;
        var diffcult = (int)curEnemyInfo.mode;
        var done = realFightCount;
        var request = DataAPI.Mission_FastFight(KzGameMode.Cruise, id, diffcult, KzUtils.GetMissionStr(KzGameMode.Cruise, diffcult, id), done,
            totalRewardList, new PlayerItemChange(KzFastFight.token, done * tokenCost), done * fuelCost, playerFleet, winPoints, null);
        request.AddRspSucc(_ => TellQuests(playerFleet));
        return request;
    }

    /// <returns>The cruise points of all fights.</returns>
    static int Fight(DataCruiseFleet fleet, KzCruiseEnemyInfo enemy)
    {
        recordRewardShowList.Clear();
        totalRewardList.Clear();
        fleetNameKeyList.Clear();
        cruiseModeLoot.Clear();

        int experience = ConfigCruiseDrop._.QuestPlayerBaseExp;
        var allMoney = 0;
        var allPoints = 0;
        do
        {
            var money = ConfigCruiseDrop.GetQuestMoneyBase(enemy.mode);
            var points = ConfigCruise.GetWinPoint(enemy.mode);
            var find = FindsOf(enemy.mode).Create(fleet.MFLevel, fleet.RollCLevel(enemy.mode), money);
            List<IReward> finds = find == null ? [] : [find];
            recordRewardShowList.Add([new RewardPlayerBaseExp(experience), Points(points), Money(money), .. finds]);
            totalRewardList.AddRange(finds);
            NoteVictory(enemy, find);
            allMoney += money;
            allPoints += points;
        }
        // The roll after the last fight counts, too: it may leave an enemy waiting for the player.
        while (fleet.GetForFastFight(out enemy) && realFightCount < requireFightCount);

        totalRewardList.AddRange([new RewardPlayerBaseExp(realFightCount * experience), Money(allMoney), Points(allPoints)]);
        return allPoints;
    }

    static ConfigRewardRandom FindsOf(KzCruiseMode enemy) => enemy switch
    {
        KzCruiseMode.Boss => ConfigCruiseDrop._.FastRewardBossRandom,
        KzCruiseMode.Normal => ConfigCruiseDrop._.FastRewardNormalRandom,
        _ => ConfigCruiseDrop._.FastRewardRandom,
    };

    static RewardAccount Money(int amount) => new(AccountType.Money, amount, -1);
    static RewardPlayerItem Points(int amount) => new(PlayerItemName.CruiseWinPoint, amount, -1);

    static void NoteVictory(KzCruiseEnemyInfo enemy, IReward find)
    {
        if (enemy.nameKey == "") TavoLog.Error($"有一个BUG无法重现:{enemy.nameKey}:{enemy.MFLevel}");
        fleetNameKeyList.Add(enemy.nameKey);
        cruiseModeLoot.TryAdd(enemy.mode, []);
        cruiseModeLoot[enemy.mode].Add(find);
    }

    static void TellQuests(DataCruiseFleet fleet)
    {
        foreach (var (mode, finds) in cruiseModeLoot.OrderBy(entry => entry.Key))
            KzWorldData.OnGameWin(KzGameMode.Cruise, (int)mode, fleet.winPoint, 1, finds.Count, finds.FindAll(find => find != null));
    }
}

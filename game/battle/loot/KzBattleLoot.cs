using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How much of a category has dropped: an amount, or a number of parts or blueprints.</summary>
public class DropInfo
{
    public int count;
}

/// <summary>
/// What a battle has brought so far, and by which rules. A drop is counted the moment it is decided; the box on the field only
/// shows it. <see cref="KzBattleReward"/> makes rewards of the tally.
/// </summary>
public class KzBattleLoot
{
    public const string money = "Account.Money", part = "Part", blueprint = "Blueprint";

    /// <summary>Beyond this many kinds, common blueprints go to one of those that have dropped already.</summary>
    public int dropBlueprintTypeMaxCount = -1;

    /// <summary>The share of the quest money that the bosses shower.</summary>
    public float bossDropMoneyBasedQuestFactor = 1;

    /// <summary>The share of the loot that is kept after a loss.</summary>
    public float loseLootFactor = 0.5f;
    public int lootMoneyAmountMaxLimit = 5000;
    public float lootMoneyFactor = 1;

    /// <summary>The drop points between two drops, by the seconds of the battle.</summary>
    public TavoXmlValueGrowthFloat pointForDrop;

    /// <summary>The percent that several bosses share as their chance of an item.</summary>
    public float multiBossDropRandom = 150;
    public int multiBossDropMaxCount = 3, humanLittleBossCountAssumed = 6;
    public ConfigRewardRandom dropRandom, bossDropRandom, goodLuckDropRandom;

    /// <summary>The rules of lucky drops; null for battles without luck.</summary>
    public ConfigGoodLuckDrop goodLuckDrop;
    public readonly DtrlPlayerStateGoodLuckBattleDrop dtrlGoodLuckBattleDrop;

    public int bossNoDropCount, bossDropCount, normalDropCount;

    /// <summary>Whether the player has been told that no more money counts.</summary>
    public bool isCargoFullTold;

    /// <summary>The tallies by category: of ordinary drops and all money, of bosses' drops, of lucky ones.</summary>
    public readonly Dictionary<string, DropInfo> lootDict = [], lootHQDict = [], lootGLDict = [];

    public int questMoneyBase { get; set; }
    public int questPlayerBaseExp { get; set; }

    /// <summary>The content level opens rows of the drop tables; the magic-find level shifts their weights.</summary>
    public int CLevel { get; set; }
    public int MFLevel { get; set; }

    readonly HashSet<string> missedCategories = [];

    /// <param name="isBattleKz">A lane battle, played or not.</param>
    public KzBattleLoot(bool isBattleKz) => dtrlGoodLuckBattleDrop = new(isBattleKz, this);

    // ---- the rules ----

    /// <summary>Sets the rules for a battle that pays nothing and in which nothing drops.</summary>
    public void SetNothing()
    {
        questPlayerBaseExp = questMoneyBase = lootMoneyAmountMaxLimit = CLevel = MFLevel = 0;
        dropBlueprintTypeMaxCount = multiBossDropMaxCount = humanLittleBossCountAssumed = 0;
        bossDropMoneyBasedQuestFactor = loseLootFactor = multiBossDropRandom = 0;
        pointForDrop = new();
        dropRandom = null;
        bossDropRandom = null;
        goodLuckDropRandom = null;
        goodLuckDrop = null;
    }

    /// <summary>Takes all that a table of loot says by itself.</summary>
    public void SetRules(ConfigLoot table)
    {
        questPlayerBaseExp = table.QuestPlayerBaseExp;
        dropBlueprintTypeMaxCount = table.DropBlueprintTypeMaxCount;
        bossDropMoneyBasedQuestFactor = table.BossDropMoneyBasedQuestFactor;
        loseLootFactor = table.LoseLootFactor;
        lootMoneyAmountMaxLimit = table.LootMoneyAmountMaxLimit;
        pointForDrop = table.PointForDrop;
        multiBossDropRandom = table.MultiBossDropRandom;
        multiBossDropMaxCount = table.MultiBossDropMaxCount;
        humanLittleBossCountAssumed = table.HumanLittleBossCountAssumed;
        dropRandom = table.DropRandom;
        bossDropRandom = table.BossDropRandom;
        goodLuckDropRandom = table.GoodLuckDropRandom;
        goodLuckDrop = table.GoodLuckDrop;
    }

    public void SetLevels(int cLevel, int mfLevel)
    {
        CLevel = Math.Clamp(cLevel, 0, KzConst.MaxExCLevel);
        MFLevel = Math.Clamp(mfLevel, 0, KzConst.MaxExMFLevel);
    }

    public void SetForLaneBattle(KzGameMode mode, int missionId, int diffcult, PlayerData player)
    {
        var table = ConfigBattleDrop._;
        SetRules(table);
        questMoneyBase = ConfigBattleDrop.GetQuestMoneyBase(mode, diffcult, missionId);
        lootMoneyAmountMaxLimit = table.GetLootMoneyLimit(mode, diffcult, missionId);
        lootMoneyFactor = mode == KzGameMode.Pirate ? table.LootMoneyPirateFactor : 1;
        if (mode is not (KzGameMode.Mission or KzGameMode.Endless)) bossDropRandom = table.DropRandom;

        var cLevel = mode switch
        {
            KzGameMode.Mission => ConfigCLevel.Get_MissionCLevel(missionId, diffcult),
            KzGameMode.Endless => ConfigCLevel.Get_EndlessCLevel(missionId),
            _ => 0,
        };
        SetLevels(cLevel + player.GetCLevelAdd(), ConfigBattleDrop.GetMFLevel(mode, diffcult, missionId) + player.GetMFLevelAdd());
    }

    // ---- counting ----

    /// <summary>Counts one drop. What has reached its limit drops as money.</summary>
    /// <param name="categoryName">Empty draws one.</param>
    /// <param name="count">
    /// The amount wanted, or 0 to draw one; afterwards the amount counted, 0 for a part or a blueprint and for money beyond the limit.
    /// </param>
    /// <returns>The category that has dropped.</returns>
    public string GetDrop(string categoryName, ref int count, bool isHQ)
    {
        var (table, tally) = isHQ && bossDropRandom != null ? (bossDropRandom, lootHQDict) : (dropRandom, lootDict);
        if (categoryName == "") categoryName = table?.GetCategory(MFLevel, CLevel) ?? money;
        if (categoryName == money || Find(table, categoryName) is not { } category) return _GetDropMoney(ref count);

        var entry = EntryOf(tally, categoryName);
        var limit = categoryName == part ? PartLimit(category.maxDrop, isHQ) : category.maxDrop;
        if (limit >= 0 && entry.count >= limit) return _GetDropMoney(ref count);

        if (ConfigRewardRandom.IsSummative(categoryName))
        {
            if (count <= 0) count = table.GetInCategory(categoryName, MFLevel, CLevel)?.RandomCount() ?? 0;
            entry.count += count;
        }
        else
        {
            count = 0;
            entry.count++;
        }
        return categoryName;
    }

    public string _GetDropMoney(ref int count)
    {
        if (count <= 0 && Find(dropRandom, money) != null) count = dropRandom.GetInCategory(money, MFLevel, CLevel)?.RandomCount(questMoneyBase) ?? 0;
        var entry = EntryOf(lootDict, money);
        count = Math.Clamp(count, 0, Math.Max(0, lootMoneyAmountMaxLimit - entry.count));
        entry.count += count;
        return money;
    }

    public string GetDropGoodLuck()
    {
        var category = goodLuckDropRandom.GetCategory(MFLevel, CLevel);
        EntryOf(lootGLDict, category).count++;
        return category;
    }

    /// <summary>A beginner gets few parts, so that each is worth a look. Null after the first missions.</summary>
    public static int? PartLimitOfBeginners(KzGameMode mode, int diffcult, int mission, bool isHQ)
    {
        if (mode != KzGameMode.Mission || diffcult > 0 || mission > 29) return null;
        return (isHQ ? 1 : 0) + (mission > 14 ? 1 : 0);
    }

    // What bosses drop leaves less for the others.
    int PartLimit(int tableLimit, bool isHQ)
    {
        var mode = KzBattle.gameMode;
        var id = KzBattle.missionId;
        if (PartLimitOfBeginners(mode, KzBattle.diffcult, id, isHQ) is { } few) return few;
        if (tableLimit < 1) return tableLimit;

        var bosses = KzBattle.statistics.enemy1BossTotalCount;
        var fewer = 0;
        if (bosses > 2 || bossDropCount >= 2) fewer = 2;
        else if (bosses > 0 || bossDropCount >= 1) fewer = 1;
        else if (mode == KzGameMode.Endless) fewer = id switch { <= 49 => 2, <= 99 => 1, _ => 0 };
        return Math.Max(tableLimit - fewer, 1);
    }

    ConfigRewardRandomCategory Find(ConfigRewardRandom table, string category)
    {
        if (table?.GetCategory(category) is { } found) return found;
        if (missedCategories.Add(category)) TavoLog.Warning($"KzBattleLoot: the drop table has no category \"{category}\".");
        return null;
    }

    static DropInfo EntryOf(Dictionary<string, DropInfo> tally, string category) => tally.GetValueOrDefault(category) ?? (tally[category] = new());
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a battle can bring. The game plays the battle and draws the loot; these are its tables' bounds.</summary>
static class Loot
{
    // The most that enemies drop of a category that has no limit of its own.
    const int mostDrops = 100;

    /// <summary>What opens the rows of a table, and what makes the good ones likelier.</summary>
    readonly record struct Levels(int Content, int MagicFind);

    /// <summary>
    /// What enemies leave on average when a patient player fights: drops, finds of bosses, and money as a share of what the mission's quests
    /// pay. A boss brings some more of it at once.
    /// </summary>
    readonly record struct Usual(float Drops, float FindsOfBosses, float Money, float MoneyOfBoss);

    static Usual Of(MissionEvents.Mission mission) => mission.GameMode switch
    {
        KzGameMode.Mission when mission.Diffcult > 0 => new(30, 1, 1.4f, 0.4f),    // they send swarms
        KzGameMode.Mission => new(10, 0.7f, 0.8f, 0.3f),
        KzGameMode.Endless => new(15, 1.5f, ConfigBattleDrop._.LootMoneyEndlessMaxFactor, 1),
        KzGameMode.Cruise when mission.CruiseMode == nameof(KzCruiseMode.Boss) => new(10, 1.5f, 1, 0.1f),
        KzGameMode.Cruise => new(5, 0.2f, 0.3f, 0.1f),
        KzGameMode.SimpleMission => new(4, 0.2f, 0.8f, 0.3f),    // a strong fleet leaves none of them
        _ => new(7, 0.2f, 0.35f, 0.25f),
    };

    /// <param name="moneyBase">What the mission's quests pay.</param>
    /// <param name="contentLevel">Below it, some rows stay closed.</param>
    /// <param name="moneyFactor">For the money that enemies drop.</param>
    public static Allowance Of(
        Request request, MissionEvents.Mission mission, ConfigLoot tables, int moneyBase, int contentLevel, float moneyFactor = 1)
    {
        if (mission.Star == 0) moneyFactor *= tables.LoseLootFactor;
        var (usual, most) = (Of(mission), (int)MathF.Ceiling(moneyFactor * tables.GetLootMoneyLimit(mission.GameMode, moneyBase)));
        var money = Chance.Money(most) with
        {
            Odds = Math.Min(1, usual.Money * moneyBase * moneyFactor / most), AtOnce = (long)(usual.MoneyOfBoss * moneyBase * moneyFactor),
            Kind = $"money of enemies, {mission.Mode}",    // what one mode has left out comes in no other
        };
        var allowance = new Allowance().Experience(tables.QuestPlayerBaseExp).Money(QuestMoney(moneyBase, mission.Star)).Draw(1, money);
        var levels = new Levels(contentLevel, mission.GameMode == KzGameMode.Cruise
            ? KzConst.MaxMFLevel
            : ConfigBattleDrop.GetMFLevel(mission.GameMode, mission.Diffcult, mission.Id));
        foreach (var category in tables.DropRandom.CategoryList)
            allowance.Draw(category.maxDrop < 0 ? mostDrops : category.maxDrop, usual.Drops, Chances(tables.DropRandom, category, levels));
        // Bosses drop from their own tables.
        allowance.Draw(tables.MultiBossDropMaxCount + 1, usual.FindsOfBosses, Chances(tables.BossDropRandom, levels));
        // The draw for gathered luck comes last. Before the others, a boss's blueprints would be taken for its find, and the rare part
        // that it was for would be one too many.
        return Luck.HasBrokenOut(request) ? allowance.Draw(1, Chances(tables.GoodLuckDropRandom, levels)) : allowance;
    }

    static int QuestMoney(int moneyBase, int stars) => stars switch { 0 => 0, 2 => (int)(moneyBase * 1.5f), 3 => moneyBase * 2, _ => moneyBase };

    /// <summary>What battles bring that were not played: for each the pay of so many stars or fewer, and one draw.</summary>
    /// <param name="ownDrop">What lies at the mission's planet; where it falls, nothing else does.</param>
    public static Allowance OfSweep(
        Request request, ConfigLoot rules, int count, int stars, int moneyBase, ConfigRewardRandom[] tables, Chance? ownDrop = null)
    {
        var others = 1 - (ownDrop?.Odds ?? 0);
        var chances = tables.SelectMany(table => Chances(table, new Levels(KzConst.MaxCLevel, KzConst.MaxMFLevel), moneyBase))
            .Select(chance => chance with { Odds = others * chance.Odds });
        var allowance = new Allowance().Experience((long)count * rules.QuestPlayerBaseExp).Money((long)count * QuestMoney(moneyBase, stars))
            .Draw(count, ownDrop == null ? chances : chances.Append(ownDrop));
        return Luck.HasBrokenOut(request)
            ? allowance.Draw(1, Chances(rules.GoodLuckDropRandom, new Levels(KzConst.MaxCLevel, KzConst.MaxMFLevel), moneyBase))
            : allowance;
    }

    // On average it is half of the most, and one find more or less counts for no more than that.
    static Chance Blueprints(int most) => Chance.Blueprints(most) with { Average = 0.5f, AtOnce = most / 2 };

    /// <param name="moneyBase">0 where money is counted as a whole.</param>
    static IEnumerable<Chance> Chances(ConfigRewardRandom table, Levels levels, int moneyBase = 0) =>
        table.CategoryList.SelectMany(category => Chances(table, category, levels, moneyBase));

    static IEnumerable<Chance> Chances(ConfigRewardRandom table, ConfigRewardRandomCategory category, Levels levels, int moneyBase = 0)
    {
        var (clazz, name) = category.category.Split('.') is [var first, var second]
            ? (Enum.Parse<RewardClazz>(first), second)
            : (Enum.Parse<RewardClazz>(category.category), "");
        var items = category.items.FindAll(item => levels.Content >= item.CLevelReq);
        var odds = category.prob / table.CategoryList.Sum(c => c.prob) / items.Sum(item => item.GetProb(levels.MagicFind));
        return items.Select(item => clazz switch
        {
            RewardClazz.Part when name == "" => Chance.PartOf(item.quality),
            RewardClazz.Part => new Chance(clazz, Part: PossiblePart.Special(name, 0)),
            RewardClazz.Blueprint => Blueprints(ConfigBlueprintRandom.Most(Math.Max(0, item.quality))),
            RewardClazz.Account => new Chance(clazz, name, (long)(item.max * moneyBase)),
            _ => new Chance(clazz, name, (long)item.max),
        } with { Odds = odds * item.GetProb(levels.MagicFind) });
    }
}

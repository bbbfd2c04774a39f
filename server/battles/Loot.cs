using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a battle can bring. The game plays the battle and draws the loot; these are its tables' bounds.</summary>
static class Loot
{
    // The most that enemies drop of a category that has no limit of its own.
    const int mostDrops = 100;

    /// <summary>What opens the rows of a table, and what makes the good ones likelier.</summary>
    public readonly record struct Levels(ContentLevels Content, int MagicFind);

    /// <summary>
    /// The enemies that fall in a battle on average, however long it lasts: how many points of strength they have, and how many bosses are
    /// among them. The captain of tests/campaign meets half to two thirds as many, so nobody is doubted for better guns.
    /// </summary>
    readonly record struct Fallen(int Strength, float Bosses);

    static Fallen EnemiesOf(MissionEvents.Mission mission) => mission.GameMode switch
    {
        KzGameMode.Mission when mission.Diffcult > 0 => new(8000, 2),    // they send swarms
        KzGameMode.Mission => new(4800, 1.5f),
        KzGameMode.Endless => new(4800, 3),
        KzGameMode.Cruise when mission.CruiseMode == nameof(KzCruiseMode.Boss) => new(2000, 1.5f),
        KzGameMode.SimpleMission => new(800, 1.5f),
        _ => new(1200, 0.3f),
    };

    /// <param name="moneyBase">What the mission's quests pay.</param>
    /// <param name="moneyFactor">For the money that enemies drop.</param>
    public static Allowance Of(
        Request request, MissionEvents.Mission mission, ConfigLoot tables, int moneyBase, Levels levels, float moneyFactor = 1)
    {
        var enemies = EnemiesOf(mission);
        var lossFactor = mission.Star == 0 ? (float)tables.LoseLootFactor : 1;
        var drops = enemies.Strength / tables.PointForDrop.Get(0, 0);
        // The game rounds up after each factor.
        var left = MathF.Ceiling(lossFactor * tables.GetLootMoneyLimit(mission.GameMode, mission.Diffcult, mission.Id));
        var most = (int)MathF.Ceiling(moneyFactor * left);
        var ofBoss = lossFactor * moneyFactor * moneyBase * tables.BossDropMoneyBasedQuestFactor;
        var money = Chance.Money(most) with
        {
            Odds = Math.Min(1, (lossFactor * moneyFactor * moneyBase * drops * MoneyOfDrop(tables) + enemies.Bosses * ofBoss) / most),
            AtOnce = (long)ofBoss / 4,    // it falls in many pieces
            Kind = $"money of enemies, {mission.Mode}",    // what one mode has left out comes in no other
        };
        var allowance = new Allowance().Experience(tables.QuestPlayerBaseExp).Money(QuestMoney(moneyBase, mission.Star)).Draw(1, money);
        foreach (var category in tables.DropRandom.CategoryList)
            allowance.Draw(Limit(category, mission), drops, Chances(tables.DropRandom, category, levels));
        allowance.Draw(tables.MultiBossDropMaxCount + 1, enemies.Bosses,
            Chances(HaveBossesMore(mission) ? tables.BossDropRandom : tables.DropRandom, levels));
        // The draw for gathered luck comes last. If it came first, a boss's blueprints would be taken for what luck has found,
        // and the rare part that luck has really found would be one too many.
        var knowsLuck = mission.GameMode != KzGameMode.SimpleMission;
        return knowsLuck && HasLuckBrokenOut(request, mission.GameMode, tables, tables.MultiBossDropMaxCount + 1)
            ? allowance.Draw(1, Chances(tables.GoodLuckDropRandom, levels))
            : allowance;
    }

    /// <summary>The money of a drop as a share of what the mission's quests pay: as much as there can be, over all kinds of drops.</summary>
    static float MoneyOfDrop(ConfigLoot tables) => Chances(tables.DropRandom, new(ContentLevels.Any, MagicFind: 0), moneyBase: 1000)
        .Where(chance => chance.Clazz == RewardClazz.Account).Sum(chance => chance.Usual) / 1000;

    static int Limit(ConfigRewardRandomCategory category, MissionEvents.Mission mission)
    {
        var few = category.category == KzBattleLoot.part
            ? KzBattleLoot.PartLimitOfBeginners(mission.GameMode, mission.Diffcult, mission.Id, isHQ: false)
            : null;
        return few ?? (category.maxDrop < 0 ? mostDrops : category.maxDrop);
    }

    // Whether bosses leave better things than other ships.
    static bool HaveBossesMore(MissionEvents.Mission mission) => mission.GameMode is KzGameMode.Mission or KzGameMode.Endless ||
        mission.GameMode == KzGameMode.Cruise && mission.CruiseMode != nameof(KzCruiseMode.Guerrilla);

    static bool HasLuckBrokenOut(Request request, KzGameMode mode, ConfigLoot tables, int draws)
    {
        var state = $"GoodLuckN_Battle_{(mode == KzGameMode.Cruise ? "Cruise" : "Kz")}";
        var rules = tables.GoodLuckDrop;
        return GatheredLuck.HasBrokenOut(request, state, draws * rules.stepMax, rules.point, rules.cdHourMin);
    }

    public static int QuestMoney(int moneyBase, int stars) =>
        stars switch { 0 => 0, 2 => (int)(moneyBase * 1.5f), 3 => moneyBase * 2, _ => moneyBase };

    /// <summary>What battles bring without being played: for each the pay of the given stars or fewer, and one draw from one of the tables.</summary>
    /// <param name="tables">Each with its share of all draws.</param>
    /// <param name="ownDrop">What lies at the mission's planet; where it falls, nothing else does.</param>
    public static Allowance OfSweep(ConfigLoot rules, int count, int stars, int moneyBase, Levels levels,
        IEnumerable<(ConfigRewardRandom Table, float Share)> tables, Chance? ownDrop = null)
    {
        var others = 1 - (ownDrop?.Odds ?? 0);
        var chances = tables.SelectMany(one => Chances(one.Table, levels, moneyBase)
            .Select(chance => chance with { Odds = others * one.Share * chance.Odds }));
        return new Allowance().Experience((long)count * rules.QuestPlayerBaseExp).Money((long)count * QuestMoney(moneyBase, stars))
            .Draw(count, ownDrop == null ? chances : chances.Append(ownDrop));
    }

    /// <summary>Adds what gathered luck gives in place of one draw, if it has broken out.</summary>
    public static Allowance DrawLucky(this Allowance allowance, Request request, ConfigLoot rules, int count, int moneyBase, Levels levels) =>
        HasLuckBrokenOut(request, KzGameMode.Mission, rules, count)
            ? allowance.Draw(1, Chances(rules.GoodLuckDropRandom, levels, moneyBase))
            : allowance;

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
        var items = category.items.FindAll(item => levels.Content.Highest >= item.CLevelReq);
        var odds = category.prob / table.CategoryList.Sum(c => c.prob) / items.Sum(item => item.GetProb(levels.MagicFind));
        return items.Select(item => clazz switch
        {
            RewardClazz.Part when name == "" => Chance.PartOf(item.quality, levels.Content),
            RewardClazz.Part => new Chance(clazz, Part: PossiblePart.Special(name, 0)),
            RewardClazz.Blueprint => Blueprints(ConfigBlueprintRandom.Most(Math.Max(0, item.quality))),
            RewardClazz.Account => new Chance(clazz, name, (long)(item.max * moneyBase)),
            _ => new Chance(clazz, name, (long)item.max) { Average = (item.min + item.max) / 2 / item.max },
        } with { Odds = odds * item.GetProb(levels.MagicFind) });
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The most that a battle can bring. The game plays the battle and draws the loot; these are its tables' bounds.</summary>
static class Loot
{
    // Enemies drop one by one; a category without a limit of its own ends here.
    const int mostDrops = 100;

    /// <param name="stars">0 for a lost battle.</param>
    /// <param name="moneyBase">What the missions' quests pay.</param>
    /// <param name="moneyFactor">For the money that enemies drop.</param>
    public static Allowance Of(ConfigLoot tables, int stars, int moneyBase, float moneyFactor = 1)
    {
        var allowance = new Allowance().Experience(tables.QuestPlayerBaseExp)
            .Money(QuestMoney(moneyBase, stars) + DroppedMoney(tables, stars, moneyFactor));
        foreach (var category in tables.DropRandom.CategoryList)
            allowance.Draw(category.maxDrop < 0 ? mostDrops : category.maxDrop, Chances(category));
        // Bosses drop from their own tables, or the better ones when luck has gathered.
        var bossDrops = tables.MultiBossDropMaxCount + 1;
        return allowance.Draw(bossDrops, [.. Chances(tables.BossDropRandom), .. Chances(tables.GoodLuckDropRandom)]);
    }

    static int QuestMoney(int moneyBase, int stars) => stars switch { 0 => 0, 2 => (int)(moneyBase * 1.5f), 3 => moneyBase * 2, _ => moneyBase };

    static int DroppedMoney(ConfigLoot tables, int stars, float factor)
    {
        var most = stars > 0 ? tables.LootMoneyAmountMaxLimit : (int)MathF.Ceiling(tables.LoseLootFactor * tables.LootMoneyAmountMaxLimit);
        return (int)MathF.Ceiling(factor * most);
    }

    /// <summary>Battles that were not played: for each the pay of three stars or fewer, and one draw.</summary>
    public static Allowance OfSweep(int count, int experience, int moneyBase, IEnumerable<ConfigRewardRandom> tables, InfoReward? more = null)
    {
        var chances = tables.SelectMany(table => Chances(table, moneyBase));
        if (more != null) chances = chances.Append(Chance.Of(more));
        return new Allowance().Experience((long)count * experience).Money(2L * count * moneyBase).Draw(count, chances);
    }

    static IEnumerable<Chance> Chances(ConfigRewardRandom table, int moneyBase = 0) =>
        table.CategoryList.SelectMany(category => Chances(category, moneyBase));

    /// <param name="moneyBase">0 where money is counted as a whole.</param>
    static IEnumerable<Chance> Chances(ConfigRewardRandomCategory category, int moneyBase = 0)
    {
        var (clazz, name) = category.category.Split('.') is [var first, var second]
            ? (Enum.Parse<RewardClazz>(first), second)
            : (Enum.Parse<RewardClazz>(category.category), "");
        return category.items.Select(item => clazz switch
        {
            RewardClazz.Part when name == "" => Chance.PartOf(item.quality),
            RewardClazz.Part => new Chance(clazz, Part: PossiblePart.Special(name, 0)),
            RewardClazz.Blueprint => Chance.Blueprints(ConfigBlueprintRandom.Most(Math.Max(0, item.quality))),
            RewardClazz.Account => new Chance(clazz, name, (long)(item.max * moneyBase)),
            _ => new Chance(clazz, name, (long)item.max),
        });
    }
}

using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Levels what he fights with, the lowest first, and the parts of his flagships.</summary>
sealed class LevelsFleet : Habit
{
    public static IEnumerable<Kz2GenericSource> Ships => WorldData.fleetInUse.units.Select(Roster.GetGenericUnit);
    static IEnumerable<Kz2GenericSource> InUse => [.. Ships, Roster.GetSkillInUse(), Roster.GetTurretInUse()];

    public override int Wishes => InUse.Sum(source => PriceUpTo(source, Level));

    public override bool Act()
    {
        var everything = new CoreFleetSuggestUpgrade();
        if (SpareMoney >= 0) return everything.Do(out _, out _, out _) && Sent(everything.Commit());

        var lowest = InUse.MinBy(source => source.levelBase);
        var flagship = CoreFleetSuggestUpgrade.flagships.MinBy(ship => ship.rootPart.dataPart.level);
        if (flagship.rootPart.dataPart.level <= lowest.levelBase && Raise(flagship)) return true;
        return Raise(lowest, Math.Min(lowest.levelBase + 1, Level), Deals.money);
    }

    static bool Raise(CustomUnit flagship) =>
        new CoreFleetSuggestUpgradeCustomUnit(flagship) is var upgrade && upgrade.Do(out _, out _, out _) && Sent(upgrade.Commit());

    public static bool Raise(Kz2GenericSource source, int upTo, int budget)
    {
        var (levels, price) = Deals.Affordable(source.levelBase, upTo, budget, source.GetLevelUpMoneyCost);
        if (levels == 0) return false;
        Sent(DataAPI.GenericUnits_LevelUp(source.name, levels, Deals.Money(price)));
        source.Recalc();
        return true;
    }

    public static int PriceUpTo(Kz2GenericSource source, int level) =>
        Deals.Affordable(source.levelBase, level, int.MaxValue, source.GetLevelUpMoneyCost).Cost;
}

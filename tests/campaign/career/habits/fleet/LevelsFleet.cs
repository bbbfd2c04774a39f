using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Levels what the player fights with, the lowest first, and the parts of the first flagship.</summary>
sealed class LevelsFleet : Habit
{
    public static IEnumerable<Kz2GenericSource> Ships => KzWorldData.fleetInUse.units.Select(Roster.GetGenericUnit);
    public static IEnumerable<Kz2GenericSource> InUse => [.. Ships, Roster.GetSkillInUse(), Roster.GetTurretInUse()];

    /// <summary>The money that brings all that the player fights with up to the player's level.</summary>
    public static int Due => InUse.Sum(source => PriceUpTo(source, Level)) + PriceOfParts(BuildsFlagships.Flagships.First());

    public override int Wishes => Due;

    public override bool Act()
    {
        var everything = new CoreFleetSuggestUpgrade();
        if (CoreFleetSuggestUpgrade.CalcUpgradeAllCost() <= Deals.money) return everything.Do(out _, out _, out _) && Sent(everything.Commit());

        var (lowest, flagship) = (InUse.MinBy(source => source.levelBase), BuildsFlagships.Flagships.First());
        if (flagship.allParts.Min(part => part.dataPart.level) <= lowest.levelBase && Raise(flagship)) return true;
        return Raise(lowest, Math.Min(lowest.levelBase + 1, Level), Deals.money);
    }

    public static bool Raise(CustomUnit flagship) =>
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

    /// <summary>Levels for which the ship has no power cannot be bought, and are not counted.</summary>
    public static int PriceOfParts(CustomUnit flagship) => flagship.allParts.Select(part => part.dataPart)
        .Where(part => part.GetPowerCost(part.level + 1, part.star) - part.powerCost <= flagship.leftPower)
        .Sum(part => Deals.Affordable(part.level, Level, int.MaxValue, part.GetLevelUpMoneyCost).Cost);
}

using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Takes the heaviest hulls into the fleet, gives them the best parts that their power allows, and spends their points.</summary>
sealed class BuildsFlagships : Habit
{
    /// <summary>A part must be that much better than the one in its slot, whose levels are lost.</summary>
    const int WorthTheChange = 12;

    const int AttackStat = 0, HullStat = 2, PowerStat = 4;

    readonly HashSet<(DataPart Old, DataPart Better)> failedChanges = [];

    public static IEnumerable<CustomUnit> Flagships => CoreFleetSuggestUpgrade.flagships;

    public override bool Act() => TakeHeaviestHulls() || Flagships.Any(SpendPoints) || Flagships.Any(FitPart);

    static bool TakeHeaviestHulls()
    {
        var inUse = KzWorldData.fleetInUse.customUnits;
        var best = Roster.customUnits.OrderByDescending(ship => ship.tonnage).Take(inUse.Count).ToList();
        if (best.Select(ship => ship.id).SequenceEqual(inUse.Take(best.Count))) return false;

        foreach (var retired in Flagships.Where(ship => !best.Exists(kept => kept.id == ship.customUnitId)).ToArray())
            foreach (var part in retired.allParts.Skip(1).ToArray()) CorePartOper.Uninstall(part);
        foreach (var (slot, ship) in best.Index()) Kz2FleetUIEvent.editor.SetUse(GenericType.CustomUnit, slot, ship);
        return true;
    }

    static bool SpendPoints(CustomUnit ship)
    {
        var free = ship.statPointGrowth.freeLeft;
        for (var point = 0; point < free; point++)
        {
            var spent = ship.dataCustomUnit.spAdds;
            ship.AddStatPoint(((int[])[AttackStat, HullStat, PowerStat]).MinBy(stat => spent[stat]), 1);
        }
        if (free > 0) ship.Recalc();
        return free > 0;
    }

    bool FitPart(CustomUnit ship)
    {
        var spare = KzWorldData.parts.all.Values.Where(part => !part.isInstalled).OrderByDescending(part => part.genericScore).ToList();
        var slots = ship.rootPart.Object.AllBelow<Slot>().Where(slot => slot.IsUnlock(ship.rootPart.star));
        foreach (var slot in slots.OrderBy(slot => slot.slotEnable))
        {
            var old = slot.partPlugin != null ? slot.partPlugin.dataPart : null;
            var untried = spare.Where(part => part.sub == slot.slotEnable && !failedChanges.Contains((old, part)));
            var better = untried.FirstOrDefault(part => IsBetter(part, old) && Fits(part, old, ship));
            if (better != null) return Change(ship, slot, old, better);
        }
        return false;
    }

    // Whether the old part has been supplying power shows only when it is out.
    bool Change(CustomUnit ship, Slot slot, DataPart old, DataPart better)
    {
        if (old != null) CorePartOper.Uninstall(slot.partPlugin);
        var works = Fits(better, null, ship) && CorePartOper.ReasonAgainstInstall(better, ship) == null;
        if (!works) failedChanges.Add((old, better));
        if ((works ? better : old) is { } part) Assert.True(CorePartOper.Install(ship, slot, part, saveAndRecalcAtOnce: true));
        return true;
    }

    static bool IsBetter(DataPart part, DataPart old) => old == null || part.genericScore >= old.genericScore + WorthTheChange * (1 + old.star / 3);

    static bool Fits(DataPart part, DataPart old, CustomUnit ship) =>
        Part.InstallCheck_WhenInit(part, ship) && PowerOf(part, ship) - PowerOf(old, ship) <= FreePower(ship);

    /// <summary>What is left when every part has come up to the hull's level.</summary>
    public static int FreePower(CustomUnit ship) => ship.powerSupply - ship.allParts.Sum(part => PowerOf(part.dataPart, ship));

    static int PowerOf(DataPart part, CustomUnit ship) => part?.GetPowerCost(Math.Max(part.level, ship.rootPart.dataPart.level), part.star) ?? 0;
}

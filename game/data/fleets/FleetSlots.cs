namespace Lampwarden.Game;

/// <summary>The places of a fleet: ship types by name, "" for an empty place, and own designs by id, 0 for an empty one.</summary>
public static class FleetSlots
{
    public static List<string> Names(int count) => [.. Enumerable.Repeat("", count)];
    public static List<int> Ids(int count) => [.. new int[count]];

    /// <summary>Lets go of designs that no longer exist. Their ids will be given to others.</summary>
    public static bool RemoveLost(List<int> customUnits, DataCustomUnitList owned)
    {
        var any = false;
        for (var slot = 0; slot < customUnits.Count; slot++)
        {
            if (customUnits[slot] == 0 || owned.all.ContainsKey(customUnits[slot])) continue;
            customUnits[slot] = 0;
            any = true;
        }
        return any;
    }

    /// <summary>The parts of all designs in the fleet, each hull before what it carries.</summary>
    public static List<int> PartIds(IEnumerable<int> customUnits) =>
        [.. customUnits.Where(id => id != 0).Select(KzWorldData.customUnits.Get).OfType<DataCustomUnit>().SelectMany(unit => unit.partIds)];
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The fleets for lane battles and for breakthroughs. A slot that names what the player does not have keeps its old content.</summary>
static class Fleets
{
    const int typeSlots = 4, shipSlots = 3;

    /// <summary>The slots for the player's own ships in all fleets.</summary>
    public static IEnumerable<List<int>> ShipSlots(Player player) =>
        [player.FleetInUse.CustomUnits, player.FleetSimpleInUse.CustomUnits, .. player.CruiseFleets.Select(f => f.CustomUnits),
            .. player.P5v5Fleets.Select(f => f.CustomUnits)];

    static IEnumerable<List<string>> TypeSlots(Player player) =>
        [player.FleetInUse.Units, player.FleetSimpleInUse.Units, .. player.CruiseFleets.Select(f => f.Units)];

    /// <summary>Lets the fleets go on without ships that are no more. One at sea that is no longer full comes home.</summary>
    public static void Fit(Player player)
    {
        player.CruiseFleets.RemoveAll(fleet => fleet.Id > ConfigCruise._.FleetCount);
        foreach (var types in TypeSlots(player)) Clear(types, "", type => HasType(player, type, GenericType.Unit));
        foreach (var ships in ShipSlots(player)) Clear(ships, 0, ship => HasShip(player, ship));
        foreach (var fleet in player.CruiseFleets)
        {
            fleet.Battles = Math.Min(fleet.Battles, ConfigCruise.GetFleetInfo(fleet.Id).maxBattle);
            if (fleet.IsAtSea && !CruiseEvents.IsFull(fleet)) CruiseEvents.Reset(fleet);
        }
    }

    static void Clear<T>(List<T> slots, T empty, Predicate<T> isThere)
    {
        for (var i = 0; i < slots.Count; i++)
            if (!isThere(slots[i])) slots[i] = empty;
    }

    [Event("fleetInUse.push", IsAutomatic = true)]
    static void Push(Request request)
    {
        var wanted = request.Read<Fleet>("fleetInUse");
        var fleet = request.Player.FleetInUse;
        Fill(request.Player, fleet, wanted);
        if (HasType(request.Player, wanted.Turret, GenericType.Turret)) fleet.Turret = wanted.Turret;
        if (HasType(request.Player, wanted.Skill, GenericType.BaseSkill)) fleet.Skill = wanted.Skill;
    }

    [Event("fleetSimpleInUse.push", IsAutomatic = true)]
    static void PushSimple(Request request) => Fill(request.Player, request.Player.FleetSimpleInUse, request.Read<Fleet>("fleetSimpleInUse"));

    static void Fill(Player player, Fleet fleet, Fleet wanted)
    {
        Fill(fleet.Units, wanted.Units, typeSlots, "", name => name == "" || HasType(player, name, GenericType.Unit));
        Fill(fleet.CustomUnits, wanted.CustomUnits, shipSlots, 0, id => id == 0 || HasShip(player, id));
    }

    /// <summary>Takes over slot by slot what is allowed. Nobody stands in two places.</summary>
    public static void Fill<T>(List<T> slots, List<T> wanted, int count, T empty, Predicate<T> isAllowed)
    {
        while (slots.Count < count) slots.Add(empty);
        for (var i = 0; i < count; i++)
            if (i < wanted.Count && isAllowed(wanted[i])) slots[i] = wanted[i];
        for (var i = 0; i < count; i++)
            if (slots.IndexOf(slots[i]) < i) slots[i] = empty;
    }

    // ---- cruise fleets and flagships: whoever joins one leaves another, unless that is at sea ----

    public static bool MayJoin(Player player, List<int> fleet, int ship)
    {
        if (ship == 0) return true;
        if (!HasShip(player, ship) || !MayJoin(player, fleet, ship, f => f.CustomUnits, 0)) return false;
        foreach (var other in player.P5v5Fleets)
            if (other.CustomUnits != fleet) Leave(other.CustomUnits, ship, 0);
        return true;
    }

    public static bool MayJoin<T>(Player player, List<T> fleet, T unit, Func<CruiseFleet, List<T>> places, T empty)
    {
        var others = player.CruiseFleets.FindAll(f => places(f) != fleet && places(f).Contains(unit));
        if (others.Exists(f => f.IsAtSea)) return false;
        foreach (var other in others) Leave(places(other), unit, empty);
        return true;
    }

    static void Leave<T>(List<T> places, T unit, T empty)
    {
        if (places.IndexOf(unit) is >= 0 and var place) places[place] = empty;
    }

    public static bool HasShip(Player player, int id) => player.CustomUnits.Exists(u => u.Id == id);

    public static bool HasType(Player player, string? name, GenericType kind) =>
        player.ShipTypes.Exists(t => t.Name == name && t.Level > 0) && InfoGenericUnitResearch.researchDict.TryGetValue(name!, out var research) &&
            research.genericType == kind;
}

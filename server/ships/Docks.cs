using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The ships that players put together from parts.</summary>
static class Docks
{
    const string firstShip = "Human_Mini";

    /// <summary>Takes over a player's first ship: to a player without any the game gives one, and says so.</summary>
    [Event("customUnits.add", Records = "customUnits partAdds", IsAutomatic = true)]
    static void Begin(Request request)
    {
        if (request.Player.CustomUnits.Count > 0) throw new Refusal("The player has ships already.");
        request.MayGain(new Allowance().AddShip(firstShip));
        request.Apply();
        // Whoever took only the parts could have them again and again.
        if (request.Player.CustomUnits.Count == 0) throw new Refusal("Parts without a ship.");
    }

    /// <summary>Removes ships whose hull is gone. The others stay: a game with older tables must not scrap them.</summary>
    [Event("customUnits.remove", Reads = "customUnits", IsAutomatic = true)]
    static void Remove(Request request)
    {
        var player = request.Player;
        foreach (var entry in request.Read<Shipyard.ShipEntry[]>("customUnits"))
        {
            if (Shipyard.Ship(player, entry.Id) is not { } ship || player.Parts.Exists(p => p.Id == ship.RootId)) continue;
            player.CustomUnits.Remove(ship);
            foreach (var slots in Fleets.ShipSlots(player))
                for (var i = 0; i < slots.Count; i++)
                    if (slots[i] == ship.Id) slots[i] = 0;
        }
    }

    /// <summary>Takes back a ship's stat points. Without a price it is the game's own repair of too many points.</summary>
    [Event("customUnits.resetSPAdd", Records = Event.Price + "customUnit")]
    static void ResetPoints(Request request)
    {
        if (request.Has("accountCosts"))
        {
            request.MustPay(ConfigPrice._.CustomUnitStatPointResetCost);
            return;
        }
        var player = request.Player;
        var id = request.Read<Shipyard.ShipEntry>("customUnit").Id;
        if (Shipyard.Ship(player, id) is { } ship && ship.SpAdds.Sum() <= FreePoints(Shipyard.Part(player, ship.RootId)))
            request.Doubt(new Refusal($"Ship {id} does not have too many stat points."));
    }

    // ---- refitting ----

    /// <summary>Fits a player's ships to their hulls as those are now. What has no place there any more lies in the warehouse then.</summary>
    public static void Fit(GameServer server, Player player)
    {
        foreach (var ship in player.CustomUnits.ToList())
        {
            var hull = player.Parts.Find(part => part.Id == ship.RootId);
            if (hull == null || PartDefine.GetType(hull.Name) != PartType.MainFrame)
            {
                player.CustomUnits.Remove(ship);
                continue;
            }
            ship.Slots.RemoveAll(slot => !Fits(server, player, hull, slot) || !server.HullPlans.IsOpen(hull, slot.Name));
        }
    }

    static bool Fits(GameServer server, Player player, OwnedPart hull, ShipSlot slot) => slot.Part == 0
        ? server.HullPlans.Has(hull.Name, slot.Name)
        : player.Parts.Find(part => part.Id == slot.Part) is { } part && server.HullPlans.Takes(hull.Name, slot.Name, part.Name);

    /// <summary>
    /// Refits ships after the game's report. Every change stands on its own: one that is refused leaves the others alone. A ship keeps its
    /// hull.
    /// </summary>
    [Event("customUnits.pushSub", Reads = "customUnits", IsAutomatic = true)]
    static void Refit(Request request)
    {
        var left = Changes(request).ToList();
        // Two ships that have swapped a part are right only together.
        if (TryAll(request, left)) return;
        while (left.RemoveAll(change => TryAll(request, [change])) > 0) { }
        foreach (var change in left) request.Complain($"Ship {change.Ship.Id} stays as it was.");
    }

    /// <summary>Refits ships as the player wants it: all changes or none.</summary>
    public static void MustRefit(Request request)
    {
        if (!TryAll(request, Changes(request).ToList())) throw new Refusal("Ships cannot be refitted like this.");
    }

    sealed record Change(CustomShip Ship, Action Do);

    static IEnumerable<Change> Changes(Request request)
    {
        foreach (var entry in (request.Find<Shipyard.ShipEntry[]>("customUnits") ?? []).DistinctBy(entry => entry.Id))
        {
            if (Shipyard.Ship(request.Player, entry.Id) is not { } ship) continue;
            if (entry.Slots is { } slots) yield return new(ship, () => ship.Slots = slots);
            if (entry.SpAdds is { } points) yield return new(ship, () => ship.SpAdds = points);
            if (entry.NickName is { } name) yield return new(ship, () => ship.NickName = request.Server.WordFilter.ShipName(name));
        }
    }

    static bool TryAll(Request request, List<Change> changes)
    {
        var before = changes.Select(c => c.Ship).Distinct().Select(s => (Ship: s, s.Slots, s.SpAdds, s.NickName)).ToList();
        try
        {
            foreach (var change in changes) change.Do();
            foreach (var was in before) Check(request, was.Ship);
            Shipyard.CheckSlots(request.Player);
            return true;
        }
        catch (Refusal)
        {
            foreach (var was in before)
            {
                was.Ship.Slots = was.Slots;
                was.Ship.SpAdds = was.SpAdds;
                was.Ship.NickName = was.NickName;
            }
            return false;
        }
    }

    /// <summary>Checks the ships that the request has brought, once all their parts are there.</summary>
    public static void CheckNew(Request request)
    {
        foreach (var entry in request.Read<Shipyard.ShipEntry[]>("customUnits"))
            Check(request, Shipyard.Ship(request.Player, entry.Id)!);
    }

    static void Check(Request request, CustomShip ship)
    {
        var hull = Shipyard.Part(request.Player, ship.RootId);
        if (PartDefine.GetType(hull.Name) != PartType.MainFrame) throw new Refusal($"Ship {ship.Id} has no hull.");
        if (ship.Slots.DistinctBy(s => s.Name).Count() < ship.Slots.Count) throw new Refusal($"A slot of ship {ship.Id} is filled twice.");
        if (ship.Slots.Find(slot => !Fits(request.Server, request.Player, hull, slot)) is { } misfit)
            throw new Refusal($"Part {misfit.Part} does not fit into {misfit.Name} of {hull.Name}.");
        if (ship.SpAdds.Count != StatPoint.statCount || ship.SpAdds.Exists(p => p < 0) || ship.SpAdds.Sum(p => (long)p) > FreePoints(hull))
            throw new Refusal($"Stat points of ship {ship.Id}.");
    }

    static int FreePoints(OwnedPart hull)
    {
        if (PartDefine.GetStatePoint(hull.Name) is not { } points) return 0;
        var growth = new StatPointGrowth();
        growth.Load(points, hull.Level);
        return growth.totalFreePoint;
    }
}

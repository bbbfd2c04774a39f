namespace Lampwarden.Server;

/// <summary>Parts and the ships built from them.</summary>
static class Shipyard
{
    internal record PartEntry(int Id, string N, int Q, int I, int L, int S, int P, string A, string T = "", string F = "");
    internal record LevelUp(int Id, int OldLevel, int LevelAdd);
    internal record StarUp(int Id, string N, int Q, int OldStar, int StarAdd);
    internal record Flags(int Id, string UserFlag);
    internal record ShipEntry(int Id, int? RootId = null, string? NickName = null, List<int>? SpAdds = null, List<ShipSlot>? Slots = null);

    public static OwnedPart Part(Player player, int id) => player.Parts.Find(p => p.Id == id) ?? throw new Refusal($"There is no part {id}.");

    /// <summary>The ship that the part sits in, or null.</summary>
    public static CustomShip? ShipWith(Player player, int part) => player.CustomUnits.Find(u => u.RootId == part || u.Slots.Exists(s => s.Part == part));

    [Record("partAdds")]
    static void Add(Request request, PartEntry[] parts)
    {
        var owned = request.Player.Parts;
        foreach (var part in parts)
        {
            if (owned.Exists(p => p.Id == ChangeRecords.CheckedId(part.Id))) throw new Refusal($"Part {part.Id} exists.");
            owned.Add(new OwnedPart
            {
                Id = part.Id, Name = part.N, Quality = part.Q, ItemLevel = part.I, Level = part.L, Star = part.S,
                Potential = part.P, Affixes = part.A, State = part.T, UserFlag = part.F,
            });
        }
    }

    [Record("partCosts")]
    static void Spend(Request request, PartEntry[] parts)
    {
        foreach (var part in parts)
        {
            var owned = Part(request.Player, part.Id);
            request.Expect((owned.Name, owned.Quality, owned.ItemLevel, owned.Level, owned.Star, owned.Potential, owned.Affixes),
                (part.N, part.Q, part.I, part.L, part.S, part.P, part.A), $"part {part.Id}");
            if (owned.IsLocked) throw new Refusal($"Part {part.Id} is locked.");
            if (ShipWith(request.Player, part.Id) is { } ship) throw new Refusal($"Part {part.Id} is built into ship {ship.Id}.");
            request.Player.Parts.Remove(owned);
        }
    }

    [Record("partLevelUps")]
    static void Raise(Request request, LevelUp[] steps)
    {
        foreach (var step in steps) Raise(request, step);
    }

    [Record("partLevelUp")]
    static void Raise(Request request, LevelUp step)
    {
        var part = Part(request.Player, step.Id);
        request.Expect(part.Level, step.OldLevel, $"level of part {step.Id}");
        part.Level += ChangeRecords.CheckedAmount(step.LevelAdd);
    }

    [Record("partStarUp")]
    static void Raise(Request request, StarUp step)
    {
        var part = Part(request.Player, step.Id);
        request.Expect(part.Star, step.OldStar, $"stars of part {step.Id}");
        part.Star += ChangeRecords.CheckedAmount(step.StarAdd);
    }

    [Record("partUserFlagSets")]
    static void Mark(Request request, Flags[] marks)
    {
        foreach (var mark in marks) Mark(request, mark);
    }

    [Record("partUserFlagSet")]
    static void Mark(Request request, Flags mark)
    {
        if (mark.UserFlag.Length > 8 || mark.UserFlag.Any(c => c is not ('0' or '1'))) throw new Refusal($"\"{mark.UserFlag}\" are no flags.");
        Part(request.Player, mark.Id).UserFlag = mark.UserFlag;
    }

    /// <summary>A whole ship when it is new, otherwise only what has changed.</summary>
    [Record("customUnits")]
    static void Build(Request request, ShipEntry[] entries)
    {
        var ships = request.Player.CustomUnits;
        foreach (var entry in entries)
        {
            var ship = ships.Find(u => u.Id == entry.Id);
            if (ship == null)
            {
                if (entry is not { RootId: not null, NickName: not null, SpAdds: not null, Slots: not null }) throw new Refusal($"There is no ship {entry.Id}.");
                ships.Add(ship = new CustomShip { Id = ChangeRecords.CheckedId(entry.Id) });
            }
            ship.RootId = entry.RootId ?? ship.RootId;
            ship.NickName = entry.NickName ?? ship.NickName;
            ship.Slots = entry.Slots ?? ship.Slots;
            if (entry.SpAdds is { } points) ship.SpAdds = points.Count == 5 && points.TrueForAll(p => p >= 0) ? points : throw new Refusal($"Stat points of ship {entry.Id}.");
        }
    }

    /// <summary>Gives the stat points of a ship back.</summary>
    [Record("customUnit")]
    static void ResetPoints(Request request, ShipEntry entry)
    {
        var ship = request.Player.CustomUnits.Find(u => u.Id == entry.Id) ?? throw new Refusal($"There is no ship {entry.Id}.");
        ship.SpAdds = [0, 0, 0, 0, 0];
    }

    /// <summary>Slots name parts that the player owns, and no part sits in two ships.</summary>
    internal static void CheckSlots(Player player)
    {
        var owned = player.Parts.Select(p => p.Id).ToHashSet();
        foreach (var ship in player.CustomUnits)
            foreach (var part in ship.Slots.Select(s => s.Part).Prepend(ship.RootId))
                if (!owned.Remove(part)) throw new Refusal($"Ship {ship.Id} names part {part}, which is not free.");
    }
}

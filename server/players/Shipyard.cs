using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Parts and the ships built from them.</summary>
static class Shipyard
{
    internal record PartEntry(int Id, string N, int Q, int I, int L, int S, int P, string A, string T = "", string F = "");
    internal record LevelUp(int Id, int OldLevel, int LevelAdd);
    internal record StarUp(int Id, string N, int Q, int OldStar, int StarAdd);
    internal record Flags(int Id, string UserFlag);
    internal record ShipEntry(int Id, int? RootId = null, string? NickName = null, List<int>? SpAdds = null, List<ShipSlot>? Slots = null);

    /// <summary>Level-ups of one thing or of several: "partLevelUp" or "partLevelUps".</summary>
    public static LevelUp[] Steps(this Request request, string name) =>
        [.. request.Find<LevelUp[]>(name + "s") ?? [], .. request.Find<LevelUp>(name) is { } one ? new[] { one } : []];

    public static OwnedPart Part(Player player, int id) => player.Parts.Find(p => p.Id == id) ?? throw new Refusal($"There is no part {id}.");

    /// <summary>Null when the player has no such ship.</summary>
    public static CustomShip? Ship(Player player, int id) => player.CustomUnits.Find(ship => ship.Id == id);

    /// <summary>The ship that the part sits in, or null.</summary>
    public static CustomShip? ShipWith(Player player, int part) =>
        player.CustomUnits.Find(u => u.RootId == part || u.Slots.Exists(s => s.Part == part));

    [Record("partAdds")]
    static void Add(Request request, PartEntry[] parts)
    {
        var owned = request.Player.Parts;
        if (owned.Count + parts.Length > MostParts(request.Player)) request.Doubt(new Refusal($"{parts.Length} parts on top of {owned.Count}."));
        if (request.IsUnpaid) return;
        foreach (var part in parts)
        {
            PartRules.Check(part);
            ChangeRecords.CheckId(part.Id);
            if (owned.Exists(p => p.Id == part.Id)) throw new Refusal($"Part {part.Id} exists.");
            if (part.T != "") throw new Refusal("A new part has no state.");
            owned.Add(new OwnedPart
            {
                Id = part.Id, Name = part.N, Quality = part.Q, ItemLevel = part.I, Level = part.L, Star = part.S,
                Potential = part.P, Affixes = part.A, UserFlag = Checked(part.F),
            });
        }
    }

    // The most parts that a player can own. A full warehouse opens no chest and begins no battle, but the last one may have overfilled
    // it. The rest is built into ships.
    static int MostParts(Player player) =>
        4 * (ConfigMisc._.PartCapacityBase + player.Info.PartCapacity + Vip.Sum(player, PrivilegeType.PartCapacityAdd));

    /// <summary>Gives a part that the game does not add by itself. A hull comes as a ship.</summary>
    public static void Give(Player player, DataPart part)
    {
        var owned = new OwnedPart
        {
            Id = FirstFree(player.Parts.Select(p => p.Id)), Name = part.name, Quality = part.quality, ItemLevel = part.ilvl, Level = part.level,
            Star = part.star, Potential = part.potential, Affixes = part.affixStr, UserFlag = "1", BaseValue = part.baseValue,
        };
        player.Parts.Add(owned);
        if (part.type == PartType.MainFrame)
            player.CustomUnits.Add(new CustomShip { Id = FirstFree(player.CustomUnits.Select(u => u.Id)), RootId = owned.Id, NickName = part.name });
    }

    static int FirstFree(IEnumerable<int> taken)
    {
        var ids = taken.ToHashSet();
        return Enumerable.Range(1, ChangeRecords.HighestId).First(id => !ids.Contains(id));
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
        part.BaseValue = PartRules.Record(part).baseValue;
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
    static void Mark(Request request, Flags mark) => Part(request.Player, mark.Id).UserFlag = Checked(mark.UserFlag);

    static string Checked(string flags) =>
        flags.Length <= 8 && flags.All(c => c is '0' or '1') ? flags : throw new Refusal($"\"{flags}\" are no flags.");

    /// <summary>New ships, around hulls that the same request has brought.</summary>
    [Record("customUnits")]
    static void Launch(Request request, ShipEntry[] entries)
    {
        var hulls = (request.Find<PartEntry[]>("partAdds") ?? []).Select(p => p.Id).ToHashSet();
        foreach (var entry in entries)
        {
            if (entry is not { RootId: { } root, NickName: { } name, Slots: { } slots }) throw new Refusal($"Ship {entry.Id} is not whole.");
            ChangeRecords.CheckId(entry.Id);
            if (request.Player.CustomUnits.Exists(u => u.Id == entry.Id) || !hulls.Contains(root)) throw new Refusal($"Ship {entry.Id} is not new.");
            request.Player.CustomUnits.Add(new CustomShip
            {
                Id = entry.Id, RootId = root, NickName = request.Server.WordFilter.ShipName(name), Slots = slots,
            });
        }
    }

    /// <summary>Gives the stat points of a ship back.</summary>
    [Record("customUnit")]
    static void ResetPoints(Request request, ShipEntry entry)
    {
        var ship = Ship(request.Player, entry.Id) ?? throw new Refusal($"There is no ship {entry.Id}.");
        ship.SpAdds = [0, 0, 0, 0, 0];
    }

    /// <summary>Slots name parts that the player owns, and no part sits in two ships.</summary>
    internal static void CheckSlots(Player player)
    {
        var owned = player.Parts.Select(p => p.Id).ToHashSet();
        foreach (var ship in player.CustomUnits)
            foreach (var part in ship.Slots.Select(s => s.Part).Where(id => id > 0).Prepend(ship.RootId))
                if (!owned.Remove(part)) throw new Refusal($"Ship {ship.Id} names part {part}, which is not free.");
    }
}

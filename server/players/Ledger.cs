using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What was bought and forged, and how often.</summary>
static class Ledger
{
    // The longest data of a record: a day and a part with its affixes.
    const int longestData = 200;

    internal record Entry(int Id, string? N = null, string? OldName = null, string? D = null, string? OldData = null,
        int? C = null, int? OldCount = null, bool New = false);

    [Record("shopRecord")] static void Buy(Request request, Entry entry) => Write(request, request.Player.ShopRecords, entry);
    [Record("shopRecords")] static void Buy(Request request, Entry[] entries) => Write(request, request.Player.ShopRecords, entries);
    [Record("forgeRecords")] static void Forge(Request request, Entry[] entries) => Write(request, request.Player.ForgeRecords, entries);

    static void Write(Request request, List<TradeRecord> records, params Entry[] entries)
    {
        foreach (var entry in entries)
        {
            if (entry.C < 0 || entry.D?.Length > longestData) throw new Refusal($"Record {entry.Id} cannot hold that.");
            var record = records.Find(r => r.Id == entry.Id);
            if (record == null)
            {
                if (!entry.New || entry.Id is < 0 or > ChangeRecords.HighestId || records.Exists(r => r.Name == entry.N))
                    throw new Refusal($"There is no record {entry.Id}.");
                records.Add(record = new TradeRecord { Id = entry.Id, Name = entry.N ?? "" });
            }
            if (entry.N != null && entry.N != record.Name) throw new Refusal($"Record {entry.Id} is that of {record.Name}, not of {entry.N}.");
            if (entry.D != null && !entry.New) request.Expect(record.Data, entry.OldData, $"data of record {entry.Id}");
            if (entry.C != null && !entry.New) request.Expect(record.Count, entry.OldCount, $"count of record {entry.Id}");
            if (entry.D != null && entry.D != record.Data) Wares.NotePartOfTheDay(request, entry.D);
            record.Data = entry.D ?? record.Data;
            record.Count = entry.C ?? record.Count;
        }
    }

    /// <summary>Takes over a counter that the game has turned by itself. What the clock does not allow stays as it was.</summary>
    /// <param name="offers">Everything that may have such a record.</param>
    public static void Turn(Request request, List<TradeRecord> records, Entry entry, IEnumerable<(InfoControllerParam Rules, string Name)> offers)
    {
        var record = records.Find(r => r.Id == entry.Id);
        var data = record?.Data ?? "";
        var count = record?.Count ?? 0;
        var name = record?.Name ?? entry.N ?? "";
        if (Offer.RulesFor(name, offers) is not var (rules, turn))
        {
            request.Complain($"Nothing is recorded as \"{name}\".");
            return;
        }
        var offer = new Offer(request.Server, request.Player, rules, data, count, turn) { RecordName = name };
        if (offer.Limit.HasTurnCome(offer) && offer.MayTurn(entry.D ?? data, entry.C ?? count)) Write(request, records, entry);
        else request.Complain($"{rules.name} goes from {count}, \"{data}\" to {entry.C}, \"{entry.D}\". It stays.");
    }

    /// <summary>Puts another part of the day in place of the present one.</summary>
    public static void Replace(Request request, List<TradeRecord> records, Entry entry, IEnumerable<(InfoControllerParam Rules, string Name)> offers)
    {
        // Chance may bring the same part again, and then only the count is new.
        var record = records.Find(r => r.Id == entry.Id);
        var name = record?.Name ?? entry.N ?? "";
        var data = entry.D ?? record?.Data ?? "";
        var day = data.Split(',')[0];
        var last = record?.Data.Split(',')[0];
        if (Offer.RulesFor(name, offers) is not var (rules, _) || entry.C is not (null or 0) ||
            day != last && !request.Server.Calendar.MayFollow(day, last ?? "") || Wares.PartOfTheDay(rules, data) == null)
            throw new Refusal($"Not a part of the day for {name}: {data}.");
        Write(request, records, entry);
    }
}

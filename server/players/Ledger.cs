namespace Lampwarden.Server;

/// <summary>What was bought and forged, and how often each mission was fought today.</summary>
static class Ledger
{
    internal record Entry(int Id, string? N = null, string? OldName = null, string? D = null, string? OldData = null, int? C = null, int? OldCount = null, bool New = false);
    internal record Counter(int Id, int? M = null, int? Oldm = null, Moment? T = null, Moment? Oldt = null, int? C = null, int? Oldc = null);

    [Record("shopRecord")] static void Buy(Request request, Entry entry) => Write(request, request.Player.ShopRecords, entry);
    [Record("shopRecords")] static void Buy(Request request, Entry[] entries) => Write(request, request.Player.ShopRecords, entries);
    [Record("forgeRecords")] static void Forge(Request request, Entry[] entries) => Write(request, request.Player.ForgeRecords, entries);

    static void Write(Request request, List<TradeRecord> records, params Entry[] entries)
    {
        foreach (var entry in entries)
        {
            var record = records.Find(r => r.Id == entry.Id);
            if (record == null)
            {
                if (!entry.New || entry.Id is < 0 or > ChangeRecords.HighestId) throw new Refusal($"There is no record {entry.Id}.");
                records.Add(record = new TradeRecord { Id = entry.Id });
            }
            else if (!entry.New)
            {
                if (entry.N != null) request.Expect(record.Name, entry.OldName, $"name of record {entry.Id}");
                if (entry.D != null) request.Expect(record.Data, entry.OldData, $"data of record {entry.Id}");
                if (entry.C != null) request.Expect(record.Count, entry.OldCount, $"count of record {entry.Id}");
            }
            record.Name = Short(entry.N ?? record.Name);
            record.Data = Short(entry.D ?? record.Data);
            record.Count = entry.C ?? record.Count;
        }
    }

    static string Short(string text) => text.Length <= 4096 ? text : throw new Refusal($"A record of {text.Length} characters.");

    [Record("missionCounterSets")]
    static void Count(Request request, Counter[] counters)
    {
        foreach (var change in counters)
        {
            var counter = request.Player.MissionCounters.Find(c => c.Id == change.Id);
            if (counter == null)
            {
                if (change.Id is < 0 or > ChangeRecords.HighestId) throw new Refusal($"There is no mission counter {change.Id}.");
                request.Player.MissionCounters.Add(counter = new MissionCounter { Id = change.Id });
            }
            if (change.M is { } mission) request.Expect(counter.Mission, change.Oldm ?? -1, $"mission of counter {change.Id}");
            if (change.C is { } count) request.Expect(counter.Count, change.Oldc ?? 0, $"counter {change.Id}");
            if (change.T is { } time) request.Expect(counter.Time, change.Oldt ?? Moment.None, $"time of counter {change.Id}");
            (counter.Mission, counter.Count, counter.Time) = (change.M ?? counter.Mission, change.C ?? counter.Count, change.T ?? counter.Time);
        }
    }
}

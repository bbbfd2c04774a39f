using System.Globalization;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Something in the shop or the forge, with what the player's record says of it.</summary>
/// <param name="Rules">Its limit, as the table has it.</param>
/// <param name="Turn">The number of its turn, for offers that come again with a new record.</param>
sealed record Offer(GameServer Server, Player Player, InfoControllerParam Rules, string Data, int Count, int Turn)
{
    static readonly TimeSpan tolerance = TimeSpan.FromHours(1);

    DateTime Local => Server.Now + Server.Facts.ZoneOffset;

    /// <summary>The name of the record, which each offer has for itself or shares with others.</summary>
    public string RecordName { get; init; } = "";

    public Limit Limit => Limit.Of(Rules);

    public DateTime? Time(string rule) => Parse(Rules.GetStr(rule, ""));
    public bool HasCome(DateTime? time) => time == null || Local + tolerance >= time;
    public bool IsOver(DateTime? time) => time != null && Local - tolerance >= time;

    public static DateTime? Parse(string text) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? time : null;

    public bool IsAhead(DateTime time) => time > Local;

    /// <summary>Since when something is under way, by the record.</summary>
    public Moment Begun => Parse(Data) is { } time ? time - Server.Facts.ZoneOffset : Moment.None;

    // ---- which offer a record belongs to ----

    /// <summary>The offer that a request takes, with its record. The entry is null where the game keeps the record to itself.</summary>
    public static Offer Find(Request request, InfoControllerParam? controller, string name, List<TradeRecord> records, Ledger.Entry? entry)
    {
        var rules = controller ?? new InfoControllerParam();
        var record = entry == null ? null : records.Find(r => r.Id == entry.Id);
        var (isIts, turn) = Match(record?.Name ?? entry?.N ?? "", rules, name);
        if (entry != null && !isIts) throw new Refusal($"Record {entry.Id} does not belong to {name}.");
        return new Offer(request.Server, request.Player, rules, record?.Data ?? "", record?.Count ?? 0, turn)
        {
            RecordName = NameOf(rules, name),
        };
    }

    static string NameOf(InfoControllerParam rules, string name) => rules.GetStr("recordName", "") is { Length: > 0 } own ? own : name;

    // Only offers that come again have a record for each time, "Main.Pack.3", and each time has one spelling.
    static (bool IsIts, int Turn) Match(string recordName, InfoControllerParam rules, string name)
    {
        var offerName = NameOf(rules, name);
        if (recordName == offerName) return (true, 0);
        if (!recordName.StartsWith(offerName + ".") || Limit.Of(rules) is not LoopLimit) return (false, 0);
        var number = recordName[(offerName.Length + 1)..];
        return (int.TryParse(number, out var turn) && turn >= 0 && number == turn.ToString(), turn);
    }

    /// <summary>The limit whose record has this name, among all offers; null for one that is sold no more.</summary>
    public static (InfoControllerParam Rules, int Turn)? RulesFor(string recordName, IEnumerable<(InfoControllerParam Rules, string Name)> offers)
    {
        foreach (var (rules, name) in offers)
            if (rules is not null && Match(recordName, rules, name) is (true, var turn)) return (rules, turn);
        return null;
    }

    // ---- what the game does with the record ----

    /// <summary>Whether the game may have turned the record like this by itself; if so, that is noted.</summary>
    public bool MayTurn(string data, int count)
    {
        if (!Limit.MayTurn(this, data, count)) return false;
        Limit.NoteTurned(this, count);
        return true;
    }

    /// <summary>
    /// The offer as it stood when one was taken. The record tells what remained; a day that began or a stock that filled up
    /// just before may have come with it.
    /// </summary>
    public Offer Taken(Ledger.Entry? entry)
    {
        var offer = this;
        if (Limit.Step(this) is { } step && Rules.GetBool("onServer", true))
        {
            if (entry == null) throw new Refusal($"Nothing is recorded for {Rules.name}.");
            offer = this with { Data = entry.D ?? Data, Count = (entry.C ?? Count) - step };
            var hasTurned = (offer.Data, offer.Count) != (Data, Count);
            if (offer.Count < 0 || hasTurned && !MayTurn(offer.Data, offer.Count))
                throw new Refusal($"{Rules.name} has gone from {Count}, \"{Data}\" to {entry.C}, \"{entry.D}\".");
        }
        if (!Limit.IsOpen(offer)) throw new Refusal($"No more {Rules.name}: {offer.Count}, {offer.Data}.");
        Limit.NoteTaken(offer);
        return offer;
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// How often something can be bought or forged. The game keeps the count in a record of the player and turns it by
/// itself, at midnight or after some hours; here each step is checked against the clock.
/// </summary>
abstract class Limit
{
    // The game calls them "RecordDailyLimit" in the shop and "ForgeControllerDailyLimit" in the forge.
    static readonly Dictionary<string, Limit> all = new()
    {
        [""] = new NoLimit(), ["Normal"] = new NoLimit(), ["PlayerItem"] = new NoLimit(), ["Redraw"] = new NoLimit(), ["Vip"] = new NoContract(),
        ["CountLimit"] = new LifetimeLimit(), ["CountLimitCustomUnit"] = new LifetimeLimit(),
        ["CountTimeLimit"] = new WindowLimit(), ["CountTimeLimitLoop"] = new LoopLimit(),
        ["TimeLimit"] = new OpenedLimit(), ["PointTrigger"] = new OpenedLimit(),
        ["CountActive"] = new ActivatedLimit(), ["CountRecover"] = new RecoveringLimit(), ["CountRecoverChest"] = new RecoveringLimit(),
        ["DailyLimit"] = new DailyLimit(), ["DailyLimitPart"] = new DailyLimit(), ["PlayerItemDailyLimit"] = new DailyLimit(),
        ["PlayerItemTiered"] = new DailyLimit(int.MaxValue, 0), ["DailyRandomCommonReward"] = new DailyLimit(1), ["DailyRandom"] = new DailyLimit(1),
    };

    public static Limit Of(InfoControllerParam rules) =>
        all.GetValueOrDefault(rules.name.Replace("ForgeController", "").Replace("Record", "")) ??
            throw new Refusal($"Nobody knows the limit {rules.name}.");

    /// <summary>Whether one more can be had now.</summary>
    public abstract bool IsOpen(Offer offer);

    /// <summary>By how much one more changes the count; null where nothing is counted.</summary>
    public virtual int? Step(Offer offer) => 1;

    /// <summary>Notes that an offer was taken, where the server counts by itself because it cannot take the game's word.</summary>
    public virtual void NoteTaken(Offer offer) { }

    /// <summary>Whether the offer's record can exist yet.</summary>
    public virtual bool HasTurnCome(Offer offer) => true;

    /// <summary>Whether the game may change the record like this without a purchase.</summary>
    public virtual bool MayTurn(Offer offer, string data, int count) => count >= offer.Count;

    /// <summary>Notes that the game did so.</summary>
    public virtual void NoteTurned(Offer offer, int count) { }
}

sealed class NoLimit : Limit
{
    public override bool IsOpen(Offer offer) => true;
    public override int? Step(Offer offer) => null;
}

sealed class NoContract : Limit
{
    public override bool IsOpen(Offer offer) => !offer.Player.TopUp.Contract1;
    public override int? Step(Offer offer) => null;
}

class LifetimeLimit : Limit
{
    public override bool IsOpen(Offer offer) => offer.Count < offer.Rules.GetInt("maxCount", 0);
}

/// <summary>For an offer that is on sale between two moments.</summary>
sealed class WindowLimit : LifetimeLimit
{
    public override bool IsOpen(Offer offer) => base.IsOpen(offer) && offer.HasCome(offer.Time("sellTime")) && !offer.IsOver(offer.Time("endTime"));
}

/// <summary>For an offer that comes again and again, each time with a record of its own: "Main.Pack.3".</summary>
sealed class LoopLimit : LifetimeLimit
{
    public override bool IsOpen(Offer offer)
    {
        // Turn 0 stands for the time before the first turn. The last turn stays until its own days are over.
        var (start, next) = (Start(offer, Math.Max(offer.Turn, 1)), Start(offer, offer.Turn + 1));
        var close = Edge("closeCircle", "closeTime");
        var isItsTurn = HasTurnCome(offer) && (next > close || !offer.IsOver(next));
        var isThere = isItsTurn && offer.HasCome(Edge("openCircle", "openTime")) && !(start > close);
        return isThere && base.IsOpen(offer) && offer.HasCome(Day("sellDay")) && !offer.IsOver(Day("endDay"));

        DateTime? Day(string name) => offer.Rules.GetFloat(name, -1) is >= 0 and var days ? start.AddDays(days) : null;
        DateTime? Edge(string circle, string time) => offer.Rules.GetInt(circle, -1) is >= 1 and var number ? Start(offer, number) : offer.Time(time);
    }

    public override bool HasTurnCome(Offer offer) => offer.Turn == 0 || offer.HasCome(Start(offer, offer.Turn));

    static DateTime Start(Offer offer, int number)
    {
        var first = offer.Time("referenceTime") ?? DateTime.UnixEpoch;
        var circle = offer.Rules.GetStr("loopCircle", "");
        var length = circle.Length > 1 && int.TryParse(circle[..^1], out var count) ? Math.Clamp(count, 1, 1000) : 1;
        var circles = length * Math.Min(number - 1, 10_000);
        return circle.LastOrDefault() switch
        {
            'd' => first.AddDays(circles),
            'w' => first.AddDays(7 * circles),
            _ => first.AddMonths(Math.Min(circles, 10_000)),
        };
    }
}

/// <summary>For an offer that is open for some days after the moment that its record holds.</summary>
sealed class OpenedLimit : Limit
{
    public override bool IsOpen(Offer offer) =>
        offer.Count < offer.Rules.GetInt("maxCount", 1) && Offer.Parse(offer.Data) is { } opened &&
        !offer.IsOver(opened.AddSeconds(KzUtils.CalcDurationStr(offer.Rules.GetStr("openDuration", ""))));

    // Some of these offers open when the game first sees them, the others when the server says so.
    public override bool MayTurn(Offer offer, string data, int count)
    {
        if (data == offer.Data) return count >= offer.Count;
        var isUnset = Offer.Parse(offer.Data) is not { } opened || offer.IsAhead(opened);    // a clock was wrong
        return isUnset && !offer.Rules.name.EndsWith("PointTrigger") && Offer.Parse(data) is { } now && offer.HasCome(now) && count >= offer.Count;
    }
}

class DailyLimit(int most = 50, int step = 1) : Limit
{
    public override bool IsOpen(Offer offer) => (long)offer.Count + Step(offer)!.Value <= offer.Rules.GetInt("limitCount", most);
    public override int? Step(Offer offer) => offer.Rules.GetInt("addCount", step);

    // The record's data is a day such as "2026-12-26", for daily parts followed by the part. A day comes once.
    public override bool MayTurn(Offer offer, string data, int count) =>
        data == offer.Data ? count >= offer.Count : offer.Server.Calendar.MayFollow(Day(data), Day(offer.Data));

    static string Day(string data) => data.Split(',')[0];
}

/// <summary>For an offer that appears once something else was done often enough. From then on it can have a limit for each day.</summary>
sealed class ActivatedLimit : Limit
{
    static int Needed(Offer offer) => offer.Rules.GetInt("activeCondition", 0);

    public override bool IsOpen(Offer offer) =>
        offer.Count >= Needed(offer) && (offer.Rules.GetInt("limitCount", -1) is var limit && (limit < 1 || offer.Count - Needed(offer) < limit));
    public override bool MayTurn(Offer offer, string data, int count) =>
        count >= offer.Count || count == Needed(offer) && offer.Server.Calendar.MayFollow(data, offer.Data);
}

/// <summary>
/// For a stock that fills up by itself. Since when the next one has been coming is noted here: what the game writes into the record
/// could be anything.
/// </summary>
sealed class RecoveringLimit : Limit
{
    // The most free chests for the lesson about chests. One teaches it; the others are for a connection that breaks before the game
    // has said so.
    const int mostLessonChests = 3;

    // The part of an interval by which the game may be early: its clock is another one, and messages take their time.
    const double forgiven = 0.02;

    sealed class Taken
    {
        public int Count;

        /// <summary>By the name of the record.</summary>
        public Dictionary<string, Moment> Since = [];
    }

    static Taken TakenBy(Player player) => player.Get<Taken>("freeChests");
    static bool IsLearning(Player player) => !player.UserState.Tutorial.Exists(t => t is "VR" or "_All") && TakenBy(player).Count < mostLessonChests;

    public static void PutRight(Player player, Func<Moment, Moment> since)
    {
        var stocks = TakenBy(player).Since;
        foreach (var (name, time) in stocks) stocks[name] = since(time);
    }

    static int Most(Offer offer) => offer.Rules.GetInt("maxCountNormal", 0) + Vip.Sum(offer.Player, PrivilegeType.VideoChestLimitAdd);
    static double Interval(Offer offer) => Math.Max(1, offer.Rules.GetInt("recoverMinutes", 0));

    static DateTime Since(Offer offer)
    {
        var now = offer.Server.Now;
        var noted = TakenBy(offer.Player).Since.TryGetValue(offer.RecordName, out var time) ? time : offer.Begun;
        // Time that passed while the stock was full has brought nothing.
        var mostMissing = Math.Max(0, Most(offer) - offer.Count) + forgiven;
        return Moment.Later(WrongClock.Since(noted.Time ?? now, now), now.AddMinutes(-mostMissing * Interval(offer))).Time!.Value;
    }

    static int Recovered(Offer offer) => (int)((offer.Server.Now - Since(offer)).TotalMinutes / Interval(offer) + forgiven);

    static void Note(Offer offer, int recovered) =>
        TakenBy(offer.Player).Since[offer.RecordName] = Since(offer).AddMinutes(recovered * Interval(offer));

    public override bool IsOpen(Offer offer) => offer.Count > 0;
    public override int? Step(Offer offer) => -1;

    // A new player always finds a free chest, until the lesson about them is over.
    public override bool MayTurn(Offer offer, string data, int count) =>
        count <= offer.Count || count == 1 && IsLearning(offer.Player) || count <= Math.Min(Most(offer), offer.Count + Recovered(offer));

    public override void NoteTurned(Offer offer, int count) => Note(offer, Math.Clamp(count - offer.Count, 0, Recovered(offer)));

    public override void NoteTaken(Offer offer)
    {
        TakenBy(offer.Player).Count++;
        Note(offer, 0);
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Luck that gathers in the game with each draw, breaks out in one of them, and then rests for hours. Each kind of battles and chests has
/// its own.
/// </summary>
sealed class GatheredLuck
{
    /// <summary>No more than this has gathered since the last time.</summary>
    public int Points;

    /// <summary>It has broken out after this: a battle can be paused for hours before its result comes.</summary>
    public Moment BrokeOut;
    public Moment LastDraw;

    static Dictionary<string, GatheredLuck> AllOf(Player player) => player.Get<Dictionary<string, GatheredLuck>>("gatheredLuck");

    /// <summary>Where the clock was ahead, nobody knows how long the luck has rested.</summary>
    public static void PutRight(Player player, DateTime now)
    {
        foreach (var luck in AllOf(player).Values)
            if (Moment.Later(luck.LastDraw, luck.BrokeOut).IsAfter(now + WrongClock.SmallError)) luck.BrokeOut = luck.LastDraw = default;
    }

    public static GatheredLuck Of(Player player, string state)
    {
        var all = AllOf(player);
        return all.TryGetValue(state, out var luck) ? luck : all[state] = new() { Points = Purse.StateOf(player, state).Number };
    }

    /// <summary>Whether it has broken out in what the request reports.</summary>
    /// <param name="state">The player's state in which the game counts the points.</param>
    /// <param name="points">The most that the request's draws can have added.</param>
    public static bool HasBrokenOut(Request request, string state, int points, int needed, float hoursOfRest)
    {
        var luck = Of(request.Player, state);
        luck.Points += points;
        var before = luck.LastDraw;
        luck.LastDraw = request.Now;
        if (!request.Has("goodLuck") || request.Read<int>("goodLuck") < 1) return false;
        if (luck.Points < needed) request.Doubt(new Refusal($"Luck has broken out at {luck.Points} points of {needed}."));
        if (luck.BrokeOut.Time is { } last && (request.Now - last).Duration() < TimeSpan.FromHours(hoursOfRest) - Request.ClockDifference)
            request.Doubt(new Refusal($"Luck has broken out at {last} and at {request.Now}."));
        luck.Points = 0;
        luck.BrokeOut = before;
        return true;
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// How often each mission was won today. The game has counters of its own, which are kept for it; here the victories are counted again.
/// </summary>
static class MissionCounters
{
    // The highest number of a game's counter: one for each mission in each difficulty, and some to spare.
    const int most = 1000;

    record Change(int Id, int? M = null, int? Oldm = null, Moment? T = null, Moment? Oldt = null, int? C = null, int? Oldc = null);

    /// <summary>The victories in a mission on the day of the last one.</summary>
    public sealed class Victories
    {
        public int Count;
        public Moment Last;
    }

    public static Dictionary<int, Victories> Won(Player player) => player.Get<Dictionary<int, Victories>>("missionVictories");

    /// <summary>Doubts more victories in a mission than a day allows.</summary>
    public static void Count(Request request, MissionEvents.Mission mission, int victories)
    {
        var number = KzUtils.GetBigMissionId(mission.GameMode, mission.Diffcult, mission.Id);
        if (!Won(request.Player).TryGetValue(number, out var won)) Won(request.Player)[number] = won = new Victories();

        // The game says when it was. Around the hour at which a day begins, it may be in another day than the server for some seconds.
        var told = (request.Find<Change[]>("missionCounterSets") ?? []).LastOrDefault()?.T ?? Moment.None;
        var now = Moment.Later(won.Last, request.JustNow(told));
        if (request.Server.Calendar.HasTurned(won.Last, ConfigMisc._.MissionRefreshHour, now)) won.Count = 0;
        won.Last = now;
        won.Count += victories;
        if (won.Count > ConfigMisc._.MissionBattleCount) request.Doubt(new Refusal($"{mission.Label} was won {won.Count} times today."));
    }

    [Event("missionCounters.set", Records = "missionCounterSets", IsAutomatic = true)]
    static void Note(Request request) { }

    [Record("missionCounterSets")]
    static void Note(Request request, Change[] changes)
    {
        foreach (var change in changes)
        {
            var counter = request.Player.MissionCounters.Find(c => c.Id == change.Id);
            if (counter == null)
            {
                if (change.Id is < 0 or > most) throw new Refusal($"There is no mission counter {change.Id}.");
                request.Player.MissionCounters.Add(counter = new MissionCounter { Id = change.Id });
            }
            if (change.C < 0) throw new Refusal($"A mission cannot be fought {change.C} times.");
            if (change.M is { } mission) request.Expect(counter.Mission, change.Oldm ?? -1, $"mission of counter {change.Id}");
            if (change.C is { } count) request.Expect(counter.Count, change.Oldc ?? 0, $"counter {change.Id}");
            if (change.T is { } time) request.Expect(counter.Time, change.Oldt ?? Moment.None, $"time of counter {change.Id}");
            counter.Mission = change.M ?? counter.Mission;
            counter.Count = change.C ?? counter.Count;
            counter.Time = counter.Count == 0 ? Moment.None : request.NotAhead(change.T ?? counter.Time);
        }
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How often each mission was fought today.</summary>
static class MissionCounters
{
    // The highest number of a counter: one for each mission in each difficulty, and some to spare.
    const int most = 1000;

    record Change(int Id, int? M = null, int? Oldm = null, Moment? T = null, Moment? Oldt = null, int? C = null, int? Oldc = null);

    /// <summary>Refuses victories that the game does not count, and more of them than a day allows.</summary>
    public static void MustRise(Request request, MissionEvents.Mission mission, int victories)
    {
        var number = KzUtils.GetBigMissionId(mission.GameMode, mission.Diffcult, mission.Id);
        var (before, isNewDay) = Find() is { } counter
            ? (counter.Count, request.Server.Calendar.HasTurned(counter.Time, ConfigMisc._.MissionRefreshHour))
            : (0, true);
        request.Apply();
        var now = Find()?.Count ?? 0;
        // For some seconds around the hour at which a day begins, the game may still be in the old one.
        var isCounted = now == before + victories || isNewDay && now == victories;
        if (!isCounted || now > ConfigMisc._.MissionBattleCount)
            request.Doubt(new Refusal($"{mission.Label} was won {before} times, and after {victories} more {now} times."));

        MissionCounter? Find() => request.Player.MissionCounters.Find(c => c.Mission == number);
    }

    [Event("missionCounters.set", Records = "missionCounterSets", IsAutomatic = true)]
    static void Count(Request request) { }

    [Record("missionCounterSets")]
    static void Count(Request request, Change[] changes)
    {
        foreach (var change in changes)
        {
            var counter = request.Player.MissionCounters.Find(c => c.Id == change.Id);
            if (counter == null)
            {
                if (change.Id < 0 || change.Id > most) throw new Refusal($"There is no mission counter {change.Id}.");
                request.Player.MissionCounters.Add(counter = new MissionCounter { Id = change.Id });
            }
            if (change.C < 0) throw new Refusal($"A mission cannot be fought {change.C} times.");
            if (change.M >= 0 && request.Player.MissionCounters.Exists(other => other != counter && other.Mission == change.M && other.Count > 0))
                throw new Refusal($"Mission {change.M} is counted already.");
            // Counters only rise until the day is over.
            if ((change.M ?? counter.Mission) != counter.Mission && counter.Count > 0 || change.C < counter.Count)
                if (!request.Server.Calendar.HasTurned(counter.Time, ConfigMisc._.MissionRefreshHour))
                    throw new Refusal($"Mission {counter.Mission} was fought {counter.Count} times since {counter.Time}.");
            if (change.M is { } mission) request.Expect(counter.Mission, change.Oldm ?? -1, $"mission of counter {change.Id}");
            if (change.C is { } count) request.Expect(counter.Count, change.Oldc ?? 0, $"counter {change.Id}");
            if (change.T is { } time) request.Expect(counter.Time, change.Oldt ?? Moment.None, $"time of counter {change.Id}");
            (counter.Mission, counter.Count) = (change.M ?? counter.Mission, change.C ?? counter.Count);
            if (change.C != null || change.T != null) counter.Time = counter.Count == 0 ? Moment.None : request.JustNow(change.T ?? Moment.None);
        }
    }
}

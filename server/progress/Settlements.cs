using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How much money may wait in a player's settlements.</summary>
sealed class Settlements
{
    /// <summary>Hours of income that were not collected yet, and the moment at which they were counted.</summary>
    public double Waiting;
    public Moment Since;

    /// <summary>The most money that the player's settlements bring in an hour.</summary>
    public static long Income(Player player) => KzSettlementData.initial.settlements
        .Where(s => s.missionId <= KzMissionDefine.misssionCount && StarChart.IsPassed(player, 0, s.missionId)).Sum(s => s.mostInHour);

    /// <summary>Counts the hours that have gone by since the last time, and returns them.</summary>
    public double Count(DateTime now)
    {
        // The most hours that can wait: twice what the settlements hold, for a game whose clock was ahead for some time.
        var most = 2 * (double)ConfigMisc._.SettlementMaxHoursAccumulate;
        var hours = Since.Time is { } since ? (now - since).Duration().TotalHours : most;
        (Waiting, Since) = (Math.Min(most, Waiting + hours), now);
        return hours;
    }

    /// <summary>
    /// The game keeps the money that waits. The server knows only how much it can be, so that none of it is earned twice.
    /// </summary>
    [Event("settlement.collect", Records = "accountAdds")]
    static void Collect(Request request)
    {
        var (income, settlements) = (Income(request.Player), request.Player.Get<Settlements>("settlements"));
        var times = request.Read<bool>("isDouble") ? 2 : 1;
        settlements.Count(request.Now);
        request.MayGain(new Allowance().Money((long)Math.Ceiling(times * settlements.Waiting * income)));
        var gained = (request.Find<Purse.Money[]>("accountAdds") ?? []).Sum(gain => (long)gain.Amount);
        if (income > 0) settlements.Waiting -= (double)gained / (times * income);
    }
}

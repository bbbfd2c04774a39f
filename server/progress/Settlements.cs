using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How much money may wait in a player's settlements.</summary>
sealed class Settlements
{
    /// <summary>Hours of income that were not collected yet, and the moment at which they were counted.</summary>
    public double Waiting;
    public Moment Since;

    /// <summary>
    /// The game keeps the money that waits. The server knows only how much it can be, so that none of it is earned twice.
    /// </summary>
    [Event("settlement.collect", Records = "accountAdds")]
    static void Collect(Request request)
    {
        var player = request.Player;
        var settlements = request.Player.Get<Settlements>("settlements");
        var perHour = KzSettlementData.initial.settlements
            .Where(s => s.missionId <= KzMissionDefine.misssionCount && StarChart.IsPassed(player, 0, s.missionId)).Sum(s => s.mostInHour);
        // The most hours that can wait: twice what the settlements hold, for a game whose clock was ahead for some time.
        var most = 2 * (double)ConfigMisc._.SettlementMaxHoursAccumulate;
        var times = request.Read<bool>("isDouble") ? 2 : 1;
        settlements.Waiting = settlements.Since.Time is { } since
            ? Math.Min(most, settlements.Waiting + (request.Now - since).Duration().TotalHours)
            : most;
        settlements.Since = request.Now;
        request.MayGain(new Allowance().Money((long)Math.Ceiling(times * settlements.Waiting * perHour)));
        var gained = (request.Find<Purse.Money[]>("accountAdds") ?? []).Sum(gain => (long)gain.Amount);
        if (perHour > 0) settlements.Waiting -= (double)gained / (times * perHour);
    }
}

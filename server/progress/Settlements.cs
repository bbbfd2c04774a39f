using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What was collected from the settlements today.</summary>
sealed class Settlements
{
    const int mostHoursInDay = 4 * 24;

    public string Day = "";
    public long Money;

    /// <summary>The money waits in the game; here stands how much there can be at most.</summary>
    [Event("settlement.collect", Records = "accountAdds")]
    static void Collect(Request request)
    {
        var player = request.Player;
        var perHour = KzSettlementData.initial.settlements
            .Where(s => s.missionId <= KzMissionDefine.misssionCount && StarChart.IsPassed(player, 0, s.missionId)).Sum(s => (long)s.moneyAdd);
        var hours = (request.Read<bool>("isDouble") ? 2 : 1) * (double)ConfigMisc._.SettlementMaxHoursAccumulate;
        request.MayGain(new Allowance().Money((long)(hours * perHour)));

        var collected = player.Get<Settlements>("settlements");
        var today = request.Server.Calendar.Date;
        if (collected.Day != today) (collected.Day, collected.Money) = (today, 0);
        collected.Money += (request.Find<Purse.Money[]>("accountAdds") ?? []).Sum(gain => (long)gain.Amount);
        if (collected.Money > mostHoursInDay * perHour) throw new Refusal($"{collected.Money} money from settlements in a day.");
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Battles that cost nothing but the time that they take: breakthroughs, and those of cruise fleets. Nobody can fight them all day and all
/// night, but a modified game could say so.
/// </summary>
sealed class FreeBattles
{
    static readonly TimeSpan shortestBattle = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The most breakthroughs in a day. Those that pay take a strong ship a minute and a half, at the speed of a VIP and with the way to the
    /// next one: that is three hours of nothing else.
    /// </summary>
    public const int MostBreakthroughs = 120;

    // Each level brings more of them within reach, from the fifteenth on. Random quests come sooner, and bring little then.
    const int moneyOfLevel = 11_500, levelsWithout = 7, firstLevel = 15, moneyOfOtherFleet = 6000;

    public Moment LastBattle;
    public string Day = "";

    /// <summary>How many of the day's battles were no fleet's, and the money that all have brought.</summary>
    public int Count;
    public long Money;

    public static FreeBattles Of(Player player) => player.Get<FreeBattles>("freeBattles");

    /// <summary>
    /// The most money that they bring in a day, together with the quests that the game makes up: a little more than a good player earns who
    /// fights from morning to night (tests/campaign/run --day). Further fleets bring more, though only swept battles leave time for them.
    /// </summary>
    public static long MostMoney(Player player) =>
        moneyOfLevel * (Math.Max(player.Base.Level, firstLevel) - levelsWithout) +
        moneyOfOtherFleet * player.Base.Level * Math.Max(0, player.CruiseFleets.Count - 1);

    static FreeBattles Today(Request request)
    {
        var (battles, today) = (Of(request.Player), request.Server.Calendar.Date);
        if (battles.Day != today) (battles.Day, battles.Count, battles.Money) = (today, 0, 0);
        return battles;
    }

    /// <param name="most">The daily number up to which they pay.</param>
    public static void Fight(Request request, int most)
    {
        var battles = Today(request);
        if (battles.LastBattle.Time is { } last && (request.Now - last).Duration() < shortestBattle) throw PaidBattles.NoSuchBattle(request);
        battles.LastBattle = request.Now;
        if (++battles.Count > most) request.Doubt(new Refusal($"The {battles.Count}th battle of the day that cost nothing."));
    }

    public static void Earn(Request request, KzGameMode mode)
    {
        if (mode is KzGameMode.SimpleMission or KzGameMode.Cruise) Earn(request);
    }

    /// <summary>Counts the money that this request brings.</summary>
    public static void Earn(Request request)
    {
        var battles = Today(request);
        battles.Money += (request.Find<Purse.Money[]>("accountAdds") ?? []).Where(gain => gain.Type == "money").Sum(gain => (long)gain.Amount);
        if (battles.Money > MostMoney(request.Player))
            request.Doubt(new Refusal($"{battles.Money} money of free battles and random quests in one day, at level {request.Player.Base.Level}."));
    }
}

using System.Text.Json.Serialization;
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
    const int moneyOfLevel = 10_000, levelsWithout = 4, firstLevel = 15;

    // What a good player gets of all that missions can pay: he misses a star now and then.
    const float usualShare = 0.98f;

    // Each coin above that counts for one and a half. A game that never misses a star never sleeps either, and its settlements grow sooner.
    const float weightOfExcess = 1.5f;

    public Moment LastBattle;
    public string Day = "";

    /// <summary>How many of the day's battles were no fleet's, and the money that all have brought.</summary>
    public int Count;
    public long Money;

    /// <summary>What the day's missions have brought above the usual, or below it.</summary>
    public long Excess;

    /// <summary>
    /// The money that counts for the day. Whoever has won each mission with all its stars, as a modified game says, has less left to earn
    /// here, and who has lost some has more.
    /// </summary>
    [JsonIgnore] public long Counted => Money + (long)(Excess > 0 ? weightOfExcess * Excess : Excess);

    public static FreeBattles Of(Player player) => player.Get<FreeBattles>("freeBattles");

    /// <summary>
    /// The most money that they bring in a day, together with the quests that the game makes up: as much as a good player earns who fights
    /// from morning to night (tests/campaign/run --day). Further cruise fleets leave him no more time. Their battles can be swept, but a sweep
    /// costs a token, and does not count here.
    /// </summary>
    public static long MostMoney(Player player) => moneyOfLevel * (Math.Max(player.Base.Level, firstLevel) - levelsWithout);

    static FreeBattles Today(Request request)
    {
        var (battles, today) = (Of(request.Player), request.Server.Calendar.Date);
        if (battles.Day == today) return battles;
        (battles.Day, battles.Count) = (today, 0);
        battles.Money = battles.Excess = 0;
        return battles;
    }

    /// <param name="most">The daily number up to which they pay.</param>
    public static void Fight(Request request, int most)
    {
        var battles = Today(request);
        if (battles.LastBattle.Time is { } last && (request.Now - last).Duration() < shortestBattle) throw PaidBattles.NoSuchBattle(request);
        battles.LastBattle = request.Now;
        if (++battles.Count > most) EndPay(request, $"The {battles.Count}th battle of the day that cost nothing.");
    }

    /// <summary>Counts the money that a victory brings, or its doubling.</summary>
    public static void Earn(Request request, MissionEvents.Mission mission)
    {
        if (mission.GameMode is KzGameMode.SimpleMission or KzGameMode.Cruise) Earn(request);
        else if (mission.GameMode == KzGameMode.Mission) Today(request).Excess += MoneyOf(request) - Usual(mission);
    }

    static long Usual(MissionEvents.Mission mission)
    {
        var pay = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Mission, mission.Diffcult, mission.Id);
        var salvage = ConfigBattleDrop._.LootMoneyMissionMaxFactor[mission.Diffcult].basic * pay;
        return (long)(usualShare * (Loot.QuestMoney(pay, stars: 3) + salvage));
    }

    /// <summary>Counts the money that this request brings.</summary>
    public static void Earn(Request request)
    {
        var battles = Today(request);
        battles.Money += MoneyOf(request);
        if (battles.Counted > MostMoney(request.Player))
            EndPay(request, $"{battles.Counted} money of free battles and random quests in one day, at level {request.Player.Base.Level}.");
    }

    // Somebody may really have played all day long, and is told so.
    static void EndPay(Request request, string why) => request.Doubt(new Refusal(why), RspCode.EnoughForToday);

    static long MoneyOf(Request request) =>
        (request.Find<Purse.Money[]>("accountAdds") ?? []).Where(gain => gain.Type == "money").Sum(gain => (long)gain.Amount);
}

using System.Security.Cryptography;
using System.Text;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What the server remembers of a player's battles. Fuel buys a ticket, the result of the battle uses it; it is kept with
/// the player, so that a restart in between costs nobody the battle.
/// </summary>
sealed class PaidBattles
{
    /// <summary>The battle that was won last.</summary>
    public sealed class Victory
    {
        public string Label = "";
        public List<Spoil> Spoils = [];
        public bool IsDoubled;

        /// <summary>Whether it was the first in its mission: the chest for that one knows luck.</summary>
        public bool IsFirst;
    }

    public sealed class Spoil
    {
        public RewardClazz Clazz;
        public string Name = "";
        public long Amount;
    }

    static readonly TimeSpan shortestBattle = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The most breakthroughs in a day. Those that pay take a strong ship a minute and a half, at the speed of a VIP and with the way to the
    /// next one: that is three hours of nothing else.
    /// </summary>
    public const int MostBreakthroughs = 120;

    /// <summary>Fuel that was paid for a battle whose result has not come, and when.</summary>
    public int Ticket;
    public Moment Begun;
    public string LastResult = "";
    public Victory? LastVictory;
    public Moment LastFreeBattle;

    /// <summary>The day of the last free battle, and how many battles cost nothing on it.</summary>
    public string FreeDay = "";
    public int FreeBattles;

    /// <summary>Tutorials that have paid, and missions whose first doubled reward was taken.</summary>
    public List<int> Tutorials = [], FirstDoubles = [];

    public bool HasHadLessonPart;

    public static PaidBattles Of(Player player) => player.Get<PaidBattles>("battles");

    [Event("playerInfo.fuelCost", Records = "fuelCost")]
    static void BuyTicket(Request request)
    {
        var misc = ConfigMisc._;
        var amount = request.Read<FuelTank.Cost>("fuelCost").FuelCost;
        if (amount != misc.BattleFuelCost && amount != misc.BattlePirateFuelCost && amount != misc.BattleEndlessFuelCost)
            throw new Refusal($"No battle costs {amount} fuel.");
        (Of(request.Player).Ticket, Of(request.Player).Begun) = (amount, request.Now);
    }

    public static void UseTicket(Request request, int price, bool isWon)
    {
        var battles = Of(request.Player);
        battles.Ticket = battles.Ticket >= price ? 0 : throw NoSuchBattle(request);
        if (isWon) request.MustHaveLasted(battles.Begun);
    }

    /// <summary>Some battles cost nothing but the time that they take. They pay up to a daily number that nobody reaches by hand.</summary>
    public static void FightFree(Request request, int most)
    {
        var battles = Of(request.Player);
        if (battles.LastFreeBattle.Time is { } last && (request.Now - last).Duration() < shortestBattle) throw NoSuchBattle(request);
        battles.LastFreeBattle = request.Now;
        var today = request.Server.Calendar.Date;
        if (battles.FreeDay != today) (battles.FreeDay, battles.FreeBattles) = (today, 0);
        if (++battles.FreeBattles > most) request.Doubt(new Refusal($"The {battles.FreeBattles}th battle of the day that cost nothing."));
    }

    /// <summary>A battle is fought once. The same result again is one whose answer was lost, and needs nothing more.</summary>
    public static Refusal NoSuchBattle(Request request) =>
        Of(request.Player).LastResult == Digest(request) ? Refusal.AlreadyDone : new Refusal("Nobody has begun this battle.");

    public static void Remember(Request request) => Of(request.Player).LastResult = Digest(request);

    // The digest of a result leaves out the login token, which may be another one by now.
    static string Digest(Request request) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(
        request.Event.Name +
            string.Concat(request.Body.EnumerateObject().Where(m => m.Name != "token").Select(m => m.Name + m.Value.GetRawText())))))[..32];
}

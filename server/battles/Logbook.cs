using System.Security.Cryptography;
using System.Text;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What the server remembers of a player's battles. Fuel buys a ticket, the result of the battle uses it; it is kept with
/// the player, so that a restart in between costs nobody the battle.
/// </summary>
sealed class Logbook
{
    /// <summary>The battle that was won last, until its reward was doubled.</summary>
    public sealed class Victory
    {
        public string Label = "";
        public List<Spoil> Spoils = [];
    }

    public sealed class Spoil
    {
        public RewardClazz Clazz;
        public string Name = "";
        public long Amount;
    }

    static readonly TimeSpan shortestBattle = TimeSpan.FromSeconds(10);

    /// <summary>Fuel that was paid for a battle whose result has not come.</summary>
    public int Ticket;
    public string LastResult = "";
    public Victory? LastVictory;
    public Moment LastFreeBattle;

    /// <summary>Won so far, by playing or not.</summary>
    public int Victories;

    /// <summary>Tutorials that have paid, and missions whose first doubled reward was taken.</summary>
    public List<int> Tutorials = [], FirstDoubles = [];

    public bool HasHadLessonPart;

    public static Logbook Of(Player player) => player.Get<Logbook>("battles");

    [Event("playerInfo.fuelCost", Records = "fuelCost")]
    static void BuyTicket(Request request)
    {
        var misc = ConfigMisc._;
        var amount = request.Read<Tank.Cost>("fuelCost").FuelCost;
        if (amount != misc.BattleFuelCost && amount != misc.BattlePirateFuelCost && amount != misc.BattleEndlessFuelCost)
            throw new Refusal($"No battle costs {amount} fuel.");
        Of(request.Player).Ticket = amount;
    }

    public static void UseTicket(Request request, int price)
    {
        var log = Of(request.Player);
        log.Ticket = log.Ticket >= price ? 0 : throw NoSuchBattle(request);
    }

    /// <summary>Some battles cost nothing but the time that they take.</summary>
    public static void FightFree(Request request)
    {
        var log = Of(request.Player);
        if (log.LastFreeBattle.Time is { } last && (request.Now - last).Duration() < shortestBattle) throw NoSuchBattle(request);
        log.LastFreeBattle = request.Now;
    }

    /// <summary>A battle is fought once. The same result again is one whose answer was lost, and needs nothing more.</summary>
    public static Refusal NoSuchBattle(Request request) =>
        Of(request.Player).LastResult == Digest(request) ? Refusal.AlreadyDone : new Refusal("Nobody has begun this battle.");

    public static void Remember(Request request) => Of(request.Player).LastResult = Digest(request);

    // Of everything but the login, which may be another one by now.
    static string Digest(Request request) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(
        request.Event.Name +
            string.Concat(request.Body.EnumerateObject().Where(m => m.Name != "token").Select(m => m.Name + m.Value.GetRawText())))))[..32];
}

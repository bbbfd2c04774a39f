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

    /// <summary>Fuel that was paid for a battle whose result has not come.</summary>
    public int Ticket;
    public string LastResult = "";
    public Moment LastEnd;
    public bool WasLastUnpaid;
    public Victory? LastVictory;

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
        Of(request.Player).Ticket = amount;
    }

    public static void UseTicket(Request request, int price)
    {
        var battles = Of(request.Player);
        battles.Ticket = battles.Ticket >= price ? 0 : throw NoSuchBattle(request);
    }

    /// <summary>A battle is fought once. The same result again is one whose answer was lost, and needs nothing more.</summary>
    public static Refusal NoSuchBattle(Request request) =>
        !IsRepeated(request) ? new Refusal("Nobody has begun this battle.")
            : Of(request.Player).WasLastUnpaid ? new Refusal("It was not paid before.", RspCode.Doubted) : Refusal.AlreadyDone;

    static bool IsRepeated(Request request) => Of(request.Player).LastResult == Digest(request);

    /// <summary>
    /// Whether this result has come before, and is not that of another battle that has brought the same. Older games do not say when a battle
    /// ended: from them, the same result counts as sent again when it comes within seconds, since nobody gets through another battle so fast.
    /// </summary>
    public static bool HasComeBefore(Request request) => IsRepeated(request) &&
        (request.Has("endedAt") || Of(request.Player).LastEnd.Time is { } last && (request.Now - last).Duration().TotalSeconds < 10);

    public static void Remember(Request request)
    {
        var battles = Of(request.Player);
        battles.LastResult = Digest(request);
        battles.LastEnd = request.Now;
        battles.WasLastUnpaid = request.IsUnpaid;
    }

    // The digest of a result leaves out the login token, which may be another one by now.
    static string Digest(Request request) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(
        request.Event.Name +
            string.Concat(request.Body.EnumerateObject().Where(m => m.Name != "token").Select(m => m.Name + m.Value.GetRawText())))))[..32];
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Keeps a wrong clock from stretching a player's VIP contracts, or shortening them. One that ends later than any can was signed while the
/// clock was ahead, or the clock is behind now: nobody can tell. So it is cut, and gets the rest back once the clock has leapt over as much
/// time. A player who has only been away for so long gets it back, too, but gains nothing: the contract has run on meanwhile.
/// </summary>
sealed class ContractEnds
{
    /// <summary>When the player last asked how long the contracts last.</summary>
    public Moment LookedAt;

    /// <summary>Their ends before they were cut.</summary>
    public Moment Uncut1, Uncut2;

    // A contract may be signed again some days before it ends.
    static TimeSpan Longest => TimeSpan.FromDays(Vip.ContractDays + ConfigTopUp._.ContractExtensionAdvanceDay);

    public static void PutRight(Player player, DateTime now)
    {
        if (WrongClock.IsUnset(now)) return;
        var topUp = player.TopUp;
        var ends = player.Get<ContractEnds>("contractEnds");
        var leap = now - (ends.LookedAt.Time ?? now);
        ends.LookedAt = now;
        (topUp.Contract1EndTS, ends.Uncut1) = PutRight(topUp.Contract1EndTS, ends.Uncut1, leap, now);
        (topUp.Contract2EndTS, ends.Uncut2) = PutRight(topUp.Contract2EndTS, ends.Uncut2, leap, now);
    }

    static (Moment End, Moment Uncut) PutRight(Moment end, Moment uncut, TimeSpan leap, DateTime now)
    {
        var rest = uncut.Time - end.Time;
        if (rest > TimeSpan.Zero && leap >= rest) end = uncut;
        // A few hours more do not matter. To cut them off would be to forget the greater rest.
        return end.IsAfter((now + Longest).AddDays(1)) ? (now + Longest, end) : (end, uncut);
    }
}

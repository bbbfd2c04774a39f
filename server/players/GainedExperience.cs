using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The experience that battles and quests bring.</summary>
static class GainedExperience
{
    internal record Gain(int OldExp, int ExpAdd);

    /// <summary>
    /// How much the gain adds to the stored experience. Of two rewards in one body the second has replaced the first, so its old value
    /// may already hold the other's gain.
    /// </summary>
    public static long Count(Player player, Gain gain) => (long)gain.OldExp + ChangeRecords.CheckedAmount(gain.ExpAdd) - player.Base.Exp;

    [Record("playerBaseExpAdd")]
    static void Add(Request request, Gain gain)
    {
        var standing = request.Player.Base;
        if (gain.OldExp < standing.Exp) request.Expect(standing.Exp, gain.OldExp, "experience");
        standing.Exp = Gains.Sum(gain.OldExp, ChangeRecords.CheckedAmount(gain.ExpAdd));
    }
}

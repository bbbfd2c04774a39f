using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// The levels of content at one of which the game draws something: each is as likely as the others. They decide what can come at all, and
/// how good it turns out.
/// </summary>
readonly record struct ContentLevels(int Lowest, int Highest)
{
    public static readonly ContentLevels Any = new(0, KzConst.MaxCLevel);

    public static ContentLevels At(int level) => new(level, level);
    public static ContentLevels Of(ConfigCLevel.Range range) => new(range.bottom, range.Highest());

    public static ContentLevels Of(ConfigCLevel.WideningRange range, Player player) =>
        new(range.bottom, range.Highest(player.Base.Level, ConfigCommon._.PlayerBaseMaxLevel));

    public static ContentLevels AtSea(KzCruiseMode enemy, Player player) => ConfigCLevel.OfCruise(enemy) is { } range ? Of(range, player) : At(0);

    /// <summary>In how many of all draws something is open.</summary>
    public float Share(Predicate<int> isOpen)
    {
        var open = 0;
        for (var level = Lowest; level <= Highest; level++)
            if (isOpen(level)) open++;
        return open / (Highest - Lowest + 1f);
    }
}

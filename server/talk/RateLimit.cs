namespace Lampwarden.Server;

/// <summary>
/// Allows something so many times at once, and then again bit by bit: all of it after the span of time. What is refused does not count.
/// </summary>
sealed class RateLimit(int most, TimeSpan span)
{
    /// <summary>In milliseconds, by a clock that nobody can set. Tests do, or a busy machine would be allowed more.</summary>
    internal static Func<long> clock = () => Environment.TickCount64;

    double used;
    long last = clock();

    public bool IsUsedUp => UsedNow > most - 1;

    double UsedNow => Math.Max(0, used - (clock() - last) / span.TotalMilliseconds * most);

    /// <param name="times">How many times this counts.</param>
    public bool Allows(int times = 1)
    {
        (used, last) = (UsedNow, clock());
        if (used + times > most) return false;
        used += times;
        return true;
    }
}

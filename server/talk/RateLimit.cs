namespace Lampwarden.Server;

/// <summary>
/// Allows something so many times at once, and then again bit by bit: all of it after the span of time. What is refused does not count.
/// </summary>
sealed class RateLimit(int most, TimeSpan span)
{
    double used;
    long last = Environment.TickCount64;

    public bool IsUsedUp => UsedNow > most - 1;

    double UsedNow => Math.Max(0, used - (Environment.TickCount64 - last) / span.TotalMilliseconds * most);

    /// <param name="times">How many times this counts.</param>
    public bool Allows(int times = 1)
    {
        (used, last) = (UsedNow, Environment.TickCount64);
        if (used + times > most) return false;
        used += times;
        return true;
    }
}

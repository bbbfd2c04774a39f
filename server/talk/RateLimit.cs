namespace Lampwarden.Server;

/// <summary>Allows something so many times in each span of time.</summary>
sealed class RateLimit(int most, TimeSpan span)
{
    long spanStart = Environment.TickCount64;
    int count;

    public bool IsUsedUp => count >= most && Environment.TickCount64 - spanStart < span.TotalMilliseconds;

    /// <param name="times">How many times this counts.</param>
    public bool Allows(int times = 1)
    {
        var now = Environment.TickCount64;
        if (now - spanStart >= span.TotalMilliseconds)
        {
            spanStart = now;
            count = 0;
        }
        count += times;
        return count <= most;
    }
}

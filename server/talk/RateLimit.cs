namespace Lampwarden.Server;

/// <summary>Allows something so many times in each span of time.</summary>
sealed class RateLimit(int most, TimeSpan span)
{
    long spanStart = Environment.TickCount64;
    int count;

    public bool Allows()
    {
        var now = Environment.TickCount64;
        if (now - spanStart >= span.TotalMilliseconds)
        {
            spanStart = now;
            count = 0;
        }
        return ++count <= most;
    }
}

namespace Lampwarden.Tests.Server;

/// <summary>Moments around the hour at which the server's days begin, each with what a greedy game's clock may claim to show.</summary>
static class TurnOfDay
{
    static readonly DateTime four = new(2026, 3, 3, 4, 0, 0, DateTimeKind.Utc);

    public static IEnumerable<(DateTime Now, DateTime Told)> Times =>
        from now in new[] { -4, -3, -1, 1, 30 }
        from ahead in new[] { -50, 0, 4 }
        select (four.AddSeconds(now), four.AddSeconds(now + ahead));
}

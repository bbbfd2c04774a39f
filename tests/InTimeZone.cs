namespace Lampwarden.Tests;

/// <summary>Puts the machine into another time zone for one test. Windows ignores this, and stays where it is.</summary>
public sealed class InTimeZone : IDisposable
{
    readonly string before = Environment.GetEnvironmentVariable("TZ");

    public InTimeZone(string zone) => MoveTo(zone);
    public void Dispose() => MoveTo(before);

    public static void MoveTo(string zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        TimeZoneInfo.ClearCachedData();
    }
}

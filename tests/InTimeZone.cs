namespace Lampwarden.Tests;

/// <summary>The machine stands somewhere else for one test. Windows does not go along, and stays where it is.</summary>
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

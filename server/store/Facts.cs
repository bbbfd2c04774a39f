using System.Globalization;

namespace Lampwarden.Server;

/// <summary>Single values that the server keeps about itself.</summary>
sealed class Facts
{
    readonly Store store;

    public Facts(Store store)
    {
        this.store = store;
        var minutes = this["zoneOffsetMinutes"] ??= ((int)TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow).TotalMinutes)
            .ToString(CultureInfo.InvariantCulture);
        ZoneOffset = TimeSpan.FromMinutes(int.Parse(minutes, CultureInfo.InvariantCulture));
    }

    /// <summary>Summer time would move the game's days about, so the zone of the first start stays.</summary>
    public TimeSpan ZoneOffset { get; }

    public string? this[string name]
    {
        get => store.Value<string>($"SELECT value FROM facts WHERE name = {name}");
        set => store.Run($"INSERT INTO facts VALUES ({name}, {value}) ON CONFLICT DO UPDATE SET value = excluded.value");
    }
}

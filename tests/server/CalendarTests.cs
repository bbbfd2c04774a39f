namespace Lampwarden.Tests.Server;

public class CalendarTests
{
    // Times are those of Greenwich, and it is noon of March 2 there. Days begin at four by the server's clock.
    [Theory]
    [InlineData("UTC", "03-02 03:59", true)]
    [InlineData("UTC", "03-02 04:01", false)]
    [InlineData("Asia/Tokyo", "03-01 18:59", true)]
    [InlineData("Asia/Tokyo", "03-01 19:01", false)]
    [InlineData("America/Los_Angeles", "03-01 11:59", true)]    // there it is four in the morning just now
    [InlineData("America/Los_Angeles", "03-02 11:59", true)]
    [InlineData("America/New_York", "03-02 08:59", true)]
    [InlineData("America/New_York", "03-02 09:01", false)]
    public async Task A_day_begins_by_the_servers_own_clock(string zone, string since, bool hasTurned)
    {
        using var home = new InTimeZone(zone);
        await using var server = await TestServer.Start();
        Assert.Equal(hasTurned, server.Live.Calendar.HasTurned(DateTime.Parse($"2026-{since}Z").ToUniversalTime(), hour: 4, server.Now));
    }

    [Theory]
    [InlineData("2026-02-28", false)]
    [InlineData("2026-03-01", true)]    // in Samoa
    [InlineData("2026-03-02", true)]
    [InlineData("2026-03-03", true)]    // in Auckland
    [InlineData("2026-03-04", false)]
    [InlineData("yesterday", false)]
    public async Task Today_is_whatever_day_it_is_somewhere(string date, bool isToday)
    {
        await using var server = await TestServer.Start();
        server.Now = new DateTime(2026, 3, 2, 10, 59, 0, DateTimeKind.Utc);
        Assert.Equal(isToday, server.Live.Calendar.IsToday(date));
    }
}

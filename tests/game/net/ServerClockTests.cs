using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ServerClockTests
{
    static readonly DateTime now = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>A reply that was asked for some seconds ago, of a server whose clocks are that many hours ahead.</summary>
    sealed class Reply : TavoRequest
    {
        public Reply(double secondsAgo, double hoursAhead)
        {
            timeReq = DateTime.Now.AddSeconds(-secondsAgo);
            dataRsp = new Json
            {
                { "time", Stamp(now) }, { "zoneCheckTime", Stamp(new DateTime(2020, 1, 2, 0, 0, 0, DateTimeKind.Utc).AddHours(-hoursAhead)) },
            };
        }

        static string Stamp(DateTime time) => new DateTimeOffset(time).ToUnixTimeMilliseconds().ToString();
    }

    public ServerClockTests() => GameClient.Init(null, null, null, null, null);

    static void Hear(TavoRequest reply) => ((LoadTaskRequest)TavoNetworkTime.InitTask()).onDataFill(reply);

    [Fact]
    public void The_servers_time_has_grown_older_on_its_way()
    {
        var began = DateTime.UtcNow;
        Hear(new Reply(4, 0));
        var age = TavoNetworkTime.time.ToUniversalTime() - now;
        Assert.InRange(age.TotalSeconds, 1.99, 2.01 + (DateTime.UtcNow - began).TotalSeconds);
    }

    [Theory]
    [InlineData(0, "20:00")]
    [InlineData(8, "12:00")]
    [InlineData(-5.5, "01:30 next day")]
    public void Times_of_the_tables_are_those_of_the_servers_wall_clock(double hoursAhead, string eightInTheEvening)
    {
        Hear(new Reply(0, hoursAhead));
        Assert.Equal(eightInTheEvening, Shown(TavoNetworkTime.ConfigTimeAdjust(new DateTime(2026, 3, 2, 20, 0, 0))));
        Assert.Equal(TavoDateTime.NO_INIT_DATETIME, TavoNetworkTime.ConfigTimeAdjust(TavoDateTime.NO_INIT_DATETIME));
    }

    /// <summary>It is noon, and days begin at five by the server's clock.</summary>
    [Theory]
    [InlineData(0, "03-02 04:59", true)]
    [InlineData(0, "03-02 05:01", false)]
    [InlineData(0, "03-01 05:01", true)]
    [InlineData(12, "03-01 16:59", true)]
    [InlineData(12, "03-01 17:01", false)]
    [InlineData(-10, "03-01 14:59", true)]
    [InlineData(-10, "03-01 15:01", false)]
    [InlineData(0, "03-09 12:00", true)]    // written by a clock that was wrong
    public void Days_begin_where_the_server_is(double hoursAhead, string since, bool hasBegun)
    {
        Hear(new Reply(0, hoursAhead));
        Assert.Equal(hasBegun, TavoNetworkTime.HasDayBegun(DateTime.Parse($"2026-{since}Z"), 5));
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(8, false)]
    public void A_day_can_be_too_young_to_count(int atLeastHoursAgo, bool hasBegun)
    {
        Hear(new Reply(0, 0));
        Assert.Equal(hasBegun, TavoNetworkTime.HasDayBegun(now.AddHours(-8), 5, secondsAgo: atLeastHoursAgo * 3600));
    }

    [Fact]
    public void An_offer_opens_by_the_servers_wall_clock_wherever_the_player_is()
    {
        LiveGame Begin()
        {
            using var home = new InTimeZone("Asia/Tokyo");
            return LiveGame.Begin();
        }

        // Noon in Greenwich is nine in the evening in Tokyo.
        using var game = Begin();
        using var away = new InTimeZone("America/Los_Angeles");
        game.LogInAgain();
        Assert.True(Window("20:00", "22:00").isShown);
        Assert.False(Window("22:00", "23:00").isShown || Window("11:00", "13:00").isShown || Window("03:00", "05:00").isShown);

        static SaleWindow Window(string from, string until) => SaleWindow.Fixed(new InfoControllerParam
        {
            ["showTime"] = $"2026-03-02 {from}", ["hideTime"] = $"2026-03-02 {until}",
        });
    }

    static string Shown(DateTime time) => time.ToUniversalTime().ToString("HH:mm") + (time.ToUniversalTime().Day > now.Day ? " next day" : "");
}

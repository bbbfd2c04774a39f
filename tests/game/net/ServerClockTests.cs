using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ServerClockTests
{
    static readonly DateTime now = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>A reply that was asked for some seconds ago, of a server whose clocks are so many hours ahead.</summary>
    sealed class Reply : TavoRequest
    {
        public Reply(double secondsAgo, double hoursAhead)
        {
            timeReq = DateTime.Now.AddSeconds(-secondsAgo);
            dataRsp = new Json { { "time", Stamp(now) }, { "zoneCheckTime", Stamp(new DateTime(2020, 1, 2, 0, 0, 0, DateTimeKind.Utc).AddHours(-hoursAhead)) } };
        }

        static string Stamp(DateTime time) => new DateTimeOffset(time).ToUnixTimeMilliseconds().ToString();
    }

    public ServerClockTests() => GameClient.Init(null, null, null, null, null);

    static void Hear(TavoRequest reply) => ((LoadTaskRequest)TavoNetworkTime.InitTask()).onDataFill(reply);

    [Fact]
    public void The_servers_time_has_grown_older_on_its_way()
    {
        Hear(new Reply(4, 0));
        Assert.Equal(now.AddSeconds(2), TavoNetworkTime.time.ToUniversalTime(), TimeSpan.FromSeconds(0.5));
    }

    [Theory]
    [InlineData(0, "20:00", "05:00")]
    [InlineData(8, "12:00", "21:00")]
    [InlineData(-5.5, "01:30 next day", "10:30")]
    public void Times_of_the_tables_are_those_of_the_servers_wall_clock(double hoursAhead, string eightInTheEvening, string nextFive)
    {
        Hear(new Reply(0, hoursAhead));
        Assert.Equal(eightInTheEvening, Shown(TavoNetworkTime.ConfigTimeAdjust(new DateTime(2026, 3, 2, 20, 0, 0))));
        Assert.Equal(nextFive, Shown(TavoNetworkTime.NextHour(now, 5)).Replace(" next day", ""));
        Assert.Equal(TavoDateTime.NO_INIT_DATETIME, TavoNetworkTime.ConfigTimeAdjust(TavoDateTime.NO_INIT_DATETIME));
    }

    static string Shown(DateTime time) => time.ToUniversalTime().ToString("HH:mm") + (time.ToUniversalTime().Day > now.Day ? " next day" : "");
}

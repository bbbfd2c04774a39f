using Lampwarden.Engine;
using PublicClock = Lampwarden.Framework.TavoNetworkTime_ExtenServer;

namespace Lampwarden.Tests.Framework;

public class PublicClockTests
{
    [Fact]
    public void The_clock_is_set_from_outside_and_tries_again()
    {
        using var log = new LogWatch();
        using var folder = new TempFolder();
        using var server = new FileServer(folder.Path);
        folder.Write("time", "");
        PublicClock.timeURL = server.Address + "time";
        PublicClock.Init();
        Until(() => Says().Length > 0);
        Assert.Equal(("Log: NetworkTime Get Fail", PublicClock.Status.Unknown), (Says()[0], PublicClock.status));

        folder.Write("time", "{\"data\":{}}");
        GameLoop.Step(3.1f);
        Until(() => Says().Length > 1);
        Assert.StartsWith("Log: NetworkTime parse data error:", Says()[1]);

        folder.Write("time", "{\"data\":{\"t\":\"1700000000000\"}}");
        GameLoop.Step(3.1f);
        Until(() => PublicClock.isStateOK);
        var then = DateTime.UnixEpoch.AddSeconds(1700000000).ToLocalTime();
        Assert.Equal(then, PublicClock.networkTime);
        GameLoop.Step(0.5f);
        Assert.InRange((PublicClock.time - then).TotalSeconds, 0.5, 0.7);

        // It goes on while the service does not answer.
        File.Delete(folder.Path + "/time");
        PublicClock.SyncTime();
        Until(() => Says().Length > 2);
        Assert.Equal("Log: NetworkTime Get Fail", Says()[2]);
        var before = PublicClock.time;
        GameLoop.Step(1);
        Assert.Equal(1, (PublicClock.time - before).TotalSeconds, 0.01);
        Scene.Find("TavoNetworkTime").Destroy();

        // What other tests have left behind may speak, too.
        string[] Says() => [.. log.All.Where(line => line.Contains("NetworkTime "))];
    }

    static void Until(Func<bool> isOver)
    {
        for (var tries = 0; !isOver() && tries < 20_000; tries++)
        {
            GameLoop.Step(0.00001f);
            Thread.Sleep(2);
        }
        Assert.True(isOver());
    }
}

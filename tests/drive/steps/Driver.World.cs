using System.Collections;
using Lampwarden.Desktop;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Game;
using Lampwarden.Tests.Players;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Drive;

// What no hand can do: who the player is at the start, the days that pass, and the second player.
sealed partial class Driver
{
    const int RivalScore = 5000;

    static GameServer server;

    /// <summary>
    /// How far the server's clock is ahead. A script begins at ten on a Monday, whenever it is played, so that no day or week ends by itself
    /// in the middle of it.
    /// </summary>
    static TimeSpan timeSkipped =
        Environment.GetEnvironmentVariable(ClockOfLives) is { } told ? TimeSpan.Parse(told) : NextMonday.AddHours(10) - DateTime.Now;

    static DateTime NextMonday => DateTime.Today.AddDays(7 - ((int)DateTime.Today.DayOfWeek + 6) % 7);

    Rival rival;

    /// <param name="past">"schooled", "veteran", "pauper", "magnate", a level, or null for a new player.</param>
    /// <param name="isShared">Whether the server doubts what strangers claim.</param>
    static void PrepareServer(string past, bool isShared) => Home.StartServer = async settings =>
    {
        settings = settings with { Clock = () => DateTime.UtcNow + timeSkipped, TrustsBattles = !isShared };
        server = await GameServer.Start(settings);
        server.Players.Begun += Welcome;
        return server;

        // Only the first player gets a past: whoever signs out and comes back as another guest is new.
        void Welcome(Player player)
        {
            server.Players.Begun -= Welcome;
            if (past == "schooled") Veteran.School(player);
            if (past == "pauper") Pauper.Become(player);
            if (past == "magnate") OnMainThread(() => new Magnate()).Become(server, player);
            if (past == "veteran") OnMainThread(() => new Veteran()).Become(server, player);
            if (!int.TryParse(past, out var level)) return;
            ExpectedPlayer.BecomeAtLevel(player, level);
            Veteran.FillPurse(player);
        }
    };

    /// <summary>Goes on with somebody whom tests/campaign/run has put aside, at the time when they stopped.</summary>
    static void BringBack(string folder, string dataFolder)
    {
        Folders.Copy(Path.Combine(folder, "game"), dataFolder);
        Folders.Copy(Path.Combine(folder, "server"), Path.Combine(dataFolder, "server"));
        SecurityCfg.mainKey = TestServer.Key;
        timeSkipped = new KeptPlayer(folder).Now - DateTime.UtcNow;
    }

    static T OnMainThread<T>(Func<T> work)
    {
        var task = new Task<T>(work);
        GameLoop.Post(task.RunSynchronously);
        return task.Result;
    }

    // The first scene mistakes a login that is due before the lobby opens for a failed one.
    static IEnumerable UntilQuiet() => Until(() =>
        KzFirstLoading.gameInitAndLoginOK && GameClient.isLoginOK && !GameClient.isInWaiting ? null : "the game is still busy with the server.");

    static IEnumerable UntilAllIsSent() =>
        Until(() => GameClient.ANRequestManager.inRspWaiting ? "the game does not send all its changes." : null);

    /// <summary>Lets time pass as if the machine had slept: the game signs in again and finds the new time.</summary>
    static IEnumerable LetPass(TimeSpan time)
    {
        foreach (var wait in UntilQuiet()) yield return wait;
        timeSkipped += time;
        GameClient.Relogin();
        foreach (var wait in UntilQuiet()) yield return wait;
    }

    /// <summary>The game signs in again, and must find there what it had believed of its player.</summary>
    static IEnumerable AgreeWithServer()
    {
        const float untilCutIsNoticed = 0.3f;
        for (var end = Clock.SinceStart + untilCutIsNoticed; Clock.SinceStart < end;) yield return null;
        foreach (var wait in UntilQuiet()) yield return wait;
        yield return Wait.RealSeconds(2);    // what comes with time is counted every second
        foreach (var wait in UntilQuiet()) yield return wait;
        KzWorldData.endless.CheckReduce();    // a day may have begun in a battle, where it waits
        KzWorldData.LazyPush();
        foreach (var wait in UntilAllIsSent()) yield return wait;
        foreach (var wait in UntilQuiet()) yield return wait;
        var ofGame = WorldCopy.Take();
        GameClient.Relogin();
        yield return null;
        foreach (var wait in UntilQuiet()) yield return wait;
        if (WorldCopy.Differences(ofGame, WorldCopy.Take()) is { Length: > 0 } lines) Log.Error("Game and server differ:\n" + lines);
    }

    /// <summary>The server hangs up, and that much time passes before the game is back.</summary>
    static void CutLine(TimeSpan time)
    {
        var player = DataUser.instance?.id ?? "";
        server.Worker.Ask(() =>
        {
            server.Online.Find(player)?.Close();
            return timeSkipped += time;
        });
    }

    /// <summary>From now on answers take up to that many real milliseconds, so that much can be touched before they come.</summary>
    static IEnumerable SlowLine(int longest)
    {
        _ = Task.Run(async () =>
        {
            while (true)
                await server.Worker.Ask(() =>
                {
                    Thread.Sleep(Random.Shared.Next(longest));
                    return true;
                });
        });
        yield break;
    }

    static IEnumerable Announce(string line)
    {
        server.Announce(line);
        yield return null;
    }

    IEnumerable LetRival(string deed)
    {
        foreach (var wait in UntilQuiet()) yield return wait;
        if (rival == null)
        {
            var arrival = Rival.Arrive(server, new Veteran());
            foreach (var wait in Await(arrival)) yield return wait;
            rival = arrival.Result;
        }
        var me = DataUser.instance.id;
        var doing = deed.Split(' ', 2) switch
        {
            ["arrives"] => Task.CompletedTask,
            ["befriends"] => rival.AskToBeFriends(me),
            ["agrees"] => rival.Agree(),
            ["unfriends"] => rival.EndFriendship(me),
            ["gives", "fuel"] => rival.GiveFuel(me),
            ["writes", var text] => rival.Write(me, text),
            ["sails"] => rival.Sail(RivalScore),
            ["takes", "squadrons"] => rival.TakeSquadrons(),
            ["publishes"] => rival.Publish(RivalScore),
            ["attacks"] => rival.AttackAndLose(RivalScore),
            ["scores"] => rival.Score(),
            ["leaves"] => Task.Run(rival.Dispose),
            _ => throw new StepFailed("she cannot do that."),
        };
        foreach (var wait in Await(doing)) yield return wait;
        if (deed == "attacks") TavoNetworkTime.SyncAtOnce();    // only a heartbeat brings that news
    }

    static IEnumerable Await(Task work)
    {
        foreach (var wait in Until(() => work.IsCompleted ? null : "it does not end.")) yield return wait;
        if (work.Exception is { } error) throw new StepFailed(error.GetBaseException().Message);
    }
}

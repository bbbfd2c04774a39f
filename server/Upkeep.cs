using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What the server does by the clock, without being asked: the end of the week, overdue duels, cleaning, daily copies.</summary>
sealed class Upkeep(GameServer server) : IAsyncDisposable
{
    const string lastCleaning = "lastCleaning";
    static readonly TimeSpan interval = TimeSpan.FromSeconds(0.5), intervalAfterFault = TimeSpan.FromMinutes(1),
        settling = TimeSpan.FromSeconds(60), guestsKept = TimeSpan.FromDays(30),
        idlersKept = TimeSpan.FromDays(7);

    readonly CancellationTokenSource stop = new();
    Task clock = Task.CompletedTask;
    DateTime settledUntil, lastCopy;
    bool isTold, hasFailed;

    /// <summary>What has become due while the server was off is done before anybody comes.</summary>
    public async Task Start()
    {
        lastCopy = server.Now.Date;
        await Work();
        clock = Run();
    }

    async Task Run()
    {
        while (true)
        {
            try { await Task.Delay(hasFailed ? intervalAfterFault : interval, stop.Token); }
            catch (OperationCanceledException) { return; }
            await Work();
        }
    }

    /// <summary>Does what is due before a player logs in. A fault in it keeps nobody from playing.</summary>
    public void CatchUp()
    {
        if (!hasFailed) DoWhatIsDue();
    }

    async Task Work()
    {
        try
        {
            await server.Worker.Ask(DoWhatIsDue);
            await server.Worker.Ask(TellOfSettling);
            if (server.Now.Date != lastCopy) Backups.CopyOfTheDay(server.Settings.Folder, lastCopy = server.Now.Date);
            hasFailed = false;
        }
        catch (StoreFailed) { hasFailed = true; }    // the worker has said so
        catch (Exception error)
        {
            hasFailed = true;
            Log.Exception(error, "The server's own work");
        }
    }

    // A game loads its tables only after it has started its server.
    bool DoWhatIsDue()
    {
        if (!Common.configLoaded) return false;
        Duels.CloseOverdue(server);
        if (server.Facts[lastCleaning] is not { } text ||
            Moment.Parse(text).Time is var last && !(last <= server.Now && server.Now < last?.AddDays(1)))
            Clean();
        if (Week.Turn(server) && server.Online.IsAnybodyThere) SetSettling(true);
        // Settling also ends when the clock has been put back since; else it would last longer.
        if (server.CruiseSettle && (server.Now >= settledUntil || settledUntil - server.Now > settling)) SetSettling(false);
        return true;
    }

    // ---- the week ----

    void SetSettling(bool isSettling)
    {
        server.CruiseSettle = isSettling;
        settledUntil = server.Now + settling;
    }

    // Tells the games whether the week is being settled; they then set back their own copies of the fleets.
    bool TellOfSettling()
    {
        if (isTold == server.CruiseSettle) return false;
        isTold = server.CruiseSettle;
        server.Online.PushAll("serverState.change", new { serverState = new { cruiseSettle = isTold } });
        return true;
    }

    // ---- cleaning ----

    // In small parts, or the players would have to wait.
    void Clean()
    {
        Logins.ForgetEnded(server);
        const int atOnce = 200;
        var gone = server.Store.Run(
            $"""
            DELETE FROM accounts WHERE id IN (
                SELECT id FROM accounts WHERE removed < {Moment.Unix(server.Now - guestsKept)} OR {server.IsAlone} AND {NeverPlayed} LIMIT {atOnce})
            """);
        if (gone < atOnce) server.Facts[lastCleaning] = new Moment(server.Now).ToString();
    }

    // Guests who have finished neither the first lesson nor a battle lose nothing. Whoever wants to fill the disk makes thousands of them.
    FormattableString NeverPlayed =>
        $"""
        password IS NULL AND removed IS NULL
        AND NOT EXISTS (SELECT 1 FROM logins WHERE account = accounts.id AND used > {Moment.Unix(server.Now - idlersKept)})
        AND NOT EXISTS (SELECT 1 FROM sections WHERE player = accounts.id AND (
            name = 'userState' AND json_array_length(data, '$.tutorial') > 0
            OR name = 'playerBase' AND (json_extract(data, '$.level') > 1 OR json_extract(data, '$.exp') > 0)))
        """;

    public async ValueTask DisposeAsync()
    {
        await stop.CancelAsync();
        await clock;
        stop.Dispose();
    }
}

using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class BackupTests
{
    [Theory]
    [InlineData("", "2026-03-02")]
    [InlineData("no longer a database", "2026-03-02")]
    [InlineData(null, "2026-03-02")]    // lost altogether
    public async Task Damaged_players_come_back_from_their_copy(string damage, string copy)
    {
        await using var server = await TestServer.Start();
        using (await server.Guest()) { }
        await server.Restart();
        Assert.Null(server.Live.Loss);
        using (await server.Guest("another device")) { }

        await server.Restart(() =>
        {
            var players = Path.Combine(server.Folder, "players.db");
            if (damage == null) File.Delete(players);
            else File.WriteAllText(players, damage);
        });
        Assert.Equal(new Loss(copy), server.Live.Loss);
        Assert.Equal(1, await server.Live.Worker.Ask(() => server.Live.Store.Value<int>($"SELECT count(*) FROM accounts")));
    }

    /// <summary>Each day another guest comes. The copy that comes back knows all but the last.</summary>
    [Theory]
    [InlineData("03-03 03-04 03-05", "2026-03-05")]
    [InlineData("2028-01-01 03-03 03-04", "2026-03-04")]
    [InlineData("2028-01-01 2028-01-02 2028-01-03 2028-01-04 2028-01-05 2028-01-06 2028-01-07 2028-01-08 03-03", "2026-03-03")]
    [InlineData("03-04 03-03 03-04", "2026-03-04")]    // a day ahead, back, and then it is that day
    [InlineData("1970-01-01 03-03 1970-01-01", "1970-01-01")]
    public async Task The_newest_copy_is_the_one_that_was_made_last(string starts, string copy)
    {
        await using var server = await TestServer.Start();
        var guests = 0;
        foreach (var day in starts.Split(' '))
        {
            using (await server.Guest($"device {++guests}")) { }
            server.Now = DateTime.Parse((day.Length > 5 ? "" : "2026-") + day + "T12:00Z").ToUniversalTime();
            await server.Restart();
        }
        using (await server.Guest("the last device")) { }
        await server.Restart(() => File.WriteAllText(Path.Combine(server.Folder, "players.db"), "no longer a database"));
        Assert.Equal(new Loss(copy), server.Live.Loss);
        Assert.Equal(guests, await server.Live.Worker.Ask(() => server.Live.Store.Value<int>($"SELECT count(*) FROM accounts")));
    }

    [Fact]
    public async Task A_folder_belongs_to_one_server_and_no_older_one()
    {
        await using var server = await TestServer.Start();
        await Assert.ThrowsAsync<FolderInUse>(() => GameServer.Start(new ServerSettings(server.Folder, TestServer.Key)));
        await server.Live.Worker.Ask(() => server.Live.Store.Run($"PRAGMA user_version = 1000"));
        await Assert.ThrowsAsync<FromNewerGame>(() => server.Restart());
    }

    [Fact]
    public async Task A_first_start_that_was_cut_short_is_no_loss()
    {
        await using var server = await TestServer.Start();
        await server.Restart(() => File.WriteAllText(Path.Combine(server.Folder, "players.db"), ""));
        Assert.Null(server.Live.Loss);
    }

    [Fact]
    public async Task A_running_server_makes_a_copy_every_day_that_nobody_else_can_read()
    {
        await using var server = await TestServer.Start();
        server.Now += TimeSpan.FromDays(1);
        var copy = Path.Combine(server.Folder, "backups", "players-2026-03-03.db");
        for (var waited = 0; waited < 300 && !File.Exists(copy); waited++) await Task.Delay(100);
        Assert.True(File.Exists(copy));
        if (OperatingSystem.IsWindows()) return;
        File.SetUnixFileMode(server.Folder, (UnixFileMode)0b111_101_101);
        await server.Restart();
        Assert.Equal((UnixFileMode)0b111_000_000, File.GetUnixFileMode(server.Folder));
    }

    [Fact]
    public async Task The_copies_of_the_last_seven_days_are_kept()
    {
        await using var server = await TestServer.Start();
        for (var day = 3; day <= 11; day++) await server.Restart(() => server.Now += TimeSpan.FromDays(1));
        Assert.Equal([5, 6, 7, 8, 9, 10, 11],
            Directory.GetFiles(Path.Combine(server.Folder, "backups")).Select(copy => int.Parse(copy[^5..^3])).Order());
    }

    [Fact]
    public async Task A_request_fails_with_the_disk_and_the_next_one_is_served()
    {
        await using var server = await TestServer.Start();
        var (worker, store) = (server.Live.Worker, server.Live.Store);
        using var allAreWaiting = new ManualResetEventSlim();
        Task[] asked =
        [
            worker.Ask(() => allAreWaiting.Wait(5000)),
            worker.Ask(() => store.Run($"CREATE TABLE small (x)")),
            worker.Ask(() => store.Run($"ROLLBACK")),    // what SQLite does by itself on a full disk
            worker.Ask(() => 1),
        ];
        allAreWaiting.Set();
        await Task.WhenAny(Task.WhenAll(asked), Task.Delay(60_000));
        // On a busy machine a request that has kept the others waiting for long is saved alone, and told so.
        Assert.Equal([TaskStatus.Faulted, TaskStatus.RanToCompletion], asked.Skip(2).Select(task => task.Status));
        Assert.Equal(asked[1].IsFaulted ? 0 : 1, await worker.Ask(() => store.Value<int>($"SELECT count(*) FROM sqlite_master WHERE name = 'small'")));
    }
}

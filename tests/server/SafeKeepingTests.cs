using Lampwarden.Framework;

namespace Lampwarden.Tests.Server;

public class SafeKeepingTests
{
    static async Task<int> Fuel(RawGame game) => (await game.Ask("dataPull.info"))["playerInfo"]["fuel"].Int;

    [Fact]
    public async Task A_damaged_file_is_set_aside_and_yesterdays_copy_goes_on()
    {
        await using var server = await TestServer.Start();
        var file = Path.Combine(server.Folder, "players.db");
        using var game = await server.Guest();
        await server.Set(game, player => player.Info.Fuel = 7);
        game.Dispose();
        server.Now += TimeSpan.FromDays(1);
        await server.Restart();    // makes the copy of the day

        await server.Live.DisposeAsync();
        var bytes = File.ReadAllBytes(file);
        for (var i = 4096; i < bytes.Length; i++) bytes[i] ^= 0x5A;
        File.WriteAllBytes(file, bytes);
        await server.Restart();
        Assert.Contains(server.Now.ToString("yyyy-MM-dd"), server.Live.Notice);
        Assert.Equal(bytes, File.ReadAllBytes(Directory.GetFiles(server.Folder, "*.damaged-*").MinBy(name => name.Length)));
        using var again = await RawGame.Connect(server.Live.Address);
        await again.Login(game.Id, game.LoginToken);
        Assert.Equal(7, await Fuel(again));
    }

    [Fact]
    public async Task Seven_days_are_kept()
    {
        await using var server = await TestServer.Start();
        for (var day = 0; day < 9; day++)
        {
            server.Now += TimeSpan.FromDays(1);
            await server.Restart();
        }
        Assert.Equal(7, Directory.GetFiles(Path.Combine(server.Folder, "backups")).Length);
    }

    [Fact]
    public async Task A_folder_belongs_to_one_server_and_no_older_one()
    {
        await using var server = await TestServer.Start();
        await Assert.ThrowsAsync<IOException>(() => Lampwarden.Server.GameServer.Start(new(server.Folder, TestServer.Key)));
        await server.Live.Worker.Ask(() => server.Live.Store.Run($"PRAGMA user_version = 1000"));
        await Assert.ThrowsAsync<InvalidOperationException>(server.Restart);
    }
}

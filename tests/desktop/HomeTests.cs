using Lampwarden.Desktop;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests;

public class HomeTests
{
    [Fact]
    public async Task The_program_does_not_end_before_its_server_has_saved_everything()
    {
        Tables.Load();
        using var log = new LogWatch();
        var (keyBefore, startBefore) = (SecurityCfg.mainKey, Home.StartServer);
        GameServer server = null;
        Home.StartServer = async settings => server = await GameServer.Start(settings);
        try
        {
            using (new Home(null))
            {
                await HomeServer.Address;
                server.Worker.Post(() =>
                {
                    Thread.Sleep(500);    // a slow disk
                    server.Facts["last"] = "deed";
                }, _ => { });
            }
            using var saved = new Store(DataFolder.File("server/players.db"));
            Assert.Equal("deed", saved.Value<string>($"SELECT value FROM facts WHERE name = {"last"}"));
        }
        finally
        {
            (SecurityCfg.mainKey, Home.StartServer) = (keyBefore, startBefore);
            HomeServer.Begin(() => null);
        }
    }
}

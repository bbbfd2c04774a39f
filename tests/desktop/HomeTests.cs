using System.Net.Sockets;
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
        using var asking = new TcpClient();
        var (keyBefore, startBefore) = (SecurityCfg.mainKey, Home.StartServer);
        GameServer server = null;
        Home.StartServer = async settings => server = await GameServer.Start(settings);
        try
        {
            using (new Home(null))
            {
                var address = new Uri(await HomeServer.Address);
                asking.Connect(address.Host, address.Port);
                asking.Client.Send("POST /entry/info HTTP/1.1\r\nHost: home\r\nContent-Length: 9\r\nExpect: 100-continue\r\n\r\n"u8);
                asking.GetStream().ReadByte();    // the server waits for the rest
                server.Worker.Post(() =>
                {
                    Thread.Sleep(500);    // a slow disk
                    server.Facts["last"] = "deed";
                }, _ => { });
            }
            using var saved = new Store(DataFolder.File("server/players.db"));
            Assert.Equal("deed", saved.Value<string>($"SELECT value FROM facts WHERE name = {"last"}"));
            Log.DeliverWaiting();
            Assert.Empty(log.Lines);    // a game cut off in the middle of a question has done nothing wrong
        }
        finally
        {
            (SecurityCfg.mainKey, Home.StartServer) = (keyBefore, startBefore);
            HomeServer.Begin(() => null);
        }
    }

    [Fact]
    public async Task Whoever_has_lost_saves_is_told_what_the_game_goes_on_with()
    {
        Tables.Load();
        var keyBefore = SecurityCfg.mainKey;
        var told = new List<string>();
        Directory.CreateDirectory(DataFolder.File("server"));
        try
        {
            foreach (var isDamaged in new[] { true, false, true })
            {
                if (isDamaged) File.WriteAllText(DataFolder.File("server/players.db"), "not what a server has written");
                HomeServer.news = null;
                using (new Home(null)) await HomeServer.Address;
                told.Add(HomeServer.news?.Key);
                foreach (var aside in Directory.GetFiles(DataFolder.File("server"), "*.damaged*")) File.Delete(aside);    // named by the second
            }
            Assert.Equal(["SavesLost", null, "SavesFromCopy"], told);
        }
        finally
        {
            (SecurityCfg.mainKey, HomeServer.news) = (keyBefore, null);
            HomeServer.Begin(() => null);
        }
    }
}

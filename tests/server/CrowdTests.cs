using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Microsoft.Data.Sqlite;

namespace Lampwarden.Tests.Server;

/// <summary>Whoever takes more than their share of a shared server must not keep the others from playing.</summary>
public class CrowdTests
{
    [Fact]
    public void Households_take_turns_and_each_is_served_in_its_order()
    {
        var queue = new FairQueue<string>();
        var (busy, quiet) = (IPAddress.Parse("192.0.2.1"), IPAddress.Parse("192.0.2.2"));
        foreach (var job in new[] { "busy 1", "busy 2", "busy 3" }) queue.Add(busy, job);
        queue.Add(quiet, "quiet 1");
        queue.Add(null, "own work");
        queue.End();
        queue.Add(quiet, "too late");
        var served = new List<string>();
        while (queue.Wait(out var job)) served.Add(job);
        Assert.Equal(["busy 1", "quiet 1", "own work", "busy 2", "busy 3"], served);
    }

    [Theory]
    [InlineData("192.0.2.1", "::ffff:192.0.2.1", true)]
    [InlineData("192.0.2.1", "192.0.2.2", false)]
    [InlineData("2001:db8:1:1::1", "2001:db8:1:2::1", true)]
    [InlineData("2001:db8:1:1::1", "2001:db8:2:1::1", false)]
    public void A_household_has_one_old_address_or_a_network_of_new_ones(string one, string other, bool isSame) =>
        Assert.Equal(isSame, Households.Of(IPAddress.Parse(one)).Equals(Households.Of(IPAddress.Parse(other))));

    [Fact]
    public void Those_who_have_not_asked_lately_come_first()
    {
        var queue = new FairQueue<string>();
        var (busy, quiet) = (IPAddress.Parse("192.0.2.1"), IPAddress.Parse("192.0.2.2"));
        foreach (var job in new[] { "busy 1", "busy 2" }) queue.Add(busy, job);
        Assert.True(queue.TryTake(out _));
        queue.Add(null, "own work");
        queue.Add(quiet, "quiet 1");
        var served = new List<string>();
        while (queue.TryTake(out var job)) served.Add(job);
        Assert.Equal(["own work", "quiet 1", "busy 2"], served);
    }

    [Fact]
    public async Task On_a_full_server_whoever_comes_waits_until_somebody_leaves()
    {
        await using var server = await TestServer.Start(isShared: true, mostPlayers: 2);
        using var ann = await server.Guest("hers");
        using var ben = await server.Guest("his");
        using var waiting = await server.Guest("another");
        Task<int> Comes(RawGame game) => game.Login(game.Id, game.LoginToken);
        Assert.Equal(RspCode.ServerFull, await Comes(waiting));
        foreach (var player in new[] { ann, ben }) Assert.Equal(0, await player.Code("common.heart"));

        await ann.Ask("user.logout");
        Assert.Equal(0, await Comes(waiting));
        using var next = await server.Guest("a fourth");
        Assert.Equal(RspCode.ServerFull, await Comes(next));

        ben.Dispose();    // Ben's line breaks, and somebody else is faster
        while (await server.Live.Worker.Ask(() => server.Live.Online.Find(ben.Id) != null)) await Task.Delay(10);
        Assert.Equal(0, await Comes(next));
        using var back = await RawGame.Connect(server.Live.Address);
        Assert.Equal(0, await back.Login(ben.Id, ben.LoginToken));

        server.Now += TimeSpan.FromMinutes(2);
        Assert.Equal(RspCode.ServerFull, await Comes(ann));
    }

    [Fact]
    public async Task Strangers_questions_do_not_hold_up_the_servers_own_work()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var asked = new ManualResetEventSlim();
        var busy = server.Live.Worker.Ask(() => asked.Wait(60_000));
        var questions = Enumerable.Range(0, 100).Select(_ => server.Post("/lite/query/user/baseInfo", """{"id":"x","loginToken":"x"}""")).ToArray();
        await Task.Delay(2000);    // until they wait
        var answered = server.Live.Worker.Ask(() =>
        {
            Thread.Sleep(200);
            return questions.Count(question => question.IsCompleted);
        });
        asked.Set();
        Assert.InRange(await answered, 0, 10);
        await Task.WhenAll([busy, .. questions]);
    }

    [Fact]
    public async Task A_crowd_at_one_address_keeps_nobody_elsewhere_from_playing()
    {
        if (OperatingSystem.IsMacOS()) return;    // it has only one address of its own
        await using var server = await TestServer.Start(isShared: true);
        using var player = await server.Guest();
        var crowd = new List<Socket>();
        for (var i = 0; i < 4000; i++)
        {
            crowd.Add(new Socket(SocketType.Stream, ProtocolType.Tcp));
            crowd[^1].Bind(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
            await Task.WhenAny(crowd[^1].ConnectAsync(IPAddress.Loopback, new Uri(server.Live.Address).Port));    // it may be refused
        }
        Assert.Equal(0, await player.Code("common.heart"));
        using var newcomer = await server.Guest("another device");
        foreach (var socket in crowd) socket.Dispose();
    }

    [Fact]
    public async Task Requests_that_never_came_to_their_end_leave_no_line_in_the_log()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var line = new TcpClient("localhost", new Uri(server.Live.Address).Port);
        using var safe = new SslStream(line.GetStream(), false, (_, _, _, _) => true);
        await safe.AuthenticateAsClientAsync("localhost");
        await safe.WriteAsync("POST /user/newGuest HTTP/1.1\r\nHost: localhost\r\nContent-Length: 60000\r\n\r\n{"u8.ToArray());
        await Task.Delay(200);
        await server.Restart();
        Assert.Empty(server.Complaints());
    }

    [Fact]
    public async Task A_school_signs_in_at_once_and_one_address_may_err_ten_times_a_minute()
    {
        await using var server = await TestServer.Start(isShared: true);
        var mia = Invited("hers", "AB");
        Assert.Equal(0, await server.Code("newRegister", mia));
        Assert.All(await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => server.Code("signIn", mia))), code => Assert.Equal(0, code));

        var guess = Invited("his", "AC");
        for (var i = 0; i < 10; i++) Assert.Equal(102, await server.Code("signIn", guess));
        Assert.Equal(8, await server.Code("signIn", guess));
        Assert.Equal(8, await server.Code("signIn", Invited("his", "AB")));    // no more guessing, even when it is right
        Assert.Equal(0, await server.Code("newGuest", guess));
    }

    [Fact]
    public async Task A_school_begins_on_one_day_but_nobody_makes_players_without_end()
    {
        await using var server = await TestServer.Start(isShared: true);
        var (come, isRefused) = (0, false);
        while (!isRefused && come < 5000) isRefused = await server.Code("newGuest", Invited($"device {come++}")) != 0;
        Assert.InRange(come, 1000, 1200);
    }

    [Fact]
    public async Task Nobody_is_a_guest_without_the_servers_line()
    {
        await using var server = await TestServer.Start(isShared: true);
        var (forged, foreign) = (TavoSecurity.Encrypt(new byte[24], "mine"), TavoSecurity.Encrypt(TestServer.Key, "yours"));
        foreach (var auth in new[] { "", "no digits", "00", forged, foreign })
            Assert.Equal(9, await server.Code("newGuest", new Json { { "deviceId", "mine" }, { "auth", auth } }));
        Assert.Equal(0, await server.Code("newGuest", Invited("mine")));
    }

    [Fact]
    public async Task Guests_who_never_played_are_forgotten_after_a_week()
    {
        await using var server = await TestServer.Start(isShared: true);
        var names = new Dictionary<string, string>();
        foreach (var name in new[] { "looked in", "finished the lesson", "fought", "registered", "came again" })
        {
            using var guest = await server.Guest(name);
            await guest.Ask("dataPull.info");
            names[guest.Id] = name;
            if (name == "finished the lesson") await server.Set(guest, player => player.UserState.Tutorial.Add("T1"));
            if (name == "fought") await server.Set(guest, player => player.Base.Exp = 1);
            if (name == "registered")
            {
                var account = Invited(name, "AB");
                (account["id"], account["loginToken"]) = (guest.Id, guest.LoginToken);
                Assert.Equal(0, await server.Code("register", account));
            }
            if (name == "came again") server.Now += TimeSpan.FromDays(4);
            if (name == "came again") await guest.Code("user.login", new Json { { "loginToken", guest.LoginToken } });
        }
        server.Now += TimeSpan.FromDays(4);
        await server.Restart();
        Assert.Equal(["came again", "finished the lesson", "fought", "registered"], await server.Live.Worker.Ask(() =>
            server.Live.Store.Rows($"SELECT id FROM accounts", row => names[row.GetString(0)]).Order()));
    }

    [Fact]
    public async Task What_a_player_has_seen_is_noted_by_short_plain_names()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        foreach (var name in new[] { "Alive", "_TMF", "MR\n", "我的名字", new string('a', 30) })
            Assert.Equal(0, await game.Code("userState.tutorialAdd", new Json { { "tutorialAdd", new Json { { "id", 0 }, { "name", name } } } }));
        Assert.Equal("""["Alive","_TMF"]""", (await game.Ask("dataPull.info"))["userState"]["tutorial"].ToString());

        await server.Set(game, player => player.UserState.Dialog.AddRange(Enumerable.Repeat("Opening", 500)));
        await game.Code("userState.dialogAdd", """{"dialogAdd":{"id":0,"name":"OneMore"} }""");
        await server.Set(game, player => Assert.DoesNotContain("OneMore", player.UserState.Dialog));
    }

    static Json Invited(string device, string password = "") => new()
    {
        { "deviceId", device }, { "email", "mia@b.c" }, { "password", password }, { "auth", TavoSecurity.Encrypt(TestServer.Key, device + password) },
    };

    [Fact]
    public async Task What_a_locked_file_has_refused_leaves_nothing_and_is_no_fault_of_the_player()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        // With a fault for an answer the game would close. After a failure to save, the server only hangs up, and the game comes back.
        await Assert.ThrowsAsync<StoreFailed>(() => server.Live.Worker.Ask<int>(() =>
        {
            server.Live.Players.Get(game.Id).Account.Bill = 77;
            throw new SqliteException("database is locked", 5);
        }));
        Assert.NotEqual("77", (await game.Ask("dataPull.info"))["account"]["billStr"].Text);
        server.Complaints();
    }
}

using System.Diagnostics;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Microsoft.Data.Sqlite;

namespace Lampwarden.Tests.Server;

/// <summary>Whoever takes more than his share of a shared server must not keep the others from playing.</summary>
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
        Assert.Equal(isSame, Household.Of(IPAddress.Parse(one)).Equals(Household.Of(IPAddress.Parse(other))));

    [Fact]
    public void Who_has_not_asked_lately_comes_first()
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
    public void When_no_place_is_left_a_stranger_of_the_largest_crowd_makes_room()
    {
        var places = new Places(most: 6);
        var left = "";
        void Come(string who, int address, bool plays = false) =>
            places.Take(new Place(IPAddress.Parse($"192.0.2.{address}"), () => left += who) { IsPlayers = plays });

        foreach (var player in new[] { "Ann ", "Ben " }) Come(player, 1, plays: true);
        for (var i = 0; i < 3; i++) Come("crowd ", 2);
        Come("guest ", 3);
        Assert.Equal("", left);
        Come("Cid ", 4, plays: true);
        Come("crowd ", 2);
        Come("crowd ", 2);
        Assert.Equal("crowd crowd crowd ", left);
    }

    [Fact]
    public void Who_plays_keeps_his_seat_and_others_wait()
    {
        var (now, sentAway) = (TestServer.Noon, "");
        Seats seats = null;
        seats = new Seats(new Places(most: 3), player =>
        {
            sentAway += player;
            seats.GiveBack(player);
        });
        bool Comes(string player, int address) => seats.Take(player, IPAddress.Parse($"192.0.2.{address}"), now);

        Assert.True(Comes("Ann", 1) && Comes("Ben", 1));
        Assert.False(Comes("Dot", 1));    // one household does not fill the server
        Assert.True(Comes("Cid", 2));
        Assert.False(Comes("Dot", 3));

        seats.Keep("Ann", null, now);
        now += TimeSpan.FromSeconds(20);
        Assert.False(Comes("Dot", 3));
        Assert.True(Comes("Ann", 1));
        seats.Keep("Ann", null, now);
        now += TimeSpan.FromSeconds(40);
        Assert.True(Comes("Dot", 3));
        seats.GiveBack("Ben");
        Assert.True(Comes("Eve", 3));

        now += TimeSpan.FromMinutes(50);
        Assert.True(Comes("Dot", 3) && Comes("Eve", 3));    // Cid has done nothing for most of an hour
        Assert.False(Comes("Fay", 4));
        now += TimeSpan.FromMinutes(20);
        sentAway = "";
        Assert.True(Comes("Fay", 4));
        Assert.False(Comes("Cid", 2));
        Assert.Equal("Cid", sentAway);
    }

    [Fact]
    public async Task On_a_full_server_whoever_comes_waits_until_somebody_leaves()
    {
        await using var server = await TestServer.Start(isShared: true, places: 10);
        var inside = new List<RawGame>();
        for (var i = 0; i < 4; i++) inside.Add(await server.Guest($"device {i}"));    // more could be there from other households

        using var waiting = await server.Guest("another device");
        Task<int> Comes(RawGame game) => game.Login(game.Id, game.LoginToken);
        Assert.Equal(RspCode.ServerFull, await Comes(waiting));
        Assert.All(await Task.WhenAll(inside.Select(player => player.Code("common.heart"))), code => Assert.Equal(0, code));

        inside[0].Dispose();    // his line breaks
        Assert.Equal(RspCode.ServerFull, await Comes(waiting));
        using var back = await RawGame.Connect(server.Live.Address);
        Assert.Equal(0, await back.Login(inside[0].Id, inside[0].LoginToken));

        await inside[1].Ask("user.logout");
        Assert.Equal(0, await Comes(waiting));

        server.Now += TimeSpan.FromMinutes(61);
        foreach (var player in new[] { waiting, back, inside[2] }) Assert.Equal(0, await player.Code("friend.get"));
        Assert.Equal(0, await inside[3].Code("common.heart"));    // as a game says that nobody plays
        using var next = await server.Guest("a third device");
        Assert.Equal((true, false), (server.Live.Online.Find(next.Id) != null, server.Live.Online.Find(inside[3].Id) != null));
        foreach (var player in inside) player.Dispose();
    }

    [Fact]
    public async Task Households_take_turns_with_what_takes_long()
    {
        var turns = new Turns(atOnce: 1);
        var (busy, quiet) = (IPAddress.Parse("192.0.2.1"), IPAddress.Parse("192.0.2.2"));
        var (done, waiting) = (new List<string>(), new List<Task>());
        void Ask(IPAddress household, string what) => waiting.Add(turns.Do(household, () =>
        {
            done.Add(what);
            return what;
        }));
        await turns.Do(busy, () =>
        {
            for (var i = 1; i <= 3; i++) Ask(busy, "busy " + i);
            Ask(quiet, "quiet");
            return "";
        });
        await Task.WhenAll(waiting);
        Assert.Equal(["busy 1", "quiet", "busy 2", "busy 3"], done);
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
    public async Task Who_is_not_logged_in_uses_up_nobodys_passwords()
    {
        await using var server = await TestServer.Start(isShared: true);
        var mia = Invited("hers", "AB");
        for (var i = 0; i < 130; i++) Assert.Equal(7, await server.Code("register", mia));
        Assert.Equal(0, await server.Code("newRegister", mia));
    }

    [Fact]
    public void Households_are_greeted_in_turn_and_who_has_left_is_not()
    {
        var places = new Places(most: 10);
        Place Come(int address)
        {
            var place = new Place(IPAddress.Parse($"192.0.2.{address}"), () => { });
            places.Take(place);
            return place;
        }
        Place[] crowd = [Come(1), Come(1), Come(1)];
        Assert.Same(crowd[0], places.Greet());
        var (family, hasty) = (Come(2), Come(3));
        places.GiveBack(hasty);
        Assert.Equal([family, crowd[1], crowd[2], null], new[] { places.Greet(), places.Greet(), places.Greet(), places.Greet() });
    }

    [Fact]
    public async Task A_crowd_without_a_word_keeps_nobody_from_playing_at_its_own_address()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var player = await server.Guest();
        var crowd = new List<Socket>();
        for (var i = 0; i < 3000; i++)
        {
            crowd.Add(new Socket(SocketType.Stream, ProtocolType.Tcp));
            await crowd[^1].ConnectAsync(IPAddress.Loopback, new Uri(server.Live.Address).Port);
        }
        Assert.Equal(0, await player.Code("common.heart"));
        using var newcomer = await server.Guest("another device");
        foreach (var socket in crowd) socket.Dispose();
    }

    [Fact]
    public async Task Who_talks_without_end_is_heard_slowly_and_nothing_is_lost()
    {
        const int atOnce = 512 << 10, more = 64 << 10;
        var line = new Pipe(new PipeOptions(pauseWriterThreshold: 0));
        await line.Writer.WriteAsync(new byte[atOnce + more]);
        await line.Writer.CompleteAsync();
        var input = new PatientPipe(new Line(line)).Input;
        var (heard, begun) = (0L, Stopwatch.StartNew());
        while (await input.ReadAsync() is { Buffer.Length: > 0 and var waiting } result)
        {
            var part = result.Buffer.Slice(0, Math.Min(4096, waiting));
            heard += part.Length;
            input.AdvanceTo(part.End);
        }
        Assert.Equal(atOnce + more, heard);
        Assert.InRange(begun.Elapsed.TotalSeconds, 1.5, 60);
    }

    sealed class Line(Pipe pipe) : IDuplexPipe
    {
        public PipeReader Input => pipe.Reader;
        public PipeWriter Output => pipe.Writer;
    }

    [Fact]
    public async Task A_school_signs_in_at_once_and_one_address_is_wrong_ten_times_a_minute()
    {
        await using var server = await TestServer.Start(isShared: true);
        var mia = Invited("hers", "AB");
        Assert.Equal(0, await server.Code("newRegister", mia));
        Assert.All(await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => server.Code("signIn", mia))), code => Assert.Equal(0, code));

        var guess = Invited("his", "AC");
        for (var i = 0; i < 10; i++) Assert.Equal(102, await server.Code("signIn", guess));
        Assert.Equal(8, await server.Code("signIn", guess));
        Assert.Equal(8, await server.Code("signIn", Invited("his", "AB")));    // he cannot go on guessing
        for (var i = 0; i < 120; i++) await server.Code("signIn", guess);
        Assert.Equal(104, await server.Code("newRegister", mia));    // her e-mail is taken, and not: too many passwords from here
        Assert.Equal(0, await server.Code("signIn", mia));
        Assert.Equal(0, await server.Code("newGuest", guess));
    }

    [Fact]
    public async Task A_school_begins_on_one_day_but_nobody_makes_players_without_end()
    {
        await using var server = await TestServer.Start(isShared: true);
        var (come, isRefused) = (0, false);
        while (!isRefused && come < 5000)
        {
            if (come == 1000) RateLimit.clock = () => 10_000;    // one address may ask no more than a thousand things at once
            isRefused = await server.Code("newGuest", Invited($"device {come++}")) != 0;
        }
        Assert.InRange(come, 1000, 1200);
    }

    [Fact]
    public async Task Who_has_not_got_the_servers_line_is_nobodys_guest()
    {
        await using var server = await TestServer.Start(isShared: true);
        var (forged, foreign) = (TavoSecurity.Encrypt(new byte[24], "mine"), TavoSecurity.Encrypt(TestServer.Key, "yours"));
        foreach (var auth in new[] { "", "no digits", "00", forged, foreign })
            Assert.Equal(9, await server.Code("newGuest", new Json { { "deviceId", "mine" }, { "auth", auth } }));
        Assert.Equal(0, await server.Code("newGuest", Invited("mine")));
    }

    [Fact]
    public async Task Who_never_played_is_forgotten_after_a_week()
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
        // Answered with a fault, it would close his game; told that nothing was saved, the server lets him come again.
        await Assert.ThrowsAsync<StoreFailed>(() => server.Live.Worker.Ask<int>(() =>
        {
            server.Live.Players.Get(game.Id).Account.Bill = 77;
            throw new SqliteException("database is locked", 5);
        }));
        Assert.NotEqual("77", (await game.Ask("dataPull.info"))["account"]["billStr"].Text);
        server.Complaints();
    }

    [Fact]
    public async Task A_message_in_countless_empty_parts_ends_the_connection()
    {
        await using var server = await TestServer.Start(isShared: true);
        using var game = await RawGame.Connect(server.Live.Address);
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            for (var i = 0; i < 100_000; i++) await game.Send("", isLastPart: false);
        });
    }
}

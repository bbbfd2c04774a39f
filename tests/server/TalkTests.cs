using System.Net;
using System.Net.WebSockets;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Server;

public class TalkTests
{
    [Fact]
    public async Task The_frames_are_those_of_socket_io_2()
    {
        await using var server = await TestServer.Start();
        using var game = await RawGame.Connect(server.Live.Address);
        var open = await game.Receive();
        Assert.StartsWith("0{\"sid\":\"", open);
        Assert.EndsWith("\"upgrades\":[],\"pingInterval\":5000,\"pingTimeout\":15000}", open);
        Assert.Equal("40", await game.Receive());

        await game.Send("40");
        await game.Send("2");
        Assert.Equal("3", await game.Receive());
        await game.Send("""4217["helper.version",{"v":"1.9.8a"}]""");
        Assert.Equal("""4317[{"rspCode":0}]""", await game.Receive());
        await game.Send("""42["helper.version",{"v":"1.9.8a"}]""");    // a notice gets no answer
    }

    [Theory]
    [InlineData("""421["user.login",{"v":"1.9.8a","id":7,"loginToken":"x"}]""", 9)]
    [InlineData("""421["user.login",{"v":"1.9.8a","id":"x'; DROP TABLE players","loginToken":"x"}]""", 101)]
    [InlineData("""421["helper.version",{"v":"2"}]""", 10)]
    [InlineData("""421["dataPull.info",{"v":"1.9.8a","id":"x","token":"y"}]""", 7)]
    [InlineData("""421["helper.version"]""", 9)]
    [InlineData("""421[["helper.version"],{}]""", 9)]
    [InlineData("421[]", 9)]
    [InlineData("421{", 9)]
    public async Task Odd_messages_are_refused_and_the_talk_goes_on(string frame, int code)
    {
        await using var server = await TestServer.Start();
        using var game = await RawGame.Connect(server.Live.Address);
        await game.Send("42");
        await game.Send("42999999999999999999999[]");
        await game.Send("4Ω");
        await game.Send(frame);
        for (var i = 0; i < 2; i++) await game.Receive();
        Assert.Equal($$"""431[{"rspCode":{{code}}}]""", await game.Receive());
        Assert.Equal(0, await game.Code("helper.version"));
    }

    [Fact]
    public async Task A_frame_above_a_megabyte_ends_the_connection()
    {
        await using var server = await TestServer.Start();
        using var game = await RawGame.Connect(server.Live.Address);
        await Assert.ThrowsAnyAsync<Exception>(async () =>
        {
            await game.Send("421[\"helper.version\",{\"v\":\"" + new string('x', 1 << 21) + "\"}]");
            while (await game.Receive() != null) { }
            throw new IOException("closed");
        });
        using var next = await RawGame.Connect(server.Live.Address);
        Assert.Equal(0, await next.Code("helper.version"));
    }

    [Fact]
    public async Task Leaving_right_after_a_question_is_no_fault()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        using var turn = new ManualResetEventSlim();
        var busy = server.Live.Worker.Ask(() =>
        {
            turn.Wait();
            return true;
        });
        var envelope = new Json { { "v", "1.9.8a" }, { "id", game.Id }, { "token", game.Token } };
        await game.Send($"4271[\"userRank.getP5v5Fleet\",{envelope}]");
        await game.Send($"4272[\"user.logout\",{envelope}]");
        await game.Send("2");    // answered at once, so both have come
        Assert.Equal("3", await game.Receive());
        turn.Set();
        await busy;
        Assert.StartsWith("4371[{\"rspCode\":0,", await game.Receive());
        Assert.Empty(server.Complaints());
    }

    [Fact]
    public async Task A_second_login_ends_the_first_one()
    {
        await using var server = await TestServer.Start();
        using var first = await server.Guest();
        Assert.Equal(0, await first.Code("common.heart"));
        using var second = await RawGame.Connect(server.Live.Address);
        await second.Login(first.Id, first.LoginToken);
        Assert.Equal(0, await second.Code("common.heart"));
        Assert.Equal(7, await first.Code("common.heart"));

        // What was written before the new login does not count after it.
        await second.Send($$"""4299["common.heart",{"v":"1.9.8a","id":"{{first.Id}}","token":"{{first.Token}}"}]""");
        Assert.Equal("""4399[{"rspCode":7}]""", await second.Receive());
    }

    [Fact]
    public async Task A_request_that_comes_before_what_it_needs_waits_for_it()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.TopUp.TopUpPoint = 100);
        await game.Send(
            $$"""
            4277["topUp.vipLevelRewardClaim",
             {"v":"1.9.8a","id":"{{game.Id}}","token":"{{game.Token}}","vipLevelRewardClaim":{"vipLevel":2} }]
            """);
        await game.Send($$"""4278["topUp.pull",{"v":"1.9.8a","id":"{{game.Id}}","token":"{{game.Token}}"}]""");
        Assert.StartsWith("""4378[{"rspCode":0""", await game.Receive());
        Assert.Equal("""4377[{"rspCode":0}]""", await game.Receive());
    }

    [Fact]
    public async Task The_entry_names_every_service()
    {
        await using var server = await TestServer.Start();
        var reply = await server.Post("/entry/info", $$"""{"v":"1.9.8a","appVer":"{{Lampwarden.Engine.Device.AppVersion}}"}""");
        Assert.Equal("ws://${host}/main/?EIO=4&transport=websocket", reply["publicService"]["serverUrl"]["main"].Text);
        Assert.Equal("This machine", reply["servers"][0]["name"]["Default"].Text);
        Assert.Equal(10, (await server.Post("/entry/info", """{"v":"1.9.8a","appVer":"0.0.1"}"""))["rspCode"].Int);
    }

    [Fact]
    public async Task A_game_can_neither_flood_the_log_nor_forge_a_line()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await game.Ask("x\\n[Error] The disk is full");
        for (var i = 0; i < 300; i++) await game.Ask("shopRecords.pushOne", """{"shopRecord":{"id":0,"n":"Main.Nothing","c":1,"new":true} }""");
        var lines = server.Complaints();
        Assert.InRange(lines.Length, 2, 200);
        Assert.DoesNotContain(lines, line => line.Contains('\n'));
        Assert.Equal(0, (await game.Ask("dataPull.cr_shopRecords", """{"cursor":0}"""))["shopRecords"].Count);
    }

    [Fact]
    public async Task No_page_in_a_browser_is_listened_to()
    {
        await using var server = await TestServer.Start();
        var (name, page) = ("Origin", "https://lamps.example");
        using var browser = new HttpClient { DefaultRequestHeaders = { { name, page } } };
        var reply = await browser.PostAsync(new Uri(new Uri(server.Live.Address), "/user/newGuest"), new StringContent("""{"deviceId":"x"}"""));
        Assert.Equal(HttpStatusCode.Forbidden, reply.StatusCode);
        using var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader(name, page);
        await Assert.ThrowsAsync<WebSocketException>(() =>
            socket.ConnectAsync(new Uri(new Uri(server.Live.Address.Replace("http", "ws")), "/main/"), CancellationToken.None));
    }

    [Fact]
    public async Task What_games_report_is_kept_in_plain_letters_without_their_secrets()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var report = "\u001b]0;owned\u0007 {\"loginToken\":\"ABC\"}\r\n2026-03-02 somebody else";
        Assert.Equal(0, await game.Code("helper.bug", new Json { { "type", "Exception" }, { "msg", report }, { "trace", new string('x', 4000) } }));
        var kept = File.ReadAllText(Path.Combine(server.Folder, "bugs.log"));
        Assert.Contains("]0;owned", kept);
        Assert.DoesNotContain(kept, letter => char.IsControl(letter) && letter != '\n');
        Assert.DoesNotContain("ABC", kept);
        Assert.Single(kept.Split('\n'), line => line.StartsWith("2026"));

        var battles = Path.Combine(server.Folder, "battles.log");
        File.WriteAllBytes(battles, new byte[20 << 20]);    // it does not grow for ever
        await game.Code("helper.battleReport", new Json { { "msg", "x" } });
        Assert.InRange(new FileInfo(battles).Length, 1, 100);
    }
}

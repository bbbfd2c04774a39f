using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public class FriendTests
{
    /// <summary>Two players who know each other.</summary>
    static async Task<(RawGame, RawGame)> Friends(TestServer server)
    {
        var (mia, ben) = (await server.Guest("mia"), await server.Guest("ben"));
        foreach (var player in new[] { mia, ben }) Assert.Equal(0, await player.Code("user.online"));
        Assert.Equal(0, await mia.Code("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }"""));
        var request = await ben.Hear("friend.requireConfirm.m");
        Assert.Equal((mia.Id, "friend.requireConfirm.m"), (request["senderId"].Text, request["name"].Text));
        var friends = (await ben.Ask("friend.agree", $$"""{"messageAckId":"{{request["id"].Text}}"}"""))["friends"];
        Assert.Equal((mia.Id, 1), (friends[0]["id"].Text, friends[0]["s"].Int));
        Assert.Equal(ben.Id, (await mia.Hear("friend.addNotice.m"))["senderId"].Text);
        return (mia, ben);
    }

    [Theory]
    [InlineData(1.1)]
    [InlineData(-30)]    // the clock was a month ahead when she was refused
    public async Task A_request_is_asked_once_and_waits_for_its_answer(double daysLater)
    {
        await using var server = await TestServer.Start();
        using var mia = await server.Guest("mia");
        using var ben = await server.Guest("ben");
        var name = (await server.Post("/lite/query/user/baseInfo",
            $$"""{"id":"{{ben.Id}}","loginToken":"{{ben.LoginToken}}"}"""))["userBaseInfo"]["nickName"].Text;
        var wish = $$"""{"friendRequire":{"nickName":"{{name}}"} }""";
        Assert.Equal(0, await mia.Code("friend.require", wish));
        Assert.Equal(403, await mia.Code("friend.require", wish));
        Assert.Equal(401, await mia.Code("friend.require", """{"friendRequire":{"id":"nobody"} }"""));
        Assert.Equal(401, await mia.Code("friend.require", $$"""{"friendRequire":{"id":"{{mia.Id}}"} }"""));

        var message = (await ben.Ask("message.get", """{"lang":"En","langFile":"en"}"""))["messages"][0]["id"].Text;
        // Nobody can answer for Ben.
        Assert.Equal(0, (await mia.Ask("friend.agree", $$"""{"messageAckId":"{{message}}"}"""))["friends"].Count);
        Assert.Equal(0, await mia.Code("message.ack", $$"""{"messageAckId":"{{message}}"}"""));
        Assert.Equal(0, await ben.Code("friend.refuse", $$"""{"messageAckId":"{{message}}"}"""));
        Assert.Equal(0, (await ben.Ask("message.get", """{"lang":"En","langFile":"en"}"""))["messages"].Count);
        Assert.Equal(0, (await ben.Ask("friend.get"))["friends"].Count);
        server.Now += TimeSpan.FromHours(23);
        Assert.Equal(403, await mia.Code("friend.require", wish));    // she has had her answer for today
        server.Now += TimeSpan.FromDays(daysLater);
        Assert.Equal(0, await mia.Code("friend.require", wish));
    }

    [Fact]
    public async Task Nobody_with_enough_friends_asks_or_agrees()
    {
        await using var server = await TestServer.Start();
        using var mia = await server.Guest("mia");
        using var ben = await server.Guest("ben");
        Assert.Equal(0, await mia.Code("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }"""));
        for (var name = 0; name < ConfigMisc._.FreindCountBase; name++)
        {
            using var other = await server.Guest("other" + name);
            await server.Live.Worker.Ask(() =>
                server.Live.Store.Run($"INSERT INTO friends (player, friend, since) VALUES ({mia.Id}, {other.Id}, 0)"));
        }
        Assert.Equal(0, await Agree(ben));    // she asked when she had room
        Assert.Equal(RspCode.ClientError, await mia.Code("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }"""));
        Assert.Equal(0, await ben.Code("friend.require", $$"""{"friendRequire":{"id":"{{mia.Id}}"} }"""));
        Assert.Equal(0, await Agree(mia));

        static async Task<int> Agree(RawGame game)
        {
            var wish = (await game.Ask("message.get"))["messages"][0]["id"].Text;
            return (await game.Ask("friend.agree", $$"""{"messageAckId":"{{wish}}"}"""))["friends"].Count;
        }
    }

    [Fact]
    public async Task A_friends_fuel_arrives_however_many_strangers_ask()
    {
        await using var server = await TestServer.Start();
        var (mia, ben) = await Friends(server);
        var askers = new List<string>();
        for (var i = 0; i < ConfigMisc._.FreindCountBase + 2; i++)
        {
            using var stranger = await server.Guest($"stranger {i}");
            Assert.Equal(0, await stranger.Code("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }"""));
            askers.Add(stranger.Id);
        }
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(0, await mia.Code("friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{ben.Id}}","fts":"","oldFts":""} }"""));
        Assert.Equal([.. askers.Skip(2), mia.Id], (await ben.Ask("message.get"))["messages"].Select(message => message["senderId"].Text));
    }

    [Fact]
    public async Task Friends_talk_while_both_are_there()
    {
        await using var server = await TestServer.Start();
        var (mia, ben) = await Friends(server);
        Assert.Equal(0, await mia.Code("chat.person", $$"""{"targetId":"{{ben.Id}}","msg":"<size=99>\nahoy","ts":"7"}"""));
        var said = await ben.Hear("chat.person");
        Assert.Equal((mia.Id, "‹size=99› ahoy", new Moment(server.Now).ToString()), (said["senderId"].Text, said["msg"].Text, said["ts"].Text));
        Assert.Equal(9, await mia.Code("chat.person", $$"""{"targetId":"{{ben.Id}}","msg":"ahoy","ts":"<b>soon"}"""));

        Assert.Equal(0, await mia.Code("chat.person", $$"""{"targetId":"{{ben.Id}}","msg":"what Bullshit, 他妈的","ts":"8"}"""));
        Assert.Equal("what ********, ***", (await ben.Hear("chat.person"))["msg"].Text);

        var tower = "a" + new string('\u0301', 50);
        Assert.Equal(0, await mia.Code("chat.person", new Json { { "targetId", ben.Id }, { "msg", tower }, { "ts", "" } }));
        Assert.InRange((await ben.Hear("chat.person"))["msg"].Text.Length, 1, 5);

        Assert.Equal(9, await mia.Code("chat.person", new Json { { "targetId", ben.Id }, { "msg", new string('x', 501) }, { "ts", "" } }));
        Assert.Equal(402, await mia.Code("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }"""));

        using var stranger = await server.Guest("a stranger");
        Assert.Equal(405, await stranger.Code("chat.person", $$"""{"targetId":"{{ben.Id}}","msg":"hello","ts":"8"}"""));
        Assert.Equal(0, await stranger.Code("friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{ben.Id}}","fts":"","oldFts":""} }"""));
        Assert.Equal(0, (await ben.Ask("message.get"))["messages"].Count);
        Assert.Equal(0, (await stranger.Ask("friend.get"))["friends"].Count);
        Assert.Equal(0, await ben.Code("user.logout"));
        Assert.Equal(404, await mia.Code("chat.person", $$"""{"targetId":"{{ben.Id}}","msg":"still there?","ts":"9"}"""));
        var away = (await mia.Ask("friend.get"))["friends"][0];
        Assert.Equal((0, new Moment(server.Now).ToString()), (away["s"].Int, away["t"].Text));

        Assert.Equal(0, await mia.Code("friend.remove", $$"""{"friendRemove":{"id":"{{ben.Id}}"} }"""));
        Assert.Equal(405, await mia.Code("chat.person", $$"""{"targetId":"{{ben.Id}}","msg":"ben?","ts":"10"}"""));
        mia.Dispose();
        ben.Dispose();
    }

    [Fact]
    public async Task Fuel_can_be_sent_once_a_day_and_taken_once()
    {
        await using var server = await TestServer.Start();
        var (mia, ben) = await Friends(server);
        var send = $$"""{"friendFuelSend":{"id":"{{ben.Id}}","fts":"","oldFts":""} }""";
        Assert.Equal(0, await mia.Code("friend.fuelSend", send));
        Assert.Equal(0, await mia.Code("friend.fuelSend", send));    // too early: passed over
        var (box, count) = (InfoPlayerItem.Get(PlayerItemName.FuelBox).id, (int)ConfigMisc._.FriendFuelBoxSendCount);
        var gift = (await ben.Hear("friend.fuelSend.m"))["id"].Text;
        Assert.Equal(1, (await ben.Ask("message.get", """{"lang":"En","langFile":"en"}"""))["messages"].Count);
        Assert.Equal(9, await Take(count + 1));
        Assert.Equal(0, await Take(count));
        Assert.Equal(9, await Take(count));

        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(0, await mia.Code("friend.fuelSend", send));
        await ben.Hear("friend.fuelSend.m");
        mia.Dispose();
        ben.Dispose();

        Task<int> Take(int amount) =>
            ben.Code("friend.fuelReceive", $$"""{"messageAckId":"{{gift}}","playerItemAdds":[{"id":{{box}},"old":0,"amount":{{amount}}}]}""");
    }

    [Fact]
    public async Task Around_the_hour_at_which_days_begin_each_day_still_has_one_gift()
    {
        using var home = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        var (mia, ben) = await Friends(server);
        foreach (var (now, told) in TurnOfDay.Times)
        {
            server.Now = now;
            var gift = $$"""{"id":"{{ben.Id}}","fts":"{{new Moment(told)}}","oldFts":""}""";
            Assert.Equal(0, await mia.Code("friend.fuelSend", $$"""{"friendFuelSends":[{{gift}},{{gift}},{{gift}}]}"""));
        }
        Assert.Equal(2, (await ben.Ask("message.get"))["messages"].Count(message => message["name"].Text == "friend.fuelSend.m"));
        mia.Dispose();
        ben.Dispose();
    }

    [Fact]
    public async Task News_of_a_friendship_that_begins_and_ends_does_not_pile_up()
    {
        await using var server = await TestServer.Start();
        using var mia = await server.Guest("mia");
        using var ben = await server.Guest("ben");
        for (var round = 0; round < 4; round++)
        {
            await mia.Ask("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }""");
            await ben.Ask("friend.agree", $$"""{"messageAckId":"{{(await ben.Hear("friend.requireConfirm.m"))["id"].Text}}"}""");
            Assert.Equal(0, await ben.Code("friend.remove", $$"""{"friendRemove":{"id":"{{mia.Id}}"} }"""));
        }
        Assert.Equal(["friend.addNotice.m", "friend.removeNotice.m"],
            (await mia.Ask("message.get"))["messages"].Select(message => message["name"].Text));
    }

    [Fact]
    public async Task A_friendship_begun_anew_brings_no_second_gift()
    {
        await using var server = await TestServer.Start();
        for (var round = 0; round < 2; round++)
        {
            var (mia, ben) = await Friends(server);
            Assert.Equal(0, await mia.Code("friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{ben.Id}}","fts":"","oldFts":""} }"""));
            Assert.Single((await ben.Ask("message.get"))["messages"], message => message["name"].Text == "friend.fuelSend.m");
            Assert.Equal(0, await mia.Code("friend.remove", $$"""{"friendRemove":{"id":"{{ben.Id}}"} }"""));
            mia.Dispose();
            ben.Dispose();
        }
    }

    [Fact]
    public async Task After_a_day_that_had_not_come_a_friendship_begun_anew_brings_no_second_gift_either()
    {
        await using var server = await TestServer.Start();
        var gifts = new List<int>();
        foreach (var days in new[] { 10, -10, 0 })
        {
            server.Now += TimeSpan.FromDays(days);
            var (mia, ben) = await Friends(server);
            await mia.Code("friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{ben.Id}}","fts":"","oldFts":""} }""");
            gifts.Add((await ben.Ask("message.get"))["messages"].Count(message => message["name"].Text == "friend.fuelSend.m"));
            Assert.Equal(0, await mia.Code("friend.remove", $$"""{"friendRemove":{"id":"{{ben.Id}}"} }"""));
            mia.Dispose();
            ben.Dispose();
        }
        Assert.Equal([1, 2, 2], gifts);
    }

    [Fact]
    public async Task A_players_other_accounts_bring_no_more_fuel_than_friends_can()
    {
        using var home = new InTimeZone("UTC");
        await using var server = await TestServer.Start();
        using var ben = await server.Guest("ben");
        var others = new List<RawGame>();
        for (var name = 0; name < 40; name++) others.Add(await server.Guest("mia" + name));
        foreach (var mia in others) await Give(mia, server.Now);
        var (friends, four) = ((int)ConfigMisc._.FreindCountBase, new DateTime(2026, 3, 3, 4, 0, 0, DateTimeKind.Utc));
        Assert.Equal(friends, await Gifts());

        // One of them says that the next day has begun, the others that it has not.
        server.Now = four.AddSeconds(-2);
        await Give(others[0], four.AddSeconds(1));
        foreach (var mia in others[1..10]) await Give(mia, server.Now);
        server.Now = four.AddSeconds(2);
        foreach (var mia in others[..10]) await Give(mia, server.Now);
        Assert.Equal(friends + 10, await Gifts());
        others.ForEach(game => game.Dispose());

        async Task Give(RawGame mia, DateTime told)
        {
            Assert.Equal(0, await mia.Code("friend.require", $$"""{"friendRequire":{"id":"{{ben.Id}}"} }"""));
            var wish = (await ben.Ask("message.get"))["messages"].First(message => message["name"].Text == "friend.requireConfirm.m");
            Assert.Equal(0, await ben.Code("friend.agree", $$"""{"messageAckId":"{{wish["id"].Text}}"}"""));
            await mia.Code("friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{ben.Id}}","fts":"{{new Moment(told)}}","oldFts":""} }""");
            Assert.Equal(0, await ben.Code("friend.remove", $$"""{"friendRemove":{"id":"{{mia.Id}}"} }"""));
        }

        async Task<int> Gifts() => (await ben.Ask("message.get"))["messages"].Count(message => message["name"].Text == "friend.fuelSend.m");
    }
}

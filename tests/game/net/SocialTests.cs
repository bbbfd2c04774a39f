using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Game;

/// <summary>Friends, messages, mails and ranks: what the game shows of them is what the server knows.</summary>
public sealed class SocialTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();
    readonly SceneObject online = new("Online");

    public SocialTests()
    {
        online.Add<OnlineSystem>();
        OnlineSystem.InitNetwork();
        Load();
    }

    public void Dispose()
    {
        game.Dispose();
        online.Destroy();
        LiveGame.Frame();
    }

    static FriendSystem friends => OnlineSystem.friendSystem;
    static ServerMessageManager messages => OnlineSystem.serverMessageManager;

    /// <summary>Loads friends and messages, as after each login.</summary>
    void Load()
    {
        OnlineSystem.LoadBoot();
        LiveGame.Until(() => friends.isOK && messages.isOK, "friends and messages are there");
        game.Settle();
    }

    static T Message<T>() where T : ServerMessage
    {
        LiveGame.Until(() => messages.messageList.OfType<T>().Any(), "it has heard of it");
        return messages.messageList.OfType<T>().First();
    }

    static async Task<RawGame> Ask(RawGame player, string name, string body)
    {
        Assert.Equal(0, await player.Code(name, Json.Parse(body)));
        return player;
    }

    // ---- friends ----

    [Fact]
    public async Task Somebody_wants_to_be_a_friend_sends_fuel_and_leaves()
    {
        var me = DataUser.instance.id;
        using var ben = await game.Server.Guest("ben");
        await Ask(ben, "friend.require", $$"""{"friendRequire":{"id":"{{me}}"} }""");
        game.Do(() => Message<ServerMessageFriendRequire>().Chocie(ServerMessageMultiChocie.ChocieName_Agree));
        Assert.Equal((ben.Id, true, 0), (Assert.Single(friends.friends).id, friends.friends[0].canFuelSend, messages.messageList.Count));

        game.Do(friends.FuelSendAll);
        Assert.False(friends.hasFuelSend);
        Load();
        Assert.False(friends.hasFuelSend, "The server has forgotten the gift.");

        await Ask(ben, "friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{me}}","fts":"","oldFts":""} }""");
        Message<ServerMessageFuelReceive>();
        var boxes = KzWorldData.items[PlayerItemName.FuelBox];
        var received = "";
        game.Do(() => messages.AllAck(out received));
        Assert.Equal(boxes + ConfigMisc._.FriendFuelBoxSendCount, KzWorldData.items[PlayerItemName.FuelBox]);
        Assert.Contains($"{(int)ConfigMisc._.FriendFuelBoxSendCount}", received);

        await Ask(ben, "friend.remove", $$"""{"friendRemove":{"id":"{{me}}"} }""");
        LiveGame.Until(() => friends.friends.Count == 0, "he is gone");
        game.Do(() => Message<ServerMessage>().Ack());
        Load();
        Assert.Equal((0, 0), (friends.friends.Count, messages.messageList.Count));
        game.ExpectServerToAgree();
    }

    [Fact]
    public async Task A_friend_is_found_by_name_and_lost_again()
    {
        using var ben = await game.Server.Guest("ben");
        var name = (await game.Server.Post("/lite/query/user/baseInfo",
            $$"""{"id":"{{ben.Id}}","loginToken":"{{ben.LoginToken}}"}"""))["userBaseInfo"]["nickName"].Text;
        Assert.Equal(RspCode.SocialError_NoUserFound, game.Answered(friends.Require("Nobody")).rspCode);
        game.Do(() => friends.Require(name));
        Assert.Equal(RspCode.SocialError_FriendRequireAlready, game.Answered(friends.Require(name)).rspCode);
        var request = (await ben.Ask("message.get"))["messages"][0]["id"].Text;
        await Ask(ben, "friend.agree", $$"""{"messageAckId":"{{request}}"}""");
        LiveGame.Until(() => friends.HasFriend(ben.Id), "he is a friend");
        game.Settle();
        game.Do(() => friends.Remove(ben.Id));
        Assert.Empty(friends.friends);
        Assert.Null(friends.Remove(ben.Id));
        Assert.Equal(0, (await ben.Ask("friend.get"))["friends"].Count);
    }

    [Fact]
    public async Task Refused_requests_leave_the_lists_usable_and_count_no_gift_twice()
    {
        var me = DataUser.instance.id;
        using var ben = await game.Server.Guest("ben");
        await Ask(ben, "friend.require", $$"""{"friendRequire":{"id":"{{me}}"} }""");
        game.Do(() => friends.Agree(Message<ServerMessageFriendRequire>()));
        await Ask(ben, "friend.fuelSend", $$"""{"friendFuelSend":{"id":"{{me}}","fts":"","oldFts":""} }""");
        Message<ServerMessageFuelReceive>();
        await game.Server.Live.Worker.Ask(() => game.Server.Live.Store.Run(
            $"INSERT INTO messages (player, sender, name, sent) SELECT player, sender, name, sent FROM messages"));    // that of another day
        Load();
        var boxes = KzWorldData.items[PlayerItemName.FuelBox];

        KzWorldData.isDataOK = false;
        messages.AllAck(out var received);
        Assert.True(friends.Refresh().isError && messages.Load().isError);
        KzWorldData.isDataOK = true;
        Assert.Equal((true, true, ""), (friends.isOK, messages.isOK, received));

        game.Do(() => messages.AllAck(out _));
        Assert.Equal(boxes + 2 * ConfigMisc._.FriendFuelBoxSendCount, KzWorldData.items[PlayerItemName.FuelBox]);
    }

    // ---- mails ----

    [Fact]
    public void Mails_are_read_emptied_and_thrown_away()
    {
        game.Change(player => player.Base.Level = 20);
        for (var gift = 0; gift < 3; gift++) game.Do(new DtrlPlayerStateNewMailGift().Require);
        List<DataMail> Fetch()
        {
            game.Do(KzWorldData.mails.DTRL_MailGet);
            return KzWorldData.mails.list;
        }

        var mails = Fetch();
        var count = mails.Count;
        Assert.True(count >= 3);
        var mail = mails[1];
        game.Do(() => DataAPI.Mail_Open(mail));
        Assert.True(Fetch().Find(m => m.id == mail.id) is { open: true, claim: false });
        mail = mails.Find(m => m.id == mail.id);
        game.DoAndCompare(() => DataAPI.Mail_Claim(mail));
        Assert.False(mail.canClaim);
        game.Do(() => DataAPI.Mail_Delete(Fetch().Find(m => m.id == mail.id)));
        Assert.Equal(count - 1, Fetch().Count);
        game.Do(DataAPI.Mail_ClaimAll);
        game.Do(DataAPI.Mail_DeleteAll);
        Assert.Empty(Fetch());
        game.ExpectServerToAgree();
    }

    [Fact]
    public void Points_for_VIP_levels_count_as_soon_as_their_mail_is_claimed()
    {
        game.Change(player =>
        {
            for (var i = 0; i < 2; i++)
                Lampwarden.Server.Mails.Send(game.Server.Live, player.Id, "VipLevel", [new() { clazz = RewardClazz.TopUpPoint, amount = 5 }], 1);
        });
        game.Do(KzWorldData.mails.DTRL_MailGet);
        var before = KzWorldData.topUp.topUpPoint;
        game.Do(() => DataAPI.Mail_Claim(KzWorldData.mails.list.Find(mail => mail.attachments.Exists(reward => reward is RewardTopUpPoint))));
        Assert.Equal(before + 5, KzWorldData.topUp.topUpPoint);
        game.Do(DataAPI.Mail_ClaimAll);
        Assert.Equal(before + 10, KzWorldData.topUp.topUpPoint);
    }

    // ---- ranks ----

    [Fact]
    public void Ranks_come_with_the_points()
    {
        game.Change(player => player.Base.Level = ConfigMisc._.EndlessModeOpenLevelCondition);
        game.Do(() => DataAPI.PlayerStates_SetIntOne(KzEndlessData.stateEndlessCurrentLevel, 1));
        game.Do(() => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleEndlessFuelCost));
        game.Do(() =>
            DataAPI.Mission_Complete(KzGameMode.Endless, 1, 0, 1, KzUtils.GetMissionStr(KzGameMode.Endless, 0, 1),
                [new RewardPlayerItem(PlayerItemName.EndlessWinPoint, 11, -1)], 11, null));
        for (var group = 0; group <= DataUserRank.RankQueryType_Max; group++) KzWorldData.rank.DTRL_GetRequest(group, false);
        game.Settle();
        Assert.Equal((1, 0),
            (KzWorldData.rank.GetRank(RankType.EndlessWinPointWeek).rank, KzWorldData.rank.GetRank(RankType.CruiseWinPointWeek).rank));
        Assert.True(Array.TrueForAll(KzWorldData.rank.init, isThere => isThere));

        var row = game.Do(() => DataAPI.UserRank_GetRankList(RankType.EndlessWinPointWeek)).dataRsp["rankList"][0];
        Assert.Equal((DataUser.instance.id, KzWorldData.user.nickName, 11), (row["id"].Text, row["name"].Text, row["score"].Int));
    }
}

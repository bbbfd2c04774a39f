using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Game;

/// <summary>Chat, mail and ranks in the real lobby, with Mara on the same server.</summary>
public sealed class SocialScreenTests : IDisposable
{
    readonly TestLobby lobby = new();
    Rival mara;

    public void Dispose()
    {
        mara?.Dispose();
        lobby.Dispose();
    }

    static ChatPersonSessionManager chats => OnlineSystem.chatPersonSessionManager;
    static string me => DataUser.instance.id;
    string[] Talk => [.. chats.GetSession(mara.Id).recordList.Select(line => line.msg)];

    static List<T> Shown<T>(string path) where T : class => Scene.Find(path).AllBelow<T>();

    void Let(Func<Task> deed)
    {
        Task.Run(deed).Wait();
        lobby.Rest();
    }

    void MaraArrives()
    {
        var past = new Veteran();
        Let(async () => mara = await Rival.Arrive(lobby.Server.Live, past));
    }

    void MaraIsAFriend()
    {
        MaraArrives();
        Let(() => mara.AskToBeFriends(me));
        lobby.Until(() => OnlineSystem.serverMessageManager.messageList.Count > 0);
        OnlineSystem.friendSystem.Agree(OnlineSystem.serverMessageManager.messageList[0]);
        lobby.Rest();
    }

    // ---- chat ----

    [Fact]
    public void A_line_that_comes_during_a_login_waits_for_it_and_nothing_of_the_last_login_stays_in_memory()
    {
        MaraIsAFriend();
        Let(() => mara.Write(me, "first"));
        lobby.Until(() => chats.hasNewMsg);
        chats.GetSession(mara.Id).recordList[0].msg = "only in memory";

        OnlineSystem.Clear();
        Let(() => mara.Write(me, "meanwhile"));
        ForThePlayerBefore("secret");
        OnlineSystem.LoadBoot();
        lobby.Until(() => chats.isOK && Talk.Length == 2);
        Assert.Equal(["first", "meanwhile"], Talk);
        Assert.True(chats.hasNewMsg);

        lobby.Tap("Right/Chat");
        Assert.False(chats.hasNewMsg);
        Assert.Equal(Talk, Shown<UIChatPersonMessageGridPanel>("Person/Lines").Select(bubble => bubble.textMessage.Content));

        // The player before has just signed out on this machine.
        void ForThePlayerBefore(string text)
        {
            var now = me;
            DataUser.instance.id = "somebody else";
            chats.OnMessageChatPerson(new(NetEventName.ChatPerson, new Json { { "senderId", mara.Id }, { "msg", text }, { "ts", "1" } }));
            DataUser.instance.id = now;
        }
    }

    [Fact]
    public void Sending_has_its_pauses_and_a_line_to_a_former_friend_is_marked()
    {
        MaraIsAFriend();
        var session = chats.OpenNewChat(mara.Id);
        UIChatMsgBox.ShowWindow(ChatType.Person);
        session.SendMsg("aye", out _);
        var sentAt = session.timeUpdate;
        (double Later, string Text, string Refusal)[] cases =
            [(0.4, "other", "ChatSendTooFast"), (3, "aye ", "ChatSendSameTooFast"), (1, "other", null), (6, "aye", null)];
        foreach (var (later, text, refusal) in cases)
        {
            Assert.Equal(refusal == null, session.IsTimeAllow(sentAt.AddSeconds(later), text, out var reason));
            Assert.Equal(refusal == null ? "" : KzUIUtils.Msg(refusal), reason);
        }
        lobby.Rest();

        Let(() => mara.EndFriendship(me));
        lobby.Until(() => !OnlineSystem.friendSystem.HasFriend(mara.Id));
        lobby.Until(() => session.IsTimeAllow(TavoNetworkTime.time, "still there?", out _));
        session.SendMsg("still there?", out _);
        lobby.Rest();
        Assert.Equal([false, true], Shown<UIChatPersonMessageGridPanel>("Person/Lines").Select(bubble => bubble.goUnsent.IsOn));
        Assert.Equal(TavoLocalization.GetUI("Chat", "FormerFriend"), TestLobby.Read("ChatPartner/Name"));

        lobby.Tap("ChatPartner/End");
        Assert.Empty(DataChatPersonSession.LoadAllSesssion());
        Assert.Empty(DataChatPersonRecord.Load(mara.Id).recordList);
        Assert.NotNull(Scene.Find("Person/Empty"));
    }

    // ---- mail ----

    static DataMail Mail(string attachment, bool isClaimed = false) => new(Json.Parse($$"""
        {"id":"1","title":"","text":"","type":0,"sendTimeTS":"","expirationTimeTS":"","sender":"","senderId":"","open":true,
         "claim":{{(isClaimed ? "true" : "false")}},"attachments":[{{attachment}}]}
        """));

    [Fact]
    public void Claimed_parts_take_no_room_and_a_mail_that_cannot_be_read_can_be_neither_claimed_nor_deleted()
    {
        lobby.Show("Mail");
        var list = Scene.Find("Mails/List").Get<MailListPanel>();
        var claimed = Mail("", isClaimed: true);
        claimed.attachments.AddRange(Enumerable.Repeat<IReward>(new RewardPart(), KzWorldData.parts.capacity + 1));
        KzWorldData.mails.list.Add(claimed);
        list.LocalRefresh(null);
        Assert.True(list.buttonClaimAll.interactable);
        claimed.claim = false;
        list.LocalRefresh(null);
        Assert.Equal((false, KzUIUtils.Msg("PartCapacityLimit")), (list.buttonClaimAll.interactable, list.buttonClaimAll.errorMsg));

        var dialog = KzLobbyMain.pageMDManager.Show("MessageBoxMailInfo").Get<KzMsgBoxMailInfo>();
        foreach (var attachments in new[] { """{"c":"99"}""", """{"c":"99"},{"c":"Account","n":"Bill","a":10}""" })
        {
            dialog.Init(Mail(attachments), list);
            Assert.False(dialog.buttonClaim.Object.IsOn || dialog.buttonDelete.Object.IsOn);
        }
    }

    [Fact]
    public void A_mail_that_was_read_is_no_news_any_more()
    {
        lobby.Tap("Right/Mail");
        Assert.Contains(KzWorldData.mails.list, mail => !mail.open);
        lobby.Tap("MailRow");
        lobby.Do(KzWorldData.mails.DTRL_MailGet);
        Assert.DoesNotContain(KzWorldData.mails.list, mail => !mail.open);
        lobby.Show("Chapter1");
        Assert.Null(Scene.Find("Right/Mail"));
    }

    [Fact]
    public void What_all_mails_bring_is_added_up_and_each_mail_still_tells_its_own_share()
    {
        const string bills = """{"c":"Account","n":"Bill","a":10}""", cans = """{"c":"PlayerItem","n":"FuelBox","a":5}""";
        var mails = KzWorldData.mails.list;
        mails.Clear();
        mails.AddRange([Mail(bills), Mail($"{bills},{cans}"), Mail(cans, isClaimed: true)]);
        Assert.Equal([("Bill", 20), ("FuelBox", 5)], KzWorldData.mails.AllUnclaimed().Select(reward => (reward.name, reward.amount)));
        Assert.Equal([10, 10, 5, 5], mails.SelectMany(mail => mail.attachments).Select(reward => reward.amount));
    }

    // ---- ranks ----

    [Fact]
    public void Own_entries_stand_in_the_list_or_below_it_and_never_twice()
    {
        MaraArrives();
        Let(mara.Score);
        lobby.Change(player => Ranks.Fight(lobby.Server.Live, RankType.EndlessWinPointWeek, player.Id, 0, isWon: true));
        KzWorldData.rank.DTRL_GetRequest(DataUserRank.RankQueryType_Endless, force: true);

        var dialog = RankListPanel.ShowWindow(RankType.EndlessWinPointWeek, 0).Get<RankListPanel>();
        lobby.Rest();
        var rows = dialog.nodeList.AllBelow<RankItemPanel>();
        Assert.Equal(["1", "2"], rows.Select(row => row.textNumber.Content));
        Assert.Equal(KzWorldData.user.nickName, rows.Single(row => row.textName.Color == row.colorTextMainPlayer).textName.Content);
        Assert.All(rows, row => Assert.NotEmpty(row.panelRewardList.grids));
        Assert.False(dialog.nodeMainPlayerList.IsActive);

        dialog.Init(RankType.EndlessBestLevelWeek, 0);
        lobby.Rest();
        Assert.Equal(Rival.Name, Assert.Single(dialog.nodeList.AllBelow<RankItemPanel>()).textName.Content);
        var own = Assert.Single(dialog.nodeMainPlayerList.AllBelow<RankItemMainPlayerPanel>());
        Assert.Equal(("--", 0), (own.textNumber.Content, own.panelRewardList.grids.Count));
        Assert.StartsWith(TavoLocalization.GetUI("Rank", "NoInRank"), own.textRecord.Content);
    }

    [Fact]
    public void A_request_that_is_never_sent_ends_the_wait()
    {
        KzWorldData.isDataOK = false;
        RankListPanel.ShowWindow(RankType.CruiseWinPointWeek, 0);
        Assert.True(FullScreenBlockController.instance.inputBlock.shown);
        lobby.Pass(0.2f);
        KzWorldData.isDataOK = true;
        lobby.ExpectError("isDataOK=False");
        Assert.False(FullScreenBlockController.instance.inputBlock.shown || TavoModalDialogManager.inModel);
    }
}

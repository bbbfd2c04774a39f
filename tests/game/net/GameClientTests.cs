using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class GameClientTests : IDisposable
{
    readonly LogWatch log = new();
    readonly LiveGame game = new();

    public void Dispose()
    {
        game.Dispose();
        log.Dispose();
    }

    static TavoRequest Ask(string name) => GameClient.ANRequestManager.Add(name, GameClient.GenReqJson(), null, null);

    [Fact]
    public void The_server_knows_a_guest_who_signs_in()
    {
        var began = DateTime.UtcNow;
        game.Login();
        Assert.StartsWith("Player", KzWorldData.user.nickName);
        var ahead = TavoNetworkTime.time.ToUniversalTime() - game.Server.Now;    // the server's clock stands
        Assert.InRange(ahead.TotalSeconds, -0.01, 0.01 + (DateTime.UtcNow - began).TotalSeconds);
        var request = game.Answered(Ask("user.online"));
        Assert.Equal((RspState.RspSucc, 0), (request.rspState, request.rspCode));
    }

    [Fact]
    public void A_lost_connection_comes_back_with_a_new_login()
    {
        game.Login();
        var token = KzWorldData.user.token;
        GameClient.IOClient.Close();
        LiveGame.Until(() => GameClient.loginState == LoginState.Error, "the loss is seen");
        Assert.Equal(ErrorHandlingType.AutoRelogin, GameClient.errorHandlingType);
        game.Connect();
        LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
        Assert.NotEqual(token, KzWorldData.user.token);
    }

    [Fact]
    public void A_game_that_the_server_lets_go_of_does_not_wait_for_its_pings_to_find_out()
    {
        game.Login();
        var (isLost, hasTimedOut) = (false, false);
        var link = GameClient.IOClient.Object.GetBelow<SocketLink>();
        link.onDisconnect += () => isLost = true;
        link.onPingTimeout += () => hasTimedOut = true;
        game.Server.Live.Worker.Post(() => game.Server.Live.Online.Find(DataUser.instance.id).Close(), _ => { });
        LiveGame.Until(() => isLost, "the loss is seen");
        Assert.False(hasTimedOut);
    }

    [Fact]
    public void Queued_requests_go_one_by_one_and_a_failure_stops_the_talk()
    {
        game.Login();
        GameClient.enableErrorHandling = false;
        var order = new List<string>();
        var requests = new[] { "user.online", "user.nothing", "user.dataComplete" }.Select(Ask).ToArray();
        foreach (var request in requests) request.AddRspSucc(r => order.Add(r.eventName)).AddRspFail(r => order.Add($"{r.eventName} {r.rspCode}"));
        Assert.Equal([RspState.Waiting, RspState.NoStart, RspState.NoStart], requests.Select(r => r.rspState));
        LiveGame.Frame();
        Assert.True(GameClient.ANRequestManager.inBusy);

        LiveGame.Until(() => requests.All(r => r.isRsp));
        Assert.Equal(["user.online", "user.nothing 9", "user.dataComplete"], order);
        LiveGame.Frame();
        Assert.False(GameClient.ANRequestManager.inBusy);
        Assert.True(Ask("user.online").isError);
        Assert.False(GameClient.allowDataAPI);
        GameClient.enableErrorHandling = true;
    }

    [Fact]
    public void A_failure_that_was_allowed_for_stops_nothing()
    {
        game.Login();
        game.Answered(Ask("user.nothing").AllowError(true));
        game.Answered(GameClient.RTRequestManager.Get(true).Start("user.nothing", GameClient.GenReqJson()));
        LiveGame.Frame();
        Assert.True(GameClient.allowDataAPI);
    }

    [Fact]
    public void Of_several_faults_the_first_one_counts()
    {
        game.Login();
        GameClient.SetServerRspError(RspCode.RspTimeout, "a test");
        GameClient.SetClientDataLogicError("not heard any more");
        LiveGame.Frame();
        Assert.Equal((LoginState.Error, RspCode.RspTimeout), (GameClient.loginState, GameClient.errorRspCode));
        Assert.EndsWith("-9904", GameClient.errorMsg);
        Assert.Single(log.Lines, l => l.Contains("GameClient."));
    }

    [Fact]
    public void An_unanswered_heartbeat_of_the_login_before_does_not_end_the_next_one()
    {
        game.Login();
        TavoNetworkTime.SyncAtOnce();
        LiveGame.Until(() => TavoNetworkTime.requestState == RspState.Waiting);
        GameClient.Clear();
        GameClient.Login();
        GameClient.IOClient.ClearReqAck(true);
        game.AwaitLogin();
    }

    [Theory]
    [InlineData("user.online")]
    [InlineData("dataPull.cr_parts2")]
    public void A_login_ends_as_failed_at_an_answer_that_cannot_be_read(string question)
    {
        GameClient.Init(queue => queue.AddTask(question.Contains("cr_")
            ? new LoadTaskCursorRequest(GameClient.IOClient, question, GameClient.GenReqJson, Misread)
            : new LoadTaskRequest(GameClient.IOClient, question, GameClient.GenReqJson, Misread, null)), null, null, null, null);
        game.Answered(UserServer.NewGuest());
        game.Connect();
        GameClient.Login();
        LiveGame.Until(() => GameClient.isLoginOK || GameClient.isLoginError, "the login is done");
        Assert.Equal((LoginState.Error, RspCode.RspDataParseError), (GameClient.loginState, GameClient.errorRspCode));

        static void Misread(ITavoRequest reply) => throw new InvalidDataException("odd");
    }

    [Fact]
    public void The_last_changes_reach_the_server_before_the_game_ends()
    {
        game.Login();
        GameClient.Init(null, null, null, null, () =>
        {
            for (var i = 0; i < 5; i++)
                GameClient.ANRequestManager.Add("helper.battleReport", new Json { { "v", "1.9.8a" }, { "msg", $"change {i}" } }, null, null);
        });
        GameLoop.Close();
        LiveGame.Until(() => game.Server.Live.Worker.Ask(() => game.Server.Live.Online.Find(DataUser.instance.id) == null).Result,
            "the server has seen the game go");
        var reports = File.ReadAllLines(Path.Combine(game.Server.Folder, "battles.log"));
        Assert.Equal(["change 0", "change 1", "change 2", "change 3", "change 4"], reports.Select(line => line[^8..]));
    }
}

using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Engine;

namespace Lampwarden.Tests.Game;

/// <summary>What lies over the screen while the game has to do with its server.</summary>
public sealed class OverlayTests : InterfaceTest
{
    readonly LogWatch log = new();
    readonly LiveGame game = new();

    public OverlayTests() => GameClient.returnToFirstMenuRspCode = [RspCode.ClienVersionNoSupport];    // as the lobby does

    public override void Dispose()
    {
        GameClient.returnToFirstMenuRspCode = [];
        game.Dispose();
        base.Dispose();
        log.Dispose();
    }

    SceneObject Show(string template)
    {
        var thing = Resources.Load<Template>(template).Copy(Screen.Object);
        thing.IsOn = true;
        return thing;
    }

    static void Pass(float seconds)
    {
        for (; seconds > 0; seconds -= 0.02f) GameLoop.Step(0.02f);
    }

    static string Shown(SceneObject parent) => string.Join(' ', parent.Children.Where(child => child.IsOn).Select(child => child.Name));

    [Fact]
    public void The_screen_is_covered_until_the_player_is_logged_in_and_while_much_is_on_its_way()
    {
        var overlays = Show("GUI/Network/Blocks");
        LiveGame.Frame();
        Assert.Equal("Connecting", Shown(overlays));
        game.Answered(UserServer.NewGuest());
        game.Connect();
        GameClient.Login();
        LiveGame.Until(() => GameClient.loginState == LoginState.Logining);
        LiveGame.Frame();
        Assert.Equal("Logining", Shown(overlays));
        game.AwaitLogin();
        LiveGame.Frame();
        Assert.Equal("", Shown(overlays));

        for (var i = 0; i < 3; i++) GameClient.ANRequestManager.Add("user.online", GameClient.GenReqJson(), null, null);
        LiveGame.Frame();
        LiveGame.Frame();
        Assert.Equal("RspWaiting", Shown(overlays));
        game.Settle();
        LiveGame.Frame();
        LiveGame.Frame();
        Assert.Equal("", Shown(overlays));
    }

    [Theory]
    [InlineData(RspCode.RspTimeout, false, ErrorHandlingType.AutoRelogin, "Relogin")]
    [InlineData(RspCode.RspTimeout, true, ErrorHandlingType.ReturnToFirstMenu, "Quit")]
    [InlineData(RspCode.ClienVersionNoSupport, false, ErrorHandlingType.ReturnToFirstMenu, "Quit")]
    [InlineData(RspCode.SystemError, false, ErrorHandlingType.FaultForceQuit, "Closing")]
    public void An_error_says_what_follows_from_it(int code, bool hasGuide, ErrorHandlingType policy, string foot)
    {
        game.Login();
        var overlays = Show("GUI/Network/Blocks");
        var guide = Resources.Load<Template>("GUI/Controls/Guide").Copy(Screen.Object);
        guide.IsOn = hasGuide;
        GameClient.SetServerRspError(code, "a test");
        Pass(0.06f);
        Assert.Equal((policy, "Error", false), (GameClient.errorHandlingType, Shown(overlays), guide.IsOn));
        Assert.Equal(foot, Shown(overlays.Find("Error/Box")).Split(' ')[^1]);
        Assert.Equal(GameClient.errorMsg, overlays.Find("Error/Box/Body").Get<Text>().Content);
    }

    [Theory]
    [InlineData("user.online")]
    [InlineData("user.nothing")]    // which is refused
    public void One_request_covers_the_screen_until_its_answer(string name)
    {
        game.Login();
        var overlays = Show("GUI/Network/Blocks");
        var request = GameClient.ANRequestManager.Add(name, GameClient.GenReqJson(), null, null).AllowError(true);
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
        FullScreenBlockController.ShowCommonRspWaitingScreen(request, true, -1, -1);
        FullScreenBlockController.ShowBlackMaskScreen(new TavoRequestError("never sent"), 1, true, -1, -1);
        Assert.Equal("InputBlock RspWaitingDelay", Shown(overlays));
        game.Answered(request);
        Pass(0.3f);
        Assert.Equal("", Shown(overlays));
    }

    [Fact]
    public void A_battle_stands_still_until_the_line_is_back()
    {
        game.Login();
        var battle = Show("GUI/Network/BattleStop");
        var panel = battle.Find("Main");
        Pass(0.1f);
        Assert.False(panel.IsOn);

        GameClient.IOClient.Close();
        LiveGame.Until(() => GameClient.loginState == LoginState.Error);
        Assert.False(panel.IsOn, "A short gap is not worth a stop.");
        Pass(0.14f);
        Assert.Equal((true, 0f, true), (panel.IsOn, Clock.Scale, NetProblemGameStop.isInError));
        Assert.EndsWith("Relogin", Shown(panel.Find("Box")));
        game.Connect();
        LiveGame.Until(() => GameClient.isLoginOK);
        LiveGame.Frame();
        Assert.Equal((false, 1f, false), (panel.IsOn, Clock.Scale, NetProblemGameStop.isInError));

        // Its end is shown only when the server can hear of it.
        GameClient.SetServerRspError(RspCode.ClienVersionNoSupport, "a test");
        LiveGame.Frame();
        NetProblemGameStop.EndErrorCheck();
        Assert.True(panel.IsOn);
        Assert.EndsWith("Quit", Shown(panel.Find("Box")));
        battle.Destroy();
        LiveGame.Frame();
        Assert.Equal(1, Clock.Scale);
    }

    // ---- buttons that send something ----

    [Theory]
    [InlineData("user.online", "0")]
    [InlineData("user.nothing", "9")]
    [InlineData("time", "")]
    [InlineData("no", null)]
    public void A_button_takes_no_second_click_while_its_first_is_under_way(string mode, string heard)
    {
        game.Login();
        var button = Box("Send", Screen, 100, 100, 300, 100).Add<TavoNetButton>();
        var (clicks, answers) = (0, new List<string>());
        button.AddListener(_ =>
        {
            clicks++;
            if (mode == "no") button.NoticeMode();
            else if (mode == "time") button.NoticeMode(0.2f);
            else button.ANRequestMode(GameClient.ANRequestManager.Add(mode, GameClient.GenReqJson(), null, null).AllowError(true));
        }, (_, request) => answers.Add($"{request?.rspCode}"), null, null);
        GameLoop.Step(0.02f);
        // The server takes its time, however fast it is.
        using var answersNow = new ManualResetEventSlim();
        game.Server.Live.Worker.Post(() => answersNow.Wait(60_000), _ => { });
        Tap(200, 150);
        if (heard == null)
        {
            answersNow.Set();
            Assert.False(button.inWaiting);
            return;
        }
        Assert.True(button.inWaiting);
        Tap(200, 150);
        answersNow.Set();
        LiveGame.Until(() => !button.inWaiting);
        Assert.Equal((1, heard), (clicks, string.Join(' ', answers)));
        Tap(200, 150);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_waiting_panel_is_unseen_until_it_has_a_request_and_goes_with_the_answer()
    {
        game.Login();
        var panel = Resources.Load<Template>("GUI/Network/WaitingPanel").Copy<TavoRTRequestWaitingPanel>(Screen.Object);
        Assert.False(panel.Object.IsOn);
        var request = GameClient.ANRequestManager.Add("user.online", GameClient.GenReqJson(), null, null);
        panel.Show(request, null);
        Assert.True(panel.Object.IsOn);
        game.Answered(request);
        Assert.False(panel.Object.IsOn);
    }

    [Fact]
    public void The_state_in_the_corner_counts_the_frames_of_the_last_half_second()
    {
        game.Login();
        var corner = Box("corner", Screen, 0, 0, 300, 200);
        corner.Add<GameStateShow>().text = corner.Add<Text>();
        for (var i = 0; i < 30; i++) GameLoop.Step(0.02f);
        Assert.Matches($@"v{KzConst.version}\nFPS: 5\d\nPING: ", corner.Get<Text>().Content);
    }
}

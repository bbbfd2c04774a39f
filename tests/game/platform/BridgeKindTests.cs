using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Game.TavoAnalyticsServerInterface;

namespace Lampwarden.Tests.Game;

/// <summary>What each bridge hands to the service behind it.</summary>
public sealed class BridgeKindTests : IDisposable
{
    sealed class Ear : AnalyticsService
    {
        public readonly List<string> Heard = [];
        protected override void Note(string what, string details) => Heard.Add($"{what}({details})");
    }

    readonly LogWatch log = new();
    readonly Action<string, string, string[]> nativeCall = NativeCalls.call;
    readonly TavoChlCfg cfg = new() { chlName = "Desktop", adsParamsList = [[]], analyticsParamsList = [[]] };
    readonly Ear ear = new();

    public void Dispose()
    {
        NativeCalls.call = nativeCall;
        TavoAppTool.FreeAll();
        TavoAppTool.cfg = new TavoChlCfg();
        log.Dispose();
    }

    // ---- ads ----

    [Fact]
    public void The_shipped_channel_grants_a_video_once_in_the_next_frame()
    {
        TavoAppTool.FreeAll();
        TavoAppTool.InitChlCfg();
        var rewards = 0;
        TavoAppTool.AutoAdsInit((_, amount) => rewards += amount);
        TavoAppTool.AutoAdsShowVideo();
        for (var frame = 0; frame < 3; frame++) GameLoop.Step(0.02f);
        Assert.Equal(1, rewards);
    }

    [Fact]
    public void Reports_from_another_thread_come_in_their_order_with_the_frame()
    {
        var heard = new List<string>();
        var ads = new AdsMediation();
        ads.Init(cfg, 0, new TavoAdsCallbackInfo
        {
            onRewardedVideoLoaded = (_, _) => heard.Add("loaded"),
            onRewardedVideoShow = (_, _) => heard.Add("show"),
            onVideoReward = (_, index, type, amount) => heard.Add($"reward {index} '{type}' {amount}"),
        });
        ads.Init(cfg, 5, new TavoAdsCallbackInfo());    // the first one holds
        var network = new Thread(() =>
        {
            ads.OnRewardedVideoAvailabilityChanged(false);
            ads.OnRewardedVideoAdStarted("shop");
            ads.OnRewardedVideoAdRewarded("shop");
            ads.OnRewardedVideoAvailabilityChanged(true);
        });
        network.Start();
        network.Join();
        Assert.Empty(heard);
        GameLoop.Step(0.02f);
        Assert.Equal(["show", "reward 0 '' 1", "loaded"], heard);
    }

    // ---- analytics ----

    [Fact]
    public void The_shipped_channel_writes_what_players_do_to_the_log()
    {
        TavoAppTool.FreeAll();
        TavoAppTool.InitChlCfg();
        TavoAppTool.AnalyticsInit();
        TavoAppTool.AnalyticsEvent("guide", "stage", "first");
        Assert.Contains(log.All, line => line.EndsWith("[TavoAnalytics] Event: guide: String=first"));
    }

    AnalyticsBackEnd BackEnd(string name)
    {
        var backEnd = (AnalyticsBackEnd)TavoChlFactory.CreateAnalysis(new TavoChlCfg { analyticsClassNameList = [name] })[0];
        backEnd.service = ear;
        return backEnd;
    }

    [Theory]
    [InlineData("AnalyticsAttribution", Event_LevelStart, "level_play(level_id=3, level_name=x)")]
    [InlineData("AnalyticsAppEvents", Event_LevelStart, "level_start(level_name:String=x, level_id:Long=3)")]
    [InlineData("AnalyticsGameStats", Event_LevelFail, "level fail(x) level_fail(level_name=x, level_id=3, progress=2.5)")]
    [InlineData("AnalyticsAppEvents", Event_Tutorial_Step, "tutorial_step_name(tutorial_step_name:String=x, tutorial_step_id:Long=3)")]
    [InlineData("AnalyticsGameStats", Event_Ads_RewardedVideo_VideoReward, "ads_event(ads_type=rewarded_video, ads_event=reward, ads_name=x)")]
    [InlineData("AnalyticsAttribution", Event_Ads_Interstitial_Request, "ads_event(ads_type=interstitial, ads_event=request)")]
    [InlineData("AnalyticsGameStats", Event_Item_Use, "")]
    public void Each_back_end_has_its_own_words(string backEnd, TavoAnalyticsServerInterface kind, string sent)
    {
        BackEnd(backEnd).Event(kind, 3, "x", 2.5f);
        Assert.Equal(sent, string.Join(' ', ear.Heard));
    }

    [Theory]
    [InlineData("AnalyticsAttribution", "won(a=2.50)")]
    [InlineData("AnalyticsAppEvents", "won(a:Long=1, a:Double=2.5)")]
    public void Of_two_values_with_one_name_only_a_typed_service_gets_both(string backEnd, string sent)
    {
        BackEnd(backEnd).Event("won", [new("a", 1L), new("a", 2.5)]);
        Assert.Equal([sent], ear.Heard);
    }

    [Theory]
    [InlineData("AnalyticsAttribution", "start(")]
    [InlineData("AnalyticsAppEvents", "login(")]
    [InlineData("AnalyticsGameStats", "start(")]
    public void A_service_is_started_once_however_many_scenes_ask(string name, string start)
    {
        var backEnd = BackEnd(name);
        for (var scene = 0; scene < 3; scene++) backEnd.Init(cfg, 0);
        Assert.Single(ear.Heard, call => call.StartsWith(start));
    }

    // ---- the device ----

    [Fact]
    public void The_device_is_called_as_the_channel_says_and_a_desktop_only_logs()
    {
        (cfg.shareParams["javaClassname"], cfg.systemUtilsParams["javaClassname"], cfg.systemUtilsParams["showMessageMethod"]) = ("A", "B", "say");
        var (share, utils) = (new ShareDefault(), new SystemUtils());
        share.Init(cfg, new TavoShareInitParams());
        utils.Init(cfg);
        Assert.Null(Record.Exception(() => utils.ShowMessage("hello")));

        var calls = new List<string>();
        NativeCalls.call = (target, method, arguments) => calls.Add($"{target}.{method}({string.Join('|', arguments)})");
        share.Open("title", "text", "link", "");
        share.Open("title", "text", "link", "a.png");
        utils.ShowMessage("hello");
        Assert.Equal(["A.openSystemShareDialog(title|text\nlink)", "A.openSystemShareDialogWithImagePath(title|text\nlink|a.png)", "B.say(hello)"],
            calls);
    }

    [Theory]
    [InlineData(true, "tester 123456")]
    [InlineData(false, "failed")]
    public void The_test_account_comes_only_from_the_channel(bool isNamed, string outcome)
    {
        if (isNamed) cfg.userAgentParams = new() { ["userId"] = "tester", ["loginData"] = "123456" };
        var heard = "";
        var agent = new TavoUserAgentBase();
        agent.Init(cfg, new TavoUserAgentInitParams { onLoginSucc = (id, data) => heard = $"{id} {data}", onLoginFail = _ => heard = "failed" });
        agent.Login();
        Assert.Equal(outcome, heard);
    }
}

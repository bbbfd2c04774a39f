using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>Three networks; which has something ready, and which is switched off, differs.</summary>
public sealed class AdsTests : IDisposable
{
    sealed class Harbour : TavoAdsBase
    {
        public static string Ready, Shown;
        int index;

        public override void Init(TavoChlCfg cfg, int index, TavoAdsCallbackInfo callback)
        {
            base.Init(cfg, index, callback);
            this.index = index;
            SetSimMode();
        }

        public override bool IsRewardedVideoReady() => Ready[index] == '1';

        public override void ShowRewardedVideo()
        {
            Shown += index;
            base.ShowRewardedVideo();
        }
    }

    readonly TextWriter output = Log.Output;

    public AdsTests()
    {
        Log.Output = null;
        TavoAppTool.FreeAll();
        TavoAppTool.cfg = new TavoChlCfg { adsClassNameList = [nameof(Harbour), nameof(Harbour), nameof(Harbour)] };
        Harbour.Shown = "";
    }

    public void Dispose()
    {
        TavoAppTool.FreeAll();
        TavoAppTool.cfg = new TavoChlCfg();
        Log.Output = output;
    }

    [Theory]
    [InlineData("111", "1,1,1", "012012")]
    [InlineData("010", "1,1,1", "111111")]    // a network that has something goes first
    [InlineData("000", "1,1,0", "010101")]    // none has: one is asked all the same, but none that is off
    [InlineData("111", "0,0,0", "")]
    [InlineData("111", "x,0,1,9", "020202")]  // anything that is not a number changes nothing
    public void Networks_take_turns(string ready, string weights, string shown)
    {
        Harbour.Ready = ready;
        TavoAppTool.cfg.appConfig["weights"] = weights;
        TavoAppTool.AutoAdsInit();
        TavoAppTool.AutoAdsApplyFromAppConfig("none", "weights", "none");
        for (var i = 0; i < 6; i++) TavoAppTool.AutoAdsShowVideo();
        // Where the turn stood before the test does not matter.
        Assert.Contains(Harbour.Shown, shown + shown);
        Assert.Equal(shown.Length, Harbour.Shown.Length);
    }

    [Fact]
    public void Only_the_last_asker_gets_the_reward()
    {
        Harbour.Ready = "111";
        var rewards = "";
        TavoAppTool.AutoAdsInit((_, amount) => rewards += "a" + amount);
        TavoAppTool.AutoAdsInit((_, amount) => rewards += "b" + amount);
        TavoAppTool.AutoAdsShowVideo();
        TavoAppTool.AutoAdsInit();
        TavoAppTool.AutoAdsShowVideo();
        Assert.Equal("b1", rewards);
    }

    [Fact]
    public void One_unknown_class_leaves_only_networks_that_do_nothing()
    {
        TavoAppTool.cfg.adsClassNameList = [nameof(Harbour), "Nobody"];
        TavoAppTool.AutoAdsInit();
        TavoAppTool.AutoAdsPrepareRewardedVideo();
        Assert.False(TavoAppTool.AutoAdsIsRewardedViedoReady());
        Assert.Equal([1, 1], TavoAppTool.adsRewardedVideoWeight);
    }
}

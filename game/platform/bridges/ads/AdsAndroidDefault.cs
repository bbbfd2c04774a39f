using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Leaves interstitials to a method of the device's current activity. It reports nothing and is never ready. No channel names it at
/// present.
/// </summary>
public class AdsAndroidDefault : TavoAdsBase
{
    public string showInterstitialMethod = "showSpotAd";

    public override void Init(TavoChlCfg cfg, int index, TavoAdsCallbackInfo callback) =>
        showInterstitialMethod = cfg.adsParamsList[index].GetValueOrDefault("showInterstitialMethod", showInterstitialMethod);

    public override void ShowInterstitial()
    {
        NativeCalls.Try("", NativeCalls.currentActivity, showInterstitialMethod);
        TavoDebug.Log("AdsAndroidDefault - ShowInterstitialAds OK");
    }

    public override void PrepareInterstitial() { }
    public override void DestroyInterstitial() { }
    public override void PrepareBanner() { }
    public override void ShowBanner() { }
    public override void HideBanner() { }
    public override void DestroyBanner() { }
    public override void PrepareRewardedVideo() { }
    public override void ShowRewardedVideo() { }
    public override void DestroyRewardedVideo() { }
}

using System.Globalization;
using Lampwarden.Framework;
using static Lampwarden.Game.TavoAnalyticsServerInterface;

namespace Lampwarden.Game;

public delegate void AdsCallback_VideoReward(string type, int amount);
public delegate void AdsCallback_LoadFail(string errorMsg);

// Several networks may show advertisements; one of them is chosen each time, by weight or in turn.
public static partial class TavoAppTool
{
    /// <summary>The weight of each network; 0 switches it off.</summary>
    public static float[] adsInterstitialWeight, adsRewardedVideoWeight;
    public static bool adsWeightRandom;

    static List<ITavoAds> _adsList;
    static AdsCallback_VideoReward _videoRewardCallback;
    static AdsCallback_LoadFail _interstitalLoadFail, _bannerLoadFail, _rewardedVideoLoadFail;
    static int __lastInterstitialShow = -1, __lastVideoShow = -1;

    /// <summary>Whoever wants a reward calls this right before the video: the callbacks of the latest call count.</summary>
    public static void AutoAdsInit(AdsCallback_VideoReward videoRewardCallback = null, AdsCallback_LoadFail interstitalLoadFail = null,
        AdsCallback_LoadFail bannerLoadFail = null, AdsCallback_LoadFail rewardedVideoLoadFail = null)
    {
        _videoRewardCallback = videoRewardCallback;
        _interstitalLoadFail = interstitalLoadFail;
        _bannerLoadFail = bannerLoadFail;
        _rewardedVideoLoadFail = rewardedVideoLoadFail;
        if (_adsList != null) return;
        _adsList = TavoChlFactory.CreateAdsList(cfg);
        adsInterstitialWeight = [.. _adsList.Select(_ => 1f)];
        adsRewardedVideoWeight = [.. adsInterstitialWeight];
        var callback = WhatNetworksReport();
        for (var i = 0; i < _adsList.Count; i++) _adsList[i].Init(cfg, i, callback);
    }

    static TavoAdsCallbackInfo WhatNetworksReport() => new()
    {
        onBannerShow = (name, index) => Report(Event_Ads_Banner_Show, name, index),
        onBannerClick = (name, index) => Report(Event_Ads_Banner_Click, name, index),
        onBannerLoadFail = (name, index, error) =>
        {
            Report(Event_Ads_Banner_LoadFail, name, index);
            _bannerLoadFail?.Invoke(error);
        },
        onInterstitialShow = (name, index) => Report(Event_Ads_Interstitial_Show, name, index),
        onInterstitialClick = (name, index) => Report(Event_Ads_Interstitial_Click, name, index),
        onInterstitialLoadFail = (name, index, error) =>
        {
            Report(Event_Ads_Interstitial_LoadFail, name, index);
            _interstitalLoadFail?.Invoke(error);
        },
        onRewardedVideoShow = (name, index) => Report(Event_Ads_RewardedVideo_Show, name, index),
        onRewardedViedoClick = (name, index) => Report(Event_Ads_RewardedVideo_Click, name, index),
        onRewardedVideoLoadFail = (name, index, error) =>
        {
            Report(Event_Ads_RewardedVideo_LoadFail, name, index);
            _rewardedVideoLoadFail?.Invoke(error);
        },
        onVideoReward = (name, index, type, amount) =>
        {
            _videoRewardCallback?.Invoke(type, amount);
            Report(Event_Ads_RewardedVideo_VideoReward, name, index);
        },
        onRewardedViedoPlayFail = (name, index, _) => Report(Event_Ads_RewardedVideo_ShowFail, name, index),
    };

    static void Report(TavoAnalyticsServerInterface what, string network, int index) => AnalyticsEvent(what, index, network, 0);

    public static void AutoAdsApplyFromAppConfig(string paramNameInterstitialWeight, string paramNameRewardedVideoWeight,
        string paramNameWeightRandom)
    {
        ReadWeights(paramNameInterstitialWeight, adsInterstitialWeight);
        ReadWeights(paramNameRewardedVideoWeight, adsRewardedVideoWeight);
        adsWeightRandom = cfg.GetAppConfigBool(paramNameWeightRandom, false);
    }

    static void ReadWeights(string setting, float[] weights)
    {
        var texts = cfg.GetAppConfig(setting, "").Split(',');
        for (var i = 0; i < Math.Min(texts.Length, weights?.Length ?? 0); i++)
            if (float.TryParse(texts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out var weight)) weights[i] = weight;
    }

    // ---- showing ----

    public static void AutoAdsPrepareInterstitial() => Enabled(adsInterstitialWeight).ForEach(ads => ads.PrepareInterstitial());
    public static void AutoAdsPrepareRewardedVideo() => Enabled(adsRewardedVideoWeight).ForEach(ads => ads.PrepareRewardedVideo());
    public static bool AutoAdsIsInterstitialReady() => Enabled(adsInterstitialWeight).Exists(ads => ads.IsInterstitialReady());
    public static bool AutoAdsIsRewardedViedoReady() => Enabled(adsRewardedVideoWeight).Exists(ads => ads.IsRewardedVideoReady());

    static List<ITavoAds> Enabled(float[] weights) => [.. (_adsList ?? []).Where((_, i) => weights[i] > 0)];

    public static void AutoAdsShowInterstitial()
    {
        AnalyticsEvent(Event_Ads_Interstitial_Request, 0, "", 0);
        if (Choose(adsInterstitialWeight, ads => ads.IsInterstitialReady(), ref __lastInterstitialShow,
            " Interstitial Show", " Interstitial Show") is not var (ads, log)) return;
        ads.ShowInterstitial();
        ads.PrepareInterstitial();
        TavoLog.Info(log);
    }

    public static void AutoAdsShowVideo()
    {
        AnalyticsEvent(Event_Ads_RewardedVideo_Request, 0, "", 0);
        if (Choose(adsRewardedVideoWeight, ads => ads.IsRewardedVideoReady(), ref __lastVideoShow, " Show",
            " RewardedVideo Show") is not var (ads, log)) return;
        ads.ShowRewardedVideo();
        ads.PrepareRewardedVideo();
        TavoLog.Info(log);
    }

    // Chooses a network. One that has something ready goes first; without any, one is asked all the same.
    static (ITavoAds Ads, string Log)? Choose(float[] weights, Func<ITavoAds, bool> isReady, ref int last, string drawn, string inTurn)
    {
        if (_adsList == null) return null;
        var networks = _adsList.Select((ads, i) => (Ads: ads, Index: i, State: weights[i] <= 0 ? -1 : isReady(ads) ? 1 : 0)).ToList();
        var log = string.Concat(networks.Select(n => $"{n.Ads.GetAdsName()}={n.State}{(adsWeightRandom ? $",{weights[n.Index]}" : "")}\n"));
        var best = networks.Select(n => n.State).DefaultIfEmpty(-1).Max();
        if (best < 0)
        {
            TavoLog.Info(log + "All disable");
            return null;
        }
        networks.RemoveAll(n => n.State < best);
        int chosen;
        if (adsWeightRandom)
        {
            var draw = TavoWeightEvent<int>.New();
            foreach (var network in networks) draw.AddEvent(network.Index, weights[network.Index]);
            chosen = draw.Get();
        }
        else
        {
            var previous = last;
            last = chosen = networks.Find(n => n.Index > previous) is { Ads: not null } next ? next.Index : networks[0].Index;
        }
        var ads = _adsList[chosen];
        return (ads, $"{log}{ads.GetAdsName()}{(adsWeightRandom ? drawn + " (R-" : inTurn + " (L-")}{(best > 0 ? "Ready" : "anyway")})");
    }

    public static string AutoAdsConfigDebug() =>
        $"adsInterstitialWeight={{ {Row(adsInterstitialWeight)}}}\nadsRewardedVideoWeight={{ {Row(adsRewardedVideoWeight)}}}\n" +
        $"adsWeightRandom={adsWeightRandom}\n";

    static string Row(float[] weights) => string.Concat((weights ?? []).Select(weight => weight.ToString(CultureInfo.InvariantCulture) + " "));
}

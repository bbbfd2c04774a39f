using Lampwarden.Framework;

namespace Lampwarden.Game;

public delegate void AdsEvent_Loaded(string adsName, int index);
public delegate void AdsEvent_LoadFail(string adsName, int index, string errorMsg);
public delegate void AdsEvent_PlayFail(string adsName, int index, string errorMsg);
public delegate void AdsEvent_Show(string adsName, int index);
public delegate void AdsEvent_Click(string adsName, int index);
public delegate void AdsEvent_VideoReward(string adsName, int index, string type, int amount);

/// <summary>What the networks report; all of them share one.</summary>
public class TavoAdsCallbackInfo
{
    public AdsEvent_Loaded onInterstitialLoaded, onBannerLoaded, onRewardedVideoLoaded;
    public AdsEvent_LoadFail onInterstitialLoadFail, onBannerLoadFail, onRewardedVideoLoadFail;
    public AdsEvent_PlayFail onRewardedViedoPlayFail;
    public AdsEvent_Show onInterstitialShow, onBannerShow, onRewardedVideoShow;
    public AdsEvent_Click onInterstitialClick, onBannerClick, onRewardedViedoClick;
    public AdsEvent_VideoReward onVideoReward;
}

/// <summary>One advertising network.</summary>
public interface ITavoAds
{
    void Free();
    void Init(TavoChlCfg cfg, int index, TavoAdsCallbackInfo callback);
    void PrepareInterstitial();
    void ShowInterstitial();
    void DestroyInterstitial();
    bool IsInterstitialReady();
    void PrepareBanner();
    void ShowBanner();
    void HideBanner();
    void DestroyBanner();
    bool IsBannerlReady();
    void PrepareRewardedVideo();
    void ShowRewardedVideo();
    void DestroyRewardedVideo();
    bool IsRewardedVideoReady();
    string GetAdsName();
}

/// <summary>A network that shows nothing. In simulation mode it grants what a video would.</summary>
public class TavoAdsBase : ITavoAds
{
    protected TavoAdsCallbackInfo _callback;
    protected string _adsName = nameof(TavoAdsBase);
    protected int _index = -1;
    protected bool _isInterstitialReady, _isBannerlReady, _isRewardedVideoReady;
    protected bool simMode;

    public void SetSimMode() => simMode = true;

    public virtual string GetAdsName() => _adsName;

    public virtual void Init(TavoChlCfg cfg, int index, TavoAdsCallbackInfo callback)
    {
        Tell(nameof(Init));
        _callback = callback;
        _index = index;
        _adsName = nameof(TavoAdsBase);
    }

    public virtual void Free()
    {
        Tell(nameof(Free));
        DestroyInterstitial();
        DestroyBanner();
        DestroyRewardedVideo();
    }

    public virtual void PrepareInterstitial()
    {
        Tell(nameof(PrepareInterstitial));
        _isInterstitialReady |= simMode;
    }

    public virtual void ShowInterstitial() => Tell(nameof(ShowInterstitial));
    public virtual void DestroyInterstitial() => Tell(nameof(DestroyInterstitial));
    public virtual bool IsInterstitialReady() => _isInterstitialReady;

    public virtual void PrepareBanner()
    {
        Tell(nameof(PrepareBanner));
        _isBannerlReady |= simMode;
    }

    public virtual void ShowBanner() => Tell(nameof(ShowBanner));
    public virtual void DestroyBanner() => Tell(nameof(DestroyBanner));
    public virtual void HideBanner() => Tell(nameof(HideBanner));
    public virtual bool IsBannerlReady() => _isBannerlReady;

    public virtual void PrepareRewardedVideo()
    {
        TellVideo(nameof(PrepareRewardedVideo));
        _isRewardedVideoReady |= simMode;
    }

    public virtual void ShowRewardedVideo()
    {
        TellVideo(nameof(ShowRewardedVideo));
        if (!simMode) return;
        _callback?.onVideoReward?.Invoke(_adsName, _index, "", 1);
        _isRewardedVideoReady = false;
    }

    public virtual void DestroyRewardedVideo() => TellVideo(nameof(DestroyRewardedVideo));
    public virtual bool IsRewardedVideoReady() => _isRewardedVideoReady;

    static void Tell(string call) => TavoLog.Info($"TavoAdsBase - {call} Call ");
    static void TellVideo(string call) => TavoDebug.Log($"TavoAdsBase - {call} Call ");
}

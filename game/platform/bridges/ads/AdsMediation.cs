using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A network with rewarded videos and interstitials, which loads them by itself and reports on threads of its own.</summary>
public class AdsMediation : TavoAdsBase, IAdsListener
{
    const string networkName = "Local", builtInUnitId = "local-unit-0000000000000000/0000000000";

    public string appkey, interstitialAdsId = builtInUnitId, bannerAdsId = builtInUnitId, videoAdsId = builtInUnitId;
    public AdsAgent agent = new();

    bool init;
    AdsMediationMsgReceiver msgReceiver;

    public override void Init(TavoChlCfg cfg, int index, TavoAdsCallbackInfo callback)
    {
        _callback = callback;
        _index = index;
        _adsName = networkName;
        if (init) return;
        init = true;
        msgReceiver = AdsMediationMsgReceiver.FindOrCreate(callback, networkName, index);
        var parameters = cfg.adsParamsList[index];
        appkey = parameters.GetValueOrDefault("appkey", appkey);
        interstitialAdsId = parameters.GetValueOrDefault("interstitialAdsId", interstitialAdsId);
        bannerAdsId = parameters.GetValueOrDefault("bannerAdsId", bannerAdsId);
        videoAdsId = parameters.GetValueOrDefault("videoAdsId", videoAdsId);
        agent.Init(appkey, this);
        agent.SetRewardedVideoListener(this);
        agent.SetInterstitialListener(this);
        TavoLog.Info($"AdsMediation.Init: initialised={agent.IsInitialised}");
        _isInterstitialReady = _isRewardedVideoReady = false;
    }

    public override bool IsRewardedVideoReady() => agent.IsRewardedVideoReady;
    public override bool IsInterstitialReady() => agent.IsInterstitialReady;

    public override void ShowRewardedVideo()
    {
        var isReady = IsRewardedVideoReady();
        TavoLog.Info($"AdsMediation.ShowRewardedVideo: {(isReady ? "" : "but no ready, ")}videoAdsId={videoAdsId}");
        if (isReady) agent.ShowRewardedVideo(videoAdsId);
    }

    public override void ShowInterstitial()
    {
        var isReady = IsInterstitialReady();
        TavoLog.Info($"AdsMediation.ShowInterstitial: {(isReady ? "" : "but no ready, ")}interstitialAdsId={interstitialAdsId}");
        if (isReady) agent.ShowInterstitial(interstitialAdsId);
    }

    public override void PrepareInterstitial() { }
    public override void PrepareRewardedVideo() { }
    public override void DestroyInterstitial() { }
    public override void DestroyRewardedVideo() { }

    // ---- on the network's threads: only the log and the receiver's queue may be touched ----

    public virtual void onSuccess() => TavoLog.Info("AdsMediation.Init onSuccess");
    public virtual void onError(string message) => TavoLog.Error("AdsMediation.Init onError: " + message);

    public virtual void OnRewardedVideoAvailabilityChanged(bool available) => Pass(nameof(OnRewardedVideoAvailabilityChanged), available);
    public virtual void OnRewardedVideoAdShowed(string scene) => TavoLog.Info(Line(nameof(OnRewardedVideoAdShowed), scene));
    public virtual void OnRewardedVideoAdClicked(string scene) => Pass(nameof(OnRewardedVideoAdClicked), scene);
    public virtual void OnRewardedVideoAdClosed(string scene) => TavoLog.Info(Line(nameof(OnRewardedVideoAdClosed), scene));
    public virtual void OnRewardedVideoAdStarted(string scene) => Pass(nameof(OnRewardedVideoAdStarted), scene);
    public virtual void OnRewardedVideoAdEnded(string scene) => TavoLog.Info(Line(nameof(OnRewardedVideoAdEnded), scene));
    public virtual void OnRewardedVideoAdRewarded(string scene) => Pass(nameof(OnRewardedVideoAdRewarded), scene);

    public virtual void OnRewardedVideoAdShowFailed(string scene, string error)
    {
        TavoLog.Error(Line(nameof(OnRewardedVideoAdShowFailed), $"{scene}, {error}"));
        msgReceiver.AddNotice(nameof(OnRewardedVideoAdShowFailed), error);
    }

    public virtual void OnInterstitialAdAvailabilityChanged(bool available) => Pass(nameof(OnInterstitialAdAvailabilityChanged), available);
    public virtual void OnInterstitialAdShowed(string scene) => Pass(nameof(OnInterstitialAdShowed), scene);
    public virtual void OnInterstitialAdShowFailed(string scene, string error) =>
        TavoLog.Error(Line(nameof(OnInterstitialAdShowFailed), $"{scene}, {error}"));
    public virtual void OnInterstitialAdClosed(string scene) => TavoLog.Info(Line(nameof(OnInterstitialAdClosed), scene));
    public virtual void OnInterstitialAdClicked(string scene) => Pass(nameof(OnInterstitialAdClicked), scene);

    void Pass(string method, object value)
    {
        TavoLog.Info(Line(method, value));
        msgReceiver.AddNotice(method, value);
    }

    static string Line(string method, object value) => "AdsMediation: " + Describe(method, value);

    internal static string Describe(string method, object value) =>
        $"{(method.StartsWith("OnRewardedVideo") ? "RewardedVideo" : "Interstitial")} {method}:{value}";
}

/// <summary>Brings the network's reports to the main thread, once a frame and in their order.</summary>
public class AdsMediationMsgReceiver : Component
{
    record Notice(string method, object value);

    static AdsMediationMsgReceiver instance;

    readonly Queue<Notice> queue = new();
    readonly Lock mutex = new();
    TavoAdsCallbackInfo _callback;
    string _adsName = nameof(TavoAdsBase);
    int _index = -1;

    public static AdsMediationMsgReceiver FindOrCreate(TavoAdsCallbackInfo callback, string adsName, int index)
    {
        if (instance == null)
        {
            instance = new SceneObject(nameof(AdsMediationMsgReceiver)).Add<AdsMediationMsgReceiver>();
            Scene.Keep(instance.Object);
        }
        instance._callback = callback;
        instance._adsName = adsName;
        instance._index = index;
        return instance;
    }

    /// <summary>Takes a report, on any thread.</summary>
    public void AddNotice(string method, object value)
    {
        lock (mutex) queue.Enqueue(new Notice(method, value));
    }

    protected override void Frame()
    {
        lock (mutex)
            while (queue.TryDequeue(out var notice)) Deliver(notice);
    }

    void Deliver(Notice notice)
    {
        TavoLog.Info("AdsMediationMsgReceiver: " + AdsMediation.Describe(notice.method, notice.value));
        switch (notice.method, notice.value)
        {
            case (nameof(IAdsListener.OnRewardedVideoAvailabilityChanged), true): _callback.onRewardedVideoLoaded?.Invoke(_adsName, _index); break;
            case (nameof(IAdsListener.OnRewardedVideoAdStarted), _): _callback.onRewardedVideoShow?.Invoke(_adsName, _index); break;
            case (nameof(IAdsListener.OnRewardedVideoAdShowFailed), var error): _callback.onRewardedViedoPlayFail?.Invoke(_adsName,
                _index, $"{error}"); break;
            case (nameof(IAdsListener.OnRewardedVideoAdClicked), _): _callback.onRewardedViedoClick?.Invoke(_adsName, _index); break;
            case (nameof(IAdsListener.OnRewardedVideoAdRewarded), _): _callback.onVideoReward?.Invoke(_adsName, _index, "", 1); break;
            case (nameof(IAdsListener.OnInterstitialAdAvailabilityChanged), true): _callback.onInterstitialLoaded?.Invoke(_adsName, _index); break;
            case (nameof(IAdsListener.OnInterstitialAdShowed), _): _callback.onInterstitialShow?.Invoke(_adsName, _index); break;
            case (nameof(IAdsListener.OnInterstitialAdClicked), _): _callback.onInterstitialClick?.Invoke(_adsName, _index); break;
        }
    }
}

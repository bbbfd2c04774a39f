namespace Lampwarden.Game;

/// <summary>What an advertising service reports, on any thread. A scene is the place in the game that an ad was asked for.</summary>
public interface IAdsListener
{
    void onSuccess();
    void onError(string message);
    void OnRewardedVideoAvailabilityChanged(bool available);
    void OnRewardedVideoAdShowed(string scene);
    void OnRewardedVideoAdShowFailed(string scene, string error);
    void OnRewardedVideoAdClicked(string scene);
    void OnRewardedVideoAdClosed(string scene);
    void OnRewardedVideoAdStarted(string scene);
    void OnRewardedVideoAdEnded(string scene);
    void OnRewardedVideoAdRewarded(string scene);
    void OnInterstitialAdAvailabilityChanged(bool available);
    void OnInterstitialAdShowed(string scene);
    void OnInterstitialAdShowFailed(string scene, string error);
    void OnInterstitialAdClosed(string scene);
    void OnInterstitialAdClicked(string scene);
}

/// <summary>
/// Stands where an advertising service would. It has nothing to show and talks to nobody: a video is always ready and
/// counts as watched at once, and there are no interstitials.
/// </summary>
public class AdsAgent
{
    IAdsListener videos, interstitials;

    public bool IsInitialised { get; private set; }
    public virtual bool IsRewardedVideoReady => IsInitialised;
    public virtual bool IsInterstitialReady => false;

    public virtual void Init(string appKey, IAdsListener listener)
    {
        IsInitialised = true;
        listener.onSuccess();
    }

    public void SetRewardedVideoListener(IAdsListener listener) => videos = listener;
    public void SetInterstitialListener(IAdsListener listener) => interstitials = listener;

    public virtual void ShowRewardedVideo(string id)
    {
        videos.OnRewardedVideoAdShowed(id);
        videos.OnRewardedVideoAdStarted(id);
        videos.OnRewardedVideoAdEnded(id);
        videos.OnRewardedVideoAdRewarded(id);
        videos.OnRewardedVideoAdClosed(id);
    }

    public virtual void ShowInterstitial(string id) => interstitials.OnInterstitialAdShowFailed(id, "There are none on this machine.");
}

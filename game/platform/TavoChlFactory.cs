using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Makes the bridges that the channel configuration names. A class that does not exist leaves one that does nothing.</summary>
public static class TavoChlFactory
{
    public static List<ITavoAds> CreateAdsList(TavoChlCfg cfg) => MakeAll<ITavoAds, TavoAdsBase>(cfg.adsClassNameList);
    public static List<ITavoAnalytics> CreateAnalysis(TavoChlCfg cfg) => MakeAll<ITavoAnalytics, TavoAnalyticsBase>(cfg.analyticsClassNameList);
    public static ITavoShare CreateShare(TavoChlCfg cfg) => Make<ITavoShare>(cfg.shareClassName) ?? new TavoShareBase();
    public static ITavoSystemUtils CreateSystemUtils(TavoChlCfg cfg) => Make<ITavoSystemUtils>(cfg.systemUtilsClassName) ?? new TavoSystemUtilsBase();

    /// <summary>The channel's accounts; null on a channel without any.</summary>
    public static ITavoUserAgent CreateUserAgent(TavoChlCfg cfg) => Make<ITavoUserAgent>(cfg.userAgentClassName);

    static T Make<T>(string className) where T : class => Registry<T>.Has(className) ? Registry<T>.Make(className) : null;

    // Makes all bridges or none, so that a bridge's place in the list is always its place in the configuration.
    static List<T> MakeAll<T, TNothing>(List<string> classNames) where T : class where TNothing : T, new()
    {
        if (classNames.TrueForAll(Registry<T>.Has)) return [.. classNames.Select(Registry<T>.Make)];
        foreach (var name in classNames) TavoLog.Error(name + " not created");
        return [.. classNames.Select(_ => (T)new TNothing())];
    }
}

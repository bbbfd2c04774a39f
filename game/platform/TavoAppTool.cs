using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The one door from the game to the services of its machine and of the channel that delivered it. Any method may be called
/// again and again; what it needs is made at the first call.
/// </summary>
public static partial class TavoAppTool
{
    public static TavoChlCfg cfg = new();
    public static ITavoShare share;
    public static ITavoUserAgent userAgent;
    public static ITavoSystemUtils systemUtils;

    static List<ITavoAnalytics> _analyticsList;

    public static void InitChlCfg()
    {
        cfg = new TavoChlCfg();
        cfg.Init();
    }

    public static void OpenAppRatePage()
    {
        TavoLog.Info(cfg.appUrl);
        Device.Open(cfg.appUrl);
    }

    public static void InitUserAgent(UserAgentLoginSuccDelegate onLoginSucc, UserAgentLoginFailDelegate onLoginFail,
        UserAgentLoginCancelDelegate onLoginCancel, UserAgentLogoutDelegate onLogout)
    {
        userAgent ??= TavoChlFactory.CreateUserAgent(cfg);
        userAgent?.Init(cfg, new TavoUserAgentInitParams
        {
            onLoginSucc = onLoginSucc, onLoginFail = onLoginFail, onLoginCancel = onLoginCancel, onLogout = onLogout,
        });
    }

    public static void InitShare(ShareResultDelegate onShareSucc, ShareResultDelegate onShareFail)
    {
        share ??= TavoChlFactory.CreateShare(cfg);
        share.Init(cfg, new TavoShareInitParams { onShareSucc = onShareSucc, onShareFail = onShareFail });
    }

    public static void InitSystemUtils()
    {
        systemUtils ??= TavoChlFactory.CreateSystemUtils(cfg);
        systemUtils.Init(cfg);
    }

    public static void FreeAll()
    {
        _adsList?.ForEach(ads => ads.Free());
        _adsList = null;
        _analyticsList?.ForEach(analytics => analytics.Free());
        _analyticsList = null;
        share?.Free();
        share = null;
        systemUtils?.Free();
        systemUtils = null;
    }

    // ---- what players do ----

    public static void AnalyticsInit()
    {
        _analyticsList ??= TavoChlFactory.CreateAnalysis(cfg);
        for (var i = 0; i < _analyticsList.Count; i++) _analyticsList[i].Init(cfg, i);
    }

    static void Tell(Action<ITavoAnalytics> say) => _analyticsList?.ForEach(say);

    public static void AnalyticsEvent(TavoAnalyticsServerInterface interfaceType, int valueInt, string valueStr, float valueFloat) =>
        Tell(a => a.Event(interfaceType, valueInt, valueStr, valueFloat));
    public static void AnalyticsEvent(string eventName, TavoAnalyticsParameter[] parameters) => Tell(a => a.Event(eventName, parameters));
    public static void AnalyticsEvent(string eventName) => Tell(a => a.Event(eventName));
    public static void AnalyticsEvent(string eventName, string parameterName, long parameterValue) =>
        Tell(a => a.Event(eventName, parameterName, parameterValue));
    public static void AnalyticsEvent(string eventName, string parameterName, int parameterValue) =>
        AnalyticsEvent(eventName, parameterName, (long)parameterValue);
    public static void AnalyticsEvent(string eventName, string parameterName, string parameterValue) =>
        Tell(a => a.Event(eventName, parameterName, parameterValue));
    public static void AnalyticsEvent(string eventName, string parameterName, double parameterValue) =>
        Tell(a => a.Event(eventName, parameterName, parameterValue));
    public static void AnalyticsEvent(string eventName, string parameterName, float parameterValue) =>
        AnalyticsEvent(eventName, parameterName, (double)parameterValue);

    public static void AnalyticsLevelStart(string levelName, int levelId) =>
        AnalyticsEvent(TavoAnalyticsServerInterface.Event_LevelStart, levelId, levelName, 0);
    public static void AnalyticsLevelFinish(string levelName, int levelId, float score = 0) =>
        AnalyticsEvent(TavoAnalyticsServerInterface.Event_LevelFinish, levelId, levelName, score);
    public static void AnalyticsLevelFail(string levelName, int levelId, float percent) =>
        AnalyticsEvent(TavoAnalyticsServerInterface.Event_LevelFail, levelId, levelName, percent);
    public static void AnalyticsItemUse(string itemName, int count) =>
        AnalyticsEvent(TavoAnalyticsServerInterface.Event_Item_Use, count, itemName, 0);
}

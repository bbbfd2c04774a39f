using System.Globalization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Events that each back-end names in its own way.</summary>
public enum TavoAnalyticsServerInterface
{
    Event_LevelStart, Event_LevelFinish, Event_LevelFail,
    Event_Ads_Banner_Request = 6, Event_Ads_Banner_Show, Event_Ads_Banner_Click, Event_Ads_Banner_LoadFail,
    Event_Ads_Interstitial_Request, Event_Ads_Interstitial_Show, Event_Ads_Interstitial_Click, Event_Ads_Interstitial_LoadFail,
    Event_Ads_RewardedVideo_Request, Event_Ads_RewardedVideo_Show, Event_Ads_RewardedVideo_Click, Event_Ads_RewardedVideo_LoadFail,
    Event_Ads_RewardedVideo_VideoReward, Event_Ads_RewardedVideo_ShowFail,
    Event_Item_Use, Event_Item_Add, Event_Currency_Use, Event_Currency_Add, Event_Unlock_achievement,
    Event_Tutorial_Start, Event_Tutorial_Step, Event_Tutorial_Finish,
}

/// <summary>A named value of an event.</summary>
public class TavoAnalyticsParameter
{
    public enum ValueType { String, Long, Double }

    public string name, valueString;
    public double valueDouble;
    public long valueLong;
    public ValueType type;

    public TavoAnalyticsParameter(string name, string value) => (this.name, valueString, type) = (name, value, ValueType.String);
    public TavoAnalyticsParameter(string name, long value) => (this.name, valueLong, type) = (name, value, ValueType.Long);
    public TavoAnalyticsParameter(string name, double value) => (this.name, valueDouble, type) = (name, value, ValueType.Double);

    public override string ToString() => type switch
    {
        ValueType.String => "String=" + valueString,
        ValueType.Long => "Long=" + valueLong,
        _ => "Double=" + valueDouble.ToString(CultureInfo.InvariantCulture),
    };

    public string ToValueString() => type switch
    {
        ValueType.String => valueString,
        ValueType.Long => valueLong.ToString(),
        _ => valueDouble.ToString("F2", CultureInfo.InvariantCulture),
    };
}

/// <summary>Somebody who counts what players do. Init comes again with every scene.</summary>
public interface ITavoAnalytics
{
    void Free();
    void Init(TavoChlCfg cfg, int index);
    void Event(TavoAnalyticsServerInterface interfaceType, int valueInt, string valueStr, float valueFloat);
    void Event(string name, TavoAnalyticsParameter[] parameters);
    void Event(string name);
    void Event(string name, string parameterName, long parameterValue);
    void Event(string name, string parameterName, string parameterValue);
    void Event(string name, string parameterName, double parameterValue);
}

/// <summary>Writes all events to the log and tells nobody.</summary>
public class TavoAnalyticsBase : ITavoAnalytics
{
    public virtual void Init(TavoChlCfg cfg, int index) { }
    public virtual void Free() { }

    public virtual void Event(TavoAnalyticsServerInterface interfaceType, int valueInt, string valueStr, float valueFloat) =>
        TavoLog.Info($"[TavoAnalytics] Event: {interfaceType}: Int={valueInt}, Str={valueStr}, Float={valueFloat}");

    public virtual void Event(string name) => Event(name, []);
    public virtual void Event(string name, string parameterName, long parameterValue) => Event(name, [new(parameterName, parameterValue)]);
    public virtual void Event(string name, string parameterName, string parameterValue) => Event(name, [new(parameterName, parameterValue)]);
    public virtual void Event(string name, string parameterName, double parameterValue) => Event(name, [new(parameterName, parameterValue)]);

    public virtual void Event(string name, TavoAnalyticsParameter[] parameters) =>
        TavoLog.Info($"[TavoAnalytics] Event: {name}: {ParametersToString(parameters)}");

    protected static string GetValue(Dictionary<string, string> paramsDict, string key, string defaultValue) =>
        paramsDict?.GetValueOrDefault(key) ?? defaultValue;
    protected static string ParametersToString(TavoAnalyticsParameter[] parameters) => string.Join<TavoAnalyticsParameter>(", ", parameters);
    protected static string DictionaryToString(Dictionary<string, string> paramsDict) =>
        string.Join(", ", paramsDict.Select(p => $"{p.Key}={p.Value}"));
}

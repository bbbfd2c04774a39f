using System.Globalization;
using Lampwarden.Framework;
using static Lampwarden.Game.TavoAnalyticsServerInterface;

namespace Lampwarden.Game;

/// <summary>The advertising network counts for itself: it is told no standard events. No channel names it at present.</summary>
public class AnalyticsMediation : TavoAnalyticsBase
{
    public override void Event(TavoAnalyticsServerInterface interfaceType, int valueInt, string valueStr, float valueFloat) { }
}

/// <summary>Counts where players have come from. No channel names it at present.</summary>
public class AnalyticsAttribution : AnalyticsBackEnd
{
    const string callbackObject = "AttributionCallbacks";

    public string devKey = "", iOSAppId = "", androidAppId = "";

    public override void Init(TavoChlCfg cfg, int index)
    {
        if (_init) return;
        var parameters = cfg.analyticsParamsList[index];
        devKey = GetValue(parameters, "devKey", devKey);
        iOSAppId = GetValue(parameters, "iOSAppId", iOSAppId);
        androidAppId = GetValue(parameters, "androidAppId", androidAppId);
        service.Set("devKey", devKey);
        service.Set("appId", androidAppId);
        service.Start(devKey, callbackObject);
        TavoLog.Info(prefix + "Init OK");
        _init = true;
    }

    protected override Translation Level(string step, int id, string name, float amount) =>
        new(step == "start" ? "level_play" : "level_" + step, [new("level_id", id), new("level_name", name)]);
}

/// <summary>Takes events whose values keep their types. No channel names it at present.</summary>
public class AnalyticsAppEvents : AnalyticsBackEnd
{
    public override void Init(TavoChlCfg cfg, int index)
    {
        if (_init) return;
        TavoLog.Info(prefix + nameof(InitializeSdk));
        InitializeSdk(cfg);
        _init = true;
        service.CheckDependencies().ContinueWith(check =>
        {
            var status = check.IsCompletedSuccessfully ? check.Result : check.Exception?.GetBaseException().Message;
            if (status == "Available") TavoLog.Info(prefix + "CheckDependencies: Available");
            else TavoLog.Error($"{prefix}CheckDependencies: {status}");
        }, TaskContinuationOptions.ExecuteSynchronously);
    }

    void InitializeSdk(TavoChlCfg cfg)
    {
        service.Set("collection", true);
        service.Set("sign_up_method", cfg.chlName);
        service.Set("sessionTimeout", TimeSpan.FromMinutes(30));
        Send("login", []);
    }

    protected override string tutorialStepEvent => "tutorial_step_name";
    protected override void Send(string name, TavoAnalyticsParameter[] parameters) => service.Send(name, parameters);
    protected override void Sent(string head, TavoAnalyticsParameter[] parameters) { }
    protected override string Head(TavoAnalyticsServerInterface kind, string valueStr) => $"{prefix}Event: {kind}";
}

/// <summary>Knows about levels, and how far players get in them. No channel names it at present.</summary>
public class AnalyticsGameStats : AnalyticsBackEnd
{
    public string appKey, channelId;

    public override void Init(TavoChlCfg cfg, int index)
    {
        appKey = GetValue(cfg.analyticsParamsList[index], "appKey", appKey);
        channelId = GetValue(cfg.analyticsParamsList[index], "channelId", channelId);
        if (_init) return;
        service.Set("logging", false);
        service.Start(appKey, channelId);
        try { TavoLog.Info($"{prefix}Init OK, DeviceInfo={service.DeviceInfo}"); }
        catch (Exception) { TavoLog.Info(prefix + "Init OK, but GetDeviceInfo exception"); }
        _init = true;
    }

    protected override Translation Level(string step, int id, string name, float amount)
    {
        service.Level(step, name);
        var level = base.Level(step, id, name, amount);
        if (step == "start") return level;
        var outcome = new TavoAnalyticsParameter(step == "finish" ? "score" : "progress", amount.ToString(CultureInfo.InvariantCulture));
        return level with { Parameters = [.. level.Parameters, outcome] };
    }

    protected override string Head(TavoAnalyticsServerInterface kind, string valueStr) =>
        base.Head(kind, valueStr) + (kind is Event_LevelStart or Event_LevelFinish or Event_LevelFail ? " : " + valueStr : "");
}

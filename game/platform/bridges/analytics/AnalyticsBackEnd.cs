using Lampwarden.Framework;
using static Lampwarden.Game.TavoAnalyticsServerInterface;

namespace Lampwarden.Game;

/// <summary>What the back-ends with a service have in common: the names and values under which the standard events go out.</summary>
public abstract class AnalyticsBackEnd : TavoAnalyticsBase
{
    public AnalyticsService service = new();

    protected bool _init;

    protected string prefix => $"[{GetType().Name}] ";

    public override void Event(string name, TavoAnalyticsParameter[] parameters)
    {
        TavoLog.Info($"{prefix}Event: {name}: {ParametersToString(parameters)}");
        Send(name, parameters);
    }

    public override void Event(TavoAnalyticsServerInterface interfaceType, int valueInt, string valueStr, float valueFloat)
    {
        TavoLog.Info($"{prefix}Event: {interfaceType}: Int={valueInt}, Str={valueStr}, Float={valueFloat}");
        if (Translate(interfaceType, valueInt, valueStr, valueFloat) is not var (name, parameters))
        {
            TavoLog.Info($"{Head(interfaceType, valueStr)} is NOT supported. ");
            return;
        }
        Send(name, parameters);
        Sent(Head(interfaceType, valueStr), parameters);
    }

    // Most services take every value as a text.
    protected virtual void Send(string name, TavoAnalyticsParameter[] parameters) => service.Send(name, AsTexts(parameters));
    protected virtual void Sent(string head, TavoAnalyticsParameter[] parameters) => TavoLog.Info(head + DictionaryToString(AsTexts(parameters)));
    protected virtual string Head(TavoAnalyticsServerInterface kind, string valueStr) => $"{prefix}Event: {kind}: ";

    static Dictionary<string, string> AsTexts(TavoAnalyticsParameter[] parameters)
    {
        var texts = new Dictionary<string, string>();
        foreach (var parameter in parameters) texts[parameter.name] = parameter.ToValueString();
        return texts;
    }

    // ---- the vocabulary ----

    protected record Translation(string Name, TavoAnalyticsParameter[] Parameters);

    /// <summary>How the service calls a standard event; null for a kind that is not sent.</summary>
    protected virtual Translation Translate(TavoAnalyticsServerInterface kind, int number, string text, float amount) => kind switch
    {
        Event_LevelStart => Level("start", number, text, amount),
        Event_LevelFinish => Level("finish", number, text, amount),
        Event_LevelFail => Level("fail", number, text, amount),
        Event_Ads_Interstitial_Request => AdRequest("interstitial"),
        Event_Ads_Interstitial_Show => Ad("interstitial", "show", text),
        Event_Ads_Interstitial_Click => Ad("interstitial", "click", text),
        Event_Ads_Interstitial_LoadFail => Ad("interstitial", "load_fail", text),
        Event_Ads_RewardedVideo_Request => AdRequest("rewarded_video"),
        Event_Ads_RewardedVideo_Show => Ad("rewarded_video", "show", text),
        Event_Ads_RewardedVideo_Click => Ad("rewarded_video", "click", text),
        Event_Ads_RewardedVideo_LoadFail => Ad("rewarded_video", "load_fail", text),
        Event_Ads_RewardedVideo_VideoReward => Ad("rewarded_video", "reward", text),
        Event_Ads_RewardedVideo_ShowFail => Ad("rewarded_video", "show_fail", text),
        Event_Tutorial_Start => new("tutorial_start", [new("tutorial_name", text), new("tutorial_id", number)]),
        Event_Tutorial_Step => new(tutorialStepEvent, [new("tutorial_step_name", text), new("tutorial_step_id", number)]),
        Event_Tutorial_Finish => new("tutorial_finish", [new("tutorial_name", text), new("tutorial_id", number)]),
        _ => null,
    };

    protected virtual string tutorialStepEvent => "tutorial_step";

    protected virtual Translation Level(string step, int id, string name, float amount) =>
        new("level_" + step, [new("level_name", name), new("level_id", id)]);

    static Translation AdRequest(string type) => new("ads_event", [new("ads_type", type), new("ads_event", "request")]);
    static Translation Ad(string type, string what, string network) =>
        new("ads_event", [new("ads_type", type), new("ads_event", what), new("ads_name", network)]);
}

using System.Collections;
using System.Globalization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What differs between the channels over which the game is delivered, from content/ChannelConfig.xml: who shows
/// advertisements, who counts events, who signs players in, and a table of settings that later sources change.
/// </summary>
public class TavoChlCfg
{
    const int iniTimeout = 5;

    public List<string> adsClassNameList = [];
    public List<Dictionary<string, string>> adsParamsList = [];
    public List<string> analyticsClassNameList = [];
    public List<Dictionary<string, string>> analyticsParamsList = [];
    public string shareClassName = "", userAgentClassName = "", systemUtilsClassName = "";
    public Dictionary<string, string> shareParams = [], userAgentParams = [], systemUtilsParams = [];

    public Dictionary<string, string> appConfig = [];
    public bool isAppConfigFromNet;
    public string appConfigVerison = "Default";
    public string appName = "", appUrl = "", chlName = "";

    // ---- the channel's document ----

    /// <summary>A document that is missing or wrong stops the start: nothing is right without it.</summary>
    public void Init() => Init(Resources.Load<XmlNode>("ChannelConfig") ?? throw new FileNotFoundException("ChannelConfig is missing."));

    public void Init(XmlNode doc)
    {
        if (doc.Name != "TavoChannelConfig") throw new InvalidDataException($"{doc.Place}  <TavoChannelConfig> was expected.");
        appName = doc.Child("AppName")?.Text ?? "Lampwarden";
        chlName = doc.Child("ChannelName")?.Text ?? throw new InvalidDataException($"{doc.Place}  <ChannelName> is missing.");
        appUrl = doc.Child("AppURL")?.Text ?? "";
        ReadBridges(doc, "Ads", adsClassNameList, adsParamsList);
        ReadBridges(doc, "Analytics", analyticsClassNameList, analyticsParamsList);
        userAgentClassName = ReadBridge(doc.Child("UserAgent"), userAgentParams);
        shareClassName = ReadBridge(doc.Child("Share"), shareParams);
        systemUtilsClassName = ReadBridge(doc.Child("SystemUtils"), systemUtilsParams);
        if (doc.Child("AppConfig") is not { } settings) return;
        appConfigVerison = settings.Child("Version")?.Text ?? appConfigVerison;
        ReadParams(settings, appConfig);
    }

    static void ReadBridges(XmlNode doc, string kind, List<string> classNames, List<Dictionary<string, string>> parameters)
    {
        foreach (var node in doc.ChildrenNamed(kind))
        {
            var own = new Dictionary<string, string>();
            var className = ReadBridge(node, own);
            if (className == "") continue;
            classNames.Add(className);
            parameters.Add(own);
        }
    }

    static string ReadBridge(XmlNode node, Dictionary<string, string> parameters)
    {
        if (node?.Child("BridgeClassName") is not { } name) return "";
        ReadParams(node, parameters);
        return name.Text;
    }

    static void ReadParams(XmlNode node, Dictionary<string, string> parameters)
    {
        foreach (var param in node.ChildrenNamed("Param"))
        {
            var name = param.Find("name")?.Text ?? "";
            if (!parameters.TryAdd(name, param.Text)) throw new InvalidDataException($"{param.Place}  There is a second \"{name}\".");
        }
    }

    /// <summary>The parameters of the first network of the class, or null.</summary>
    public Dictionary<string, string> GetAdsParams(string name)
    {
        var at = adsClassNameList.IndexOf(name);
        return at < 0 ? null : adsParamsList[at];
    }

    // ---- settings ----

    public string GetAppConfig(string name, string defaultValue) => appConfig.GetValueOrDefault(name, defaultValue);

    public int GetAppConfigInt(string name, int defaultValue) =>
        int.TryParse(appConfig.GetValueOrDefault(name), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;

    public bool GetAppConfigBool(string name, bool defaultValue) =>
        appConfig.TryGetValue(name, out var text) ? text is "yes" or "Yes" or "true" or "True" or "on" or "On" or "1" : defaultValue;

    /// <summary>Flags as a row of 0 and 1. A setting that is shorter than the default takes its rest from there.</summary>
    public bool[] GetAppConfigBoolFlag(string name, string defaultFlag)
    {
        var flags = appConfig.GetValueOrDefault(name, "");
        if (flags.Length < defaultFlag.Length) flags += defaultFlag[flags.Length..];
        return [.. flags.Select(flag => flag == '1')];
    }

    /// <summary>Settings that the entry service sends along. Only plain values count.</summary>
    public void LoadAppConfigJson(Json json)
    {
        var log = "TavoChlCfg.LoadAppConfigJson:\n";
        foreach (var name in json.Names)
        {
            var value = json[name];
            if (!value.IsText && !value.IsNumber && !value.IsFlag) continue;
            appConfig[name] = value.IsText ? value.Text : value.ToString();
            log += $"{name}={appConfig[name]}\n";
        }
        TavoLog.Debug(log);
    }

    /// <summary>Settings that can be changed after the game was delivered: PREFIX/APP/VERSION/CHANNEL.ini.</summary>
    public IEnumerator LoadAppConfigFromNet(string prefix, Action onLoadFinishCallback, Action onLoadFailCallback)
    {
        if (!isAppConfigFromNet)
        {
            var url = $"{prefix}{appName}/{(appConfigVerison == "" ? "" : appConfigVerison + "/")}{chlName}.ini";
            var call = new WebCall(url, null, iniTimeout);
            yield return call;
            var about = $"{appName}({appConfigVerison})@{chlName}\n{url}\nGet AppConfig INI ";
            if (call.isError)
            {
                onLoadFailCallback?.Invoke();
                TavoLog.Info($"{about}fail {(call.isHttpError ? call.status : "no answer")}");
                yield break;
            }
            TavoLog.Info($"{about}OK :\n{call.text}");
            isAppConfigFromNet = true;
            ReadIni(call.text);
        }
        onLoadFinishCallback?.Invoke();
    }

    /// <summary>"key = value" lines; what follows a second "=" is left out.</summary>
    public void ReadIni(string text)
    {
        foreach (var line in text.Split('\n').Select(line => line.Trim()))
            if (!line.StartsWith('#') && line.Split('=') is [var key, var value, ..]) appConfig[key.Trim()] = value.Trim();
    }
}

using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Messages through the device's own system. It tells nobody which device this is.</summary>
public class SystemUtils : ITavoSystemUtils
{
    public string javaClassname = NativeCalls.utilityClass, showMessageMethod = "showInfomation";

    public virtual void Init(TavoChlCfg cfg)
    {
        javaClassname = cfg.systemUtilsParams.GetValueOrDefault("javaClassname", javaClassname);
        showMessageMethod = cfg.systemUtilsParams.GetValueOrDefault("showMessageMethod", showMessageMethod);
    }

    public virtual void ShowMessage(string msg)
    {
        TavoDebug.Log("AndroidSystemUtils - ShowMessage: " + msg);
        NativeCalls.Try("AndroidSystemUtils - ShowMessage fail: ", javaClassname, showMessageMethod, msg);
    }

    public virtual void Free() { }
    public virtual void CallExitUI() => GameLoop.Quit();
    public virtual string GetUniqueDeviceId() => "";
    public virtual string GetMacAddress() => "";
}

/// <summary>
/// For channels with <see cref="AnalyticsGameStats"/>. It keeps the device's identity to itself just the same. No channel names it at present.
/// </summary>
public class SystemUtilsGameStats : SystemUtils;

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What only the machine's own system can do. An empty id or address is one that it does not tell.</summary>
public interface ITavoSystemUtils
{
    void Init(TavoChlCfg cfg);
    void Free();
    void ShowMessage(string msg);
    void CallExitUI();
    string GetUniqueDeviceId();
    string GetMacAddress();
}

public class TavoSystemUtilsBase : ITavoSystemUtils
{
    public virtual void Init(TavoChlCfg cfg) { }
    public virtual void Free() { }
    public virtual void ShowMessage(string msg) => TavoLog.Info("TavoSystemUtilsBase.ShowMessage:" + msg);
    public virtual void CallExitUI() { }
    public virtual string GetUniqueDeviceId() => "";
    public virtual string GetMacAddress() => "";
}

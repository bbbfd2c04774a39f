using Lampwarden.Framework;

namespace Lampwarden.Game;

public class CoreFleetSuggestUpgrade
{
    public bool CanUpgrade(out string msg, out bool limitByLevel) { msg = ""; return limitByLevel = false; }
    public bool Do(out bool upgradeComplete, out string msgResult, out string msgConfirm) { msgResult = msgConfirm = ""; return upgradeComplete = false; }
    public TavoRequest Commit() => null;
}

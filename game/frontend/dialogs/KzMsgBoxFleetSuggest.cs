using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Tells a new player before a battle what could be improved. It closes by itself when nothing is left.</summary>
public class KzMsgBoxFleetSuggest : TavoModalDialog
{
    public const int maxShowLevel = 15;

    public KzFleetSuggestFleetUpgradePanel panelFleetUpgrade;
    public KzFleetSuggestPartChangePanel panelPartChange;
    public Text levelTips;

    public static void CheckAndShow()
    {
        if (KzWorldData.playerBase.level > maxShowLevel) return;
        var hasUpgrade = KzFleetSuggestFleetUpgradePanel.CheckIsNeedShow();
        var hasBetterParts = KzFleetSuggestPartChangePanel.CheckIsNeedShow();
        if (hasUpgrade || hasBetterParts)
            TavoModalDialogManager.ShowWindow("MessageBoxFleetSuggest").Get<KzMsgBoxFleetSuggest>().Init(hasBetterParts);
    }

    public void Init(bool partChangeShow)
    {
        panelFleetUpgrade.Init();
        panelPartChange.Object.IsOn = partChangeShow;
        if (partChangeShow) panelPartChange.Init(panelFleetUpgrade);
        levelTips.Object.IsOn = KzWorldData.playerBase.level == maxShowLevel;
        levelTips.Content = TavoLocalization.FormatUIType("FleetSuggest", "MaxShowLevelTips", maxShowLevel);
    }

    protected override void Frame()
    {
        if (shown && panelFleetUpgrade.IsEmpty() && (!panelPartChange.Object.IsOn || panelPartChange.IsEmpty())) Exit(ModalDialogExitCode.Close);
    }
}

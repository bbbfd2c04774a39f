using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Tells a young player before a battle what he could improve. It goes by itself when nothing is left.</summary>
public class KzMsgBoxFleetSuggest : TavoModalDialog
{
    public const int maxShowLevel = 15;

    public KzFleetSuggestFleetUpgradePanel panelFleetUpgrade;
    public KzFleetSuggestPartChangePanel panelPartChange;
    public Text levelTips;

    // Who has sent Oyle away is left in peace until his next level.
    static (string Player, int Level) lastVisit;

    /// <summary>Oyle comes once a level at most, and not for small things.</summary>
    public static void CheckAndShow()
    {
        var visit = (DataUser.instance.id, WorldData.playerBase.level);
        if (WorldData.playerBase.level > maxShowLevel || visit == lastVisit) return;
        var hasUpgrade = KzFleetSuggestFleetUpgradePanel.CheckIsNeedShow();
        var hasBetterParts = KzFleetSuggestPartChangePanel.CheckIsNeedShow();
        var isWorthwhile = hasUpgrade && KzFleetSuggestFleetUpgradePanel.isWorthwhile || hasBetterParts && KzFleetSuggestPartChangePanel.isWorthwhile;
        if (!isWorthwhile) return;
        lastVisit = visit;
        TavoModalDialogManager.ShowWindow("MessageBoxFleetSuggest").Get<KzMsgBoxFleetSuggest>().Init(hasBetterParts);
    }

    public void Init(bool partChangeShow)
    {
        panelFleetUpgrade.Init();
        panelPartChange.Object.IsOn = partChangeShow;
        if (partChangeShow) panelPartChange.Init(panelFleetUpgrade);
        levelTips.Object.IsOn = WorldData.playerBase.level == maxShowLevel;
        levelTips.Content = TavoLocalization.FormatUIType("FleetSuggest", "MaxShowLevelTips", maxShowLevel);
    }

    protected override void Frame()
    {
        if (shown && panelFleetUpgrade.IsEmpty() && (!panelPartChange.Object.IsOn || panelPartChange.IsEmpty())) Exit(ModalDialogExitCode.Close);
    }
}

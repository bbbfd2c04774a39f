using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The page of five against five: the player's fleet of flagships, and its editor.</summary>
public class KzP5v5Page : FleetModePage
{
    public const string SubLabel_P5v5FleetView = "P5v5FleetView", SubLabel_P5v5FleetEdit = "P5v5FleetEdit";

    public static KzP5v5Page instance;

    protected override string viewLabel => SubLabel_P5v5FleetView;
    protected override string editLabel => SubLabel_P5v5FleetEdit;
    protected override string shopPage => "ShopP5v5";

    protected override void Created() => instance = this;

    // Whoever signs in gets a new lobby, and must not find the last player's result in it.
    public override void SceneInit()
    {
        base.SceneInit();
        KzMsgBoxP5v5Result.ClearCache();
    }
}

/// <summary>The fleet editor with a scale: the flagships together must be heavier than the mark on it, and may fill it.</summary>
public class KzP5v5FleetEditorMainPanel : KzFleetUseEditorMainPanel
{
    public Text textTotalTonnage, textMinTonnageRequire;
    public Image imageTotalTonnageProgress;

    /// <summary>The mark on the scale. It stands at the left end, and is moved to the minimum.</summary>
    public SceneObject markMinimum;

    int shownTonnage;

    // Hides the flying fleet, which would show in slices behind the plates. The fleet's view lets it fly again.
    protected override void Enabled()
    {
        shownTonnage = -1;
        if (KzP5v5UnitShow.instance != null) KzP5v5UnitShow.instance.Hide();
    }

    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        var tonnage = KzWorldData.player.p5v5Fleets.Get(fleetId)?.GetCurTotalTonnage(KzWorldData.player) ?? 0;
        if (tonnage == shownTonnage) return;
        shownTonnage = tonnage;

        var (least, most) = (DataP5v5Fleet.tonnageMinRequire, (float)DataP5v5Fleet.tonnageLimit);
        textTotalTonnage.Content = KzP5v5FleetInfoPanel.TonnageText(tonnage);
        imageTotalTonnageProgress.FillAmount = tonnage / most;
        textMinTonnageRequire.Content = tonnage >= least ? "" : TavoLocalization.FormatUIType("P5v5", "TonnageMinRequireTextFormat", least);
        var mark = markMinimum.Rect;
        mark.AnchoredPosition = mark.AnchoredPosition with { X = markMinimum.Parent.Rect.Width * least / most };
    }
}

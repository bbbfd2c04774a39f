using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Where the player builds his ships. What he changes goes to the server with the next lazy push, or when he leaves.</summary>
public class KzUnitEditorPage : UnitPage
{
    public static KzUnitEditorPage instance;

    public SceneObject panelPartWarehouse, panelUnitView;
    public KzUnitEditorPartWarehouseView partWarehouseView;

    /// <summary>The ship that the page was last opened with.</summary>
    int unitSelect = -1;

    public PartOperations partOperations { get; private set; }

    public override UnitPageEvents events => KzUnitEditorUIEvent.events;

    public override void SceneInit()
    {
        instance = this;
        partOperations = new PartOperations(OnPartChanged, partWarehouseView.Reload);
        base.SceneInit();
    }

    /// <param name="data">The id of a ship, or nothing.</param>
    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        var opensWarehouse = subLabel == PartWarehouseMsgBox.subWindowName;
        Show(null, null, "", data, newOpenOrGoBack, opensWarehouse ? OnClickPartWarehouse : null);
        if (data is int unitId) unitSelect = unitId;
        WorldData.player.sourceList.CustomUnitCreate();
        ShowShip(WorldData.player, unitSelect);

        var isLessonDue = !KzWorldData.userState.HasTutorial(TutorialStateName.Mission1Tutorial, tutorialMainOnly: true);
        if (isLessonDue && WorldData.parts.Find(LobbyLessons.firstGun) is { isInstalled: false }) TavoUIGuide.Show("UnitEditorInstallWeapon", null);
    }

    public override void Hide()
    {
        PartDisposal.SendPendingDesigns();
        base.Hide();
        WorldData.player.sourceList.ShowCustomUnit(0, nodeUnitModelShow);
    }

    public void OnClickPartWarehouse() => PartWarehouseMsgBox.ShowSubWindow().SetExitCallback(_ => partWarehouseView.Reload());

    protected override void OnSlotLayerChange(int unitId, SlotLayer layer)
    {
        base.OnSlotLayerChange(unitId, layer);
        panelUnitInfo.IsOn = layer == SlotLayer.None;
        panelPartWarehouse.IsOn = layer != SlotLayer.None;
    }

    void OnPartChanged()
    {
        partWarehouseView.Refresh();
        events.UnitRecalc();
    }

    // A new login, after a lost connection, brings new records and new models.
    protected override void Frame()
    {
        var isShipGone = Deals.canSend && events.curUnit is { } ship && ship.Object.Parent != nodeUnitModelShow;
        if (!isShipGone || LobbyPageManager.CurPage != this) return;
        TavoModalDialogManager.ExitAllWindow();
        ShowShip(WorldData.player, events.curUnitId);
    }
}

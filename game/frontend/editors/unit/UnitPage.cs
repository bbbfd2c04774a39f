using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A page with one large ship: in an overview with its figures, or with one layer of its slots. The unit editor shows the
/// player's own ships that way, the unit view another player's.
/// </summary>
public abstract class UnitPage : LobbyPagePanel
{
    /// <summary>The scale at which a ship stands in the overview; the layers step back from it or come closer.</summary>
    const float overviewScale = 2;

    /// <summary>The size of camera that the sky was laid out for.</summary>
    const float skySize = 2700;

    public SceneObject panelUnitInfo, panelUnitCharPower, panelUnitCharAll, panelUnitName;

    /// <summary>The room that a hull fills in the overview.</summary>
    public SceneObject panelUnitModelPosInUI;
    public KzUnitEditorSlotRangeShowButton buttonSlotRangeShow;

    public SceneObject nodeUnitModelShow { get; private set; }
    public Camera gameCamera { get; private set; }

    public abstract UnitPageEvents events { get; }

    public override void SceneInit()
    {
        base.SceneInit();
        nodeUnitModelShow = goWorldObject.Find("Ship");
        gameCamera = goWorldObject.GetBelow<Camera>(inactiveToo: true);
        events.Init();
        events.onUnitChange += OnUnitChange;
        events.onSlotLayerChangePre += OnSlotLayerChange;
        foreach (var widget in Object.AllBelow<ITavoSceneInit>(inactiveToo: true)) widget.SceneInit();
    }

    /// <param name="unitId">If the player has no such ship, the first one is shown.</param>
    protected void ShowShip(PlayerData player, int unitId, SlotLayer layer)
    {
        events.player = player;
        var ids = player.customUnits.unitIdList;
        events.UnitChange(ids.Contains(unitId) ? unitId : ids.FirstOrDefault(), layer);
    }

    void OnUnitChange(int unitId)
    {
        events.player.sourceList.ShowCustomUnit(unitId, nodeUnitModelShow);
        if (events.curUnit.Lives(out var ship)) FrameShip(ship);
    }

    // Hulls differ much in size, and each shall fill the page.
    void FrameShip(CustomUnit ship)
    {
        var hull = Kz2GenericSourceList.HullBounds(ship).Size / ship.Object.LocalScale * overviewScale;
        var room = panelUnitModelPosInUI.Rect.Size;
        gameCamera.Size = Math.Max(hull.X / room.X, hull.Y / room.Y) * Screen.Height / 2;
        goBackground.LocalScale = new Vector2(gameCamera.Size / skySize);
        nodeUnitModelShow.Position = gameCamera.ToWorld(panelUnitModelPosInUI.Position2) with { Z = gameCamera.Object.Position.Z };
    }

    protected virtual void OnSlotLayerChange(int unitId, SlotLayer layer)
    {
        if (events.curUnit != null) events.player.sourceList.ShowCustomUnitOnSlotLayerChange(unitId, layer);
        var isOverview = layer == SlotLayer.None;
        panelUnitCharAll.IsOn = panelUnitName.IsOn = isOverview;
        panelUnitCharPower.IsOn = !isOverview;
    }
}

/// <summary>Something on such a page. It begins to listen when the lobby is made.</summary>
public abstract class UnitPageWidget : Component, ITavoSceneInit
{
    protected UnitPage page => Object.GetAbove<UnitPage>();
    protected UnitPageEvents events => page.events;

    public abstract void SceneInit();
}

/// <summary>Another player's ship, to be looked at.</summary>
public class KzUnitViewPage : UnitPage
{
    public static KzUnitViewPage instance;

    public override UnitPageEvents events => KzUnitViewUIEvent.events;

    public override void SceneInit()
    {
        instance = this;
        base.SceneInit();
    }

    /// <param name="data">The player, and the id of the ship.</param>
    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        if (data is not object[] { Length: 2 } wanted) return;
        var player = (PlayerData)wanted[0];
        if (player != KzWorldData.player) player.LoadSourceList();
        ShowShip(player, (int)wanted[1], SlotLayer.None);
    }

    public override void Hide()
    {
        if (events.player is { } player)
        {
            events.UnitChange(0, SlotLayer.None);
            if (player != KzWorldData.player) player.ClearSourceList();
            events.player = null;    // pages are hidden again after every battle, when another screen may be showing that player
        }
        base.Hide();
    }
}

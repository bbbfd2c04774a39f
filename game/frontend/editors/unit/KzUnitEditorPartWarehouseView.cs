using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The spare parts that fit the slots of the shown layer, page by page.</summary>
public class KzUnitEditorPartWarehouseView : TavoPageGridView, ITavoSceneInit
{
    public CanvasGroup canvasGroup;
    public Text textCapacity;
    public SceneObject tipsEmpty;

    List<DataPart> parts = [];
    SlotLayer slotLayer = SlotLayer.None;

    public void SceneInit() => KzUnitEditorUIEvent.events.onSlotLayerChange += (_, layer) => Show(layer);

    void Show(SlotLayer layer)
    {
        var isAnotherLayer = layer != slotLayer;
        slotLayer = layer;
        if (layer == SlotLayer.None) return;
        ShowView(Fill());
        if (isAnotherLayer) GridEntrance.Play(canvasGroup, ForEach);
    }

    /// <summary>Fills the list anew when parts have come or gone, and stays on its page.</summary>
    public void Reload()
    {
        if (slotLayer != SlotLayer.None) ReloadView(Fill());
    }

    public void Refresh()
    {
        if (slotLayer != SlotLayer.None) RefreshView();
    }

    int Fill()
    {
        parts = new PartFilter().SetSlotLayer(slotLayer).SetOnlyNoInstall(true).Get();
        textCapacity.Content = Feedback.Capacity(KzWorldData.parts.count, KzWorldData.parts.capacity);
        tipsEmpty.IsOn = parts.Count == 0;
        return parts.Count;
    }

    /// <summary>The cell of the first part of that name, if there is one on the page that is shown.</summary>
    public SceneObject Find(string partName)
    {
        SceneObject found = null;
        ForEach((index, place) =>
        {
            if (found == null && parts[index].name == partName) found = PlaceOf(place).partGridButton.Object;
        });
        return found;
    }

    static KzUnitEditorPartWarehouseSlot PlaceOf(SceneObject item) => item.Get<KzUnitEditorPartWarehouseSlot>();

    protected override void OnItemShow(int index, SceneObject item) => PlaceOf(item).partGridButton.Show(parts[index], showUserFlagIcon: true);
    protected override void OnGridFrameEnable(SceneObject item) => PlaceOf(item).frameEnable = true;
    protected override void OnGridFrameDisable(SceneObject item) => PlaceOf(item).frameEnable = false;
}

public class KzUnitEditorPartWarehouseSlot : PartGridPlace, IPartSlot
{
    public PartGridDragButton partGridButton;

    protected override PartCellBase cell => partGridButton;

    public DataPart Get() => partGridButton.partData;
}

/// <summary>The warehouse as the place where parts leave the ship. It takes them even when it is full.</summary>
public class KzUnitEditorPartWarehouseDrop : UnitPageWidget, IDrop
{
    public KzUnitEditorPartWarehouseView view;

    /// <summary>Shown while a part of the ship is dragged.</summary>
    public SceneObject panelDropTips;

    public override void SceneInit()
    {
        events.onPartBeginDrag += (_, part) => panelDropTips.IsOn = part.isInstalled;
        events.onPartEndDrag += (_, _) => panelDropTips.IsOn = false;
    }

    public void OnDrop(PointerEvent data)
    {
        if (PartGridDragButton.Of(data) is not { partData.isInstalled: true } dragged || !Deals.canSend) return;
        dragged.Drop();
        if (!KzWorldData.player.sourceList.GetPart(dragged.partData).Lives(out var part)) return;
        CorePartOper.Uninstall(part);
        Feedback.Play(KzAudio.UIPartInstall);
        view.Reload();
        events.UnitRecalc();
    }
}

namespace Lampwarden.Game;

/// <summary>What the widgets of a page with one large ship share: which ship, which layer of its slots, and the news of changes.</summary>
public class UnitPageEvents
{
    // Called before another ship is shown, after that, and when the ship has been recalculated. All are told the id of the ship.
    public Action<int> onUnitChangePre, onUnitChange, onUnitRecalc;
    public Action<int, SlotLayer> onSlotLayerChangePre, onSlotLayerChange;
    public Action<int, Slot> onSlotChange;
    public Action<int, DataPart> onPartBeginDrag, onPartEndDrag;

    /// <summary>The player whose ships are shown.</summary>
    public PlayerData player;

    public int curUnitId { get; private set; }
    public SlotLayer curSlotLayer { get; private set; } = SlotLayer.None;
    public Slot curSlot { get; private set; }
    public DataPart partDataDragging { get; private set; }

    public bool inDragging => partDataDragging != null;

    /// <summary>The ship that is shown; null when the player has no such ship, or it could not be built.</summary>
    public CustomUnit curUnit => player?.sourceList?.GetCustomUnitSource(curUnitId)?.unit is CustomUnit { isError: false } ship ? ship : null;

    /// <summary>Forgets all listeners.</summary>
    public void Init()
    {
        onUnitChangePre = onUnitChange = onUnitRecalc = null;
        onSlotLayerChangePre = onSlotLayerChange = null;
        onPartBeginDrag = onPartEndDrag = null;
        onSlotChange = null;
        partDataDragging = null;
        player = null;
    }

    public void UnitChange(int unitId, SlotLayer slotLayer)
    {
        curUnitId = unitId;
        curSlotLayer = slotLayer;
        curSlot = null;
        onUnitChangePre?.Invoke(unitId);
        onUnitChange?.Invoke(unitId);
        SlotLayerChange(slotLayer);
    }

    /// <summary>Shows another layer of slots. Called with the current layer, it rebuilds all that depends on the layer.</summary>
    public void SlotLayerChange(SlotLayer slotLayer)
    {
        curSlotLayer = slotLayer;
        curSlot = null;
        onSlotLayerChangePre?.Invoke(curUnitId, slotLayer);
        onSlotLayerChange?.Invoke(curUnitId, slotLayer);
        SlotChange(null);
    }

    public void SlotChange(Slot slot)
    {
        curSlot = slot;
        onSlotChange?.Invoke(curUnitId, slot);
    }

    /// <summary>Whoever changes the ship recalculates it and then calls this.</summary>
    public void UnitRecalc() => onUnitRecalc?.Invoke(curUnitId);

    public void BeginDrag(DataPart partData)
    {
        partDataDragging = partData;
        onPartBeginDrag?.Invoke(curUnitId, partData);
    }

    public void EndDrag(DataPart partData)
    {
        onPartEndDrag?.Invoke(curUnitId, partData);
        partDataDragging = null;
    }
}

/// <summary>The events of one such page, for those who are not on it. Each page has its own.</summary>
public abstract class UnitPageHub<THub>
{
    public static readonly UnitPageEvents events = new();

    public static PlayerData player => events.player;
    public static int curUnitId => events.curUnitId;
    public static SlotLayer curSlotLayer => events.curSlotLayer;
    public static Slot curSlot => events.curSlot;
    public static bool inDragging => events.inDragging;

    public static void UnitChange(int unitId, SlotLayer slotLayer) => events.UnitChange(unitId, slotLayer);
    public static void SlotLayerChange(SlotLayer slotLayer) => events.SlotLayerChange(slotLayer);
    public static void SlotChange(Slot slot) => events.SlotChange(slot);
    public static void UnitRecalc() => events.UnitRecalc();
}

public class KzUnitEditorUIEvent : UnitPageHub<KzUnitEditorUIEvent>;

public class KzUnitViewUIEvent : UnitPageHub<KzUnitViewUIEvent>;

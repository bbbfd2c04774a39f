using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum FleetUnitFilter { Light, Middle, Heavy, SkillPoint, None }

public enum FleetUseType { Main3Channel, Cruise, Simple, P5v5 }

/// <summary>The page or panel on which a fleet is edited. Slots, lists and buttons find their editor through it.</summary>
public interface IFleetEditorHost
{
    FleetEditor editor { get; }

    /// <summary>The panel of the editor. It makes way while the driver list is open, and dragged items float over it.</summary>
    SceneObject editorPanel { get; }
}

/// <summary>
/// What the widgets of a drag-and-drop fleet editor share: the listed type, the item on its way, and the rules of the fleet.
/// All fleet editors use the same widgets; a subclass says which fleet is edited, and by which rules.
/// </summary>
public abstract class FleetEditor
{
    public Action<GenericType> onItemTypeChangePre, onItemTypeChange;
    public Action<FleetUnitFilter> onUnitFilterChange;
    public Action<Kz2GenericSource> onBeginDrag, onEndDrag;

    /// <summary>Called when an item has entered or left the fleet, changed its slot, or gained levels.</summary>
    public Action onFleetChange;

    // The listed type and the ship filter outlive a visit.
    public GenericType curItemType { get; protected set; } = GenericType.CustomUnit;
    public FleetUnitFilter curUnitFilter { get; private set; } = FleetUnitFilter.None;

    public Kz2GenericSource sourceDragging { get; private set; }
    public bool inDragging => sourceDragging != null;

    protected static Kz2GenericSourceMainPlayerList roster => KzWorldData.player.sourceMainPlayerList;

    // ---- the fleet and its rules ----

    /// <summary>Whether there is a fleet to edit.</summary>
    public virtual bool isValid => true;
    public abstract bool IsInUse(Kz2GenericSource source);

    /// <summary>The item in a slot; null for an empty slot.</summary>
    public abstract Kz2GenericSource GetInUseSource(GenericType type, int slotId);

    /// <summary>
    /// Puts an item into a slot, and only marks the fleet as changed. The empty source, with its empty name and id 0, empties the
    /// slot.
    /// </summary>
    public abstract void SetUse(GenericType type, int slotId, Kz2GenericSource source);
    public void SetUnuse(GenericType type, int slotId) => SetUse(type, slotId, Kz2GenericSource.EMPTY);

    public abstract bool DragCheck(Kz2GenericSource source, out string message);

    /// <summary>The items of the current type that may come into the fleet.</summary>
    public virtual List<Kz2GenericSource> Listed() => roster.Listed(curItemType).FindAll(source => !IsInUse(source));

    // ---- news ----

    /// <summary>Forgets all listeners.</summary>
    public virtual void Init()
    {
        onItemTypeChangePre = onItemTypeChange = null;
        onBeginDrag = onEndDrag = null;
        onUnitFilterChange = null;
        onFleetChange = null;
    }

    public void ChangeItemType(GenericType type)
    {
        curItemType = type;
        onItemTypeChangePre?.Invoke(type);
        onItemTypeChange?.Invoke(type);
    }

    public void ChangeUnitFilter(FleetUnitFilter filter)
    {
        curUnitFilter = filter;
        onUnitFilterChange?.Invoke(filter);
    }

    public void ItemChanged() => onFleetChange?.Invoke();

    public void BeginDrag(Kz2GenericSource source)
    {
        sourceDragging = source;
        onBeginDrag?.Invoke(source);
    }

    public void EndDrag(Kz2GenericSource source)
    {
        onEndDrag?.Invoke(source);
        sourceDragging = null;
    }
}

/// <summary>The one editor of a kind, for the screens and lessons that drive it from outside.</summary>
public abstract class FleetEditorHub<TEditor> where TEditor : FleetEditor, new()
{
    public static readonly TEditor editor = new();

    public static GenericType curItemType => editor.curItemType;
    public static FleetUnitFilter curUnitFilter => editor.curUnitFilter;
    public static Kz2GenericSource sourceDragging => editor.sourceDragging;
    public static bool inDragging => editor.inDragging;

    public static void Init() => editor.Init();
    public static void ChangeItemType(GenericType type) => editor.ChangeItemType(type);
    public static void ChangeUnitFilter(FleetUnitFilter filter) => editor.ChangeUnitFilter(filter);
}

using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The items of the chosen type that are not in the fleet, page by page.</summary>
public class Kz2FleetItemListView : TavoPageGridView
{
    public CanvasGroup canvasGroup;
    public Text textCustomUnitCapacity;
    public SceneObject tipsEmpty;

    FleetEditor editor;
    List<Kz2GenericSource> sources = [];
    GenericType? shownType;

    protected override void Created()
    {
        base.Created();
        editor = Object.GetAbove<IFleetEditorHost>().editor;
    }

    protected override void Enabled()
    {
        editor.onItemTypeChange += OnItemTypeChange;
        editor.onUnitFilterChange += OnUnitFilterChange;
        editor.onFleetChange += Reload;
    }

    protected override void Disabled()
    {
        editor.onItemTypeChange -= OnItemTypeChange;
        editor.onUnitFilterChange -= OnUnitFilterChange;
        editor.onFleetChange -= Reload;
    }

    void OnItemTypeChange(GenericType type)
    {
        ShowView(Fill());
        if (type != shownType) GridEntrance.Play(canvasGroup, ForEach);
        shownType = type;
    }

    void OnUnitFilterChange(FleetUnitFilter _)
    {
        if (editor.curItemType == GenericType.Unit) ShowView(Fill());
    }

    /// <summary>Fills the list anew, and stays on its page.</summary>
    public void Reload() => ReloadView(Fill());
    public void Refresh() => RefreshView();

    int Fill()
    {
        sources = editor.Listed();
        var type = editor.curItemType;
        tipsEmpty.IsOn = sources.Count == 0 && type != GenericType.Base;
        textCustomUnitCapacity.Content = type != GenericType.CustomUnit ? ""
            : TavoLocalization.FormatUI("CustomUnitCapacity", $"{KzWorldData.customUnits.count}/{KzWorldData.totalCustomUnitCapacity}");
        return sources.Count;
    }

    /// <summary>The button of the item with that name, if it is on the page that is shown.</summary>
    public SceneObject Find(string name) => Find(source => source.name == name);
    public SceneObject FindFirst() => Find(_ => true);

    SceneObject Find(Predicate<Kz2GenericSource> isWanted)
    {
        SceneObject found = null;
        ForEach((index, cell) =>
        {
            if (found == null && isWanted(sources[index])) found = ButtonOf(cell).Object;
        });
        return found;
    }

    static Kz2FleetItemDragButton ButtonOf(SceneObject cell) => cell.Get<Kz2FleetItemListSlot>().itemButton;

    protected override void OnItemShow(int index, SceneObject item)
    {
        item.Name = sources[index].type == GenericType.CustomUnit ? "CustomUnit" + sources[index].id : sources[index].name;
        ButtonOf(item).Show(sources[index]);
    }

    /// <summary>The player's base does not come as a cell: it lies over three rows of them.</summary>
    protected override int fewestRows => editor.curItemType == GenericType.Base ? 3 : leastRows;

    protected override void OnGridFrameEnable(SceneObject item) { }
    protected override void OnGridFrameDisable(SceneObject item) => ButtonOf(item).Hide();
}

/// <summary>A cell of the list of items. The list follows from the fleet, so the cell keeps no account of what comes and goes.</summary>
public class Kz2FleetItemListSlot : Component, IKz2FleetItemSlot
{
    public Kz2FleetItemDragButton itemButton;

    public Kz2GenericSource Get() => itemButton.source;
    public void Take() { }
    public void Put(Kz2GenericSource source) { }
}

/// <summary>The list as the place where items leave the fleet.</summary>
public class Kz2FleetItemListDrop : Component, IDrop
{
    /// <summary>Shown while an item of the fleet is dragged.</summary>
    public SceneObject panelDropTips;

    FleetEditor editor;

    protected override void Enabled()
    {
        editor = Object.GetAbove<IFleetEditorHost>().editor;
        editor.onBeginDrag += OnBeginDrag;
        editor.onEndDrag += OnEndDrag;
        panelDropTips.IsOn = false;
    }

    protected override void Disabled()
    {
        editor.onBeginDrag -= OnBeginDrag;
        editor.onEndDrag -= OnEndDrag;
    }

    void OnBeginDrag(Kz2GenericSource dragged) => panelDropTips.IsOn = editor.IsInUse(dragged);
    void OnEndDrag(Kz2GenericSource _) => panelDropTips.IsOn = false;

    public void OnDrop(PointerEvent data)
    {
        if (!Kz2FleetItemDragButton.Of(data).Lives(out var dragged)) return;
        dragged.Drop();
        if (!editor.IsInUse(dragged.source)) return;
        dragged.itemSlot.Take();
        editor.ItemChanged();
        Feedback.Play(KzAudio.UIUnitUse);
    }
}

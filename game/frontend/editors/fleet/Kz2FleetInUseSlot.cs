using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A place in the edited fleet. It takes items of its type; what stood there goes where the new one came from.</summary>
[Needs(typeof(SlotDragLook))]
public class Kz2FleetInUseSlot : Component, IKz2FleetItemSlot, IDrop, IPointerClick
{
    public GenericType type;

    /// <summary>The slot's number among the fleet's ship types or designs; turret, skill and base have only one place.</summary>
    public int slotId;
    public Kz2FleetItemDragButton itemButton;
    public Image imageType;

    FleetEditor editor;

    protected override void Created()
    {
        editor = Object.GetAbove<IFleetEditorHost>().editor;
        imageType.Sprite = Resources.Load<Sprite>("GUI/CommonIconUnitType/" + type);
    }

    protected override void Enabled()
    {
        editor.onItemTypeChange += OnItemTypeChange;
        editor.onFleetChange += Refresh;
        editor.onBeginDrag += OnBeginDrag;
        editor.onEndDrag += OnEndDrag;
    }

    protected override void Disabled()
    {
        editor.onItemTypeChange -= OnItemTypeChange;
        editor.onFleetChange -= Refresh;
        editor.onBeginDrag -= OnBeginDrag;
        editor.onEndDrag -= OnEndDrag;
    }

    void OnItemTypeChange(GenericType _) => Refresh();
    void OnBeginDrag(Kz2GenericSource dragged) => Get<SlotDragLook>().Offer(dragged.type == type && dragged != Get());
    void OnEndDrag(Kz2GenericSource _) => Get<SlotDragLook>().Rest();

    public void Refresh()
    {
        if (itemButton.inDragging) return;
        itemButton.Show(editor.GetInUseSource(type, slotId));
        itemButton.Get<CanvasGroup>().Alpha = itemButton.isEmpty ? 0 : 1;
    }

    public Kz2GenericSource Get() => itemButton.source;
    public void Put(Kz2GenericSource source) => editor.SetUse(type, slotId, source);
    public void Take() => editor.SetUnuse(type, slotId);

    public void OnDrop(PointerEvent data)
    {
        if (!Kz2FleetItemDragButton.Of(data).Lives(out var dragged) || dragged == itemButton || dragged.source.type != type) return;
        dragged.Drop();
        var leaving = Get();
        Put(dragged.itemSlot.Get());
        if (leaving.isEmpty) dragged.itemSlot.Take();
        else dragged.itemSlot.Put(leaving);
        editor.ItemChanged();
        Feedback.Play(KzAudio.UIUnitUse);
    }

    /// <summary>A click reaches the slot only while it is empty; otherwise the item in it takes the click.</summary>
    public void OnPointerClick(PointerEvent data)
    {
        Feedback.Click();
        editor.ChangeItemType(type);
    }
}

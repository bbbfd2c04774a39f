using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What holds a drag button: a slot of the fleet, or a cell of the list.</summary>
public interface IKz2FleetItemSlot
{
    Kz2GenericSource Get();

    /// <summary>Called when the item has left this place.</summary>
    void Take();

    /// <summary>Called when the item has left this place, and another one comes in exchange.</summary>
    void Put(Kz2GenericSource source);
}

/// <summary>An item of a fleet editor. It is dragged between the list and the slots; a tap opens its popup.</summary>
public class Kz2FleetItemDragButton : UnitCellBase, IOpensPopup, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    FloatingCell floating;
    UnitPopup popup;
    IFleetEditorHost host;

    public IKz2FleetItemSlot itemSlot { get; private set; }
    public bool inDragging => floating is { isAfloat: true };

    FleetEditor editor => host.editor;

    protected override void Created()
    {
        host = Object.GetAbove<IFleetEditorHost>();
        itemSlot = Object.GetAbove<IKz2FleetItemSlot>();
        floating = new FloatingCell(Object);
    }

    // Ends the drag, since the page may go while the finger is still down.
    protected override void Disabled() => Drop();

    /// <summary>The item button that a drop brings, if it brings one.</summary>
    public static Kz2FleetItemDragButton Of(PointerEvent drop) =>
        drop.Dragged != null && drop.Dragged.Get<Kz2FleetItemDragButton>() is { inDragging: true } button ? button : null;

    public void Refresh() => Draw();

    // ---- dragging ----

    public void OnBeginDrag(PointerEvent data)
    {
        var reason = "";
        var isMovable = source is { isInFleet: true, type: not GenericType.Base } && !editor.inDragging;
        if (!isMovable || !editor.DragCheck(source, out reason))
        {
            Feedback.Refuse(this, reason, -Feedback.Clear);
            data.Dragged = null;
            return;
        }
        if (editor.IsInUse(source)) editor.ChangeItemType(source.type);
        editor.BeginDrag(source);
        floating.Lift(host.editorPanel);
    }

    public void OnDrag(PointerEvent data) => floating.Follow(data);

    /// <summary>Ends the drag. Whoever receives the item calls it, before the pointer's own end of the drag.</summary>
    public void Drop()
    {
        if (!inDragging) return;
        floating.PutBack();
        editor.EndDrag(source);
    }

    public void OnEndDrag(PointerEvent data)
    {
        if (inDragging) Feedback.Play(KzAudio.UICancel);
        Drop();
    }

    // ---- the popup ----

    public void OnPointerClick(PointerEvent data)
    {
        if (inDragging || source == null || isEmpty) return;
        Feedback.Click();
        var item = source;
        if (editor.IsInUse(item)) editor.ChangeItemType(item.type);
        (popup ??= new UnitPopup(this, editor.ItemChanged, OpenDrivers)).Open(item);
    }

    void OpenDrivers(Kz2GenericSource ship) => Kz2DriverListPanel.ShowSubWindowSwitchMask(ship, _ => host.editorPanel.IsOn = false, () =>
    {
        host.editorPanel.IsOn = true;
        editor.ChangeItemType(editor.curItemType);
    });
}

using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What holds a draggable part: a slot of the ship, or a cell of the warehouse.</summary>
public interface IPartSlot
{
    DataPart Get();
}

/// <summary>A part in the unit editor. It is dragged between the warehouse and the slots; a tap opens its popup.</summary>
public class PartGridDragButton : PartCellBase, IOpensPopup, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    FloatingCell floating;

    public IPartSlot srcSlot { get; private set; }
    public bool inDragging => floating is { isAfloat: true };

    static KzUnitEditorPage page => KzUnitEditorPage.instance;

    protected override void Created()
    {
        srcSlot = Object.GetAbove<IPartSlot>();
        floating = new FloatingCell(Object);
    }

    // Ends the drag, since the page may go while the finger is still down.
    protected override void Disabled() => Drop();

    /// <summary>The part's cell that a drop brings, if it brings one.</summary>
    public static PartGridDragButton Of(PointerEvent drop) =>
        drop.Dragged != null && drop.Dragged.Get<PartGridDragButton>() is { inDragging: true } cell ? cell : null;

    public void Show(DataPart part, bool showUserFlagIcon) => ShowPart(part, showUserFlagIcon);
    public void Show(int partId, bool showUserFlagIcon) => ShowPart(KzWorldData.parts.all.GetValueOrDefault(partId), showUserFlagIcon);

    public void OnPointerClick(PointerEvent data)
    {
        Feedback.Click();
        ManualClick();
    }

    public void ManualClick()
    {
        if (inDragging || partData == null) return;
        var slot = srcSlot is KzUnitEditorUnitSlot frame ? frame.slot : null;
        page.partPopup.Open(this, slot);
        if (slot != null) page.events.SlotChange(slot);
    }

    // ---- dragging ----

    public void OnBeginDrag(PointerEvent data)
    {
        if (!MayLeave())
        {
            data.Dragged = null;
            return;
        }
        floating.Lift(page.Object);
        page.events.BeginDrag(partData);
    }

    bool MayLeave()
    {
        if (partData == null || partData.sub == PartSub.MainFrame || page.events.inDragging || !page.events.curUnit.Lives(out var ship)) return false;
        var reason = partData.isInstalled ? null : CorePartOper.ReasonAgainstInstall(partData, ship);
        if (reason != null) Feedback.Refuse(this, reason);
        return reason == null;
    }

    public void OnDrag(PointerEvent data) => floating.Follow(data);

    /// <summary>Ends the drag. Whoever receives the part calls it, before the pointer's own end of the drag.</summary>
    public void Drop()
    {
        if (!inDragging) return;
        floating.PutBack();
        page.events.EndDrag(partData);
    }

    public void OnEndDrag(PointerEvent data)
    {
        if (inDragging) Feedback.Play(KzAudio.UICancel);
        Drop();
    }
}

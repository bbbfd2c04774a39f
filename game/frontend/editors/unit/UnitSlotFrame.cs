using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A slot of the shown ship with the part in it. For a weapon, a line can lead from it to its mount.</summary>
public abstract class UnitSlotFrame : Component
{
    /// <summary>The sign of the kind of parts that the slot takes; a part covers it.</summary>
    public Image imageType;

    /// <summary>A thin bar that is turned and stretched from its left end, and the ring on the mount.</summary>
    public SceneObject line, mountMark;

    SlotShowPosition showPosition;
    bool showsRange;

    /// <summary>The time until which the line stays, to show where a part has gone.</summary>
    protected float pointsUntil;

    public Slot slot { get; private set; }
    protected CustomUnit unit { get; private set; }
    protected UnitPage page { get; private set; }

    protected DataPart installedPart => slot != null && slot.partPlugin != null ? slot.partPlugin.dataPart : null;

    /// <summary>The hull itself counts as mounted in its middle.</summary>
    public Vector2 mountOnScreen => slot == unit.rootSlot ? page.panelUnitModelPosInUI.Position2 : page.gameCamera.ToScreen(slot.Object.Position);

    public abstract void Refresh();

    public virtual void Set(CustomUnit unit, Slot slot, SlotShowPosition showPosition)
    {
        this.unit = unit;
        this.slot = slot;
        this.showPosition = showPosition;
        page = Object.GetAbove<UnitPage>();
        imageType.Sprite = IconCacheManager.PartKind(slot.slotEnable);
        Refresh();
    }

    public void Free()
    {
        if (slot != null) slot.HideRange(fade: false);
        showsRange = line.IsOn = mountMark.IsOn = false;
        slot = null;
        pointsUntil = 0;
    }

    // ---- range and line ----

    protected override void Late()
    {
        if (slot == null || !slot.ShowInLayer(SlotLayer.Weapon)) return;
        if (showsRange != page.buttonSlotRangeShow.showRange)
        {
            showsRange = !showsRange;
            if (showsRange) slot.ShowRange();
            else slot.HideRange(fade: true);
        }
        var awaitsPart = page.events.partDataDragging?.sub == slot.slotEnable;
        line.IsOn = mountMark.IsOn = showsRange || awaitsPart || Clock.RealNow < pointsUntil;
        if (line.IsOn) DrawLine();
    }

    void DrawLine()
    {
        var towardsShip = showPosition switch
        {
            SlotShowPosition.Left => Vector2.UnitX,
            SlotShowPosition.Right => -Vector2.UnitX,
            SlotShowPosition.Bottom => Vector2.UnitY,
            _ => -Vector2.UnitY,
        };
        var (from, to) = (towardsShip * Object.Rect.Size / 2, Object.ToLocal(mountOnScreen));
        mountMark.Rect.LocalPosition = to;
        line.Rect.LocalPosition = from;
        line.Rect.Width = Math.Max(0, Vector2.Distance(from, to) - mountMark.Rect.Width / 2);
        line.LocalAngle = MathF.Atan2(to.Y - from.Y, to.X - from.X) * Maths.ToDegrees;
    }
}

/// <summary>A slot of another player's ship.</summary>
public class KzUnitViewUnitSlot : UnitSlotFrame
{
    public PartGridButton partButton;

    public override void Refresh()
    {
        if (installedPart is { } part) partButton.Show(part, ShowInfo);
        else partButton.Hide();
    }

    void ShowInfo(PartGridButton cell) =>
        PartPVPInfoPopupWindow.Show(cell.partData, Feedback.PointBeside(cell, 1.1f), true).ShowPVPView(unit.player, cell.partData, slot, null);
}

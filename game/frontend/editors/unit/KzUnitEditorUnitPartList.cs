using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The frames of some of a ship's slots. Weapons are listed beside the ship, each on the side where it sits, and the list's layout places
/// them; the frames of all other layers lie over the ship, where their slots are.
/// </summary>
public class KzUnitEditorUnitPartList : UnitPageWidget
{
    /// <summary>The least distance between the middles of two frames over the ship, in frame widths.</summary>
    const float leastDistance = 1.08f;
    const int spreadRounds = 60;

    public SlotShowPosition showPosition;
    public Template prefabSlot;

    /// <summary>Says how many stars of the hull open the layer's first slot, while none is open. Only the editor's list has it.</summary>
    public SceneObject panelFirstSlot;

    int shownStar;

    public IEnumerable<UnitSlotFrame> frames => Object.OfChildren<UnitSlotFrame>();
    bool liesOverShip => showPosition == SlotShowPosition.Inside;

    public override void SceneInit()
    {
        events.onSlotLayerChange += (_, _) => Fill();
        events.onUnitRecalc += _ => OnUnitRecalc();
    }

    // A new star on the hull may open slots.
    void OnUnitRecalc()
    {
        if (events.curUnit.Lives(out var ship) && ship.rootPart.star != shownStar) Fill();
        else foreach (var frame in frames) frame.Refresh();
    }

    void Fill()
    {
        foreach (var frame in frames) frame.Free();
        PooledRows.Clear(Object);
        if (!events.curUnit.Lives(out var ship)) return;
        shownStar = ship.rootPart.star;
        foreach (var slot in SlotsOf(ship, events.curSlotLayer)) PooledRows.Add<UnitSlotFrame>(Object, prefabSlot).Set(ship, slot, showPosition);
        if (liesOverShip) PlaceOverShip();
        if (panelFirstSlot != null) TellOfFirstSlot(ship);
    }

    void TellOfFirstSlot(CustomUnit ship)
    {
        var slots = ship.rootPart.Object.AllBelow<Slot>().FindAll(slot => slot.ShowInLayer(events.curSlotLayer));
        panelFirstSlot.IsOn = slots.Count > 0 && !slots.Exists(slot => slot.IsUnlock(ship.rootPart.star));
        if (!panelFirstSlot.IsOn) return;
        var stars = slots.Min(slot => slot.starRequire);
        panelFirstSlot.GetBelow<Text>().Content = TavoLocalization.FormatUIType("UnitEditor", "FirstSlot", stars);
    }

    List<Slot> SlotsOf(CustomUnit ship, SlotLayer layer)
    {
        if (liesOverShip == (layer == SlotLayer.Weapon)) return [];
        var slots = ship.rootPart.Object.AllBelow<Slot>().FindAll(slot =>
            slot.ShowInLayer(layer) && slot.IsUnlock(ship.rootPart.star) && (liesOverShip || slot.showPosition == showPosition));
        if (showPosition is SlotShowPosition.Left or SlotShowPosition.Right) return [.. slots.OrderByDescending(slot => slot.Object.LocalPosition.Y)];
        if (!liesOverShip) return [.. slots.OrderBy(slot => slot.Object.LocalPosition.X)];    // so that no lines cross
        return layer == SlotLayer.Defence ? [.. slots, ship.rootSlot] : slots;
    }

    // Mounts lie closer together than frames are wide, so frames push each other aside.
    void PlaceOverShip()
    {
        var rects = frames.Select(frame => frame.Object.Rect).ToList();
        if (rects.Count == 0) return;
        var places = frames.Select(frame => Object.Rect.FromScreen(frame.mountOnScreen)).ToArray();
        var size = rects[0].Width;
        for (var round = 0; round < spreadRounds; round++)
        {
            for (var a = 0; a < places.Length; a++)
            {
                for (var b = 0; b < a; b++) PushApart(ref places[a], ref places[b], size * leastDistance);
                places[a] = Vector2.Clamp(places[a], Object.Rect.Min + new Vector2(size / 2), Object.Rect.Max - new Vector2(size / 2));
            }
        }
        for (var i = 0; i < rects.Count; i++) rects[i].LocalPosition = places[i];
    }

    static void PushApart(ref Vector2 a, ref Vector2 b, float distance)
    {
        var way = a - b;
        var overlap = new Vector2(distance) - Vector2.Abs(way);
        if (overlap.X <= 0 || overlap.Y <= 0) return;
        var push = overlap.X < overlap.Y ? new Vector2(MathF.CopySign(overlap.X, way.X), 0) : new Vector2(0, MathF.CopySign(overlap.Y, way.Y));
        a += push / 2;
        b -= push / 2;
    }
}

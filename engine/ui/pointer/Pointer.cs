using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Takes the frame's touches to the objects under them: the interface first, then the world.</summary>
public static class Pointer
{
    /// <summary>A finger may tremble this far before it drags.</summary>
    const float DragDistance = 10;

    /// <summary>Where a lost finger lets go: over nothing that could take what it held.</summary>
    static readonly Vector2 nowhere = new(-1e5f);

    static readonly List<PointerEvent> fingers = [];
    static readonly List<SceneObject> hits = [], under = [], over = [];
    static readonly PointerEvent hover = new();

    /// <summary>The control that was pressed last: notices appear beside it, keys go to it.</summary>
    public static SceneObject? Selected
    {
        get => selected == null ? null : selected;
        set
        {
            var before = selected;
            if (before == value) return;
            selected = value;
            Control.SelectionChanged(before, value);
        }
    }

    static SceneObject? selected;

    /// <summary>Everything of the interface that catches hits under a point, topmost first. The list is the caller's.</summary>
    public static List<SceneObject> HitsAt(Vector2 point)
    {
        var found = new List<SceneObject>();
        UiView.HitsAt(point, found);
        return found;
    }

    /// <summary>The fingers that are down click nothing when they are lifted, except what is spared. They may still drag.</summary>
    public static void CancelClicks(Predicate<SceneObject> isSpared)
    {
        foreach (var finger in fingers)
            if (finger.Clicked is { } target && !isSpared(target)) finger.Clicked = null;
    }

    // ---- a frame ----

    internal static void Step()
    {
        Hover();
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            if (touch.Phase == TouchPhase.Began) Press(touch);
            if (fingers.Find(f => f.Finger == touch.Finger) is not { } data) continue;
            data.Position = touch.Position;
            data.Delta = touch.Delta;
            if (touch.Delta != Vector2.Zero) Move(data);
            if (touch.IsLost) data.Position = nowhere;
            if (touch.Phase == TouchPhase.Ended) Release(data);
        }
    }

    static void Hover()
    {
        (hover.Position, hover.Delta, hover.Wheel) = (Input.Pointer, Input.Pointer - hover.Position, Input.Wheel);
        Aim(hover);
        under.Clear();
        for (var at = hover.Hit; at is not null; at = at.Parent) under.Add(at);

        // Leaving is reported from the inside outwards.
        for (var i = 0; i < over.Count; i++)
            if (!under.Contains(over[i])) Deliver(over[i], PointerAction.Exit, hover);
        foreach (var thing in under)
            if (!over.Contains(thing)) Deliver(thing, PointerAction.Enter, hover);
        over.Clear();
        over.AddRange(under);
        if (hover.Wheel != 0) Deliver(HandlerAt(hover.Hit, PointerAction.Wheel), PointerAction.Wheel, hover);
    }

    static void Press(Touch touch)
    {
        fingers.RemoveAll(f => f.Finger == touch.Finger);
        var data = new PointerEvent { Finger = touch.Finger, Position = touch.Position, PressPosition = touch.Position };
        fingers.Add(data);
        Aim(data);
        Selected = Control.At(data.Hit);
        data.Dragged = HandlerAt(data.Hit, PointerAction.Drag);
        data.Clicked = HandlerAt(data.Hit, PointerAction.Click);
        data.Pressed = HandlerAt(data.Hit, PointerAction.Down) ?? data.Clicked ?? HandlerAt(data.Hit, PointerAction.Up);
        Deliver(data.Pressed, PointerAction.Down, data);
    }

    static void Move(PointerEvent data)
    {
        if (data.Dragged == null) return;
        if (!data.IsDragging)
        {
            if (Vector2.Distance(data.Position, data.PressPosition) < DragDistance) return;
            data.IsDragging = true;
            data.Clicked = null;    // even when the drag is refused now
            Deliver(data.Dragged, PointerAction.BeginDrag, data);
        }
        Deliver(data.Dragged, PointerAction.Drag, data);
    }

    static void Release(PointerEvent data)
    {
        fingers.Remove(data);
        Deliver(data.Pressed, PointerAction.Up, data);
        var isDrop = data.IsDragging && data.Dragged != null;
        Aim(data, isDrop ? data.Dragged : null);
        // A click needs its press and its release on the same handler.
        if (data.Clicked == HandlerAt(data.Hit, PointerAction.Click)) Deliver(data.Clicked, PointerAction.Click, data);
        if (!isDrop) return;
        Deliver(HandlerAt(data.Hit, PointerAction.Drop), PointerAction.Drop, data);
        Deliver(data.Dragged, PointerAction.EndDrag, data);
    }

    // What is dragged does not hide what lies below it.
    static void Aim(PointerEvent data, SceneObject? except = null)
    {
        hits.Clear();
        UiView.HitsAt(data.Position, hits);
        data.Camera = null;
        data.Hit = null;
        for (var i = 0; i < hits.Count && data.Hit is null; i++)
            if (except is null || !hits[i].IsOrIsBelow(except)) data.Hit = hits[i];
        if (hits.Count == 0) AimAtWorld(data);
    }

    // The nearest collider that listens, through the uppermost camera that shows one. Others do not stand in its way:
    // a box can be picked up below a ship.
    static void AimAtWorld(PointerEvent data)
    {
        for (var i = Stage.Cameras.Count - 1; i >= 0 && data.Hit is null; i--)
        {
            var camera = Stage.Cameras[i];
            if (camera.Target != null) continue;
            // A flat camera shows all depths at the same place, so that only what lies there need be looked at.
            var place = camera.ToWorld(data.Position);
            var candidates = camera.FieldOfView == 0 ? Collisions.Around(new Vector2(place.X, place.Y), camera.Mask) : Collisions.All;
            foreach (var collider in candidates)
            {
                var thing = collider.Object;
                if ((camera.Mask & 1 << thing.Layer) == 0 || data.Hit is { } nearer && nearer.Position.Z < thing.Position.Z) continue;
                var point = camera.ToWorld(data.Position, thing.Position.Z - camera.Object.Position.Z);
                if (collider.Contains(new Vector2(point.X, point.Y)) && Listens(thing))
                {
                    data.Hit = thing;
                    data.Camera = camera;
                }
            }
        }
    }

    static bool Listens(SceneObject? thing)
    {
        for (; thing is not null; thing = thing.Parent)
            foreach (var component in thing.ComponentList)
                if (component is IPointerDown or IPointerUp or IPointerClick or IPointerEnter or IPointerExit or IDrag or IDrop or IWheel)
                    return true;
        return false;
    }

    // ---- who hears it ----

    static SceneObject? HandlerAt(SceneObject? thing, PointerAction action)
    {
        for (; thing is not null; thing = thing.Parent)
            if (Handles(thing, action)) return thing;
        return null;
    }

    static bool Handles(SceneObject thing, PointerAction action)
    {
        foreach (var component in thing.ComponentList)
            if (component.IsRunning && Handles(component, action)) return true;
        return false;
    }

    static bool Handles(Component component, PointerAction action) => action switch
    {
        PointerAction.Down => component is IPointerDown,
        PointerAction.Up => component is IPointerUp,
        PointerAction.Click => component is IPointerClick,
        PointerAction.Enter => component is IPointerEnter,
        PointerAction.Exit => component is IPointerExit,
        PointerAction.BeginDrag => component is IBeginDrag,
        PointerAction.Drag => component is IDrag,
        PointerAction.EndDrag => component is IEndDrag,
        PointerAction.Drop => component is IDrop,
        _ => component is IWheel,
    };

    /// <summary>Hands an event to this very object, whatever lies under the pointer. False when it has no handler for it.</summary>
    public static bool Deliver(SceneObject? thing, PointerAction action, PointerEvent data)
    {
        if (thing is not { IsDestroyed: false }) return false;
        var isHandled = false;
        for (var i = 0; i < thing.ComponentList.Count; i++)
        {
            var component = thing.ComponentList[i];
            if (!component.IsRunning || !Handles(component, action)) continue;
            isHandled = true;
            try { Call(component, action, data); }
            catch (Exception error) { Life.Report(component, error); }
        }
        return isHandled;
    }

    static void Call(Component component, PointerAction action, PointerEvent data)
    {
        switch (action)
        {
            case PointerAction.Down: ((IPointerDown)component).OnPointerDown(data); break;
            case PointerAction.Up: ((IPointerUp)component).OnPointerUp(data); break;
            case PointerAction.Click: ((IPointerClick)component).OnPointerClick(data); break;
            case PointerAction.Enter: ((IPointerEnter)component).OnPointerEnter(data); break;
            case PointerAction.Exit: ((IPointerExit)component).OnPointerExit(data); break;
            case PointerAction.BeginDrag: ((IBeginDrag)component).OnBeginDrag(data); break;
            case PointerAction.Drag: ((IDrag)component).OnDrag(data); break;
            case PointerAction.EndDrag: ((IEndDrag)component).OnEndDrag(data); break;
            case PointerAction.Drop: ((IDrop)component).OnDrop(data); break;
            case PointerAction.Wheel: ((IWheel)component).OnWheel(data); break;
        }
    }
}

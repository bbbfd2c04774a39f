using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>What a finger or the mouse does to an object. One is used from its press to its release.</summary>
public sealed class PointerEvent
{
    public int Finger { get; init; }

    /// <summary>In screen units.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far it has moved since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Notches of the wheel, up positive.</summary>
    public float Wheel { get; internal set; }

    /// <summary>The camera through which a world object was hit; null over the interface.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>The topmost object under the pointer, which need not be the one that hears of it.</summary>
    public SceneObject? Hit { get; set; }

    /// <summary>Who was pressed and hears of the release.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>Who is dragged. A handler may name another, or set null to end the drag.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>Set by a handler who wants nobody else to act on the event.</summary>
    public bool IsUsed { get; set; }

    internal SceneObject? Clicked;    // who gets the click, if it is one
    internal bool IsDragging;
}

// A component hears of the pointer by having one or more of these. The object that was hit comes first; when it has no
// handler, the nearest one above it that has.

public interface IPointerDown { void OnPointerDown(PointerEvent data); }
public interface IPointerUp { void OnPointerUp(PointerEvent data); }
public interface IPointerClick { void OnPointerClick(PointerEvent data); }

/// <summary>Called even when the pointer is over something below the object.</summary>
public interface IPointerEnter { void OnPointerEnter(PointerEvent data); }
public interface IPointerExit { void OnPointerExit(PointerEvent data); }
public interface IBeginDrag { void OnBeginDrag(PointerEvent data); }
public interface IDrag { void OnDrag(PointerEvent data); }
public interface IEndDrag { void OnEndDrag(PointerEvent data); }

/// <summary>Something was dropped here: <see cref="PointerEvent.Dragged"/>.</summary>
public interface IDrop { void OnDrop(PointerEvent data); }
public interface IWheel { void OnWheel(PointerEvent data); }

public enum PointerAction { Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag, Drop, Wheel }

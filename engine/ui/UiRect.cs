using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// The rectangle of an interface object: it hangs between two anchors, given as shares of the parent's rectangle.
/// Everything is worked out when asked for, so a change shows at once to whoever reads it.
/// World positions are screen units, counted from the lower left.
/// </summary>
public sealed class UiRect(SceneObject owner)
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchoredPosition, sizeDelta = new(100);
    Vector2 size;
    bool isSizeKnown;

    public SceneObject Object { get; } = owner;
    public UiRect? Parent => Object.Parent?.Rect;

    /// <summary>The object's rectangle. A plain object gets one in its place.</summary>
    public static UiRect Of(SceneObject thing)
    {
        if (thing.Rect is not null) return thing.Rect;
        var place = thing.LocalPosition;
        thing.Rect = new UiRect(thing);
        thing.LocalPosition = place;
        return thing.Rect;
    }

    /// <summary>A new object with a rectangle.</summary>
    public static UiRect New(string name, SceneObject? parent = null) => Of(new SceneObject(name, parent));

    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point that is placed, turned and scaled about, as a share of the rectangle.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>From the anchors' reference point to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            if (anchoredPosition == value) return;
            anchoredPosition = value;
            Object.PlaceChanged();
        }
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>From the lower anchor to the lower left corner. Setting it leaves the other corner alone.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Width and height, whatever the anchors are. Setting it keeps the pivot in its place.</summary>
    public Vector2 Size
    {
        get
        {
            if (!isSizeKnown) size = ParentSize * (anchorMax - anchorMin) + sizeDelta;
            isSizeKnown = true;
            return size;
        }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Min => -pivot * Size;
    public Vector2 Max => (Vector2.One - pivot) * Size;
    public Area Area => new(Min, Max);

    public Vector2 LocalPosition
    {
        get => AnchorPoint + anchoredPosition;
        set => AnchoredPosition = value - AnchorPoint;
    }

    // ---- placing ----

    /// <summary>Fills the parent.</summary>
    public void Stretch()
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SetOffsets(Vector2.Zero, Vector2.Zero);
    }

    /// <summary>
    /// Lays the rectangle down as it is drawn on a plan: x and y from the parent's top left corner, y down.
    /// </summary>
    /// <param name="anchor">The sides that it keeps its distance to when the parent changes: letters of L, R, T and B.
    /// Both of a pair stretch it, none of a pair ("C", or only the other pair) holds it to the middle.</param>
    /// <param name="planned">The parent's size on the plan, when it is not its present one.</param>
    public void Place(float x, float y, float width, float height, string anchor = "LT", Vector2? planned = null)
    {
        var room = planned ?? ParentSize;
        var (left, right) = Share(anchor.Contains('L'), anchor.Contains('R'));
        var (bottom, top) = Share(anchor.Contains('B'), anchor.Contains('T'));
        AnchorMin = new Vector2(left, bottom);
        AnchorMax = new Vector2(right, top);
        var corner = new Vector2(x, room.Y - y - height);
        SetOffsets(corner - room * anchorMin, corner + new Vector2(width, height) - room * anchorMax);

        static (float, float) Share(bool low, bool high) => low && high ? (0, 1) : low ? (0, 0) : high ? (1, 1) : (0.5f, 0.5f);
    }

    void SetOffsets(Vector2 low, Vector2 high)
    {
        SizeDelta = high - low;
        AnchoredPosition = low + sizeDelta * pivot;
    }

    /// <summary>For groups: a place along one axis (0 is x, 1 is y), from the parent's left or top side.</summary>
    internal void PlaceAlong(int axis, float inset, float length)
    {
        var side = axis == 0 ? 0f : 1f;
        var position = axis == 0 ? inset + length * pivot.X : -inset - length * (1 - pivot.Y);
        if (anchorMin[axis] == side && anchorMax[axis] == side && !UiLayout.Differs(sizeDelta[axis], length)
            && !UiLayout.Differs(anchoredPosition[axis], position)) return;
        anchorMin[axis] = anchorMax[axis] = side;
        sizeDelta[axis] = length;
        anchoredPosition[axis] = position;
        Changed();
    }

    /// <summary>For fitters: another length along one axis. It counts only when one could see it.</summary>
    internal void ResizeAlong(int axis, float length)
    {
        if (UiLayout.Differs(Size[axis], length)) Size = axis == 0 ? size with { X = length } : size with { Y = length };
    }

    // ---- where it is on the screen ----

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public Vector2[] WorldCorners()
    {
        var world = Object.World;
        var (min, max) = (Min, Max);
        return
        [
            Vector2.Transform(min, world), Vector2.Transform(new Vector2(min.X, max.Y), world),
            Vector2.Transform(max, world), Vector2.Transform(new Vector2(max.X, min.Y), world),
        ];
    }

    /// <summary>It lives, and one of its corners lies on the screen.</summary>
    public bool IsOnScreen => Object.IsActive && Array.Exists(WorldCorners(), c => Screen.Area.Contains(c));

    /// <summary>A point of the screen as seen from the pivot.</summary>
    public Vector2 FromScreen(Vector2 point) => Object.ToLocal(point);

    /// <summary>Whether a point of the screen lies within, however the rectangle is turned.</summary>
    public bool Contains(Vector2 point) => Area.Contains(Object.ToLocal(point));

    // ---- layout ----

    // Those of its object's components that others ask for all the time.
    internal LayoutGroup? Group;
    internal SizeFitter? Fitter;
    internal CanvasGroup? Canvas;
    internal RectMask? Mask;
    internal bool StandsFree;

    internal Vector2 Least = default, Wanted = default;    // what the running layout has measured

    /// <summary>Settles everything that depends on this rectangle now, not at the end of the frame.</summary>
    public void LayOutNow() => UiLayout.Now(this);

    Vector2 ParentSize => Parent?.Size ?? Vector2.Zero;
    Vector2 AnchorPoint => Parent is { } parent ? parent.Min + parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot) : Vector2.Zero;

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Changed();
    }

    void Changed()
    {
        Resized();
        Object.PlaceChanged();
        if (Parent?.Group is not null) UiLayout.Touch(this);
    }

    // A rectangle that knows its size has parents that know theirs, so a branch that does not know its own is passed over.
    internal void Resized()
    {
        if (!isSizeKnown) return;
        isSizeKnown = false;
        if (Group is not null) UiLayout.Touch(this);
        foreach (var child in Object.ChildList) child.Rect?.Resized();
    }

    /// <summary>For copies of templates.</summary>
    internal void CopyFrom(UiRect other)
    {
        anchorMin = other.anchorMin;
        anchorMax = other.anchorMax;
        pivot = other.pivot;
        anchoredPosition = other.anchoredPosition;
        sizeDelta = other.sizeDelta;
        Changed();
    }
}

using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Arranges the children that are switched on, in their order.</summary>
public abstract class LayoutGroup : UiElement, IMeasured
{
    Padding padding;
    Align align = Align.TopLeft;

    public Padding Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Where the children stand when there is room left.</summary>
    public Align Align { get => align; set => Set(ref align, value); }

    internal override void Join(SceneObject owner)
    {
        base.Join(owner);
        Rect.Group = this;
    }

    internal override void Leave() => Rect.Group = null;

    protected override void Enabled() => Changed();
    protected override void Changed() => UiLayout.Touch(Rect);

    public abstract float LeastAlong(int axis);
    public abstract float WantedAlong(int axis);
    internal abstract void Arrange(int axis);

    /// <summary>How many rectangles take a place in the group.</summary>
    protected int Count
    {
        get
        {
            var count = 0;
            foreach (var child in Object.ChildList)
                if (TakesPlace(child)) count++;
            return count;
        }
    }

    internal static bool TakesPlace(SceneObject child) => child is { IsOn: true, Rect.StandsFree: false };
}

/// <summary>Children below each other.</summary>
public sealed class VerticalGroup : LineGroup
{
    internal override int Main => 1;
}

/// <summary>Children beside each other.</summary>
public sealed class HorizontalGroup : LineGroup
{
    internal override int Main => 0;
}

/// <summary>A row or a column.</summary>
public abstract class LineGroup : LayoutGroup
{
    float spacing;
    bool fitWidth, fitHeight, fill;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>
    /// The group sets the children's widths: along its line to what they want, across it to all there is.
    /// Otherwise they keep their own.
    /// </summary>
    public bool FitWidth { get => fitWidth; set => Set(ref fitWidth, value); }
    public bool FitHeight { get => fitHeight; set => Set(ref fitHeight, value); }

    /// <summary>Children share the room that is left along the line.</summary>
    public bool Fill { get => fill; set => Set(ref fill, value); }

    internal abstract int Main { get; }
    bool Fits(int axis) => axis == 0 ? fitWidth : fitHeight;

    public override float LeastAlong(int axis) => Sum(axis, least: true);
    public override float WantedAlong(int axis) => Sum(axis, least: false);

    float Sum(int axis, bool least)
    {
        float sum = 0;
        var count = 0;
        foreach (var child in Object.ChildList)
        {
            if (!TakesPlace(child)) continue;
            count++;
            var length = !Fits(axis) ? child.Rect!.Size[axis] : least ? child.Rect!.Least[axis] : child.Rect!.Wanted[axis];
            sum = axis == Main ? sum + length : MathF.Max(sum, length);
        }
        if (axis == Main && count > 1) sum += spacing * (count - 1);
        return sum + Padding.Along(axis);
    }

    internal override void Arrange(int axis)
    {
        var room = Rect.Size[axis] - Padding.Along(axis);
        if (axis == Main) ArrangeLine(axis, room);
        else
        {
            foreach (var child in Object.ChildList)
            {
                if (!TakesPlace(child)) continue;
                var length = Fits(axis) ? room : child.Rect!.Size[axis];
                child.Rect!.PlaceAlong(axis, Padding.Before(axis) + (room - length) * Align.Share(axis), length);
            }
        }
    }

    void ArrangeLine(int axis, float room)
    {
        var count = Count;
        if (count == 0) return;
        var spare = room + Padding.Along(axis) - Sum(axis, least: false);
        // When the room is short, everybody gives up the same share of what they do not need.
        var shortage = 0f;
        if (spare < 0 && Fits(axis))
        {
            var slack = Sum(axis, least: false) - Sum(axis, least: true);
            shortage = slack > 0 ? MathF.Min(1, -spare / slack) : 0;
        }
        var extra = fill && spare > 0 ? spare / count : 0;
        var at = Padding.Before(axis) + (fill || spare < 0 ? 0 : spare * Align.Share(axis));
        foreach (var child in Object.ChildList)
        {
            if (!TakesPlace(child)) continue;
            var rect = child.Rect!;
            var length = Fits(axis) ? Maths.Lerp(rect.Wanted[axis], rect.Least[axis], shortage) + extra : rect.Size[axis];
            rect.PlaceAlong(axis, at, length);
            at += length + spacing + (Fits(axis) ? 0 : extra);
        }
    }
}

/// <summary>Cells of one size, row by row.</summary>
public sealed class GridGroup : LayoutGroup
{
    Vector2 cellSize = new(100), spacing;
    int columns;

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }
    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>0: as many as the width holds.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    public override float LeastAlong(int axis) => axis == 0 ? Extent(0, Math.Max(1, columns)) : WantedAlong(1);

    // Heights come second, when the width is settled and with it the number of columns.
    public override float WantedAlong(int axis) => axis == 0 ? Extent(0, columns > 0 ? columns : Count) : Extent(1, Rows(Count));

    float Extent(int axis, int cells) => Padding.Along(axis) + MathF.Max(0, (cellSize[axis] + spacing[axis]) * cells - spacing[axis]);

    int Rows(int count) => (count + ColumnsNow - 1) / ColumnsNow;
    int ColumnsNow => columns > 0 ? columns
        : Math.Max(1, (int)((Rect.Width - Padding.Along(0) + spacing.X + 0.01f) / MathF.Max(cellSize.X + spacing.X, 1)));

    internal override void Arrange(int axis)
    {
        var perRow = ColumnsNow;
        var count = Count;
        var used = Extent(axis, axis == 0 ? Math.Min(perRow, count) : Rows(count));
        var start = Padding.Before(axis) + MathF.Max(0, Rect.Size[axis] - used) * Align.Share(axis);
        var index = 0;
        foreach (var child in Object.ChildList)
        {
            if (!TakesPlace(child)) continue;
            var cell = axis == 0 ? index % perRow : index / perRow;
            child.Rect!.PlaceAlong(axis, start + cell * (cellSize[axis] + spacing[axis]), cellSize[axis]);
            index++;
        }
    }
}

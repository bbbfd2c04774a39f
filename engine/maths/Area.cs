using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A rectangle along the axes, y up: a picture's place, a clip, the bounds of a tree.</summary>
public readonly record struct Area(Vector2 Min, Vector2 Max)
{
    public Area(float x, float y, float width, float height) : this(new Vector2(x, y), new Vector2(x + width, y + height)) { }

    /// <summary>The smallest area that holds all the points; the origin when there are none.</summary>
    public static Area Around(ReadOnlySpan<Vector2> points)
    {
        if (points.IsEmpty) return default;
        var (min, max) = (points[0], points[0]);
        foreach (var point in points[1..]) (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return new Area(min, max);
    }

    public Vector2 Size => Max - Min;
    public Vector2 Center => (Min + Max) / 2;
    public bool IsEmpty => Max.X <= Min.X || Max.Y <= Min.Y;

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;
    public bool Overlaps(in Area other) => Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    /// <summary>What both cover; empty when they are apart.</summary>
    public Area Cut(in Area other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    /// <summary>The smallest area that holds both.</summary>
    public Area With(in Area other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));
    public Area Grown(float margin) => new(Min - new Vector2(margin), Max + new Vector2(margin));

    /// <summary>The point at a share of the width and height.</summary>
    public Vector2 At(Vector2 share) => Min + Size * share;

    /// <summary>The bounds of this area after it was moved, turned and scaled.</summary>
    public Area Placed(in Matrix3x2 place)
    {
        Vector2 a = Vector2.Transform(Min, place), b = Vector2.Transform(Max, place);
        Vector2 c = Vector2.Transform(new Vector2(Min.X, Max.Y), place), d = Vector2.Transform(new Vector2(Max.X, Min.Y), place);
        return new(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    /// <summary>Reads "x y width height".</summary>
    public static bool TryParse(string text, out Area area)
    {
        var numbers = TextValue.Numbers(text);
        area = numbers is [var x, var y, var width, var height] ? new Area(x, y, width, height) : default;
        return numbers is { Length: 4 };
    }
}

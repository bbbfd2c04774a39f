using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Where an object can be touched. Moving, turning, switching shows at once to everybody who asks.
/// Which layers touch each other is in <see cref="Collisions"/>.
/// </summary>
public abstract class Collider : Component
{
    public Vector2 offset;

    // In the world: a core of corners, counter-clockwise, and a radius about it.
    Vector2[] corners = [];
    int cornerCount;
    float rounding;
    Area bounds;

    // What the grid keeps about this collider.
    internal CollisionGrid? Grid;
    internal bool IsInGrid, HasMoved;
    internal (int Left, int Bottom, int Right, int Top) Cells;
    internal int SeenBy;

    // For strikers: where it stood in the last step, and whom it touches. A pair ends when either is
    // switched off; Life counts how often it was switched on.
    internal bool HasLast;
    internal Vector2 Last;
    internal List<(Collider Other, int Life)>? Touching;
    internal int Life;

    /// <summary>What it covers in the world.</summary>
    public Area Bounds
    {
        get
        {
            Update();
            return bounds;
        }
    }

    public Vector2 Center => Vector2.Transform(offset, Object.World);

    public bool Contains(Vector2 point)
    {
        Convex.Nearest(Core, point, out var distance);
        return distance <= Rounding;
    }

    /// <summary>Its point nearest to the given one; the given one itself when that lies within.</summary>
    public Vector2 Nearest(Vector2 point)
    {
        var near = Convex.Nearest(Core, point, out var distance);
        return distance <= Rounding ? point : near + (point - near) * (Rounding / distance);
    }

    internal ReadOnlySpan<Vector2> Core
    {
        get
        {
            Update();
            return corners.AsSpan(0, cornerCount);
        }
    }

    internal float Rounding
    {
        get
        {
            Update();
            return rounding;
        }
    }

    /// <summary>After a jump: the next step does not look at what lay between.</summary>
    public void ForgetWay() => Collisions.ForgetWay(this);

    /// <summary>Call after changing a size or the offset in the running game.</summary>
    public void Reshape()
    {
        placeVersion = -1;
        Collisions.Moved(this);
    }

    // ---- shape ----

    private protected abstract int CornerCount { get; }
    private protected abstract float LocalRounding { get; }
    private protected abstract Vector2 LocalCorner(int index);

    int placeVersion = -1;

    void Update()
    {
        var place = Object.World;
        if (placeVersion == Object.PlaceVersion) return;
        placeVersion = Object.PlaceVersion;
        cornerCount = CornerCount;
        if (corners.Length < cornerCount) corners = new Vector2[cornerCount];
        for (var i = 0; i < cornerCount; i++) corners[i] = Vector2.Transform(LocalCorner(i) + offset, place);
        if (place.GetDeterminant() < 0) Array.Reverse(corners, 0, cornerCount);    // mirrored
        rounding = LocalRounding == 0 ? 0 : LocalRounding * MathF.Sqrt(MathF.Max(
            place.M11 * place.M11 + place.M12 * place.M12, place.M21 * place.M21 + place.M22 * place.M22));
        // Written out here: a call would cost every ship and shot a few per cent in every frame.
        var (min, max) = (corners[0], corners[0]);
        for (var i = 1; i < cornerCount; i++) (min, max) = (Vector2.Min(min, corners[i]), Vector2.Max(max, corners[i]));
        bounds = new Area(min, max).Grown(rounding);
    }

    protected override void Enabled()
    {
        HasLast = false;
        Life++;
        (Object.Colliders ??= []).Add(this);
        Collisions.Add(this);
    }

    protected override void Disabled()
    {
        Touching?.Clear();
        Object.Colliders?.Remove(this);
        Collisions.Remove(this);
    }
}

public sealed class CircleCollider : Collider
{
    public float radius = 50;

    private protected override int CornerCount => 1;
    private protected override float LocalRounding => radius;
    private protected override Vector2 LocalCorner(int index) => default;
}

public sealed class BoxCollider : Collider
{
    public Vector2 size = new(100);

    private protected override int CornerCount => 4;
    private protected override float LocalRounding => 0;
    private protected override Vector2 LocalCorner(int index) => size / 2 * index switch
    {
        0 => new Vector2(-1, -1),
        1 => new Vector2(1, -1),
        2 => new Vector2(1, 1),
        _ => new Vector2(-1, 1),
    };
}

/// <summary>A convex outline of at most 16 corners, counter-clockwise.</summary>
public sealed class PolygonCollider : Collider
{
    public Vector2[] points = [new(-50, -50), new(50, -50), new(0, 50)];

    private protected override int CornerCount => points.Length;
    private protected override float LocalRounding => 0;
    private protected override Vector2 LocalCorner(int index) => points[index];
}

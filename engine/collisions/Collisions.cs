using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A collider that was met, where, and which way its surface looks there.</summary>
public readonly record struct Hit(Collider Collider, Vector2 Point, Vector2 Normal, float Distance);

/// <summary>Hears when one of the object's colliders touches another, on either side.</summary>
public interface ITouching
{
    /// <summary>Once for each pair until they part, even when they begin within each other.</summary>
    void Touched(Hit hit);

    /// <summary>In each later step that still finds them together.</summary>
    void StillTouching(Collider other) { }
    void Parted(Collider other) { }
}

/// <summary>
/// Who is where, and who touches whom. There are no forces: everything is moved by its own code, and questions are
/// answered for the present places and switches.
/// </summary>
public static partial class Collisions
{
    // Projectiles have a grid of their own: there are many, they move all the time, and hardly anybody looks for them.
    static readonly CollisionGrid grid = new(), projectileGrid = new();
    static readonly List<Collider> found = [];
    static readonly List<Hit> hits = [];
    static readonly Comparison<Hit> nearestFirst = static (a, b) => a.Distance.CompareTo(b.Distance);

    internal static List<Collider> All => all;
    internal static void Moved(Collider collider) => collider.Grid?.Moved(collider);

    internal static void Add(Collider collider)
    {
        all.Add(collider);
        newcomers.Add(collider);
        ChooseGrid(collider);
    }

    /// <summary>Moves the collider to the grid of its object's layer, which may have changed.</summary>
    internal static void ChooseGrid(Collider collider)
    {
        var right = IsProjectile(collider.Object.Layer) ? projectileGrid : grid;
        if (collider.Grid != right)
        {
            collider.Grid?.Forget(collider);
            collider.Grid = right;
        }
        right.Moved(collider);
    }

    static void Gather(Vector2 from, Vector2 to, float distance, int layers)
    {
        found.Clear();
        if ((layers & ~Layers.AllProjectiles) != 0) grid.Gather(from, to, distance, layers, found);
        if ((layers & Layers.AllProjectiles) != 0) projectileGrid.Gather(from, to, distance, layers, found);
    }

    static void GatherOnly(SceneObject target, int layers)
    {
        found.Clear();
        GatherBelow(target, layers);
    }

    static void GatherBelow(SceneObject thing, int layers)
    {
        if (thing.Colliders is not null && (layers & 1 << thing.Layer) != 0) found.AddRange(thing.Colliders);
        foreach (var child in thing.ChildList) GatherBelow(child, layers);
    }

    /// <summary>Whatever may lie at a point; the list is good until the next question.</summary>
    internal static List<Collider> Around(Vector2 point, int layers)
    {
        Gather(point, point, 0, layers);
        return found;
    }

    internal static void ForgetWay(Collider collider)
    {
        collider.HasLast = false;
        newcomers.Add(collider);
    }

    internal static void Remove(Collider collider)
    {
        all.Remove(collider);
        collider.Grid!.Remove(collider);
    }

    /// <summary>
    /// What a ray meets, nearest first, as far as the caller's array reaches. A ray without direction finds all that
    /// contains its start.
    /// </summary>
    /// <param name="layers">One bit for each layer that counts.</param>
    /// <returns>How many were found.</returns>
    public static int Ray(Vector2 start, Vector2 direction, float length, int layers, Hit[] result) =>
        Give(CastRay(start, direction, length, layers), result);
    public static Hit[] Ray(Vector2 start, Vector2 direction, float length, int layers) => [.. CastRay(start, direction, length, layers)];

    /// <summary>The same for one object and all below it. However many others there are, they cost nothing.</summary>
    public static int Ray(SceneObject target, Vector2 start, Vector2 direction, float length, int layers, Hit[] result) =>
        Give(CastRay(start, direction, length, layers, target), result);

    static List<Hit> CastRay(Vector2 start, Vector2 direction, float length, int layers, SceneObject? target = null)
    {
        hits.Clear();
        var unit = direction == default ? default : Vector2.Normalize(direction);
        var way = direction == default ? default : unit * MathF.Min(length, 1e5f);
        if (target is null) Gather(start, start + way, 0, layers);
        else GatherOnly(target, layers);
        foreach (var collider in found)
        {
            if (way == default)
            {
                if (collider.Contains(start)) hits.Add(new Hit(collider, start, default, 0));
            }
            else if (Convex.Meets(collider.Core, collider.Rounding, start, way, out var when, out var normal))
                hits.Add(when <= 0 ? new Hit(collider, start, -unit, 0) : new Hit(collider, start + way * when, normal, when * way.Length()));
        }
        hits.Sort(nearestFirst);
        return hits;
    }

    /// <summary>Every collider that a circle overlaps, nearest first; the hit point is the collider's nearest to the centre.</summary>
    public static int Circle(Vector2 center, float radius, int layers, Hit[] result) => Give(FindInCircle(center, radius, layers), result);
    public static Hit[] Circle(Vector2 center, float radius, int layers) => [.. FindInCircle(center, radius, layers)];

    static List<Hit> FindInCircle(Vector2 center, float radius, int layers)
    {
        hits.Clear();
        Gather(center, center, radius, layers);
        foreach (var collider in found)
        {
            var point = collider.Nearest(center);
            var distance = Vector2.Distance(point, center);
            if (distance <= radius) hits.Add(new Hit(collider, point, distance > 0 ? (center - point) / distance : default, distance));
        }
        hits.Sort(nearestFirst);
        return hits;
    }

    /// <summary>Every collider that a turned box overlaps.</summary>
    public static int Box(Vector2 center, Vector2 size, float angle, int layers, Collider[] result)
    {
        FindInBox(center, size, angle, layers);
        var count = Math.Min(found.Count, result.Length);
        found.CopyTo(0, result, 0, count);
        return count;
    }

    public static Collider[] Box(Vector2 center, Vector2 size, float angle, int layers)
    {
        FindInBox(center, size, angle, layers);
        return [.. found];
    }

    static void FindInBox(Vector2 center, Vector2 size, float angle, int layers)
    {
        Vector2 x = Maths.Rotate(new Vector2(size.X / 2, 0), angle), y = Maths.Rotate(new Vector2(0, size.Y / 2), angle);
        Gather(center, center, MathF.Max((x + y).Length(), (x - y).Length()), layers);
        // A box looks the same after half a turn, so its corners need not be turned round for the sum.
        Span<Vector2> box = [-x - y, x - y, x + y, y - x], sum = stackalloc Vector2[MostCorners];
        for (var i = found.Count - 1; i >= 0; i--)
        {
            var count = Convex.Sum(found[i].Core, box, sum);
            Convex.Nearest(sum[..count], center, out var distance);
            if (distance > found[i].Rounding) found.RemoveAt(i);
        }
    }

    /// <summary>The first collider at a point, or null.</summary>
    public static Collider? At(Vector2 point, int layers)
    {
        Gather(point, point, 0, layers);
        foreach (var collider in found)
            if (collider.Contains(point)) return collider;
        return null;
    }

    static int Give(List<Hit> all, Hit[] result)
    {
        var count = Math.Min(all.Count, result.Length);
        all.CopyTo(0, result, 0, count);
        return count;
    }
}

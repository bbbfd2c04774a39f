using System.Numerics;

namespace Lampwarden.Engine;

// Contacts: once a frame every projectile looks along the way from its last place to the present one.
public static partial class Collisions
{
    const int MostCorners = 32;

    static readonly List<Collider> all = [], stepping = [], newcomers = [];
    static readonly List<(Hit Hit, int Life)> met = [];
    static readonly Comparison<(Hit Hit, int Life)> firstMetFirst = static (a, b) => a.Hit.Distance.CompareTo(b.Hit.Distance);

    // The projectiles of each side touch the units of all others; nobody else begins a contact.
    static int TargetsOf(int layer) => IsProjectile(layer) ? Layers.AllUnits & ~(1 << layer - Layers.FirstProjectiles + Layers.FirstUnits) : 0;
    static bool IsProjectile(int layer) => (Layers.AllProjectiles & 1 << layer) != 0;

    /// <summary>Before anybody moves: the way of a new projectile begins where it was put.</summary>
    internal static void NoteStarts()
    {
        foreach (var collider in newcomers)
            if (!collider.HasLast && collider.IsRunning)
            {
                collider.Last = collider.Center;
                collider.HasLast = true;
            }
        newcomers.Clear();
    }

    internal static void Step()
    {
        stepping.AddRange(all);    // handlers switch colliders on and off
        foreach (var striker in stepping)
            if (striker.IsRunning && TargetsOf(striker.Object.Layer) is var layers and not 0) Strike(striker, layers);
        stepping.Clear();
    }

    static void Strike(Collider striker, int layers)
    {
        var center = striker.Center;
        var start = striker.HasLast ? striker.Last : center;
        striker.Last = center;
        striker.HasLast = true;

        met.Clear();
        var touching = striker.Touching ??= new(8);
        var size = striker.Bounds.Size;
        Gather(start, center, MathF.Max(size.X, size.Y) / 2, layers);
        foreach (var target in found)
            if (!IsTouching(touching, target) && Meet(striker, target, start, center - start, out var hit)) met.Add((hit, target.Life));
        if (met.Count > 1) met.Sort(firstMetFirst);

        var strikerLife = striker.Life;
        if (touching.Count > 0) LookAfter(striker, touching);
        foreach (var (hit, targetLife) in met)
        {
            // A handler may have switched off either of them, launched it anew from its pool, or made the striker jump.
            if (!IsStillIn(striker, strikerLife) || !striker.HasLast) break;
            if (!IsStillIn(hit.Collider, targetLife)) continue;
            touching.Add((hit.Collider, hit.Collider.Life));
            Tell(striker, hit, static (hearer, hit) => hearer.Touched(hit));
            Tell(hit.Collider, hit with { Collider = striker, Normal = -hit.Normal }, static (hearer, hit) => hearer.Touched(hit));
        }
    }

    static bool IsStillIn(Collider collider, int life) => collider.IsRunning && collider.Life == life;

    static bool IsTouching(List<(Collider Other, int Life)> touching, Collider target)
    {
        foreach (var (other, life) in touching)
            if (ReferenceEquals(other, target) && life == target.Life) return true;
        return false;
    }

    // Tells a striker's pairs that they still touch, or that they have parted; then they can touch again.
    static void LookAfter(Collider striker, List<(Collider Other, int Life)> touching)
    {
        for (var i = touching.Count - 1; i >= 0 && i < touching.Count; i--)
        {
            var (other, life) = touching[i];
            if (IsStillIn(other, life) && Meet(striker, other, striker.Center, default, out _))
            {
                Tell(striker, other, static (hearer, other) => hearer.StillTouching(other));
                Tell(other, striker, static (hearer, other) => hearer.StillTouching(other));
                continue;
            }
            touching.RemoveAt(i);
            Tell(striker, other, static (hearer, other) => hearer.Parted(other));
            Tell(other, striker, static (hearer, other) => hearer.Parted(other));
        }
    }

    static void Tell<T>(Collider collider, T news, Action<ITouching, T> tell)
    {
        if (!collider.IsRunning || collider.Object.GetAbove<ITouching>() is not { } hearer) return;
        try { tell(hearer, news); }
        catch (Exception error) { Log.Exception(error, collider.ToString()); }
    }

    // Whether the target lies on the striker's way, and where. The distance says how far along; for a target that it had entered
    // before this step it is negative, the larger the longer ago.
    static bool Meet(Collider striker, Collider target, Vector2 start, Vector2 way, out Hit hit)
    {
        Span<Vector2> sum = stackalloc Vector2[MostCorners], turned = stackalloc Vector2[MostCorners / 2];
        scoped var shape = target.Core;
        var own = striker.Core;
        if (own.Length > 1)
        {
            // A shape on its way meets another where its centre meets the sum of both.
            for (var i = 0; i < own.Length; i++) turned[i] = striker.Center - own[i];
            shape = sum[..Convex.Sum(shape, turned[..own.Length], sum)];
        }
        var rounding = striker.Rounding + target.Rounding;
        hit = default;
        if (way == default)
        {
            Convex.Nearest(shape, start, out var distance);
            if (distance > rounding) return false;
            // Nobody knows which way it came; the larger shape was entered first.
            hit = new Hit(target, start, default, -target.Bounds.Size.Length());
            return true;
        }
        if (!Convex.Meets(shape, rounding, start, way, out var when, out var normal)) return false;
        var length = way.Length();
        hit = when <= 0
            ? new Hit(target, start, -way / length, when * length)
            : new Hit(target, start + way * when - normal * striker.Rounding, normal, when * length);
        return true;
    }
}

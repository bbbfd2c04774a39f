using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Goes through the enemies in a circle or a cone, each once: first all working shields, then the hulls that no shield
/// covers. All sweeps share what they have found, so one must be through before the next begins.
/// </summary>
public class AreaSweep
{
    static Hit[] hits = new Hit[256];

    /// <summary>The target whose turn it is.</summary>
    public readonly TargetPick pick = new();

    /// <summary>Hit points lie anywhere on their targets, not on the side that faces the centre: for areas that strike again and again.</summary>
    public bool scatters;

    readonly AttackUtils.AttackRangeFilter filter = new();
    Vector2 center;
    int count, nextShield, nextHull;

    public bool isEmpty => count == 0;

    public void Circle(Vector2 center, float radius, FactionLayer attacker)
    {
        this.center = center;
        while ((count = Collisions.Circle(center, radius, attacker.oppUnitMask, hits)) == hits.Length) hits = new Hit[2 * count];
        nextShield = nextHull = 0;
        filter.Clear();
    }

    /// <param name="arc">The whole opening, around the object's up.</param>
    public void Cone(SceneObject tip, float radius, float arc, FactionLayer attacker)
    {
        Circle(tip.Position2, radius, attacker);
        var inCircle = count;
        count = 0;
        for (var i = 0; i < inCircle; i++)
            if (Maths.AngleBetween(tip.Up, hits[i].Point - center) < arc / 2) hits[count++] = hits[i];
    }

    public bool Next() => NextShield() || NextHull();

    public bool NextShield()
    {
        while (nextShield < count)
            if (Pick(nextShield++) && IsShielded() && filter.Test(pick)) return true;
        return false;
    }

    public bool NextHull()
    {
        while (nextHull < count)
        {
            if (!Pick(nextHull++) || pick.shield != null || IsShielded()) continue;
            if (filter.Test(pick) && !pick.ownUnit.IsProjectByOtherShield()) return true;
        }
        return false;
    }

    /// <summary>Goes on to the next unit, shielded or not. It takes the place of the two passes for what no shield keeps off.</summary>
    public bool NextUnit()
    {
        while (nextHull < count)
            if (Pick(nextHull++) && filter.Test(pick)) return true;
        return false;
    }

    bool IsShielded() => pick.ToShield() || pick.isOnWorkingShield;

    bool Pick(int index)
    {
        var hit = hits[index];
        if (hit.Collider == null) return false;
        return scatters ? pick.From(hit.Collider, center, randomPoint: true) : pick.From(hit);
    }
}

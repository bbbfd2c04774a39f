using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What a shot has met, and where: a shield, a one-piece unit or a part of a ship. Its owner fills it anew for every hit,
/// so whoever wants it later takes a copy.
/// </summary>
public class TargetPick
{
    static readonly Hit[] rayHits = new Hit[256];

    public Vector2 point, normal;

    // What was met: at most one of the three.
    public Shield shield;
    public Unit unit;
    public Part part;

    /// <summary>The unit that the shield or part belongs to.</summary>
    public Unit ownUnit;

    /// <summary>A unit that was met but is dead.</summary>
    public Unit invalidUnit;

    public bool pickedButInvalid => invalidUnit != null;
    public bool pickedAnValid => ownUnit != null;
    public bool picked => pickedAnValid || pickedButInvalid;
    public bool isAlive => ownUnit != null && ownUnit.isAlive;
    public bool isNone => !isAlive;
    public bool isOnWorkingShield => shield != null && shield.IsWork();

    public static implicit operator bool(TargetPick pick) => pick != null && pick.isAlive;

    public void Clear()
    {
        shield = null;
        unit = null;
        part = null;
        ownUnit = null;
        invalidUnit = null;
    }

    public void CopyFrom(TargetPick other)
    {
        point = other.point;
        normal = other.normal;
        shield = other.shield;
        unit = other.unit;
        part = other.part;
        ownUnit = other.ownUnit;
        invalidUnit = other.invalidUnit;
    }

    /// <summary>False, and the record emptied, when its unit is dead or gone.</summary>
    public bool Check()
    {
        if (isAlive) return true;
        var dead = ownUnit;
        Clear();
        invalidUnit = dead;
        return false;
    }

    // ---- from a contact or a cast ----

    public bool From(Hit hit) => Name(hit.Collider) && Place(hit);

    /// <summary>Only the target counts: its shield, its hull or a part of it.</summary>
    public bool IsTarget(Unit target, Hit hit) => Name(hit.Collider) && Keep(ownUnit == target) && Place(hit);

    /// <summary>Like <see cref="IsTarget"/>, but looking through the target's shield.</summary>
    public bool IsTarget_OnlyMain(Unit target, Hit hit) => Name(hit.Collider) && Keep(ownUnit == target && shield == null) && Place(hit);

    bool Name(Collider collider)
    {
        Clear();
        switch (collider.Object.Tag)
        {
            case "Shield":
                shield = collider.Get<Shield>();
                ownUnit = shield.unit;
                return true;
            case "Unit":
                ownUnit = unit = collider.Get<Unit>();
                return true;
            case "Part":
                part = collider.Get<Part>();
                ownUnit = part.unit;
                return true;
            default:
                return false;
        }
    }

    bool Keep(bool isWanted)
    {
        if (!isWanted) Clear();
        return isWanted;
    }

    bool Place(Hit hit)
    {
        point = hit.Point;
        normal = hit.Normal;
        return Check();
    }

    // ---- without a contact: the point is made up ----

    /// <param name="randomPoint">Anywhere on it, instead of on the side that faces the attacker.</param>
    public bool From(Collider collider, Vector2 attackFromPos, bool randomPoint = false, float pointDisFactor = -1)
    {
        if (!Name(collider) || !Check()) return false;
        MakeUpPoint(attackFromPos, randomPoint, 0.9f);
        return true;
    }

    /// <param name="pointDisFactor">How far out on a shield, as a share of its radius; less than 0 for somewhere near the rim.</param>
    public bool From(Unit target, Vector2 attackFromPos, bool randomPoint = false, float pointDisFactor = -1)
    {
        if (target == null) return false;
        Clear();
        if (pointDisFactor < 0 && !randomPoint) pointDisFactor = TavoRandom.Range(0.7f, 1.2f);

        if (target.shield != null && target.shield.IsWork()) shield = target.shield;
        else if (target.unitClass == UnitClass.Simple) unit = target;
        else if (target is AssembleUnit ship && ship.rootPart != null) part = ship.rootPart;
        else return false;

        ownUnit = target;
        MakeUpPoint(attackFromPos, randomPoint, shield != null ? pointDisFactor : 0.9f);
        return Check();
    }

    void MakeUpPoint(Vector2 attackFromPos, bool anywhere, float share)
    {
        var radius = shield != null ? Math.Min(shield.shieldRadiusX, shield.shieldRadiusY) : ownUnit.boundRadius;
        normal = AttackUtils.Towards(ownUnit.position, attackFromPos);
        point = ownUnit.position + (anywhere ? TavoRandom.InsideCircle() : normal * share) * radius;
    }

    // ---- along a ray ----

    /// <summary>Looks for the target along a ray; its shield takes the hit while it works.</summary>
    public bool PickAppointed(Unit target, Vector2 fromPos, Vector2 dir, float length)
    {
        foreach (var hit in Cast(target, fromPos, dir, length))
        {
            if (!IsTarget(target, hit)) continue;
            if (shield != null && !shield.IsWork()) return false;
            ToShield();
            return true;
        }
        return false;
    }

    /// <summary>Looks only for the target's body, which lies at and below its object. Medics ask for that in every frame.</summary>
    public bool PickAppointed_IgnoreShield(Unit target, Vector2 fromPos, Vector2 dir, float length)
    {
        Clear();
        var count = Collisions.Ray(target.Object, fromPos, dir, length, LayerManager.GetLayer(target).unitMask, rayHits);
        foreach (var hit in rayHits.AsSpan(0, count))
            if (IsTarget_OnlyMain(target, hit)) return true;
        return false;
    }

    /// <summary>Looks for the target along a ray that any working shield of its side stops.</summary>
    public bool PickAppointed_BehindShields(Unit target, Vector2 fromPos, Vector2 dir, float length)
    {
        foreach (var hit in Cast(target, fromPos, dir, length))
        {
            if (!From(hit) || !isOnWorkingShield && ownUnit != target) continue;
            ToShield();
            return true;
        }
        Clear();
        return false;
    }

    ReadOnlySpan<Hit> Cast(Unit target, Vector2 fromPos, Vector2 dir, float length)
    {
        Clear();
        return rayHits.AsSpan(0, Collisions.Ray(fromPos, dir, length, LayerManager.GetLayer(target).unitMask, rayHits));
    }

    // ---- between the layers ----

    /// <summary>Moves a hit on the body to the shield, if that works.</summary>
    public bool ToShield()
    {
        if (unit == null && part == null || ownUnit == null) return false;
        if (ownUnit.shield == null || !ownUnit.shield.IsWork()) return false;
        shield = ownUnit.shield;
        unit = null;
        part = null;
        return true;
    }

    public void ToUnit()
    {
        if (!isAlive) return;
        shield = null;
        if (ownUnit is AssembleUnit ship) part = ship.rootPart;
        else unit = ownUnit;
    }
}

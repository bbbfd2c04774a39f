using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public class TargetPick
{
    public Vector2 point, normal;
    public Shield shield;
    public Unit unit;
    public Part part;
    public Unit ownUnit, invalidUnit;
    public bool pickedButInvalid => invalidUnit != null;
    public bool pickedAnValid => ownUnit != null;
    public bool picked => pickedAnValid || pickedButInvalid;
    public bool isNone => !isAlive;
    public bool isAlive => ownUnit != null;
    public static implicit operator bool(TargetPick pick) => pick != null && pick.isAlive;
    public bool From(Hit hit) => false;
    public bool From(Collider collider, Vector2 attackFromPos, bool randomPoint = false, float pointDisFactor = -1) => false;
    public bool From(Unit target, Vector2 attackFromPos, bool randomPoint = false, float pointDisFactor = -1) => false;
    public bool IsTarget(Unit target, Hit hit) => false;
    public bool IsTarget_OnlyMain(Unit target, Hit hit) => false;
    public bool PickAppointed(Unit target, Vector2 fromPos, Vector2 dir, float length) => false;
    public bool PickAppointed_IgnoreShield(Unit target, Vector2 fromPos, Vector2 dir, float length) => false;
    public bool ToShield() => false;
    public void ToUnit() { }
    public bool Check() => false;
    public void Clear() { }

    /// <summary>For a hit that lands later, when this record has long been used again.</summary>
    public void CopyFrom(TargetPick other) =>
        (point, normal, shield, unit, part, ownUnit) = (other.point, other.normal, other.shield, other.unit, other.part, other.ownUnit);
}

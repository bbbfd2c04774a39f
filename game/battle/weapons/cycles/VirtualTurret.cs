using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A turret that the picture of a one-piece unit does not have: only a heading, which takes its time to turn.</summary>
class VirtualTurret
{
    public float heading;
    float turnRate = 15;

    /// <summary>Whether turning takes time. Otherwise the turret is on any target within the weapon's arc at once.</summary>
    bool turns = true;

    public void Read(XmlNode definition)
    {
        turnRate = TavoXmlUtils.ReadAttrFloat(definition, "virtualRotateSpeed", turnRate);
        turns = TavoXmlUtils.ReadAttrBool(definition, "virtualRotate", turns);
    }

    /// <summary>With nothing to fire at, it swings back to the nose.</summary>
    public void RestUnlessNeeded(Unit unit, FireControl order)
    {
        var isNeeded = order != FireControl.Release && unit.mainFrame.unitTargetFinder.curTarget != null;
        if (turns && !isNeeded) TavoDir2D.RotateToDir(unit.up, ref heading, turnRate);
    }

    /// <returns>Whether it is on the target.</returns>
    public bool Follow(Weapon weapon, TargetFinder finder)
    {
        if (weapon.AngleOff(finder.curTarget, weapon.Object) > weapon.weaponSlotRotateRange / 2) return false;
        return !turns || AttackUtils.RotateToTarget(finder.curTarget.position, finder.targetRadius, finder.targetAngleDiff, turnRate,
            weapon.Object.Position2, ref heading);
    }
}

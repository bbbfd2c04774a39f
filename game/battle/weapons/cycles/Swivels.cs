using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The fire points of a one-piece unit, each of which turns to the target by itself.</summary>
class Swivels(List<SceneObject> points)
{
    readonly float[] headings = new float[points.Count];
    float turnRate = 15;

    /// <summary>Whether turning takes time. Otherwise the fire points are on any target within the weapon's arc at once.</summary>
    bool takeTime = true;

    public void Read(XmlNode definition)
    {
        turnRate = TavoXmlUtils.ReadAttrFloat(definition, "firePointRotateSpeed", turnRate);
        takeTime = TavoXmlUtils.ReadAttrBool(definition, "firePointRotateSim", takeTime);
    }

    public void Reset(float heading) => Array.Fill(headings, heading);

    /// <returns>Whether any of them is on the target.</returns>
    public bool Follow(Weapon weapon, TargetFinder finder)
    {
        var isAnyOn = false;
        for (var i = 0; i < points.Count; i++)
        {
            var isInArc = weapon.AngleOff(finder.curTarget, points[i]) < weapon.weaponSlotRotateRange / 2;
            if (!isInArc || !Turn(i, weapon, finder)) continue;
            points[i].Angle = headings[i];
            isAnyOn = true;
        }
        return isAnyOn;
    }

    bool Turn(int point, Weapon weapon, TargetFinder finder)
    {
        var target = finder.curTarget.position;
        if (takeTime)
            return AttackUtils.RotateToTarget(target, finder.targetRadius, finder.targetAngleDiff, turnRate, weapon.Object.Position2,
                ref headings[point]);
        headings[point] = TavoDir2D.DirToAngle(target - points[point].Position2);
        return true;
    }
}

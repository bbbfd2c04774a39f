using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Directions in the plane of the battle: 0 degrees is up, positive turns are counter-clockwise.</summary>
public static class TavoDir2D
{
    public static Vector2 AngleToDir(float angel) => Maths.Direction(angel);

    /// <summary>The angle of a direction, from -180 to 180, both included.</summary>
    public static float DirToAngle(Vector2 dir) => MathF.Atan2(dir.X, dir.Y) * -Maths.ToDegrees;

    public static bool IsSameDir(Vector2 dir1, Vector2 dir2) => CalAngle(dir1, dir2) < TavoMath.angleDiffThresHold;
    public static bool IsAlmostSameDir(Vector2 dir1, Vector2 dir2) => CalAngle(dir1, dir2) < 5;

    /// <summary>Whether a direction has this very angle. None has the angle 360: they reach from -180 to 180.</summary>
    public static bool IsSameDir(Vector2 dir, float a) => Math.Abs(a - DirToAngle(dir)) < TavoMath.angleDiffThresHold;

    /// <summary>The angle between a direction and another angle, from 0 to 180.</summary>
    public static float CalAngle(Vector2 dir, float a) => Math.Abs(Maths.AngleBetween(DirToAngle(dir), a));
    public static float Angle(Vector2 dir, float a) => CalAngle(dir, a);
    public static float CalAngle(Vector2 dir1, Vector2 dir2) => Maths.AngleBetween(dir1, dir2);
    public static float CalAngle2(Vector2 dir1, Vector2 dir2) => Maths.AngleBetween(dir1, dir2);

    /// <summary>The turn from the first to the second, positive counter-clockwise.</summary>
    public static float Angle(Vector2 dir1, Vector2 dir2) => Maths.AngleBetween(Maths.AngleOf(dir1), Maths.AngleOf(dir2));

    /// <summary>True when the second lies to the right of the first.</summary>
    public static bool AtLeftOrRight(Vector2 dir1, Vector2 dir2) => Angle(dir1, dir2) < 0;

    public static Vector2 Rotate(Vector2 v, float d) => Maths.Rotate(v, d);

    /// <summary>A quarter turn: counter-clockwise for a dir above 0, else clockwise.</summary>
    public static Vector2 Rotate90(Vector2 v, int dir) => dir > 0 ? new Vector2(-v.Y, v.X) : new Vector2(v.Y, -v.X);

    public static Vector3 DirToEulerAnglesVector(Vector2 dstDir) => new(0, 0, DirToAngle(dstDir));

    public static float DistanceSqr(Vector2 p1, Vector2 p2) => Vector2.DistanceSquared(p1, p2);
    public static bool DistanceLessThan(Vector2 p1, Vector2 p2, float v) => Vector2.DistanceSquared(p1, p2) < v * v;

    /// <summary>Turns an angle by a frame's step. True only when it was there already, so arrival is reported one call later.</summary>
    public static bool RotateToDir(Vector2 dstDir, ref float angle, float rotateSpeed)
    {
        var target = DirToAngle(dstDir);
        if (IsNear(angle, target)) return true;
        angle = Maths.TurnTowards(angle, target, rotateSpeed * Clock.Delta);
        return false;
    }

    /// <summary>Turns an object by a frame's step; true when it then looks that way.</summary>
    public static bool RotateToDir(Vector2 dstDir, SceneObject t, float rotateSpeed)
    {
        var target = DirToAngle(dstDir);
        t.Angle = Maths.TurnTowards(t.Angle, target, rotateSpeed * Clock.Delta);
        return IsNear(t.Angle, target);
    }

    public static bool RotateToDir(float dstAngle, SceneObject t, float rotateSpeed)
    {
        var angle = Maths.TurnTowards(t.Angle, dstAngle, rotateSpeed * Clock.Delta);
        t.Angle = angle;
        return Math.Abs(Maths.AngleBetween(angle, dstAngle)) < TavoMath.floatDiffThresHold;
    }

    /// <param name="leftOrRight">True when the turn goes counter-clockwise.</param>
    public static bool RotateToDir2(Vector2 dstDir, SceneObject t, float rotateSpeed, ref bool leftOrRight)
    {
        leftOrRight = Maths.AngleBetween(t.Angle, DirToAngle(dstDir)) > 0;
        return RotateToDir(dstDir, t, rotateSpeed);
    }

    static bool IsNear(float angle, float target) => Math.Abs(Maths.AngleBetween(angle, target)) < TavoMath.angleDiffThresHold;
}

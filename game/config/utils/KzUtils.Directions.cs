using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Angles are degrees: 0 looks up, positive ones turn counter-clockwise.</summary>
public static partial class KzUtils
{
    const float reachedAngle = 0.001f;

    public static Vector3 Z(Vector3 v, float z) => new(v.X, v.Y, z);
    public static Vector3 Z0(Vector3 v) => Z(v, 0);
    public static Vector3 Z1(Vector3 v) => Z(v, 1);
    public static Vector3 V2toV3(Vector2 v) => new(v, 0);
    public static Vector2 V3toV2(Vector3 v) => new(v.X, v.Y);

    public static float DirToAngle(Vector2 dir) => TavoDir2D.DirToAngle(dir);
    public static Vector3 DirToEulerAnglesVector(Vector2 dir) => TavoDir2D.DirToEulerAnglesVector(dir);
    public static Vector2 AngleToDir(float angle) => TavoDir2D.AngleToDir(angle);
    public static bool IsSameDir(Vector2 dir1, Vector2 dir2) => TavoDir2D.IsSameDir(dir1, dir2);
    public static bool IsSameDir(Vector2 dir, float angle) => TavoDir2D.IsSameDir(dir, angle);
    public static bool IsAlmostSameDir(Vector2 dir1, Vector2 dir2) => TavoDir2D.IsAlmostSameDir(dir1, dir2);
    public static float CalAngle(Vector2 dir, float angle) => TavoDir2D.CalAngle(dir, angle);
    public static float CalAngle(Vector2 dir1, Vector2 dir2) => TavoDir2D.CalAngle(dir1, dir2);
    public static float CalAngle2(Vector2 dir1, Vector2 dir2) => TavoDir2D.CalAngle2(dir1, dir2);

    /// <summary>True when the second direction lies to the right of the first.</summary>
    public static bool AtLeftOrRight(Vector2 dir1, Vector2 dir2) => TavoDir2D.AtLeftOrRight(dir1, dir2);

    public static Vector2 Up(SceneObject thing) => thing.Up;
    public static float UpAngle(SceneObject thing) => DirToAngle(Vector2.TransformNormal(Vector2.UnitY, thing.World));

    // ---- turning: each call turns by what the frame allows, and returns whether the target is reached ----

    static float Turned(float from, float to, float rotateSpeed) => Maths.TurnTowards(from, to, Clock.Delta * rotateSpeed);
    static bool IsReached(float angle, float target) => MathF.Abs(Maths.AngleBetween(angle, target)) < reachedAngle;

    public static bool RotateToDir(Vector2 dstDir, ref float angle, float rotateSpeed)
    {
        var target = DirToAngle(dstDir);
        angle = Turned(angle, target, rotateSpeed);
        return IsReached(angle, target);
    }

    public static bool RotateToDir(Vector2 dstDir, SceneObject thing, float rotateSpeed) => RotateToDir(DirToAngle(dstDir), thing, rotateSpeed);

    public static bool RotateToDir(float dstAngle, SceneObject thing, float rotateSpeed)
    {
        thing.Angle = Turned(thing.Angle, dstAngle, rotateSpeed);
        return IsReached(thing.Angle, dstAngle);
    }

    public static bool RotateToDir2(Vector2 dstDir, SceneObject thing, float rotateSpeed, out bool isTurningLeft)
    {
        var target = DirToAngle(dstDir);
        isTurningLeft = Maths.AngleBetween(thing.Angle, target) > 0;
        return RotateToDir(target, thing, rotateSpeed);
    }

    // ---- aiming ahead ----

    /// <summary>Where a bullet that is fired now meets a unit that keeps its heading and speed.</summary>
    public static Vector2 ShootPointHit(Unit shooter, Unit target, float bulletSpeed) =>
        ShootPointHit(shooter.position, target.position, target.up, target.inMoving ? target.engine.moveSpeed : 0, bulletSpeed);

    /// <summary>Where a bullet meets a target that keeps its course; the target itself when it cannot.</summary>
    /// <param name="targetSpeed">0 for a target that stands.</param>
    public static Vector2 ShootPointHit(Vector2 shooter, Vector2 target, Vector2 targetDir, float targetSpeed, float bulletSpeed)
    {
        if (targetSpeed <= 0) return target;
        var way = shooter - target;
        var distance = way.Length();
        var cos = MathF.Cos(CalAngle(way, targetDir) * Maths.ToRadians);

        // How far the target comes, s, when the bullet flies as long: (1 - (v/u)²) s² - 2 D cos s + D² = 0.
        var k = 1 - bulletSpeed / targetSpeed * (bulletSpeed / targetSpeed);
        var b = 2 * distance * cos;
        float s;
        if (MathF.Abs(k) < 0.00001f) s = b == 0 ? 0 : distance * distance / b;
        else
        {
            var square = b * b - 4 * k * distance * distance;
            if (square < 0) return target;
            s = (b - MathF.Sqrt(square)) / (2 * k);
        }
        return s > 0 ? target + targetDir * s : target;
    }
}

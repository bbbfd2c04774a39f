using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public static class AttackUtils
{
    public static bool RotateToTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, SceneObject t, float rotateSpeed) => false;
    public static bool RotateToTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, float rotateSpeed, Vector2 myPos, ref float myAngle) => false;
    public static bool RotateToTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, Unit unit, float rotateSpeed) => false;
    public static bool IsAimInTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, SceneObject t) => false;
    public static bool IsAimInTarget(Vector2 targetPos, float targetRadius, float targetAngleDiff, Vector2 myPos, Vector2 myDir) => false;

    public class AttackRangeFilter
    {
        public void Clear() { }
        public bool Test(TargetPick targetPick) => false;
        public bool Test(Unit unit) => false;
        public void Add(Unit unit) { }
        public void ClearNull() { }
    }
}

using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public class TargetFinder
{
    public Unit curTarget;
    public float targetRadius, targetAngleDiff;
}

public class TargetFinder_Unit2Enemy : TargetFinder
{
    public void Set(Unit target) => curTarget = target;
}

public static class TargetFinderHelper
{
    public static void CalcAimRadius(Unit target, out float targetRadius, out float targetAngleDiff) => targetRadius = targetAngleDiff = 0;
}

namespace Lampwarden.Game;

/// <summary>Rules that one whole battle changes: in five against five all ships are faster, and the back row shoots farther.</summary>
public static class GlobalCore
{
    public static bool useHighSpeed;
    public static bool useAttackDistance2;
    public static float attackDistance2Add;

    /// <param name="distance2Flag">1 for what gains from the long-range rule.</param>
    public static float GetAttackDistance(float distance, int distance2Flag, Unit unit) =>
        distance2Flag == 1 && (useAttackDistance2 || unit != null && unit.useAttackDistance2) ? distance + attackDistance2Add : distance;
}

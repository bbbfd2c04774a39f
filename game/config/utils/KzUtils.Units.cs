using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class KzUtils
{
    /// <summary>Commanders of the League are elites, not bosses, unless their config says otherwise.</summary>
    public static bool IsBoss(string unitName) =>
        KzUnitConfigDefine.Get(unitName)?.isBoss == true || unitName.Contains("Boss") && !unitName.Contains("Human_Boss");

    /// <summary>A ship built from parts always counts as a boss.</summary>
    public static bool IsBoss(Unit unit) => unit.unitClass is UnitClass.Custom or UnitClass.Prefab || IsBoss(unit.unitName);

    public static bool IsElite(string unitName) => unitName.Contains("Elite") || unitName.Contains("Human_Boss");
    public static bool IsElite(Unit unit) => unit.unitClass == UnitClass.Simple && IsElite(unit.unitName);

    public static bool DamageTypeContain(DamageType type, DamageType targetFlags) => (type & targetFlags) != 0;

    /// <summary>How many of a ship some build points buy.</summary>
    public static int GetArrayCount(string unitName, int buildPoint) => (int)MathF.Floor(GetArrayStdCount(unitName, buildPoint));

    public static float GetArrayStdCount(string unitName, int buildPoint)
    {
        if (KzUnitConfigDefine.Get(unitName) is not { } config)
        {
            TavoLog.Error("Get kzUnitConfig fail,name=" + unitName);
            return 1;
        }
        var cost = config.buildSkillPoint > 0 ? config.buildSkillPoint : config.buildPoint > 0 ? config.buildPoint : config.strength;
        return cost < 0.00001f ? 1 : buildPoint / cost;
    }
}

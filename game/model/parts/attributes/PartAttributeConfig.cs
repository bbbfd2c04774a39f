using Lampwarden.Framework;

namespace Lampwarden.Game;

public static class PartAttributeConfig
{
    public const string space = " ";
    const int last = 999;

    static readonly Dictionary<string, int> sorts = new()
    {
        ["PowerUsed"] = 0, ["PowerCost"] = 0,
        ["DefenceType"] = 10, ["DamageType"] = 10,
        ["Resistance"] = 11, ["Absorptivity"] = 12, ["Deflection"] = 13, ["Immune"] = 14, ["Resist"] = 15, ["WeaponAnti"] = 16,
        ["ArmorIgnore"] = 17, ["ShieldIgnore"] = 18,
        ["ArmorHp"] = 20, ["Armor"] = 21, ["ArmorRps"] = 22,
        ["ShieldHp"] = 30, ["ShieldRps"] = 31, ["ShieldDefence"] = 32,
        ["Hp"] = 40, ["HpRps"] = 41, ["Defence"] = 42, ["PowerSupply"] = 43, ["MoveSpeed"] = 44,
        ["FireDistance"] = 99,
        ["DPS"] = 100, ["Attack"] = 100,
        ["AttackModeDescFast"] = 100, ["AttackModeDescNormal"] = 100, ["AttackModeDescSlow"] = 100,
        ["AttackModeDescDPC"] = 100, ["AttackModeDescCooldown"] = 100,
        ["DPH"] = 101, ["AttackCount"] = 101,
        ["AttackDPC"] = 102, ["FireRate"] = 102,
        ["CoolRate"] = 103, ["Cooldown"] = 104, ["Duration"] = 105,
        ["CritProb"] = 110, ["CritAttackAddPercent"] = 111, ["BackHitCrit"] = 112, ["BackHitCritAttackAddPercent"] = 113,
        ["HitStrengthAddPercent"] = 114, ["ArmorDestroyAddPercent"] = 115,
        ["DefencePenetration"] = 120, ["ArmorPenetration"] = 121, ["ResistancePenetration"] = 122,
        ["TotalDPS"] = 200,
    };

    public static int GetSort(string name) => name != null && sorts.TryGetValue(name, out var sort) ? sort : last;
    public static string GetAttribueName(string key) => TavoLocalization.GetCore("Attribute", key);
    public static string GetAttribueDesc(Part part, string key, params object[] args) => PartAttributeDescCalc.Get(part, key, args);
}

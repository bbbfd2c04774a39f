using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The words and numbers that skills and buffs let rise over a unit. Heights are in radii of the unit.</summary>
static class UnitPop
{
    public static void Good(Unit unit, string textKey) =>
        BattleTextPopManager.DrawGoodState(TavoLocalization.GetScene(textKey), unit.playerId, Above(unit, 2), false, unit.boundRadius);

    public static void Bad(Unit unit, string textKey, float height = 2, bool crit = false) =>
        BattleTextPopManager.DrawBadState(TavoLocalization.GetScene(textKey), unit.playerId, Above(unit, height), crit, unit.boundRadius);

    public static void HullGain(Unit unit, int gain, float height = 0, bool crit = false)
    {
        if (gain > 0) BattleTextPopManager.DrawAddHp(gain, unit.playerId, Above(unit, height), crit, unit.boundRadius);
    }

    public static void ShieldGain(Unit unit, int gain, float height = 0)
    {
        if (gain > 0) BattleTextPopManager.DrawAddShield(gain, unit.playerId, Above(unit, height), false, unit.boundRadius);
    }

    public static void ArmorGain(Unit unit, int gain)
    {
        if (gain > 0) BattleTextPopManager.DrawAddArmor(gain, unit.playerId, Above(unit, 0), false, unit.boundRadius);
    }

    static Vector3 Above(Unit unit, float height) => new(unit.position.X, unit.position.Y + height * unit.boundRadius, 0);
}

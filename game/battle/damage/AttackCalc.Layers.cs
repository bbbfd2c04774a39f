using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public static partial class AttackCalc
{
    public static bool DodgeTest(Unit unit, AttackInfo info, TargetPick target, float levelFactor) => false;
    public static int DamageOnUnit(Unit unit, Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit, int damage,
        bool overflow, IDamageSource damageSource) => damage;
}

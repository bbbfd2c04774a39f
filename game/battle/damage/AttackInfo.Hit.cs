using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public partial class AttackInfo
{
    public void AttackOn(TargetPick pick, Vector2 attackFromPos, Unit fromUnit, int fromFaction, IDamageSource damageSource) { }
    public void AttackOn(TargetPick pick, Vector2 attackFromPos, Unit fromUnit, string hitEffectName, int fromFaction, IDamageSource damageSource) { }
    public void AttackOn(TargetPick pick, Vector2 attackFromPos, Unit fromUnit, string hitEffectName, int fromFaction, Color hitEffectColor,
        IDamageSource damageSource) { }
}

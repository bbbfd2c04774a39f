using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public class AOEHolder : Component
{
    public string aoeName = "AOE_Big";
    public AttackInfo attackInfo { get; private set; } = new();
    public void Init(Skill skill) { }
    public void StartAOE() { }
}

public class FixAOESustained : Projectile
{
    public void Init(Unit fromUnit, int playerId, string deBuffName, Skill skill) { }
    public void Attack(AttackInfo info, float duration) { }
}

public class FixAOESustainedAngle : FixAOESustained
{
    public void Attack(AttackInfo info, float duration, float attackArc) { }
}

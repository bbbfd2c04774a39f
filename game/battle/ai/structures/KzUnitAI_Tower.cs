using System.Numerics;

namespace Lampwarden.Game;

/// <summary>A gun that stands in a lane and takes no commands. It shoots at what is before it; whoever has passed it is safe.</summary>
public class KzUnitAI_Tower : KzUnitAI
{
    const float lookEvery = 0.05f;

    // A tower's health bar is not that of a ship. It comes once the tower knows its side.
    public override void CreateHpBar() { }

    public void Init(int player, int chl)
    {
        TakePost(player, chl, player == 0 ? KzConst.battleKzBasePosY : -KzConst.battleKzBasePosY);
        CreateHullBar();
    }

    protected override void Think()
    {
        if (KzBattle.isGameStop)
        {
            unit.Halt();
            CeaseFire();
        }
        else if (FindUnit(attackDistance)) Engage(m_AttackTargetUnit);
        else
        {
            Disengage();
            unit.AimTo(new Vector3(0, forward, 1));
        }
    }

    protected override Unit _DetectTarget(Unit curTarget, float searchRange)
    {
        if (StaysInReach(curTarget, searchRange, lookEvery)) return curTarget;
        _detectTimer = lookEvery;
        Unit found = null;
        var nearest = float.MaxValue;
        foreach (var enemy in enemies)
        {
            if (!IsOnField(enemy) || Past(enemy.unit.position.Y) > 0) continue;
            if (IsInReach(enemy.unit, searchRange) && IsNearer(enemy.unit, ref nearest)) found = enemy.unit;
        }
        return found;
    }
}

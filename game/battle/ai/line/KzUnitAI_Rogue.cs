using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Jumps behind the last enemy of its lane, once in its life, and strikes from there.</summary>
public class KzUnitAI_Rogue : KzUnitAI
{
    public const int SkillCast = 101;

    const float landingGap = 150;

    // An enemy deeper in its own half than this is under its turret's guns: the rogue waits for it to come out.
    const float deepestPrey = 1500;

    Unit skillTarget;
    float castReadyTimer, inMoveStateTimer;
    bool hasCast;

    protected override void Created()
    {
        base.Created();
        RegCmd(SkillCast, CmdUpdate_CastSkill);
    }

    // Each rogue waits a random moment, so that a group does not jump all in one frame.
    protected override void OnInit()
    {
        hasCast = false;
        castReadyTimer = TavoRandom.Range(0f, 0.2f) + (KzBattle.isBattleKz ? 0.2f : 0);
    }

    public override bool IsStartCruiseModeFreeAttack() => hasCast && inMoveStateTimer <= 5 && base.IsStartCruiseModeFreeAttack();

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        castReadyTimer = MathF.Max(0, castReadyTimer - Clock.Delta);
        if (isFirstFrame)
        {
            skillTarget = null;
            inMoveStateTimer = 0;
        }
        inMoveStateTimer += Clock.Delta;
        if (!hasCast && castReadyTimer == 0 && unit.isAlive && Prey().Lives(out var prey))
        {
            JumpBehind(prey);
            return false;
        }
        if (isAttacking) return true;
        if (FindAllAround(attackDistance) || FindStation()) OnAttack(m_AttackTargetUnit);
        else OnMoveTo(endOfLane);
        return true;
    }

    Unit Prey()
    {
        if (enemies.Last is not { } last) return null;
        var isOutOfReach = KzBattle.isBattleKz && forward * last.Value.unit.position.Y > deepestPrey;
        return isOutOfReach ? null : last.Value.unit;
    }

    void JumpBehind(Unit prey)
    {
        PushCmd(SkillCast);
        PushCmd(KzMove);
        skillTarget = prey;
        hasCast = true;
        var landing = prey.position.Y + forward * landingGap;
        if (KzBattle.isBattleKz) landing = Math.Clamp(landing, -MathF.Abs(moveEndPosY), MathF.Abs(moveEndPosY));
        unit.Teleport(new Vector2(x, landing), -unit.up);
    }

    bool CmdUpdate_CastSkill(Cmd cmd, bool isFirstFrame)
    {
        if (unit.inTelport) return true;
        unit.skillList.Get("Rogue")?.Cast();
        if (skillTarget == null || !skillTarget.isAlive) skillTarget = _DetectTarget2(null, attackDistance);
        if (skillTarget != null && !IsFartherThan(skillTarget, attackDistance)) OnAttack(m_AttackTargetUnit = skillTarget);
        return false;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame)
    {
        if (isBusy) return true;
        if (!FindAllAround(1.5f * attackDistance)) FindAllAround(KzConst.battleAllSearchDis);
        Hunt();
        return true;
    }
}

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Answers hull damage from a near enemy with a homing shot. No ship gets this buff at present.</summary>
public class BuffThorns : Buff
{
    const float startDistance = 50;
    const int directions = 12;

    public SkillThorns skill;
    AttackInfo answer;

    protected override void OnInit()
    {
        damageByEffect = true;
        skill = srcSkill as SkillThorns;
        answer = null;
    }

    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify)
    {
        if (skill == null || attacker == null || !attacker.isAlive) return;
        if (Math.Abs(attacker.position.Y - skill.unit.position.Y) >= skill.radius) return;
        if (answer == null)
        {
            answer = skill.attackInfo.Copy();
            answer.srcBuff = this;
            answer.triggerAttackEffect = false;
        }
        var direction = KzUtils.AngleToDir(TavoRandom.Range(0, directions) * (360f / directions));
        BulletManager.CreateBullet(skill.flyerTypeName, direction, skill.unit.position + direction * startDistance, skill.unit, answer);
    }
}

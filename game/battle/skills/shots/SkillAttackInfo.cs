namespace Lampwarden.Game;

/// <summary>
/// Only holds an attack for others to use, and keeps it in step with the unit's buffs. No ship has this skill at present.
/// </summary>
public class SkillAttackInfo : Skill
{
    public AttackInfo attackInfo = new();
    public string bulletName = "";
    public int attackCount = 1;

    protected override void OnNew()
    {
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        attackCount = attr.GetInt("attackCount", 1);
        bulletName = attr.info.GetStr("bullet", "");
    }

    protected override void OnBuffChange() => SkillAttackInfoLoader.ApplyBuffs(attackInfo, unit);
}

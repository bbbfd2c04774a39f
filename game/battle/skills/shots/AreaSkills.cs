namespace Lampwarden.Game;

/// <summary>The ship's death is a blast.</summary>
public class SkillDemolition : Skill
{
    protected override void OnNew() => unit.Object.GetOrAdd<AOEHolder>().Init(this);
    protected override void OnStartCast() { }
    protected override void OnEndCast() { }
}

/// <summary>
/// Burns all enemies around the ship while it casts; may put a "debuff" on them and a "buff" on the ship. No ship has this skill at
/// present.
/// </summary>
public class SkillFixAOESustained : Skill
{
    public AttackInfo attackInfo;
    FixAOESustained fixAOE;
    string buffName;

    protected override void OnNew()
    {
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        buffName = attr.info.GetStr("buff", "");
        fixAOE = Mount<FixAOESustained>(attr.info.GetStr("bullet", ""), "FixAOE", unit.Object);
        fixAOE.Init(unit, unit.playerId, attr.info.GetStr("debuff", ""), this);
    }

    protected override void OnStartCast()
    {
        base.OnStartCast();
        fixAOE.Attack(attackInfo, duration);
        if (buffName != "") Buff.Give(unit, this, buffName);
    }
}

/// <summary>Burns the enemies in an arc ahead while it casts; may put a "debuff" on them. No ship has this skill at present.</summary>
public class SkillFixAOESustainedAngle : Skill
{
    public AttackInfo attackInfo;
    FixAOESustainedAngle fixAOE;
    int attackArc;

    protected override void OnNew()
    {
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        attackArc = attr.GetInt("attackArc");
        fixAOE = Mount<FixAOESustainedAngle>(attr.info.GetStr("bullet", ""), "FixAOE", unit.Object);
        fixAOE.Init(unit, unit.playerId, attr.info.GetStr("debuff", ""), this);
    }

    protected override void OnStartCast()
    {
        base.OnStartCast();
        fixAOE.Attack(attackInfo, duration, attackArc);
    }
}

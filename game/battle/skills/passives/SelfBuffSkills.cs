namespace Lampwarden.Game;

// Skills whose cast puts a buff on their own unit. A passive one casts at the start of each life.

/// <summary>Puts any "buff" that the table names on its unit.</summary>
public class SkillSelfBuff : Skill
{
    public string buffName;

    protected override void OnNew() => buffName = attr.info.GetStr("buff", "");
    protected override void OnStartCast() => Buff.Give(unit, this, buffName);
}

/// <summary>Like <see cref="SkillSelfBuff"/>, with an attack for the buff to use. No ship has this skill at present.</summary>
public class SkillSelfBuffAttackInfo : SkillSelfBuff
{
    public AttackInfo attackInfo;
    public string bulletName = "";
    public int attackCount = 1;

    protected override void OnNew()
    {
        base.OnNew();
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        attackCount = attr.GetInt("attackCount", 1);
        bulletName = attr.info.GetStr("bullet", "");
    }

    protected override void OnBuffChange() => SkillAttackInfoLoader.ApplyBuffs(attackInfo, unit);
}

[GivesBuffs(typeof(BuffRanger), typeof(BuffDodge))]
public class SkillRanger : Skill
{
    const string dodge = "Dodge";

    protected override void OnNew() => mode = SkillMode.Passive;

    // The first buff only raises the chance to dodge, the second makes use of it. A ship that dodges anyway has the second already.
    protected override void OnStartCast()
    {
        Buff.Give(unit, this, "Ranger");
        Buff.CreateAndAdd(unit, this, dodge, dodge);
    }
}

[GivesBuffs(typeof(BuffRangerModule))]
public class SkillPartRangerModule : Skill
{
    protected override void OnNew() { }
    protected override void OnStartCast() => Buff.Give(unit, this, "RangerModule");
}

public class SkillRogue : Skill
{
    protected override void OnNew() { }
    protected override void OnStartCast() => Buff.Give(unit, this, "Rogue");
}

/// <summary>No ship has this skill at present.</summary>
[GivesBuffs(typeof(BuffRestoreHp))]
public class SkillAlienArmor : Skill
{
    protected override void OnNew() => mode = SkillMode.Passive;
    protected override void OnStartCast() => Buff.CreateAndAdd<BuffRestoreHp>(unit, this, "AlienArmor");
}

/// <summary>The counter-shots are those of the unit's own weapon, made to home. No ship has this skill at present.</summary>
public class SkillThorns : Skill
{
    public AttackInfo attackInfo;
    public float radius;
    public string flyerTypeName = "";

    protected override void OnNew()
    {
        flyerTypeName = attr.info.GetStr("bullet", "");
        radius = attr.Get("radius");
        var weapon = unit.Get<Weapon>();
        if (weapon == null) throw new InvalidOperationException("thorns need a weapon");
        attackInfo = weapon.attackInfo.Copy();
        attackInfo.missileType = MissileType.Trace;
        attackInfo.bulletRotateSpeed = 270;
        attackInfo.bulletSpeed = 700;
        attackInfo.bulletDistance = 1100;
    }

    protected override void OnStartCast() => Buff.Give(unit, this, "Thorns");
}

/// <summary>Puts a "holderBuff" on its unit, which hands the "debuff" to others.</summary>
public abstract class DebuffHolderSkill(string usualHolder) : Skill
{
    public string buffName = usualHolder, debuffName;
    string holderName;

    protected override void OnNew()
    {
        buffName = attr.info.GetStr("holderBuff", buffName);
        debuffName = attr.info.GetStr("debuff", "");
        holderName = name + "Holder";
    }

    // Under the skill's own name the same debuff from an enemy would renew the holder, or take its place.
    protected override void OnStartCast() => Buff.CreateAndAdd(unit, this, buffName, holderName);
}

/// <summary>Hands its debuff to those whom its part hits.</summary>
public class SkillAttackPassiveDebuff() : DebuffHolderSkill("DamageDebuffHolder");

/// <summary>Hands its debuff to those who hit its unit.</summary>
public class SkillOnDamagePassiveDebuff() : DebuffHolderSkill("OnDamageByDebuffHolder");

using System.Numerics;

namespace Lampwarden.Game;

/// <summary>Each hit of the part that carries the skill is followed by a second one of a fixed "attack".</summary>
public class BuffSecondaryDamage : Buff
{
    const float delay = 0.1f;

    // The weapon's own record is filled again by its next hit, and the buff may be on another unit by then.
    readonly record struct FollowUp(TargetPick Pick, int TargetLife, Vector2 From, AttackInfo Attack, Skill Skill);

    static readonly Stack<TargetPick> sparePicks = [];

    readonly Delayed<FollowUp> followUps;
    readonly IDamageSource source;
    AttackInfo attackInfo;
    DamageType damageType;
    protected float strength;

    public BuffSecondaryDamage() : this("BuffSecondaryDamageDamageSource") { }

    protected BuffSecondaryDamage(string sourceName)
    {
        source = new BuffDamageSource(sourceName);
        followUps = new Delayed<FollowUp>(this, Strike, realTime: true);
    }

    protected virtual string StrengthKey => "attack";

    /// <summary>The attack of the second hit. It is asked for once, at the first hit.</summary>
    protected virtual int AttackAfter(AttackInfo firstHit) => (int)strength;
    protected virtual Unit AttackerOf(Skill skill) => skill.CheckUnit();

    protected override void OnInit()
    {
        attackOnEffect = true;
        attackInfo = null;
        strength = Attr(StrengthKey);
        damageType = srcSkill.attr.info.GetEnumCombin("damageType", DamageType.Normal);
    }

    public override void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource)
    {
        if (orignInfo.srcPart != srcSkill.part) return;
        attackInfo ??= MakeAttack(AttackAfter(orignInfo));
        var kept = sparePicks.Count > 0 ? sparePicks.Pop() : new TargetPick();
        kept.CopyFrom(pick);
        followUps.Add(delay, new FollowUp(kept, pick.ownUnit.life, attackFromPos, attackInfo, srcSkill));
    }

    AttackInfo MakeAttack(int attack)
    {
        var packet = new AttackInfo { damageType = damageType, attack = attack, srcBuff = this, triggerAttackEffect = false };
        AntiListInfo.ApplyDefaultBase(packet.antiList, damageType);
        packet.CalcF();
        return packet;
    }

    void Strike(FollowUp hit)
    {
        var isSameTarget = hit.Pick.Check() && hit.Pick.ownUnit.life == hit.TargetLife;
        if (isSameTarget && !KzBattle.isGameStop)
            hit.Attack.AttackOn(hit.Pick, hit.From, AttackerOf(hit.Skill), hit.Skill.unit.faction, source);
        hit.Pick.Clear();
        sparePicks.Push(hit.Pick);
    }
}

/// <summary>The second hit has "attackPercent" of the first hit that the unit ever made.</summary>
public class BuffSecondaryDamagePercent() : BuffSecondaryDamage("BuffSecondaryDamagePercent")
{
    protected override string StrengthKey => "attackPercent";
    protected override int AttackAfter(AttackInfo firstHit) => (int)(strength * firstHit.attack * 0.01f);
    protected override Unit AttackerOf(Skill skill) => skill.unit;
}

/// <summary>Gives the numbers of a buff's own hits their colour.</summary>
public class BuffDamageSource(string name) : IDamageSource
{
    const int colorIndex = 3;

    public string name { get; } = name;
    public string category => "Buff";
    public int tipsColorIndexOnUnit => colorIndex;
    public int tipsColorIndexOnShield => colorIndex;
    public int tipsColorIndexOnArmor => colorIndex;

    public void OnAttackOn(TargetPick pick) { }
    public void OnDamageOn(Unit target, int realDamage) { }
    public void OnShieldDamageOn(Unit target, int realDamage) { }
    public void OnArmorDamageOn(Unit target, int realDamage) { }
}

using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A buff written as a script under "Buff/". Each hook calls the script's function of its name with the buff and the hook's
/// arguments, if there is one. The script sets <c>duration</c> and the effect flags itself; its damage hooks return the new damage.
/// </summary>
public class BuffLua : Buff
{
    /// <summary>The script object of a scripted source skill.</summary>
    public LuaTable srcSkillLua;
    LuaTable tableObject;

    // The frequent hooks are looked up once.
    readonly LuaFunction funcOnUpdate, funcOnFire, funcOnSkillCast, funcOnCalcAttackInfo, funcOnCalcSkillAttackInfo;
    readonly LuaFunction funcOnAttackOn, funcOnDamageOn, funcOnShieldDamageOn, funcOnArmorDamageOn;
    readonly LuaFunction funcOnAttackBy, funcOnDamageBy, funcOnShieldDamageBy, funcOnArmorDamageBy;

    public BuffLua(string clazz)
    {
        tableObject = ScriptedKind.New("Buff", clazz);
        if (tableObject == null) TavoLog.Error("BuffLua:tableObject == null, maybe lua name is wrong: " + clazz);
        funcOnUpdate = Function(nameof(OnUpdate));
        funcOnFire = Function(nameof(OnFire));
        funcOnSkillCast = Function(nameof(OnSkillCast));
        funcOnCalcAttackInfo = Function(nameof(OnCalcAttackInfo));
        funcOnCalcSkillAttackInfo = Function(nameof(OnCalcSkillAttackInfo));
        funcOnAttackOn = Function(nameof(OnAttackOn));
        funcOnDamageOn = Function(nameof(OnDamageOn));
        funcOnShieldDamageOn = Function(nameof(OnShieldDamageOn));
        funcOnArmorDamageOn = Function(nameof(OnArmorDamageOn));
        funcOnAttackBy = Function(nameof(OnAttackBy));
        funcOnDamageBy = Function(nameof(OnDamageBy));
        funcOnShieldDamageBy = Function(nameof(OnShieldDamageBy));
        funcOnArmorDamageBy = Function(nameof(OnArmorDamageBy));
    }

    public override LuaTable lua => tableObject;

    public override void SetSkill(Skill skill)
    {
        base.SetSkill(skill);
        if (skill is SkillLua scripted) srcSkillLua = scripted.lua;
    }

    LuaFunction Function(string hook) => tableObject?.GetFunction(hook);
    LuaFunction Kept(LuaFunction function) => tableObject != null ? function : null;
    void Call(string hook) => Function(hook)?.Call(lua, this);

    protected override void OnNew() => Call(nameof(OnNew));
    protected override void OnInit() => Call(nameof(OnInit));
    protected override void OnStart() => Call(nameof(OnStart));
    protected override void OnRefresh() => Call(nameof(OnRefresh));
    protected override void OnCancel() => Call(nameof(OnCancel));
    protected override void OnUpdate() => Kept(funcOnUpdate)?.Call(lua, this);

    protected override void OnDelete()
    {
        Call(nameof(OnDelete));
        tableObject = null;
    }

    public override void OnDie() => Call(nameof(OnDie));
    public override void OnShieldDestroy() => Call(nameof(OnShieldDestroy));
    public override void OnArmorDestroy(Armor armor, PartSub sub) => Function(nameof(OnArmorDestroy))?.Call(lua, this, armor, sub);
    public override bool OnDyingCheck() => Function(nameof(OnDyingCheck))?.Invoke<bool>(lua, this) ?? false;
    public override void OnFire() => Kept(funcOnFire)?.Call(lua, this);
    public override void OnSkillCast(Skill skill) => Kept(funcOnSkillCast)?.Call(lua, this, skill);
    public override void OnCalcSkillAttackInfo(AttackInfo info) => Kept(funcOnCalcSkillAttackInfo)?.Call(lua, this, info);

    public override void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo) =>
        Kept(funcOnCalcAttackInfo)?.Call(lua, this, orignInfo, buffedInfo);

    public override void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource) =>
        Kept(funcOnAttackOn)?.Call(lua, this, pick, attackFromPos, orignInfo, aeInfo, damageSource);

    public override bool OnAttackBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info,
        IDamageSource damageSource) =>
        Kept(funcOnAttackBy)?.Invoke<bool>(lua, this, attacker, target, attackFromPos, info, damageSource) ?? false;

    public override void OnDamageOn(in Damage damage, ref int realDamageModify) => Dealt(funcOnDamageOn, damage, ref realDamageModify);

    public override void OnShieldDamageOn(in Damage damage, ref int realDamageModify) =>
        Dealt(funcOnShieldDamageOn, damage, ref realDamageModify);

    public override void OnArmorDamageOn(in Damage damage, ref int realDamageModify) =>
        Dealt(funcOnArmorDamageOn, damage, ref realDamageModify);

    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) =>
        Taken(funcOnDamageBy, attacker, damage, ref realDamageModify);

    public override void OnShieldDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) =>
        Taken(funcOnShieldDamageBy, attacker, damage, ref realDamageModify);

    public override void OnArmorDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) =>
        Taken(funcOnArmorDamageBy, attacker, damage, ref realDamageModify);

    void Dealt(LuaFunction hook, in Damage hit, ref int modified)
    {
        if (Kept(hook) == null) return;
        modified = hook.Invoke<int>(lua, this, hit.target, hit.attackFromPos, hit.info, hit.isCrit, hit.realDamage, modified,
            hit.damageSource);
    }

    void Taken(LuaFunction hook, Unit attacker, in Damage hit, ref int modified)
    {
        if (Kept(hook) == null) return;
        modified = hook.Invoke<int>(lua, this, attacker, hit.target, hit.attackFromPos, hit.info, hit.isCrit, hit.realDamage, modified,
            hit.damageSource);
    }
}

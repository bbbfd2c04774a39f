using System.Numerics;
using System.Runtime.CompilerServices;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum BuffType { Buf, Debuf }

/// <summary>
/// Something that holds for one unit for a while. Buffs are pooled: a kind reads its numbers and resets its fields in
/// <see cref="OnInit"/>, changes the unit in <see cref="OnStart"/> and takes exactly that back in <see cref="OnCancel"/>.
/// </summary>
public partial class Buff
{
    public BuffType buffType;
    public Unit unitOn;

    /// <summary>The skill that the buff comes from; null for the buffs that a battle gives.</summary>
    public Skill srcSkill;

    /// <summary>How many seconds the buff lasts; 0 for one that never runs out.</summary>
    public float duration;
    public float leftTime;
    public int star, level;

    /// <summary>Of two buffs with one name the higher level stays.</summary>
    public float genericLevel;

    /// <summary>Whether any number of buffs of this name may stand side by side.</summary>
    public bool multiple;
    public bool cancel, start;

    /// <summary>The kind wants to hear of the attacks that its unit makes, or takes. Set in <see cref="OnInit"/>.</summary>
    public bool attackOnEffect, damageByEffect;

    /// <summary>The real time at which the buff went back to the pool.</summary>
    public float freeTime;

    /// <summary>Whether nobody but its list holds the buff: it may be used again as soon as that lets go of it.</summary>
    bool isUnheld;
    HookFailures failures;

    /// <summary>The name under which the buff stacks, is found and is cancelled; usually that of its skill.</summary>
    public string buffName { get; protected set; } = "";

    /// <summary>The name under which the buff was made and is pooled.</summary>
    public string buffTypeName { get; protected set; } = "";
    public virtual LuaTable lua => null;

    // ---- life ----

    public void New(string buffTypeName)
    {
        this.buffTypeName = buffTypeName;
        OnNew();
    }

    public void Init(Unit unitOn, Skill srcSkill, string buffName)
    {
        this.unitOn = unitOn;
        SetSkill(srcSkill);
        this.buffName = !string.IsNullOrEmpty(buffName) ? buffName : srcSkill?.name ?? buffTypeName;
        (star, level, genericLevel) = srcSkill != null ? (srcSkill.star, srcSkill.level, srcSkill.genericLevel) : (0, 1, 1);
        if (srcSkill?.infoSkill != null) multiple = srcSkill.infoSkill.generic.allowMulti;
        isUnheld = false;
        OnInit();
        leftTime = duration;
        cancel = start = false;
    }

    public virtual void SetSkill(Skill skill) => srcSkill = skill;

    /// <summary>Begins the buff's effect. On a unit that has not entered the battle yet, the buff waits.</summary>
    public void Start()
    {
        if (start || unitOn.state != UnitState.Valid) return;
        try { OnStart(); }
        catch (Exception error) { Failed(error, nameof(OnStart)); }
        cancel = false;
        start = true;
    }

    /// <summary>Runs one frame of the buff. True when it is over and must leave its list.</summary>
    public bool Update()
    {
        if (!start) return false;
        if (cancel) return true;
        if (duration > 0 && (leftTime -= Clock.Delta) <= 0)
        {
            leftTime = 0;
            Cancel();
            return true;
        }
        try { OnUpdate(); }
        catch (Exception error) { Failed(error, nameof(OnUpdate)); }
        return false;
    }

    public void Refresh()
    {
        leftTime = duration;
        try { OnRefresh(); }
        catch (Exception error) { Failed(error, nameof(OnRefresh)); }
    }

    public void Cancel()
    {
        if (!start || cancel) return;
        cancel = true;
        try { OnCancel(); }
        catch (Exception error) { Failed(error, nameof(OnCancel)); }
    }

    public void Free(bool recycle)
    {
        if (recycle) BuffManager.Free(this);
        try { OnFree(); }
        catch (Exception error) { Failed(error, nameof(OnFree)); }
    }

    /// <summary>It has run out, or was replaced or refused. Its maker may still look at it, so it is not pooled unless nobody does.</summary>
    internal void Release()
    {
        if (isUnheld) Free(true);
    }

    public void Delete()
    {
        try { OnDelete(); }
        catch (Exception error) { Failed(error, nameof(OnDelete)); }
    }

    /// <summary>The unit of the skill that made it, while that skill still acts.</summary>
    public Unit CheckSrcSkillUnit() => srcSkill?.CheckUnit();

    /// <summary>A number of its skill. Kinds ask when they are set up, not in every frame.</summary>
    protected float Attr(string key, float defaultValue = 0) => srcSkill?.attr.Get(key, defaultValue) ?? defaultValue;

    protected bool IsFromOwnPart(AttackInfo attack) => attack.srcPart != null && attack.srcPart == srcSkill.part;

    internal void Failed(Exception error, [CallerMemberName] string hook = "")
    {
        if (failures.IsFirst(hook)) TavoLog.Error($"Buff.{hook} Exception: {error.Message}", error.StackTrace, this);
    }

    public override string ToString() => $"{GetType().Name} \"{buffName}\" on {(unitOn != null ? unitOn.unitName : "nobody")}";

    // ---- hooks: its own life ----

    protected virtual void OnNew() { }
    protected virtual void OnInit() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnRefresh() { }
    protected virtual void OnCancel() { }
    protected virtual void OnFree() { }
    protected virtual void OnDelete() { }

    // ---- hooks: its unit ----

    /// <summary>A weapon rebuilds its attack, as it does whenever the unit's buffs change.</summary>
    public virtual void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo) { }
    public virtual void OnCalcSkillAttackInfo(AttackInfo info) { }
    public virtual void OnFire() { }
    public virtual void OnSkillCast(Skill skill) { }
    public virtual void OnDie() { }
    public virtual void OnShieldDestroy() { }
    public virtual void OnArmorDestroy(Armor armor, PartSub sub) { }

    /// <summary>Asked when the unit is about to die; true keeps it alive.</summary>
    public virtual bool OnDyingCheck() => false;

    // ---- hooks: hits that its unit deals (attackOnEffect). What is left in realDamageModify is the damage done. ----

    /// <param name="aeInfo">The copy that the rest of the hit uses; the buff may change it.</param>
    public virtual void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource) { }

    public virtual void OnDamageOn(in Damage damage, ref int realDamageModify) { }
    public virtual void OnShieldDamageOn(in Damage damage, ref int realDamageModify) { }
    public virtual void OnArmorDamageOn(in Damage damage, ref int realDamageModify) { }

    // ---- hooks: hits that its unit takes (damageByEffect) ----

    /// <summary>Asked when a hit reaches the unit; true voids the hit.</summary>
    public virtual bool OnAttackBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info,
        IDamageSource damageSource) => false;

    public virtual void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) { }
    public virtual void OnShieldDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) { }
    public virtual void OnArmorDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) { }

    /// <summary>What a hit has done to a hull, a shield or an armour, before any buff changed it.</summary>
    public readonly record struct Damage(
        TargetPick target, Vector2 attackFromPos, AttackInfo info, bool isCrit, int realDamage, IDamageSource damageSource);
}

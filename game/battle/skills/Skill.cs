using System.Runtime.CompilerServices;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A skill of a unit in battle: Ready, Casting, Cooldown and Ready again. A kind reads its numbers in <see cref="OnNew"/>,
/// begins each life of its unit in <see cref="OnInit"/> and acts in the cast hooks. The skill's table names the kind.
/// </summary>
public abstract partial class Skill
{
    const string castEvent = "Cast", cancelEvent = "Cancel";

    public SkillMode mode = SkillMode.Special;
    public string name = "";
    public InfoSkill infoSkill;
    public SkillInfo skillInfo;
    public int star, level;
    public float genericLevel;
    public bool enable = true, cancelable = true, special;
    public float castDistance, castRadius;

    /// <summary>Skills of one group do not cast by themselves while one of them is casting. Empty for none.</summary>
    public string exclusive = "";
    public float duration, cooldown;
    public ISkillTargetFinder targetFinder;
    protected SkillTarget target;
    public Unit unit;
    public Part part;
    public bool allowCast = true, autoCast = true, autoFind = true;
    public SkillAttr attr;
    public bool isFree;

    // The cast cycle. Null for a skill without states: a special one, or one that was never set up.
    StateMachine<SkillState> m_States;
    float allowCastAt = float.PositiveInfinity;
    List<Delayed> delays;
    HookFailures failures;

    bool HasCastCycle => m_States != null && mode != SkillMode.Passive;
    protected bool IsReady => GetSkillState() == SkillState.Ready;

    // ---- life ----

    public void New(SkillInfo skillInfo, Unit unit, Part part)
    {
        this.skillInfo = skillInfo;
        this.unit = unit;
        this.part = part;
        infoSkill = skillInfo.infoSkill;
        name = skillInfo.name;
        level = skillInfo.level;
        star = skillInfo.star;
        genericLevel = skillInfo.genericLevel;

        ReloadCastDistance(unit);
        castRadius = infoSkill.target.castRadius;
        var generic = infoSkill.generic;
        mode = generic.mode;
        cancelable = generic.cancelable;
        special = generic.special;
        exclusive = generic.exclusive;
        MakeTargetFinder(infoSkill.target.finder);

        attr = new SkillAttr();
        attr.Load(skillInfo, unit, false);
        cooldown = attr.cooldown;
        duration = attr.duration;

        MakeEffects();
        if (unit != null) unit.buffList.onBuffChange += HearBuffChange;
        OnNew();
        OnInit();
        targetFinder?.OnInit(this);
        MakeStates();
    }

    /// <summary>Called when the unit begins a new life. What the last one had planned never happens.</summary>
    public void Init()
    {
        isFree = false;
        target = null;
        ai = null;
        DropDelays();
        targetFinder?.OnInit(this);
        OnInit();
        if (HasCastCycle) m_States.ResetCurState(SkillState.Ready, false);
        else if (mode == SkillMode.Passive) OnStartCast();
    }

    public void Free()
    {
        try
        {
            if (HasCastCycle) m_States.TriggerEvent(cancelEvent);
            else if (mode == SkillMode.Passive) OnEndCast();
            OnFree();
        }
        finally { isFree = true; }
    }

    public void Delete()
    {
        try { OnDelete(); }
        finally
        {
            isFree = true;
            Retire();
        }
    }

    /// <summary>
    /// Called when the skill leaves its unit, which may get new ones: it hears nothing more, plans nothing, and takes its beams along.
    /// </summary>
    internal void Retire()
    {
        if (!ReferenceEquals(unit, null)) unit.buffList.onBuffChange -= HearBuffChange;
        DropDelays();
        DestroyFittings();
    }

    public void ReloadCastDistance(Unit unit)
    {
        if (infoSkill == null) return;
        castDistance = GlobalCore.GetAttackDistance(infoSkill.target.castDistance, infoSkill.target.castDistanceFlag, unit);
    }

    /// <summary>The owner while the skill still acts, else null.</summary>
    public Unit CheckUnit() => !isFree && unit != null && unit.isAlive ? unit : null;

    // ---- states ----

    void MakeStates()
    {
        if (mode == SkillMode.Special) return;
        m_States = new StateMachine<SkillState>();
        if (mode == SkillMode.Passive)
        {
            m_States.AddState(SkillState.Casting, WhileCasting, null);
            m_States.initState = SkillState.Casting;
            cancelable = false;
            OnStartCast();
            return;
        }
        m_States.AddState(SkillState.Casting, WhileCasting, Entering(OnStartCast, nameof(OnStartCast)));
        m_States.AddState(SkillState.Cooldown, null, Entering(OnEndCast, nameof(OnEndCast)));
        m_States.AddState(SkillState.Ready, null, Entering(OnReady, nameof(OnReady)));
        if (mode == SkillMode.TriggerCast) m_States.SetStateAutoNext(SkillState.Casting, SkillState.Cooldown, duration);
        else cancelable = true;
        m_States.SetStateAutoNext(SkillState.Cooldown, SkillState.Ready, cooldown);
        m_States.AddEvent(SkillState.Casting, cancelEvent, SkillState.Cooldown);
        m_States.AddEvent(SkillState.Ready, castEvent, SkillState.Casting);
        m_States.initState = SkillState.Ready;
    }

    // A hook that fails does not hold up the change of state.
    StateMachine<SkillState, string>.StateTriggerDelegate Entering(Action hook, string hookName) => (_, _, _) =>
    {
        try { hook(); }
        catch (Exception error) { Failed(error, hookName); }
    };

    SkillState WhileCasting()
    {
        try
        {
            if (!OnCasting() && mode != SkillMode.Passive) return SkillState.Cooldown;
        }
        catch (Exception error) { Failed(error, nameof(OnCasting)); }
        return SkillState.Casting;
    }

    public virtual SkillState GetSkillState() => m_States == null ? SkillState.Casting : m_States.curState;
    public virtual float GetLeftTime() => HasCastCycle ? m_States.leftTime : 0;
    public virtual float GetTotalTime() => HasCastCycle ? m_States.duration : 0;

    /// <summary>How much of the cast or the cooldown is still to come, from 1 down to 0.</summary>
    public virtual float GetLeftRatio()
    {
        if (!HasCastCycle) return 1;
        if (mode == SkillMode.Active && m_States.curState == SkillState.Casting) return 1;
        return m_States.duration > 0 ? m_States.leftTime / m_States.duration : 0;
    }

    public virtual void OnUpdate()
    {
        if (Clock.Now >= allowCastAt)
        {
            allowCast = true;
            allowCastAt = float.PositiveInfinity;
        }
        StepStates();
        if (mode != SkillMode.TriggerCast || !IsReady || unit == null || !unit.isAlive) return;

        if (autoFind && targetFinder != null) target = targetFinder.Find(target, this);
        var hasAim = targetFinder == null || target != null;
        var isGroupFree = exclusive == "" || !unit.skillList.IsExclusiveLocked(exclusive);
        if (allowCast && autoCast && hasAim && isGroupFree) Cast();
    }

    /// <summary>The frame of the cast cycle alone, for kinds that cast by a rule of their own.</summary>
    protected void StepStates() => m_States?.OnUpdate();

    public virtual bool CanCast()
    {
        if (!HasCastCycle || m_States.curState != SkillState.Ready || !allowCast || !enable) return false;
        return targetFinder == null || target != null || infoSkill.target.allowNoTargetCast;
    }

    public virtual bool Cast()
    {
        if (!CanCast()) return false;
        if (unit != null) unit.buffList.OnSkillCast(this);
        ShowUse();
        return m_States.TriggerEvent(castEvent);
    }

    public virtual bool Cancel() => cancelable && HasCastCycle && m_States.TriggerEvent(cancelEvent);

    // ---- targets ----

    void MakeTargetFinder(string className)
    {
        if (className == "") return;
        if (!Registry<ISkillTargetFinder>.Has(className))
        {
            TavoLog.Error($"Create SkillTargetFinder : {name}:{className}:no such class");
            return;
        }
        targetFinder = Registry<ISkillTargetFinder>.Make(className);
        targetFinder.OnNew(this);
    }

    public virtual bool CheckTarget(SkillTarget target) => true;

    bool Accepts(SkillTarget aim) => targetFinder?.Check(aim, this) ?? CheckTarget(aim);

    /// <summary>False when the target is refused; the old one stays then. Null clears it.</summary>
    public virtual bool SetTarget(SkillTarget target)
    {
        if (target != null && !Accepts(target)) return false;
        this.target = target;
        return true;
    }

    public virtual void FindTarget()
    {
        if (targetFinder != null && IsReady) target = targetFinder.Find(target, this);
    }

    // ---- hooks of the kinds ----

    protected abstract void OnNew();
    protected virtual void OnInit() { }
    protected virtual void OnReady() { }
    protected virtual void OnFree() { }
    protected virtual void OnDelete() { }
    protected virtual void OnBuffChange() { }

    /// <summary>Takes the lock of the exclusive group. A kind that does not call it takes none.</summary>
    protected virtual void OnStartCast()
    {
        if (unit != null && exclusive != "") unit.skillList.ExclusiveLock(exclusive);
    }

    protected virtual void OnEndCast()
    {
        if (unit != null && exclusive != "") unit.skillList.ExclusiveUnlock(exclusive);
    }

    /// <summary>Runs one frame of the cast; false ends it.</summary>
    protected virtual bool OnCasting()
    {
        var watchesTarget = mode == SkillMode.TriggerCast && duration > 0 && infoSkill.generic.checkTargetOnCasting;
        return !watchesTarget || target == null || Accepts(target);
    }

    void HearBuffChange()
    {
        try { OnBuffChange(); }
        catch (Exception error) { Failed(error, nameof(OnBuffChange)); }
    }

    // ---- time ----

    /// <summary>No cast for some seconds; outside a battle none at all. Called from <see cref="OnInit"/>.</summary>
    protected void HoldBack(float seconds)
    {
        allowCast = false;
        allowCastAt = Common.isInBattle ? Clock.Now + seconds : float.PositiveInfinity;
    }

    /// <summary>A queue for a step that this skill takes later. It outlasts the cast and the unit's death; a new life empties it.</summary>
    protected Delayed<T> Later<T>(Action<T> step, bool realTime = false)
    {
        var queue = new Delayed<T>(this, step, realTime);
        (delays ??= []).Add(queue);
        return queue;
    }

    void DropDelays()
    {
        if (delays == null) return;
        foreach (var queue in delays) queue.Clear();
    }

    /// <summary>The share of a whole that lies between two neighbours of an even row; 0 for a row of one.</summary>
    protected static float Spacing(float whole, int count) => count > 1 ? whole / (count - 1) : 0;

    // ---- failures ----

    internal void Failed(Exception error, [CallerMemberName] string hook = "")
    {
        if (failures.IsFirst(hook)) TavoLog.Error($"Skill.{hook} Exception: {error.Message}", error.StackTrace, this);
    }

    public override string ToString() => $"{GetType().Name} \"{name}\" of {(unit != null ? unit.unitName : "nobody")}";
}

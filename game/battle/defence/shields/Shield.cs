using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The bubble around a unit. It takes hits before anything else does; emptied, it breaks and lets all pass until it has
/// filled itself again. Its kinds differ only in how they look.
/// </summary>
public class Shield : Component
{
    const string usualModel = "Shield/Shield";

    static readonly string[] sizeNames = Enum.GetNames<UnitSize>();

    // Whether the template lets the shield take the colour that it is given, or its faction's.
    public bool useInputColor, useFactionColor;
    public Color color = Color.White;

    public int curHp, hp, defence, defenceBuffAdd, rps, rpsBuffAdd;
    public float genericLevel;
    public readonly ResistanceList resistanceList = new();
    public bool inRepiar;
    public float shieldRadiusX, shieldRadiusY, shieldOffsetX, shieldOffsetY;
    public string modelName = "";
    public Unit unit;
    Recovery recovery;
    Collider _shieldCollider;
    bool _invincible;

    public int defenceBuffed => defence + defenceBuffAdd;
    public int rpsBuffed => rps + rpsBuffAdd;

    /// <summary>Whether the shield stays out of sight: one-piece units show theirs in battle only.</summary>
    public bool shieldDisable => unit == null || !unit.isAssemblyUnit && !Common.isInBattle;

    protected Color tint => useFactionColor ? Common.factions[unit.faction].mainColor : color;
    bool hasStarted => _shieldCollider != null;

    /// <summary>A turret's shield has no hit points of its own: it stands for as long as its base locks it.</summary>
    bool isHeldByLock => _invincible && hp < 1;

    public virtual bool IsWork() => isHeldByLock || curHp >= 1 && !inRepiar;

    // ---- its life ----

    public static Shield CreateShield() => CreateShield(usualModel, Color.Clear);

    public static Shield CreateShield(string model, Color color)
    {
        if (string.IsNullOrEmpty(model)) model = usualModel;
        if (InfoModel.LoadModelType(model) is not { } template)
        {
            TavoLog.Error("Load Skill/Shield fail: " + model);
            return null;
        }
        var shield = template.Copy<Shield>();
        shield.Object.Name = "Shield";
        shield.modelName = model;
        if (color.A > 0) shield.color = color;
        return shield;
    }

    /// <summary>Puts it around the unit. Only the radius of a ship of parts grows with the ship's scale.</summary>
    public virtual void Init(Unit u)
    {
        unit = u;
        var scale = u.unitClass == UnitClass.Simple ? 1 : u.Object.Scale.X;
        Object.SetParent(null);
        Object.LocalScale = new Vector2(scale * shieldRadiusX * ScaleOfRadius(u));
        Object.Position = u.Object.Position + new Vector3(Maths.Rotate(new Vector2(shieldOffsetX, shieldOffsetY), u.Object.Angle) * scale, 0);
        Object.SetParent(u.Object);
        Object.LocalAngle = 0;
        SwitchOnIfAble();
    }

    /// <summary>The template's scale for each unit of the shield's radius: 1 for a template whose collider has the radius 1.</summary>
    protected virtual float ScaleOfRadius(Unit u) => 1;

    void SwitchOnIfAble()
    {
        Object.IsOn = !shieldDisable && hp >= 1;
        if (Object.IsOn) Object.Layer = LayerManager.GetLayer(unit).unitLayer;
    }

    protected override void Start()
    {
        if (shieldDisable) return;
        _shieldCollider = Get<Collider>();
        curHp = hp;
        if (hp == 0 && !isHeldByLock) Object.IsOn = false;
        else MakeLooks();
    }

    /// <summary>Makes the shield whole again, for its unit's next life.</summary>
    public virtual void Reinit()
    {
        // A shield that had no hit points in its last life has never started.
        if (!hasStarted)
        {
            SwitchOnIfAble();
            return;
        }
        curHp = hp;
        recovery = default;
        _invincible = false;
        Object.IsOn = hp != 0;
        Raise(animated: false);
    }

    /// <summary>Puts the shield back to work after somebody has refilled it.</summary>
    public virtual void Renew()
    {
        if (!hasStarted || curHp <= 0) return;
        Object.IsOn = true;
        Raise(animated: true);
    }

    /// <summary>A base turret shows its shield only while nothing can hurt it.</summary>
    public virtual void Invincible(bool yes)
    {
        EnableShield(yes);
        _invincible = yes;
    }

    public virtual void EnableShield(bool yes)
    {
        if (yes) Object.Layer = LayerManager.GetLayer(unit).unitLayer;
        Object.IsOn = yes;
        inRepiar = !yes;
    }

    public virtual void Recalc()
    {
        if (shieldDisable || hp < 1 && !isHeldByLock) Object.IsOn = false;
    }

    protected override void Frame()
    {
        if (Common.pause || shieldDisable || isHeldByLock) return;
        if (inRepiar)
        {
            if (!recovery.IsDue()) return;
            curHp += Recovery.Repaired(rpsBuffed, ConfigBattleCalc.shieldRecoveryFactorInRepair);
            if (curHp >= hp) RepairComplete();
            return;
        }
        if (curHp < 1) Broken(Object.Position2, showEffect: true, showTextPop: true);
        if (rps >= 1 && recovery.IsDue()) curHp = Math.Min(hp, curHp + Recovery.Regained(rpsBuffed));
    }

    // ---- hits ----

    /// <returns>What goes on to plate and hull.</returns>
    public virtual int TakeDamage(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit, int damage,
        IDamageSource damageSource)
    {
        if (shieldDisable || damage < 1) return 0;
        if (_invincible)
        {
            OnTakeDamageEffect(target.point);
            return 0;
        }

        var real = AttackCalc.DamageOnShield(unit, this, attacker, target, attackFromPos, info, crit, damage, damageSource);
        OnTakeDamageEffect(target.point);
        if (real == 0) return 0;
        if (real >= curHp)
        {
            var overflow = real - curHp;
            Broken(target.point, showEffect: true, showTextPop: true);
            return overflow;
        }
        curHp = Math.Min(hp, curHp - real);
        if (real > 0) recovery.Wait(ConfigBattleCalc.shieldRecoveryStopOnDamage);
        return 0;
    }

    public virtual void Broken(Vector2 attackPos, bool showEffect, bool showTextPop)
    {
        if (!hasStarted) return;
        inRepiar = true;
        curHp = 0;
        recovery.Wait(Recovery.RECOVERY_CYCLE);
        _shieldCollider.On = false;
        HideBubble();
        if (unit == null) return;
        unit.buffList.OnShieldDestroy();
        var text = TavoLocalization.GetScene("ShieldBroken");
        if (showTextPop) BattleTextPopManager.DrawBadState(text, unit.playerId, new(attackPos, 0), false, unit.boundRadius);
        if (showEffect && SystemOptionHelper.displayEffectLevel != DisplayEffectLevel.PowerSaving) Shatter();
    }

    void Shatter()
    {
        var side = Common.factions[unit.faction];
        EffectManager.CreateEffect("ShieldExplode", sizeNames[(int)unit.unitSize], side.mainColor, side.Style, new(unit.position, 0));
        if (unit.unitSize <= UnitSize.Large) return;
        EffectManager.CreateEffect("ScreenBlink", "Lightning", side.mainColor, side.Style, Vector3.Zero);
    }

    public virtual void RepairComplete()
    {
        if (!hasStarted) return;
        curHp = hp;
        recovery.Wait(Recovery.RECOVERY_CYCLE);
        Raise(animated: true);
        var text = TavoLocalization.GetScene("ShieldRepair");
        BattleTextPopManager.DrawGoodState(text, unit.playerId, new(Object.Position2, 0), false, unit.boundRadius);
    }

    void Raise(bool animated)
    {
        inRepiar = false;
        _shieldCollider.On = true;
        ShowBubble(animated);
    }

    // ---- what the kinds show ----

    protected virtual void MakeLooks() { }
    protected virtual void ShowBubble(bool animated) { }
    protected virtual void HideBubble() { }
    protected virtual void OnTakeDamageEffect(Vector2 point) { }

    public virtual void EditMode_Show(bool showAnim)
    {
        Object.IsOn = true;
        EditMode_Active(false, false);
    }

    public virtual void EditMode_Hide() => Object.IsOn = false;
    public virtual void EditMode_Active(bool showAnim, bool forceCloseFirst) { }
    public virtual void EditMode_Deactive(bool showAnim) { }
}

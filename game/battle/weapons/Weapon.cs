using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A weapon. As a part of a ship it finds its own target and turns to it; on a one-piece unit it fires when the unit
/// says so and the hull points the right way. When a shot leaves is up to its fire cycle, where and how to its shooter.
/// </summary>
public abstract class Weapon : PartImp, ICalAttributeAtPart, ICalAttributeAtUnit, IWriteInfoText
{
    public string bulletType = "";
    public float fireDistance, cooldown, duration, fireRate;
    public int infoAttackCount;
    public float fireDistanceBuffAdd, cooldownBuffAdd, durationBuffAdd, fireRateBuffAdd;
    public float rotateSpeed = 45;

    /// <summary>Seconds for which a shot holds up the turning.</summary>
    public float fireRotateStopCD = 0.1f;
    public string fireEffect = "", fireGuidingEffect = "";

    /// <summary>One for each fire point; null where it has no glow.</summary>
    public readonly List<FirePointEffect> firePointEffects = [];
    protected readonly List<SceneObject> _firePoints = [];

    /// <summary>For the kinds that use one fire point after the other.</summary>
    protected readonly PingPong turn = new();
    protected FireControl _fireMode = FireControl.Release;
    protected Vector2 _aimDstDir;
    protected Unit _myUnit;

    readonly TargetFinder_Weapon2Enemy _weaponTargetFinder = new();
    readonly VirtualTurret turret = new();
    Swivels swivels;
    AttackInfo _attackInfoAE;
    Slot _slot;
    bool _isOnSimpleUnit, _init;
    float _rotateCDTimer;

    public Part part { get; private set; }
    public WeaponInfo weaponInfo { get; private set; }

    /// <summary>The attack as the definition has it, without buffs.</summary>
    public AttackInfo attackInfo { get; private set; }

    /// <summary>The attack that is fired, with buffs.</summary>
    public AttackInfo attackInfoBuffed { get; private set; }

    public float fireDistanceBuffed => fireDistance + fireDistanceBuffAdd;
    public float cooldownBuffed => cooldown + cooldownBuffAdd;
    public float durationBuffed => duration + durationBuffAdd;
    public float fireRateBuffed => fireRate + fireRateBuffAdd;
    public int dps => weaponInfo.dps;
    public int dph => weaponInfo.dph;

    // ---- what a kind of weapon says of itself ----

    public abstract bool isFireReady { get; }

    /// <summary>Whether the weapon is in an attack that the AI must not interrupt.</summary>
    public virtual bool isInAttacking => false;
    public abstract int attackCount { get; }
    public virtual int attackCountChar => 0;
    public abstract AttackMode attackMode { get; }
    public virtual DamageMode defaulDamageMode => DamageMode.Normal;

    public virtual float weaponSlotRotate => _isOnSimpleUnit ? _myUnit.rotateZ : _slot.rotate + _myUnit.rotateZ;
    public virtual float weaponSlotRotateRange => _isOnSimpleUnit ? 180 : _slot.range;

    /// <summary>On a one-piece unit: an unseen turret follows the target, so the hull need not point at it.</summary>
    protected virtual bool hasTurret => false;

    /// <summary>On a one-piece unit: each fire point turns to the target by itself.</summary>
    protected virtual bool swivelsFirePoints => false;

    /// <summary>Reads the kind's own words from the definition, at every calculation.</summary>
    protected virtual void _LoadInfo(XmlNode infoNode) { }

    /// <summary>Runs the fire cycle, after the aiming.</summary>
    protected abstract void _UpdateFire();

    // ---- its numbers ----

    /// <summary>Reads what the part's definition says, once; the numbers follow with every calculation.</summary>
    public void LoadWeaponInfo()
    {
        if (weaponInfo != null) return;
        weaponInfo = new WeaponInfo();
        weaponInfo.LoadInfo(Name, this);
    }

    public void LoadWeaponInfoSimpleUnit(string name, DefenceType defenceType)
    {
        if (weaponInfo != null) return;
        weaponInfo = new WeaponInfo();
        weaponInfo.LoadInfoSimpleUnit(name, this, defenceType);
    }

    public void MC_CalAttributeAtPart()
    {
        part = Get<Part>();
        _slot = part.slotPlug;
        _isOnSimpleUnit = false;
        Serve(part.unit);
        LoadWeaponInfo();
        weaponInfo.Load(part, this, _myUnit, attackInfo ??= new AttackInfo());
        Arm(PartDefine.GetInfo(part.Name));
    }

    public void MC_CalAttributeAtUnit()
    {
        part = Get<Part>();
        _isOnSimpleUnit = true;
        Serve(Get<Unit>());
        weaponInfo.LoadSimpleUnit(_myUnit.unitName, this, _myUnit, attackInfo ??= new AttackInfo());
        Arm(SimpleUnitDefine.GetInfo(_myUnit.unitName, PartType.Weapon));
    }

    void Arm(XmlNode definition)
    {
        fireDistanceBuffAdd = cooldownBuffAdd = durationBuffAdd = fireRateBuffAdd = 0;
        if (hasTurret) turret.Read(definition);
        swivels?.Read(definition);
        turn.Read(definition);
        _LoadInfo(definition);
        attackInfo.srcPart = part;
        attackInfo.srcSkill = null;
        attackInfoBuffed = attackInfo.Copy();
        attackInfoBuffed.infoAE = _attackInfoAE = attackInfo.Copy();
        attackInfoBuffed.infoOrign = _attackInfoAE.infoOrign = attackInfo;
        if (_init && _myUnit != null) OnBuffChange();    // running buffs outlast a calculation
    }

    // Takes orders from this unit from now on, and from no other.
    void Serve(Unit unit)
    {
        if (unit == _myUnit) return;
        if (_myUnit != null)
        {
            _myUnit.RegFire(Fire, false);
            _myUnit.RegAimTo(AimTo, false);
            _myUnit.buffList.onBuffChange -= OnBuffChange;
        }
        _myUnit = unit;
        if (unit == null) return;
        unit.RegFire(Fire, true);
        unit.RegAimTo(AimTo, true);
        unit.buffList.onBuffChange += OnBuffChange;
    }

    /// <summary>Measures the range anew after the unit's long-range switch has changed.</summary>
    public void ReloadAttackDistance(Unit unit)
    {
        if (attackInfo == null) return;
        weaponInfo.ReloadFireDistance(this, unit, attackInfo);
        attackInfoBuffed.bulletDistance = _attackInfoAE.bulletDistance = attackInfo.bulletDistance;
    }

    public virtual void OnBuffChange()
    {
        if (!mayAct) return;
        attackInfo.MiniCopyTo(attackInfoBuffed);
        _myUnit.buffList.OnCalcAttackInfo(attackInfo, attackInfoBuffed);
    }

    public virtual void MC_WriteInfoText(PartShowContentCollector pi) => weaponInfo.ToInfoText(this, pi, true);

    // ---- its life ----

    static bool mayAct => !Common.pause && (Common.isInBattle || Common.enableUnitUpdate);

    protected override void Created()
    {
        _firePoints.AddRange(Object.ChildrenWithPrefix("FirePoint"));
        foreach (var point in _firePoints) firePointEffects.Add(point.GetBelow<FirePointEffect>());
        if (swivelsFirePoints) swivels = new Swivels(_firePoints);
    }

    protected override void Start()
    {
        if (_myUnit != null) OnBuffChange();
        _init = true;
    }

    protected override void Enabled()
    {
        _fireMode = FireControl.Release;
        _rotateCDTimer = 0;
        turret.heading = Object.Angle;
        swivels?.Reset(Object.Angle);
        turn.Reset();
        _weaponTargetFinder.Clear();
        if (!_init || _myUnit == null) return;
        attackInfoBuffed.targetLocked = null;
        OnBuffChange();
    }

    protected override void Destroyed() => Serve(null);

    protected override void Frame()
    {
        if (!mayAct || _myUnit == null || !_myUnit.isAlive) return;
        _rotateCDTimer = Math.Max(0, _rotateCDTimer - Clock.Delta);
        if (_isOnSimpleUnit) _Update_Simple();
        else _Update_Part();
        _UpdateFire();
    }

    // ---- aiming ----

    public virtual void Fire(FireControl HoldOrStop) => _fireMode = HoldOrStop;
    public virtual void AimTo(Vector3 dstDir) => _aimDstDir = new Vector2(dstDir.X, dstDir.Y);

    /// <summary>The locked target, while it lives.</summary>
    protected Unit livingTarget =>
        attackInfoBuffed.targetLocked != null && attackInfoBuffed.targetLocked.isAlive ? attackInfoBuffed.targetLocked : null;

    protected virtual void _Update_Part()
    {
        _fireMode = FireControl.Release;
        var finder = _weaponTargetFinder;
        var target = _myUnit.targetLocked != null
            ? finder.Set(_myUnit, Object, this, weaponSlotRotate, weaponSlotRotateRange, _myUnit.targetLocked)
            : finder.Find(_myUnit, Object, this, weaponSlotRotate, weaponSlotRotateRange);
        if (target == null || !target.isAlive) return;
        var turnRate = _rotateCDTimer > 0 ? 0 : rotateSpeed;
        if (!AttackUtils.RotateToTarget(target.position, finder.targetRadius, finder.targetAngleDiff, Object, turnRate)) return;
        _fireMode = FireControl.Hold;
        attackInfoBuffed.targetLocked = target;
    }

    protected virtual void _Update_Simple()
    {
        if (hasTurret) turret.RestUnlessNeeded(_myUnit, _fireMode);
        if (_fireMode == FireControl.Release) return;
        var finder = _myUnit.mainFrame.unitTargetFinder;
        if (finder.curTarget != null && !AimAt(finder)) _fireMode = FireControl.Release;
        else attackInfoBuffed.targetLocked = finder.curTarget;
    }

    /// <summary>On a one-piece unit that wants to fire at its hull's target: whether the weapon can.</summary>
    protected virtual bool AimAt(TargetFinder finder)
    {
        if (swivels != null) return swivels.Follow(this, finder);
        return hasTurret ? turret.Follow(this, finder) : IsPointingAt(finder);
    }

    protected bool IsPointingAt(TargetFinder finder) =>
        AttackUtils.IsAimInTarget(finder.curTarget.position, finder.targetRadius, finder.targetAngleDiff, Object);

    /// <summary>How far a target lies to either side of where the slot faces, seen from the weapon or a fire point.</summary>
    public float AngleOff(Unit target, SceneObject from) => TavoDir2D.Angle(target.position - from.Position2, weaponSlotRotate);

    public void SetRotateCDCall(float cd) => _rotateCDTimer = cd;

    /// <summary>Holds up whatever turns this weapon: itself in its slot, or the hull.</summary>
    public void FireRotateStopCD(float cd)
    {
        if (_isOnSimpleUnit) _myUnit.mainFrame.SetRotateCDCall(cd);
        else SetRotateCDCall(cd);
    }

    public void FireRotateStopCD()
    {
        if (fireRotateStopCD > 0) FireRotateStopCD(fireRotateStopCD);
    }

    // ---- for the shooters ----

    /// <param name="sideways">How far to the right of the fire point the shot leaves.</param>
    protected void Launch(int point, Vector2 direction, float sideways = 0)
    {
        var from = _firePoints[point].Position2;
        if (sideways != 0) from += TavoDir2D.Rotate90(Object.Up, -1) * sideways;
        BulletManager.CreateBullet(bulletType, direction, from, _myUnit, attackInfoBuffed);
        FlashMuzzle(point);
    }

    protected void Launch(int point) => Launch(point, _firePoints[point].Up);

    protected void FlashMuzzle(int point)
    {
        if (firePointEffects[point] != null) firePointEffects[point].Play();
        if (fireEffect == "" || SystemOptionHelper.displayEffectLevel >= DisplayEffectLevel.Low) return;
        var muzzle = _firePoints[point];
        var side = Common.factions[_myUnit.faction];
        EffectManager.CreateEffect("Hit", fireEffect, side.mainColor, 0, side.Style, muzzle.Position, muzzle.Angle);
    }

    /// <param name="usual">For a projectile that has no sound of its own.</param>
    protected void Sound(KzAudio usual) => KzAudioPlayer.Play(weaponInfo.fireSound != KzAudio.None ? weaponInfo.fireSound : usual);

    /// <summary>
    /// For weapons that launch nothing: makes the beams or flames that stay on the first fire points for good. One that
    /// cannot be made is null; without an owner there are none.
    /// </summary>
    protected T[] Mount<T>(string usualType, int most = int.MaxValue, float depth = -1) where T : Projectile
    {
        if (string.IsNullOrEmpty(bulletType)) bulletType = usualType;
        if (_myUnit == null) return [];
        var mounted = new T[Math.Min(most, _firePoints.Count)];
        for (var i = 0; i < mounted.Length; i++) mounted[i] = BulletManager.CreateUnmanaged<T>(bulletType, _myUnit, _firePoints[i], depth);
        if (typeof(T).IsAssignableTo(typeof(Beam))) attackInfo.bulletSpeed = Beam.Speed;
        return mounted;
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A weapon, as a part of a ship or on a one-piece unit: its numbers and the damage that it sends.</summary>
public abstract class Weapon : PartImp, ICalAttributeAtPart, ICalAttributeAtUnit, IWriteInfoText
{
    public string bulletType = "";
    public float fireDistance, cooldown, duration, fireRate;
    public int infoAttackCount;
    public float rotateSpeed = 45, fireRotateStopCD = 0.1f;
    public string fireEffect = "", fireGuidingEffect = "";
    protected readonly List<SceneObject> _firePoints = [];
    protected WeaponInfo _weaponInfo;
    protected AttackInfo _attackInfo;
    protected Part _part;
    protected Unit _myUnit;

    // How this kind of weapon fires.
    public abstract int attackCount { get; }
    public abstract int attackCountChar { get; }
    public abstract AttackMode attackMode { get; }
    public abstract DamageMode defaulDamageMode { get; }

    // PENDING(weapons)
    public float fireDistanceBuffAdd, cooldownBuffAdd, durationBuffAdd, fireRateBuffAdd;
    public float fireDistanceBuffed => fireDistance + fireDistanceBuffAdd;
    public virtual bool isInAttacking => false;
    public virtual bool isFireReady => false;
    public virtual float weaponSlotRotate => 0;
    public virtual float weaponSlotRotateRange => 180;
    public AttackInfo attackInfoBuffed => _attackInfo;
    public void ReloadAttackDistance(Unit unit) { }
    public virtual void OnBuffChange() { }

    public Part part => _part;
    public AttackInfo attackInfo => _attackInfo;
    public WeaponInfo weaponInfo => _weaponInfo;
    public int dps => _weaponInfo.dps;
    public int dph => _weaponInfo.dph;

    protected override void Created() => _firePoints.AddRange(Object.ChildrenWithPrefix("FirePoint"));

    /// <summary>Reads what the part's definition says, once; the numbers follow with every calculation.</summary>
    public void LoadWeaponInfo()
    {
        if (_weaponInfo != null) return;
        _weaponInfo = new WeaponInfo();
        _weaponInfo.LoadInfo(Name, this);
    }

    public void LoadWeaponInfoSimpleUnit(string name, DefenceType defenceType)
    {
        if (_weaponInfo != null) return;
        _weaponInfo = new WeaponInfo();
        _weaponInfo.LoadInfoSimpleUnit(name, this, defenceType);
    }

    public void MC_CalAttributeAtPart()
    {
        _part = Get<Part>();
        _myUnit = _part.unit;
        LoadWeaponInfo();
        _attackInfo ??= new AttackInfo();
        _weaponInfo.Load(_part, this, _myUnit, _attackInfo);
        _attackInfo.srcPart = _part;
    }

    public void MC_CalAttributeAtUnit()
    {
        _part = Get<Part>();
        _myUnit = Get<Unit>();
        _attackInfo ??= new AttackInfo();
        _weaponInfo.LoadSimpleUnit(_myUnit.unitName, this, _myUnit, _attackInfo);
        _attackInfo.srcPart = _part;
    }

    public void MC_WriteInfoText(PartShowContentCollector pi) => _weaponInfo.ToInfoText(this, pi, true);
}

namespace Lampwarden.Game;

/// <summary>A weapon part: its numbers and the damage that it sends.</summary>
public abstract class Weapon : PartImp, ICalAttributeAtPart, IWriteInfoText
{
    public string bulletType = "";
    public float fireDistance, cooldown, duration, fireRate;
    public int infoAttackCount;
    public float rotateSpeed = 45, fireRotateStopCD = 0.1f;
    public string fireEffect = "", fireGuidingEffect = "";
    protected WeaponInfo _weaponInfo;
    protected AttackInfo _attackInfo;
    protected Part _part;
    protected Unit _myUnit;

    // How this kind of weapon fires.
    public abstract int attackCount { get; }
    public abstract int attackCountChar { get; }
    public abstract AttackMode attackMode { get; }
    public abstract DamageMode defaulDamageMode { get; }

    public Part part => _part;
    public AttackInfo attackInfo => _attackInfo;
    public WeaponInfo weaponInfo => _weaponInfo;
    public int dps => _weaponInfo.dps;
    public int dph => _weaponInfo.dph;

    /// <summary>Reads what the part's definition says, once; the numbers follow with every calculation.</summary>
    public void LoadWeaponInfo()
    {
        if (_weaponInfo != null) return;
        _weaponInfo = new WeaponInfo();
        _weaponInfo.LoadInfo(Name, this);
    }

    public void MC_CalAttributeAtPart()
    {
        _part = Get<Part>();
        _myUnit = _part.unit;
        _attackInfo ??= new AttackInfo();
        LoadWeaponInfo();
        _weaponInfo.Load(_part, this, _myUnit, _attackInfo);
        _attackInfo.srcPart = _part;
    }

    public void MC_WriteInfoText(PartShowContentCollector pi) => _weaponInfo.ToInfoText(this, pi, true);
}

/// <summary>A weapon part that never fires; also what is left of one whose kind the game does not know.</summary>
public class WeaponNone : Weapon
{
    public override int attackCount => 1;
    public override int attackCountChar => 1;
    public override AttackMode attackMode => AttackMode.Normal;
    public override DamageMode defaulDamageMode => DamageMode.Normal;
}

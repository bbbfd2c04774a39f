using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public class AppointLance : Projectile
{
    public Unit target;
    public float distance;
    public bool inAttack => false;
    public bool inDisapper => false;
    public void Init(Unit fromUnit, Weapon weapon, AttackInfo attackInfo) { }
    public virtual bool Attack(Unit t, AttackInfo info, float duration) => false;
    public virtual void EndAttack() { }
}

public class AppointFlash : Projectile
{
    public bool inAttack => false;
    public void Init(Unit unit) { }
    public virtual bool Attack(Unit fromUnit, Unit t, AttackInfo info) => false;
    public void EndAttack() { }
}

public class RayPierce : Projectile
{
    public float width, distance;
    public bool inAttacking;
    public void Init(Unit fromUnit) { }
    public void Attack(AttackInfo info) { }
}

public class MedicLink : Projectile
{
    public int hpRecoverPerSec;
    public Unit target { get; private set; }
    public bool inLink => false;
    public bool inMedic => false;
    public void Init(Unit fromUnit, int hpRecoverPerSec, float fireDistance) { }
    public bool Link(Unit t) => false;
    public void EndLink() { }
}

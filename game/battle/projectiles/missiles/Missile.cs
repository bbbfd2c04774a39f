namespace Lampwarden.Game;

// PENDING(weapons)
public class Bullet : Projectile
{
    public AttackInfo attackInfo;
    public float speed, rotateSpeed, distance, leftDistance;
}

public class Missile : Bullet
{
    public Unit destTarget;
}

public class MissileEngineTearer : Missile
{
    public Skill skill;
}

public class MissileSecondary : Missile
{
    public float speed2 = 1000, attack2scale = 0.5f, attackDistance2;
    public string flyerTypeName;
    public int attackCount;
}

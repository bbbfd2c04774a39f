namespace Lampwarden.Game;

/// <summary>Fires at a rate.</summary>
public abstract class WeaponNormal : Weapon
{
    public override int attackCountChar => 0;
    public override AttackMode attackMode => AttackMode.Normal;
    public override DamageMode defaulDamageMode => DamageMode.Normal;
}

/// <summary>Burns for a time, then rests.</summary>
public abstract class WeaponDPC : Weapon
{
    public override int attackCount => 1;
    public override int attackCountChar => 0;
    public override AttackMode attackMode => AttackMode.DPC;
    public override DamageMode defaulDamageMode => DamageMode.DPC;
}

/// <summary>The same, within a fixed arc.</summary>
public abstract class WeaponDPCAR : WeaponDPC;

/// <summary>A weapon part that never fires; also what is left of one whose kind the game does not know.</summary>
public class WeaponNone : Weapon
{
    public override int attackCount => 1;
    public override int attackCountChar => 1;
    public override AttackMode attackMode => AttackMode.Normal;
    public override DamageMode defaulDamageMode => DamageMode.Normal;
}

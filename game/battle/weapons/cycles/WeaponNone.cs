namespace Lampwarden.Game;

/// <summary>A weapon that never fires; also what is left of one whose kind the game does not know.</summary>
public class WeaponNone : Weapon
{
    public override bool isFireReady => false;
    public override int attackCount => 1;
    public override int attackCountChar => 1;
    public override AttackMode attackMode => AttackMode.Normal;

    protected override void _UpdateFire() { }
}

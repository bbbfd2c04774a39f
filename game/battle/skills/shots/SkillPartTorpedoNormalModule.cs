namespace Lampwarden.Game;

/// <summary>A ring of torpedoes around the ship, the first straight ahead.</summary>
public class SkillPartTorpedoNormalModule() : ShootingSkill("Torpedo")
{
    int attackCount;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount");
    }

    protected override void OnInit() => HoldBack(3);
    protected override void OnStartCast() => FireRing(unit.position, attackCount, unit.faceAngle);
}

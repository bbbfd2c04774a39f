namespace Lampwarden.Game;

/// <summary>A fan of missiles over the quarter circle ahead.</summary>
public class SkillPartMissileArray() : ShootingSkill("Missile")
{
    int attackCount;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount");
    }

    protected override void OnInit() => HoldBack(3);

    protected override void OnStartCast()
    {
        PlayFireSound();
        for (var i = 0; i < attackCount; i++)
        {
            var direction = KzUtils.AngleToDir(unit.faceAngle + 90f / attackCount * (i - attackCount / 2));
            Fire(unit.position + direction * unit.boundRadius * 1.5f, direction, Scattered());
        }
    }
}

namespace Lampwarden.Game;

/// <summary>A missile from every point of two rows.</summary>
public class SkillBossGuideMissile() : PointVolley("Missile")
{
    protected float delay = 3;

    protected override void OnNew()
    {
        base.OnNew();
        firePoints2 = PointsNamed(attr.info.GetStr("firePoint2", ""));
    }

    protected override void OnInit() => HoldBack(delay);
}

/// <summary>
/// Like <see cref="SkillBossGuideMissile"/>, but after a "delay" of its own, and with "randomTime" in no order. No ship has this skill
/// at present.
/// </summary>
public class SkillBossMissile : SkillBossGuideMissile
{
    protected override void OnNew()
    {
        base.OnNew();
        delay = attr.info.GetFloat("delay", delay);
        randomTime = attr.info.GetBool("randomTime", false);
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A ring of missiles around each of its points.</summary>
public class SkillBossGuideMissileCircle() : ShootingSkill("Missile")
{
    int attackCount;
    SceneObject[] firePoints;

    protected override void OnNew()
    {
        base.OnNew();
        attackCount = attr.GetInt("attackCount");
        firePoints = PointsNamed(attr.info.GetStr("firePoint", "CirclePoint"));
    }

    protected override void OnInit() => HoldBack(3);
    protected override void OnStartCast() => FireRings();

    protected void FireRings()
    {
        if (unit == null) return;
        foreach (var point in firePoints) FireRing(point.Position2, attackCount, firstAngle: 0);
    }
}

/// <summary>
/// Casts whenever it can: the boss glows and throws ring after ring, each announced by a pulse. The first time that its shield breaks,
/// it answers with one more ring. No ship has this skill at present.
/// </summary>
public class SkillBossGuideMissileCircleHuman : SkillBossGuideMissileCircle
{
    const float fadeIn = 0.5f, pulseToRing = 0.5f;

    enum Beat { Pulse, Ring, FadeOut }

    int circleCount;
    float circleTimeInterval;
    bool shieldBroken;
    UnitGlow glow;
    Delayed<Beat> beats, realTimeBeats;

    protected override void OnNew()
    {
        base.OnNew();
        circleCount = attr.GetInt("circleCount");
        circleTimeInterval = attr.Get("circleTimeInterval");
        (beats, realTimeBeats) = (Later<Beat>(Play), Later<Beat>(Play, realTime: true));
    }

    protected override void OnInit()
    {
        shieldBroken = false;
        glow = unit.Get<UnitGlow>();
        if (glow != null) glow.Init(KzConst.rebelFaction);
    }

    public override void OnUpdate()
    {
        if (IsReady) Cast();
        else if (!shieldBroken && unit.shield != null && !unit.shield.IsWork())
        {
            shieldBroken = true;
            beats.Add(0, Beat.Ring);
        }
        StepStates();
    }

    protected override void OnStartCast()
    {
        if (glow != null) glow.GlowStart(fadeIn);
        for (var ring = 0; ring < circleCount; ring++)
        {
            var pulseAt = fadeIn + circleTimeInterval * ring;
            beats.Add(pulseAt, Beat.Pulse);
            beats.Add(pulseAt + pulseToRing, Beat.Ring);
        }
        realTimeBeats.Add(fadeIn + circleTimeInterval * circleCount, Beat.FadeOut);
    }

    void Play(Beat beat)
    {
        if (beat == Beat.Ring) FireRings();
        if (glow == null) return;
        if (beat == Beat.Pulse) glow.Glow(circleTimeInterval);
        if (beat == Beat.FadeOut) glow.GlowEnd(circleTimeInterval);
    }
}

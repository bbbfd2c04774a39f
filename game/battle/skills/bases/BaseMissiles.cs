using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Missiles down a lane, one after another; their starting point sweeps from edge to edge and back.</summary>
public class SkillBaseAOEMissleArray() : BaseShootingSkill(CastType.Channel, "BigAOEMissile")
{
    const float gap = 120;
    const int gapsAcross = 5;

    Delayed<int> launches;

    protected override void OnNew()
    {
        base.OnNew();
        launches = Later<int>(Launch);
    }

    protected override void OnStartCast()
    {
        for (var i = 0; i < attackCount; i++) launches.Add(i * Spacing(duration, attackCount), i);
    }

    void Launch(int i)
    {
        var x = LaneX - KzConst.battleKzmoveChannelHalfWidth + gap * Maths.PingPong(i, gapsAcross);
        Fire(BehindBase(x, 400), Forward, attackInfo);
    }
}

/// <summary>Waves of missiles, fanned out over the whole field from behind the middle base.</summary>
public class SkillBaseAOEMissleCircle() : BaseShootingSkill(CastType.Click, "Missile")
{
    const float arc = 120, startRadius = 300;

    int circleCount;
    Delayed<int> launches;

    protected override void OnNew()
    {
        base.OnNew();
        circleCount = attr.GetInt("circleCount");
        launches = Later<int>(Launch);
    }

    protected override void OnStartCast()
    {
        var waveTime = Spacing(duration, circleCount);
        for (var wave = 0; wave < circleCount; wave++)
            for (var i = 0; i < attackCount; i++) launches.Add(waveTime * (wave + TavoRandom.Range(0, 0.1f)), i);
    }

    void Launch(int i)
    {
        var direction = Maths.Rotate(Forward, i * Spacing(arc, attackCount) - arc / 2);
        var shot = attackInfo.Copy();
        shot.bulletDistance *= TavoRandom.Range(0.8f, 1.2f);
        Fire(BehindBase(0, 500) + direction * startRadius, direction, shot);
    }
}

/// <summary>A rain of missiles on a circle.</summary>
public class SkillBaseAOEMissleGroup() : BaseShootingSkill(CastType.Click, "PositionAOEMissile")
{
    Delayed<int> launches;

    protected override void OnNew()
    {
        base.OnNew();
        launches = Later<int>(_ => Launch());
    }

    protected override void OnStartCast()
    {
        for (var i = 0; i < attackCount; i++) launches.Add(TavoRandom.Range(0, duration), i);
    }

    void Launch()
    {
        var shot = attackInfo.Copy();
        shot.positionDest = castPosition + TavoRandom.InsideCircle() * castRadius;
        Fire(BehindBase(shot.positionDest.X, 400), Forward, shot);
    }
}

/// <summary>One heavy missile down a lane.</summary>
public class SkillBaseBigBomb() : BaseShootingSkill(CastType.Click, "BigAOEMissile")
{
    protected override void OnStartCast() => Fire(BehindBase(LaneX, 450), Forward, attackInfo);
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Darts from one random point to the next: forward until it is near its target, then to and fro before it.</summary>
public class KzUnitAI_MiniFighter : KzUnitAI_Summoned
{
    public const int Return = 101;

    const float shortHop = 300, longHop = 600;

    // It likes to be between these distances from its target.
    const float nearest = 400, farthest = 600;

    Vector2 _dir, _point;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        Dart(isFirstFrame);
        var isLevel = m_AttackTargetUnit != null && MathF.Abs(y - m_AttackTargetUnit.position.Y) < attackDistance;
        unit.AimTarget(isLevel ? m_AttackTargetUnit : null);
        if (isLevel) OpenFire();
        else CeaseFire();
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => CmdUpdate_KzMove(cmd, isFirstFrame);

    protected override bool CmdUpdate_Stop(Cmd cmd, bool isFirstFrame)
    {
        Dart(isFirstFrame);
        return true;
    }

    void Dart(bool isFirstFrame)
    {
        var speed = unit.engine.moveSpeedBuffed;
        // Below 0 when the fighter has flown past its point in a long frame: it needs a new point then, too.
        var wayLeft = Vector2.Dot(_point - unit.position, _dir);
        if (isFirstFrame || wayLeft < Clock.SmoothDelta * 5 * speed) CalcPoint();
        PutAt(Object.Position2 + _dir * speed * Clock.Delta);
    }

    void CalcPoint()
    {
        _point = WithinField(KzBattle.isBattleKz ? PointInLane() : PointInOpenField());
        _dir = DirectionOf(_point - unit.position);
        Object.Up = _dir;
    }

    Vector2 PointInLane()
    {
        var across = KzConst.battleKzmoveChannelPosX[channel] + TavoRandom.Range(-1f, 1f) * KzConst.battleKzmoveChannelHalfWidth;
        var isNear = FindAnythingInReach() && Past(m_AttackTargetUnit.position.Y) > -farthest;
        return new Vector2(across, isNear
            ? m_AttackTargetUnit.position.Y - forward * TavoRandom.Range(nearest, farthest)
            : y + forward * TavoRandom.Range(shortHop, longHop));
    }

    Vector2 PointInOpenField()
    {
        var heading = unit.up;
        var hop = TavoRandom.Range(shortHop, longHop);
        if (FindUnit(KzConst.battleAllSearchDis))
        {
            var way = m_AttackTargetUnit.position - unit.position;
            heading = DirectionOf(way);
            if (way.Length() < farthest) hop = way.Length() - TavoRandom.Range(nearest, farthest);
        }
        var side = TavoRandom.Range(0, 2) == 0 ? 1 : -1;
        return unit.position + heading * hop + RightOf(heading) * side * TavoRandom.Range(100, 300);
    }
}

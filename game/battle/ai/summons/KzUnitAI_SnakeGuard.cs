using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A guard that spins and circles its summoner. When the summoner has died, it circles the place where that happened, and fires at no
/// new targets. No ship flies with this pilot at present.
/// </summary>
public class KzUnitAI_SnakeGuard : KzUnitAI_Summoned
{
    public const float radius = 500;

    bool circlesLeft;
    Vector2 _lastSummonerPos;

    protected override void OnInit() => _lastSummonerPos = summonerUnit != null ? summonerUnit.position : unit.position;

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        Circle(isFirstFrame);
        if (!hasLivingSummoner) return true;
        if (FindAllAround(attackDistance) || FindStation()) Engage(m_AttackTargetUnit);
        else Disengage();
        return true;
    }

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => CmdUpdate_KzMove(cmd, isFirstFrame);

    protected override bool CmdUpdate_Stop(Cmd cmd, bool isFirstFrame)
    {
        Circle(isFirstFrame);
        return true;
    }

    void Circle(bool isFirstFrame)
    {
        Spin();
        if (hasLivingSummoner)
        {
            _lastSummonerPos = _summoner.unit.position;
            if (isFirstFrame) circlesLeft = isLeftOfSummoner;
        }
        var step = unit.engine.moveSpeed * Clock.Delta * 0.5f;
        var outwards = unit.position - _lastSummonerPos;
        var angle = KzUtils.DirToAngle(outwards) + (circlesLeft ? step : -step) / MathF.PI;
        PutAt(_lastSummonerPos + Maths.Direction(angle) * Maths.MoveTowards(outwards.Length(), radius, step));
    }
}

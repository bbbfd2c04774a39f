using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A carrier's craft. It loops between its carrier and a point beyond the carrier's target, fires at what it meets,
/// and flies home when the carrier has nothing left to attack.
/// </summary>
public class KzUnitAI_Craft : KzUnitAI_Summoned
{
    public const int Return = 101;

    const float nearFarPoint = 300, patrolLength = 800, lookEvery = 0.1f;

    // A craft that turns too slowly would circle its carrier for ever, so a long way home sharpens its turns.
    const float calmReturnSeconds = 15, turnDoublesEvery = 5;

    // The shape of the present loop; each loop has one of its own.
    Vector2 farPoint;
    float sideShift, overshoot, narrowness;
    bool fliesClockwise, hasReachedFarPoint;
    float inReturnTimer;

    Vector2 carrierPlace => _summoner.unit.position;
    bool hasCarrierTarget => _summoner.attackTargetUnit != null && _summoner.attackTargetUnit.isAlive;
    Vector2 nextPlace => Object.Position2 + Object.Up * unit.engine.moveSpeedBuffed * Clock.Delta;

    protected override void Created()
    {
        base.Created();
        RegCmd(Return, CmdUpdate_Return);
    }

    protected override void OnInit()
    {
        hasReachedFarPoint = false;
        specialMoveMode = isMiniUnit = true;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame) => Patrol(isFirstFrame, mayFire: true);
    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) => Patrol(isFirstFrame, mayFire: true);
    protected override bool CmdUpdate_Stop(Cmd cmd, bool isFirstFrame) => Patrol(isFirstFrame, mayFire: false);

    bool Patrol(bool isFirstFrame, bool mayFire)
    {
        if (!hasLivingSummoner)
        {
            Object.Position2 = nextPlace;
            return true;
        }
        if (hasReachedFarPoint && !hasCarrierTarget)
        {
            hasReachedFarPoint = false;
            PushCmd(Return);
            return false;
        }
        if (isFirstFrame) BeginLoop();
        FlyLoop();
        if (mayFire) Strafe();
        return true;
    }

    void BeginLoop()
    {
        fliesClockwise = isLeftOfSummoner;
        sideShift = TavoRandom.Range(-50f, 50f);
        overshoot = TavoRandom.Range(200f, 450f);
        narrowness = TavoRandom.Range(2f, 3f);
        hasReachedFarPoint = false;
        farPoint = carrierPlace + new Vector2(0, forward * patrolLength);
    }

    void FlyLoop()
    {
        if (hasCarrierTarget)
        {
            var target = _summoner.attackTargetUnit.position;
            farPoint = target + DirectionOf(target - carrierPlace) * overshoot;
        }
        var center = (farPoint + carrierPlace) / 2 + new Vector2(sideShift, 0);
        var outwards = (unit.position - center) * new Vector2(narrowness, 1);
        Object.Up = fliesClockwise ? RightOf(outwards) : -RightOf(outwards);
        PutAt(nextPlace);
        if (Vector2.Distance(unit.position, farPoint) < nearFarPoint) hasReachedFarPoint = true;
    }

    void Strafe()
    {
        var hasShip = FindUnit(attackDistance);
        unit.targetLocked = m_AttackTargetUnit;
        if (!hasShip && !FindStation()) return;
        unit.AimTarget(m_AttackTargetUnit);
        OpenFire();
    }

    protected override Unit _DetectTarget(Unit curTarget, float searchRange)
    {
        if (StaysInReach(curTarget, searchRange, lookEvery)) return curTarget;
        _detectTimer = lookEvery;
        return _FindTarget(searchRange);
    }

    bool CmdUpdate_Return(Cmd cmd, bool isFirstFrame)
    {
        if (isFirstFrame) inReturnTimer = 0;
        if (!hasLivingSummoner || hasCarrierTarget)
        {
            PushCmd(hasLivingSummoner ? KzMove : FreeAttack);
            return false;
        }
        inReturnTimer += Clock.Delta;
        var way = carrierPlace - unit.position;
        if (way.Length() < _summoner.unit.boundRadius)
        {
            Land();
            return false;
        }
        var doublings = MathF.Max(0, MathF.Ceiling((inReturnTimer - calmReturnSeconds) / turnDoublesEvery));
        KzUtils.RotateToDir(way, Object, unit.engine.rotateSpeed * MathF.Pow(2, doublings));
        Object.Position2 = nextPlace;
        return true;
    }

    void Land()
    {
        if (!unit.isAlive) return;
        _summoner.skill?.Unsummon(unit);
        unit.Free();    // even one that the carrier's skill has not launched itself
    }
}

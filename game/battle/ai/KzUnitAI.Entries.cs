using Lampwarden.Engine;

namespace Lampwarden.Game;

// The ways onto the field. A unit outside the lanes has none.
public partial class KzUnitAI
{
    // After this long in the queue at the start line, a ship pushes through the others.
    const float patienceSeconds = 5;

    float _inEnterTime;

    /// <summary>Flies the unit into its lane from behind the start line.</summary>
    protected virtual bool CmdUpdate_KzEnter(Cmd cmd, bool isFirstFrame)
    {
        if (isOtherUnit) return false;
        CountEntry(isFirstFrame);
        var depth = unit.isVeryLarge ? 400 : 200;
        if (IsFrontOf(0, depth - unit.boundRadius - KzConst.battleKzStartPosY))
        {
            Enter();
            unit.mainFrame.BlockEnable(true);
            return false;
        }
        FlyIn();
        if (_inEnterTime > patienceSeconds) unit.mainFrame.BlockEnable(false);
        return true;
    }

    /// <summary>Flies the unit straight ahead for one second; the battle has made it valid already.</summary>
    protected virtual bool CmdUpdate_KzSimpleEnter(Cmd cmd, bool isFirstFrame)
    {
        if (isOtherUnit) return false;
        CountEntry(isFirstFrame);
        if (_inEnterTime > 1) return false;
        FlyIn();
        return true;
    }

    protected virtual float cruiseEnterOffset => KzConst.battleCruiseEnterOffset;

    protected virtual bool CmdUpdate_KzCruiseEnter(Cmd cmd, bool isFirstFrame) =>
        RushIn(isFirstFrame, cruiseEnterOffset, seconds: 3, linger: 0.5f * randomFactor);

    protected virtual bool CmdUpdate_KzMovieEnter(Cmd cmd, bool isFirstFrame) => RushIn(isFirstFrame, 800, seconds: 1, linger: 0);

    /// <summary>Comes in fast and brakes evenly, so that it covers about that distance in that time whatever its engine.</summary>
    bool RushIn(bool isFirstFrame, float distance, float seconds, float linger)
    {
        if (isOtherUnit) return false;
        CountEntry(isFirstFrame);
        var engine = unit.engine;
        if (_inEnterTime > seconds + linger)
        {
            engine.moveSpeedBuffAdd = 0;    // first, or it would wipe the speed of the buffs that start now
            Enter();
            return false;
        }
        var braking = (distance - seconds * engine.moveSpeed) * 2 / (seconds * seconds);
        var speed = seconds * braking + engine.moveSpeed - 1.1f * braking * _inEnterTime;
        engine.moveSpeedBuffAdd = Math.Max(0, (int)speed - engine.moveSpeed);
        FlyIn();
        return true;
    }

    void CountEntry(bool isFirstFrame)
    {
        if (isFirstFrame)
        {
            _inEnterTime = 0;
            isEntered = false;
        }
        _inEnterTime += Clock.Delta;
    }

    void FlyIn()
    {
        Disengage();
        Advance();
    }

    protected void Enter()
    {
        unit.Valid();
        isEntered = true;
    }
}

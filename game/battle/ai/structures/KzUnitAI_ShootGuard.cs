using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A gun that a base drops into a lane. It spins, fires all the time, and burns its own hull away.</summary>
public class KzUnitAI_ShootGuard : KzUnitAI
{
    const float _cycle = 0.25f;

    float _timer;
    int _hpReduce;

    protected override void OnInit() => _hpReduce = 0;

    /// <param name="lifeDuration">Seconds that its hull lasts if nobody hits it.</param>
    public void InitShootGuard(float lifeDuration)
    {
        _hpReduce = Math.Max(1, (int)(_cycle * (unit.hp / lifeDuration)));
        _timer = _cycle;
    }

    protected override bool CmdUpdate_KzEnter(Cmd cmd, bool isFirstFrame)
    {
        if (!isOtherUnit) Enter();
        return false;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        Spin();
        _timer -= Clock.Delta;
        if (_timer < 0)
        {
            _timer += _cycle;
            unit.curHp = Math.Max(0, unit.curHp - _hpReduce);
        }
        return StandAndFire(true);
    }
}

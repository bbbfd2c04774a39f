using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Runs an action every so many seconds, for each slot on its own: one holder, several periodic jobs.</summary>
/// <param name="unscaledTime">Goes on while the game is paused.</param>
public class TavoRepeatExecutor(bool unscaledTime, TavoRepeatExecutor.CatchUpMode catchUpMode)
{
    /// <summary>What becomes of runs that a long frame has missed: nothing, one more per call, or all at once.</summary>
    public enum CatchUpMode { Simple, OneExecuteInOneFrame, LoopExcueteInOneFrame }

    const float notArmed = -1;
    readonly List<float> _execTime = [];

    float Now => unscaledTime ? Clock.RealNow : Clock.Now;

    /// <summary>Lets the next run come one interval from now.</summary>
    public void Touch(int slot = 0)
    {
        Grow(slot);
        _execTime[slot] = Now;
    }

    public void Update(float interval, Action action) => Update(interval, 0, action);

    /// <summary>Once a frame. The first call only starts the clock.</summary>
    public void Update(float interval, int slot, Action action)
    {
        Grow(slot);
        var now = Now;
        var last = _execTime[slot];
        if (last < 0 || last > now) _execTime[slot] = now;    // also when the clock has been wound back
        else if (interval <= 0)
        {
            action();
            _execTime[slot] = now;
        }
        else if (catchUpMode is CatchUpMode.Simple or CatchUpMode.OneExecuteInOneFrame)
        {
            if (now <= last + interval) return;
            _execTime[slot] = catchUpMode == CatchUpMode.Simple ? now : last + interval;
            action();
        }
        else while (_execTime[slot] + interval < now)
        {
            _execTime[slot] += interval;
            action();
        }
    }

    void Grow(int slot)
    {
        while (_execTime.Count <= slot) _execTime.Add(notArmed);
    }
}

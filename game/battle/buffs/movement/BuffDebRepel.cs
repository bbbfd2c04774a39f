using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Stops the unit's engine and pushes it backwards, ever more slowly. No ship gets this buff at present.</summary>
public class BuffDebRepel : Buff
{
    const float fullPushSeconds = 0.2f;

    int engineSpeed;
    float backSpeed, backSpeedAttenuation, timer;

    protected override void OnInit()
    {
        duration = Attr("buffDuration");
        backSpeed = Attr("backSpeed");
        backSpeedAttenuation = backSpeed / 200;
        timer = 0;
    }

    protected override void OnStart()
    {
        // Under another push the engine reads 0. The true speed is handed on, and the last push to end gives it back.
        engineSpeed = OtherPush()?.engineSpeed ?? unitOn.engine.moveSpeed;
        unitOn.engine.moveSpeed = 0;
    }

    protected override void OnUpdate()
    {
        timer += Clock.Delta;
        if (timer >= duration) return;
        unitOn.Object.Position2 -= unitOn.up * (Clock.Delta * backSpeed);
        if (timer <= fullPushSeconds) return;
        backSpeed = Math.Max(0, backSpeed - backSpeedAttenuation * Clock.Delta);
        backSpeedAttenuation += backSpeedAttenuation / 6;
    }

    protected override void OnCancel()
    {
        if (OtherPush() == null) unitOn.engine.moveSpeed = engineSpeed;
    }

    BuffDebRepel OtherPush()
    {
        foreach (var buff in unitOn.buffList.buffs)
            if (buff != this && buff is BuffDebRepel { start: true, cancel: false } push) return push;
        return null;
    }
}

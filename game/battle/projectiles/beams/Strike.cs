using System.Numerics;

namespace Lampwarden.Game;

/// <summary>A beam that lights up once for each shot. The damage follows after a moment, whatever has become of the picture.</summary>
public abstract class Strike : Beam
{
    readonly record struct Blow(Unit Attacker, AttackInfo Info, Vector2 From);

    /// <summary>A second record, for looking at targets without losing what was found before.</summary>
    protected readonly TargetPick probe = new();
    readonly Timetable<Blow> blows = new();

    protected void StrikeAfter(float delay, Unit attacker, AttackInfo info) => blows.Add(new Blow(attacker, info, origin), delay);

    /// <summary>Strikes what it touched last; the hull, if that was a shield which has broken since.</summary>
    protected void Land(Unit fromUnit, AttackInfo info, Vector2 fromPos, string hitEffect)
    {
        probe.CopyFrom(_targetPick);
        if (probe.shield != null && !probe.shield.IsWork()) probe.ToUnit();
        info.AttackOn(probe, fromPos, fromUnit, hitEffect, faction, model.color, null);
    }

    protected abstract void _TakeAttack(Unit fromUnit, AttackInfo info, Vector2 fromPos);
    protected abstract void Animate();

    /// <summary>Ends the picture of the beam.</summary>
    public abstract void EndAttack();

    protected override void Frame()
    {
        if (Common.pause) return;
        Animate();
        blows.Advance();
        while (blows.TakeDue(out var blow)) _TakeAttack(blow.Attacker, blow.Info, blow.From);
    }

    protected override void Disabled()
    {
        blows.Clear();
        EndAttack();
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A quiet "cooldown", then its points strike one after another over "duration": each a different enemy of the lane, as long as there
/// are enough. It keeps its own clock, whatever the cast state.
/// </summary>
public class SkillBossFlash() : ShootingSkill("Flash")
{
    readonly AttackUtils.AttackRangeFilter struck = new();
    AppointFlash[] flashes;
    float cycleLeft, untilNextFlash;
    int nextFlash;

    protected override void OnNew()
    {
        base.OnNew();
        var points = PointsNamed(attr.info.GetStr("skillPointName", ""));
        flashes = Array.ConvertAll(points, point => Mount<AppointFlash>(flyerTypeName, "Flash", point, depth: -1));
        foreach (var flash in flashes) flash.Init(unit);
    }

    protected override void OnInit()
    {
        HoldBack(1);
        cycleLeft = 0;
        BeginCycle();
    }

    void BeginCycle()
    {
        untilNextFlash = 0;
        nextFlash = 0;
        struck.Clear();
    }

    public override void OnUpdate()
    {
        if (HasLane) StepCycle();
        base.OnUpdate();
    }

    void StepCycle()
    {
        cycleLeft -= Clock.Delta;
        if (untilNextFlash > 0) untilNextFlash -= Clock.Delta;
        if (cycleLeft <= duration && untilNextFlash <= 0)
        {
            if (nextFlash < flashes.Length) Strike(flashes[nextFlash++]);
            untilNextFlash += duration / (flashes.Length + 1);
        }
        if (cycleLeft >= 0) return;
        cycleLeft += cooldown + duration;
        BeginCycle();
    }

    void Strike(AppointFlash flash)
    {
        var enemy = ChooseEnemy();
        if (enemy == null) return;
        flash.Object.Up = DirectionTo(enemy, flash.Object.Position2);
        if (flash.Attack(unit, enemy, attackInfo)) ShowUse();
    }

    /// <summary>The first in reach that this cycle has spared so far, else the first in reach.</summary>
    Unit ChooseEnemy()
    {
        Unit first = null;
        foreach (var enemy in EnemiesInLane)
        {
            if (Math.Abs(enemy.position.Y - unit.position.Y) >= castDistance) continue;
            if (struck.Test(enemy)) return enemy;
            if (first == null) first = enemy;
        }
        return first;
    }
}

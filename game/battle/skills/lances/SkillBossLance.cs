using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Lances on the boss's lance points that hold enemies of its lane, all its life and whatever the cast state. No ship has this skill
/// at present.
/// </summary>
public class SkillBossLance : LanceBattery
{
    const float tick = 0.2f, extraPointSpacing = 100;

    float fireTimer;

    protected override Sharing UsualSharing => Sharing.Free;

    protected override void OnNew()
    {
        base.OnNew();
        var perPoint = attr.GetInt("attackCount");
        var wanted = attr.GetInt("lanceCount");
        foreach (var point in PointsNamed("LancePoint").Take(wanted)) AddRow(point, perPoint, "Lance", depth: -1);

        // A model that lacks two or more points gets them in a row across its middle.
        var found = rows.Count;
        if (wanted - found < 2) return;
        for (var i = found; i < wanted; i++) AddRow(unit.Object, perPoint, "Lance", depth: -1, extraPointSpacing * (i + (1 - found) / 2f));
    }

    protected override void OnInit()
    {
        HoldBack(1);
        fireTimer = 0;
    }

    protected override void OnFree() => ResetLances();
    protected override void Attack(Lance lance, Unit enemy) => lance.beam.Attack(enemy, attackInfo, duration);

    public override void OnUpdate()
    {
        if ((fireTimer -= Clock.Delta) <= 0)
        {
            ShareOut();
            fireTimer = tick;
        }
        base.OnUpdate();
    }
}

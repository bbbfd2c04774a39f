using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>While it casts, lances across the ship's bow hold enemies of its lane; each rests a moment between two targets.</summary>
public class SkillAutoLance : LanceBattery
{
    float fireUpdateTime, fireDuration, fireCooldown, fireTimer;

    protected override Sharing UsualSharing => Sharing.OneInAll;

    protected override void OnNew()
    {
        base.OnNew();
        fireUpdateTime = attr.info.GetFloat("fireUpdateTime", 0.05f);
        fireCooldown = attr.info.GetFloat("fireCooldown", 0.25f);
        fireDuration = attr.info.GetFloat("fireDuration", 999);

        var pointCount = attr.GetInt("firePointCount", 1);
        var step = Spacing(unit.bound.Size.X / 2, pointCount);
        for (var i = 0; i < pointCount; i++)
        {
            var point = Keep(new SceneObject("AutoLancePoint", unit.Object));
            point.LocalPosition = new(step * ((pointCount - 1) / 2f - i), 0.35f * unit.boundRadius, 0);
            AddRow(point, attr.GetInt("attackCount", 1), "AutoLance", depth: 0);
        }
    }

    protected override void OnInit()
    {
        HoldBack(1);
        fireTimer = 0;
    }

    protected override void OnStartCast() => ResetLances();
    protected override void OnEndCast() => ResetLances();

    protected override bool OnCasting()
    {
        if ((fireTimer -= Clock.Delta) <= 0)
        {
            ShareOut();
            fireTimer = fireUpdateTime;
        }
        foreach (var row in rows)
            foreach (var lance in row.Lances)
                if (lance.isBusy) Step(lance);
        return true;
    }

    protected override void Attack(Lance lance, Unit enemy)
    {
        lance.beam.Attack(enemy, attackInfo, fireDuration);
        lance.isBusy = true;
        lance.attackTimer = fireDuration;
        lance.cdTimer = fireCooldown;
    }

    static void Step(Lance lance)
    {
        var isResting = lance.attackTimer <= 0;
        if (isResting) lance.isBusy = (lance.cdTimer -= Clock.Delta) > 0;
        else if ((lance.attackTimer -= Clock.Delta) <= 0 || !lance.beam.inAttack)
        {
            lance.beam.EndAttack();
            lance.attackTimer = 0;
        }
    }
}

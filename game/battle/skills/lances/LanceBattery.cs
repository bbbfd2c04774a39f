using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A skill with rows of lance beams on several points, which it shares out among the enemy ships of its lane.</summary>
public abstract class LanceBattery() : ShootingSkill("Lance_1")
{
    /// <summary>How many lances may hold one enemy. Tables say it by number, as "avoidAttackSameUnitLevel".</summary>
    protected enum Sharing { Free, OnePerPoint, OneInAll }

    protected class Lance(AppointLance beam)
    {
        public readonly AppointLance beam = beam;

        /// <summary>Whether the lance is in use, or resting after it.</summary>
        public bool isBusy;
        public float attackTimer, cdTimer;
    }

    protected readonly record struct Row(SceneObject Point, Lance[] Lances, AttackUtils.AttackRangeFilter Held);

    protected readonly List<Row> rows = [];
    readonly AttackUtils.AttackRangeFilter heldByAll = new();
    Sharing sharing;

    protected abstract Sharing UsualSharing { get; }
    protected abstract void Attack(Lance lance, Unit enemy);

    protected override void OnNew()
    {
        base.OnNew();
        var level = attr.info.GetInt("avoidAttackSameUnitLevel", (int)UsualSharing);
        sharing = level is 0 or 1 ? (Sharing)level : Sharing.OneInAll;
    }

    protected void AddRow(SceneObject point, int count, string objectName, float depth, float offsetX = 0)
    {
        var lances = new Lance[Math.Max(0, count)];
        for (var i = 0; i < lances.Length; i++)
        {
            var beam = Mount<AppointLance>(flyerTypeName, objectName, point, depth);
            beam.Object.LocalPosition = new(offsetX, 0, depth);
            beam.Init(unit, null, attackInfo);
            lances[i] = new Lance(beam);
        }
        rows.Add(new Row(point, lances, sharing == Sharing.OneInAll ? heldByAll : new()));
    }

    protected void ResetLances()
    {
        foreach (var row in rows)
            foreach (var lance in row.Lances)
            {
                lance.beam.EndAttack();
                lance.isBusy = false;
                lance.attackTimer = 0;
                lance.cdTimer = 0;
            }
    }

    /// <summary>Turns the burning lances after their targets, and gives the idle ones new targets.</summary>
    protected void ShareOut()
    {
        if (!HasLane) return;
        foreach (var row in rows) row.Held.Clear();
        foreach (var row in rows) Track(row);
        foreach (var row in rows) Assign(row);
    }

    static void Track(Row row)
    {
        foreach (var lance in row.Lances)
        {
            if (!lance.beam.inAttack) continue;
            lance.beam.Object.Up = DirectionTo(lance.beam.target, lance.beam.Object.Position2);
            row.Held.Add(lance.beam.target);
        }
    }

    void Assign(Row row)
    {
        var from = row.Point.Position2;
        foreach (var enemy in EnemiesInLane)
        {
            if (enemy.isSpecial || Math.Abs(enemy.position.Y - from.Y) > castDistance || enemy.IsProjectByOtherShield()) continue;
            if (sharing != Sharing.Free && !row.Held.Test(enemy)) continue;
            if (FirstIdle(row) is not { } lance) return;
            if (!enemy.isBase) lance.beam.Object.Up = DirectionTo(enemy, from);
            Attack(lance, enemy);
        }
    }

    static Lance FirstIdle(Row row)
    {
        foreach (var lance in row.Lances)
            if (!lance.isBusy && !lance.beam.inAttack) return lance;
        return null;
    }
}

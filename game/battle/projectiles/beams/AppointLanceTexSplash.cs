using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A lance that forks where it meets a hull, to the ships around: to each once in a cast.</summary>
public class AppointLanceTexSplash : AppointLanceTex
{
    public int subCount;
    public string subTypeName = "";
    public readonly List<AppointLanceTex> subLance = [];

    static readonly Hit[] _hits = new Hit[256];
    readonly AttackUtils.AttackRangeFilter m_Filter = new();
    readonly TargetPick neighbour = new();
    AttackInfo subAttackInfo;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        subTypeName = infoBullet.param.GetStr("subType", "");
        subCount = infoBullet.param.GetInt("subCount", 0);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        while (subLance.Count < subCount && BulletManager.CreateUnmanaged<AppointLanceTex>(subTypeName, fromUnit, Object.Parent).Lives(out var fork))
            subLance.Add(fork);
        foreach (var fork in subLance) fork.OnInit(p, dir, fromUnit, playerId, info);
    }

    public override bool Attack(Unit t, AttackInfo info, float duration)
    {
        subAttackInfo ??= info.Copy();
        if (isIdle) m_Filter.Clear();    // a cast that simply ran out was never ended
        return base.Attack(t, info, duration);
    }

    public override void EndAttack()
    {
        EndForks();
        base.EndAttack();
        m_Filter.Clear();
    }

    protected override void Disabled()
    {
        base.Disabled();
        m_Filter.Clear();
        subAttackInfo = null;
    }

    void EndForks()
    {
        foreach (var fork in subLance) fork.EndAttack();
    }

    protected override void _OnAttack(TargetPick targetPick)
    {
        if (targetPick.shield != null) EndForks();
        else if (target != null) Fork(targetPick.point);
    }

    void Fork(Vector2 from)
    {
        foreach (var fork in subLance)
        {
            fork.Object.Position2 = from;
            if (fork.inAttack) fork.PointAt(fork.target.position);
        }
        m_Filter.ClearNull();
        foreach (var hit in _hits.AsSpan(0, Collisions.Circle(from, m_Info.aoeRadius, LayerManager.GetLayer(target).unitMask, _hits)))
        {
            if (!subLance.Find(static fork => fork.isIdle).Lives(out var idle)) return;
            if (!neighbour.From(hit)) continue;
            var ship = neighbour.ownUnit;
            if (ship.isSpecial || ship.IsProjectByOtherShield() || !m_Filter.Test(ship)) continue;
            idle.PointAt(ship.position);
            idle.Attack(ship, subAttackInfo, _duration);
        }
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Burns everything in front of it. Buffs do not make its flame last longer.</summary>
public class FlameShooter : WeaponDPCAR
{
    protected RangeFlamer[] flamers = [];

    protected virtual float burnTime => duration;
    protected virtual int mostFlamers => 1;

    protected override void Start()
    {
        flamers = Array.FindAll(Mount<RangeFlamer>("Flamer", mostFlamers, depth: 0), flamer => flamer != null);
        foreach (var flamer in flamers) flamer.Init(_myUnit);
        base.Start();
    }

    protected override bool FireImp()
    {
        foreach (var flamer in flamers) flamer.Attack(attackInfoBuffed, burnTime, weaponInfo.attackArc);
        if (flamers.Length > 0) Sound(KzAudio.None);
        return true;
    }

    protected override bool IsCastingBreakOff() => flamers.Length == 0 || !flamers[0].IsAttacking();

    protected override void StopFireImp()
    {
        foreach (var flamer in flamers) flamer.EndAttack();
    }
}

/// <summary>A boss's flame, which burns red while the boss mends itself. No ship has such a weapon at present.</summary>
public class FlameShooterSuperAR : FlameShooter
{
    static readonly Color red = new(1, 0, 0);

    protected override float burnTime => durationBuffed;

    public override void OnBuffChange()
    {
        base.OnBuffChange();
        var isMending = _myUnit.buffList.Get("BossRestoreHp") != null;
        foreach (var flamer in flamers) flamer.SetColor(isMending ? red : Common.factions[_myUnit.faction].mainColor);
    }
}

/// <summary>A flame on every fire point. The hull must point at the target. No ship has such a weapon at present.</summary>
public class FlameShooterMulti : FlameShooter
{
    protected override float burnTime => durationBuffed;
    protected override int mostFlamers => int.MaxValue;

    protected override bool AimAt(TargetFinder finder) => IsPointingAt(finder);
}

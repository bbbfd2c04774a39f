using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>For parts that bring engines of their own.</summary>
public interface IGetFlameEffect
{
    void MC_GetFlameEffect(FlameCtrl flameCtrl);
}

// The hull keeps the unit's standing orders. Its MoveCtrl, chosen once, carries them out in every frame.
public partial class MainFrame
{
    const float sameAngle = 0.001f;

    public FlameCtrl flameCtrl { get; } = new();

    /// <summary>For one-piece units: the target that the hull turns to, and how exactly it must face it.</summary>
    public TargetFinder_Unit2Enemy unitTargetFinder;

    // What has come of the unit's flight in this frame.
    public bool inMoving { get; set; }
    public bool isBlocked { get; set; }
    public Vector2 velocity { get; set; }
    public float speed { get; set; }

    public Engine engine => m_myUnit.engine;

    // The orders; z says whether one is given.
    internal Vector3 moveToDestPos, m_FaceToDir;
    internal Unit _aimTarget;

    /// <summary>Seconds for which the hull cannot turn: the gun has just fired.</summary>
    internal float rotateCDTimer;

    MoveCtrl moveCtrl;
    bool _inTeleport;

    // ---- orders ----

    public void MoveTo(Vector3 destPos) => moveToDestPos = destPos.Z > 0 ? destPos : moveToDestPos with { Z = destPos.Z };
    public void FaceTo(Vector3 dir) => m_FaceToDir = dir.Z > 0 ? dir : m_FaceToDir with { Z = 0 };
    public void AimTarget(Unit target) => _aimTarget = target;
    public void SetRotateCDCall(float cd) => rotateCDTimer = cd;

    /// <summary>Whether the unit steers round other ships.</summary>
    public bool IsBlockEnable() => Control().isBlockEnable;
    public void BlockEnable(bool yes) => Control().OnBlockEnable(yes);
    public void TurnEnable(bool yes) => Control().OnTurnEnable(yes);

    public void StartTeleport()
    {
        _inTeleport = true;
        Control().OnLeave();
    }

    public void EndTeleport(Vector2 pos, Vector2 face) => Reset(pos, Maths.AngleOf(face));

    /// <summary>Puts the unit at a place at once, with that heading.</summary>
    public void Reset(Vector2 pos, float faceAngle)
    {
        _inTeleport = false;
        var ship = m_myUnit != null ? m_myUnit.Object : Object;
        ship.Position2 = pos;
        ship.Angle = faceAngle;
        if (Get<Collider>() is { On: true } collider) collider.ForgetWay();
        moveCtrl?.OnArrive(pos);
    }

    /// <summary>Forgets all that the hull was told in its last life.</summary>
    public void Reinit()
    {
        moveToDestPos = default;
        m_FaceToDir = default;
        _aimTarget = null;
        rotateCDTimer = 0;
        _inTeleport = false;
        isBlocked = false;
        unitTargetFinder?.Set(null);
        StandStill();
        moveCtrl?.OnBlockEnable(true);
        moveCtrl?.OnTurnEnable(false);
    }

    // ---- flying ----

    protected override void Start()
    {
        if (m_myUnit == null) return;
        if (m_myUnit.unitHideFlag != UnitHideFlag.Hide) AttachFlames();
        if (Common.isInBattle || Common.enableUnitUpdate)
            Object.Tell<ISetSpeed, float>(engine.moveSpeed, static (trail, speed) => trail.MC_SetSpeed(speed), below: true);
        Object.Tell<IGetFlameEffect, FlameCtrl>(flameCtrl, static (part, flames) => part.MC_GetFlameEffect(flames), below: true);
        Control();
    }

    void AttachFlames()
    {
        if (Get<Model>() is { } model) flameCtrl.AddEffect(Object, m_myUnit.faction, model);
    }

    /// <summary>Lights the flames of a ship that is shown and not flown. One that is never shown never gets any.</summary>
    public void ShowFlames()
    {
        AttachFlames();
        flameCtrl.EditMode_Show();
    }

    MoveCtrl Control() => moveCtrl ??= MoveCtrl.For(this, m_myUnit);

    protected override void Frame()
    {
        if (Common.pause || moveCtrl == null || !(Common.isInBattle || Common.enableUnitUpdate)) return;
        if (m_myUnit.unitHideFlag == UnitHideFlag.Hide) return;
        StandStill();
        if (m_myUnit.isDie && !Drift()) return;
        if (_inTeleport) return;
        rotateCDTimer = MathF.Max(0, rotateCDTimer - Clock.Delta);
        moveCtrl.OnUpdate();
    }

    void StandStill()
    {
        inMoving = false;
        speed = 0;
        velocity = default;
    }

    /// <summary>The wreck of a small craft flies on and slows down; all others stop dead.</summary>
    bool Drift()
    {
        moveCtrl.OnLeave();
        flameCtrl.Shutdown(FlameCtrl.MAIN);
        var isSmall = engine.moveType is MoveType.Mini or MoveType.Special || m_myUnit.defenceType == DefenceType.Mini;
        if (!isSmall) return false;
        engine.moveSpeedBuffAdd = (int)Maths.MoveTowards(engine.moveSpeedBuffAdd, -engine.moveSpeed, engine.moveSpeed * 0.5f * Clock.Delta);
        return true;
    }

    /// <summary>Turns as far as this frame allows. True when the unit looks that way.</summary>
    public bool RotateToDir(Vector2 dstDir)
    {
        var wanted = Maths.AngleOf(dstDir);
        if (LooksTo(wanted)) return true;
        if (rotateCDTimer > 0) return false;
        m_myUnit.Object.Angle = m_myUnit.rotateZ = Maths.TurnTowards(m_myUnit.rotateZ, wanted, engine.rotateSpeed * Clock.Delta);
        return LooksTo(wanted);
    }

    bool LooksTo(float angle) => MathF.Abs(Maths.AngleBetween(m_myUnit.rotateZ, angle)) < sameAngle;

    /// <summary>Turns to the target that the hull tracks. True when the unit looks at it or has none.</summary>
    public bool RotateToTarget()
    {
        if (unitTargetFinder == null || unitTargetFinder.curTarget == null) return true;
        return AttackUtils.RotateToTarget(unitTargetFinder.curTarget.position, unitTargetFinder.targetRadius,
            unitTargetFinder.targetAngleDiff, m_myUnit, rotateCDTimer > 0 ? 0 : engine.rotateSpeed);
    }
}

using System.Numerics;

namespace Lampwarden.Game;

public delegate void UnitFireDelegate(FireControl mode);
public delegate void UnitMoveDelegate(MoveControl mode);
public delegate void UnitFaceToDelegate(Vector3 dir);
public delegate void UnitMoveToDelegate(Vector3 destPos);
public delegate void UnitAimToDelegate(Vector3 dir);
public delegate void UnitAimTargetDelegate(Unit target);

// Orders stand until they are replaced. Hull and weapons listen for them.
// The z of an order's vector is not a depth: above 0 the order is given, otherwise it is taken back.
public abstract partial class Unit
{
    /// <summary>What its weapons are to shoot at, if anybody has said so.</summary>
    public Unit targetLocked;

    /// <summary>Whether the unit is jumping and hears no orders.</summary>
    public bool inTelport;

    public UnitFireDelegate onFire;
    public UnitMoveDelegate onMove;
    public UnitFaceToDelegate onFaceTo;
    public UnitMoveToDelegate onMoveTo;
    public UnitAimToDelegate onAimTo;
    public UnitAimTargetDelegate onAimTarget;

    // Parts register at every recalculation, but hear each order once.
    public void RegFire(UnitFireDelegate call, bool isReg) => Register(ref onFire, call, isReg);
    public void RegMove(UnitMoveDelegate call, bool isReg) => Register(ref onMove, call, isReg);
    public void RegFaceTo(UnitFaceToDelegate call, bool isReg) => Register(ref onFaceTo, call, isReg);
    public void RegMoveTo(UnitMoveToDelegate call, bool isReg) => Register(ref onMoveTo, call, isReg);
    public void RegAimTo(UnitAimToDelegate call, bool isReg) => Register(ref onAimTo, call, isReg);
    public void RegAimTarget(UnitAimTargetDelegate call, bool isReg) => Register(ref onAimTarget, call, isReg);

    static void Register<T>(ref T handlers, T call, bool isReg) where T : Delegate
    {
        handlers = (T)Delegate.Remove(handlers, call);
        if (isReg) handlers = (T)Delegate.Combine(handlers, call);
    }

    bool canAct => isAlive && !inTelport;

    /// <param name="destPos">A z below 0 halts with the flames shut down.</param>
    public void MoveTo(Vector3 destPos)
    {
        if (!inTelport) onMoveTo?.Invoke(destPos);
    }

    public void MoveTo(Vector2 destination) => MoveTo(new Vector3(destination, 1));
    public void Halt() => MoveTo(Vector3.Zero);

    public void Move(MoveControl mode)
    {
        if (!inTelport) onMove?.Invoke(mode);
    }

    public void Fire(FireControl fire)
    {
        if (!canAct) return;
        onFire?.Invoke(fire);
        if (fire != FireControl.Release) buffList.OnFire();
    }

    public void FaceTo(Vector3 dir)
    {
        if (canAct) onFaceTo?.Invoke(dir);
    }

    public virtual void AimTo(Vector3 dir)
    {
        if (canAct) onAimTo?.Invoke(dir);
    }

    public void AimTarget(Unit target)
    {
        if (canAct) onAimTarget?.Invoke(target);
    }

    /// <summary>Only one-piece units can jump.</summary>
    public virtual void Teleport(Vector2 position, Vector2 face) { }
}

using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Crosses the field on its own business, and tells its mission whether it has got through. It takes no commands.</summary>
public class KzUnitAI_Merchant : KzUnitAI
{
    Vector2 endPos;
    Action callOnArrive;

    // Until it is told otherwise it is bound for the end of its lane.
    protected override void OnInit()
    {
        endPos = endOfLane;
        callOnArrive = null;
    }

    public void SetMerchant(Vector2 startPos, Vector2 dstPos, Action callOnArrive, Action callOnDead)
    {
        unit.ResetPosition(startPos, KzUtils.DirToAngle(dstPos - startPos));
        Object.Position = new Vector3(startPos, -0.5f);
        endPos = dstPos;
        this.callOnArrive = callOnArrive;
        unit.onDie += _ => callOnDead?.Invoke();
    }

    protected override void Think()
    {
        CeaseFire();
        if (KzBattle.isGameStop || unit.isDie) unit.Halt();
        else if (HasArrived())
        {
            callOnArrive?.Invoke();
            unit.Free();
        }
        else unit.MoveTo(endPos);
    }

    // A hull that steers round others does not stop on the spot: within one frame's flight is near enough.
    bool HasArrived() => Vector2.Distance(unit.position, endPos) < MathF.Max(1, unit.speed * Clock.Delta);
}

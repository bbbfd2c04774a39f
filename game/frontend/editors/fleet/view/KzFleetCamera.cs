using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Looks along a parade of the fleet. A finger drags it, a button scrolls it, and it jumps to the type that the editor lists. No
/// screen uses it at present.
/// </summary>
[Needs(typeof(Camera))]
public class KzFleetCamera : Component
{
    const float scrollSpeed = 30000, touchDepth = 6000, jumpTime = 0.75f, jumpDelay = 0.125f;
    const int noFinger = -1;

    public static KzFleetCamera current;

    public float worldYStart, worldYEnd = 57150, worldXBorder = 100;

    /// <summary>Depth gained for each unit of height; 0 keeps the depth.</summary>
    public float zGradient;
    public bool disableMove, disableXMove, disableYMove;
    public SceneObject customUnitPos, simpleUnitPos;
    public float worldYEndInCustom = 57150, worldYEndInSimple = 57150;

    int buttonCtrl, finger = noFinger;
    Vector2 lastPosition;
    float zOrign;

    public bool lockMove { get; private set; }
    public bool inSpecialMoving { get; private set; }

    protected override void Created()
    {
        current = this;
        zOrign = Object.Position.Z;
    }

    protected override void Enabled()
    {
        lockMove = inSpecialMoving = false;
        Kz2FleetUIEvent.editor.onItemTypeChangeInShow += OnItemTypeChangeInShow;
    }

    protected override void Disabled()
    {
        Tween.Kill(this);
        Kz2FleetUIEvent.editor.onItemTypeChangeInShow -= OnItemTypeChangeInShow;
    }

    public void SceneShowFirstGameRun() => current = this;

    /// <param name="direction">It scrolls that way until it reaches an end, or a finger takes over.</param>
    public void ButtonCtrlMove(int direction)
    {
        if (!lockMove) buttonCtrl = direction;
    }

    public void LockForAMoment()
    {
        lockMove = true;
        Tween.After(1, () => lockMove = false).OnRealTime().Tag(this);
    }

    public Vector3 CalcZ(Vector3 position) => position with { Z = zOrign + (position.Y - worldYStart) * zGradient };

    // ---- moving ----

    protected override void Frame()
    {
        if (lockMove || disableMove || IsTouchBlocked()) return;
        var isDragged = FollowFinger();
        if (buttonCtrl != 0 && (isDragged || Move(new Vector2(0, Clock.Delta * scrollSpeed * buttonCtrl)))) buttonCtrl = 0;
    }

    protected override void Late()
    {
        if (!inSpecialMoving && zGradient > 0) Object.Position = CalcZ(Object.Position);
    }

    static bool IsTouchBlocked()
    {
        if (Input.Touches.Count == 0) return false;
        var point = Input.Touches[0].Position;
        return !Screen.Area.Contains(point) || Pointer.HitsAt(point).Exists(hit => hit.Rect != null || hit.Tag == "InputBlock");
    }

    bool FollowFinger()
    {
        foreach (var touch in Input.Touches)
        {
            var isKnown = touch.Finger == finger;
            if (!isKnown && (finger != noFinger || touch.Phase != TouchPhase.Began)) continue;
            var way = Get<Camera>().ToWorld(lastPosition, touchDepth) - Get<Camera>().ToWorld(touch.Position, touchDepth);
            if (isKnown) Move(new Vector2(way.X, way.Y));
            finger = touch.Finger;
            lastPosition = touch.Position;
            return isKnown;
        }
        finger = noFinger;
        return false;
    }

    /// <returns>Whether it has run into the upper or lower end.</returns>
    bool Move(Vector2 way)
    {
        var place = Object.Position;
        var wantedY = place.Y + 1.5f * way.Y;
        if (!disableYMove) place.Y = Math.Clamp(wantedY, Math.Min(worldYStart, worldYEnd), Math.Max(worldYStart, worldYEnd));
        if (!disableXMove) place.X = Math.Clamp(place.X + 1.25f * way.X, -worldXBorder, worldXBorder);
        Object.Position = place;
        return !disableYMove && place.Y != wantedY;
    }

    // ---- jumping ----

    void OnItemTypeChangeInShow(GenericType type)
    {
        if (type is not (GenericType.Unit or GenericType.CustomUnit)) return;
        switchType((type == GenericType.Unit ? simpleUnitPos : customUnitPos).Position);
        worldYEnd = type == GenericType.Unit ? worldYEndInSimple : worldYEndInCustom;
    }

    /// <returns>False while the camera is locked.</returns>
    public bool switchType(Vector3 position)
    {
        if (lockMove) return false;
        lockMove = inSpecialMoving = true;
        Tween.Vector(Object.Position, CalcZ(position), jumpTime, place => Object.Position = place)
            .Delay(jumpDelay).Ease(Ease.Linear).OnRealTime().Tag(this).OnDone(() =>
            {
                lastPosition = Input.Pointer;
                lockMove = inSpecialMoving = false;
            });
        return true;
    }
}

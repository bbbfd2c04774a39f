using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Lets a fleet's flagships fly up behind its page, over and over: they hurry in, drift through the picture, and hurry out.
/// They are real ships that are in no battle, and fly by their own engines.
/// </summary>
public abstract class FleetPreview : Component
{
    /// <summary>Hurrying in, drifting, hurrying out.</summary>
    public enum Leg { Move2, Idle, Move1 }

    /// <summary>A ship this near the end of its way has arrived.</summary>
    protected const float endMargin = 50;
    const float driftLength = 1600;

    // Shares of a ship's own speed that are added to it.
    const float hurry = 1.5f, drift = -0.25f;
    const float braking = 50, flameFlickerTime = 4;
    const float skyHurrying = 60, skyDrifting = 30;

    static FleetPreview shown;

    public Camera sceneCamera;
    public SceneObject nodeStartMiddle, nodeStartLeft, nodeStartRight, nodeEnd;

    /// <summary>The node from whose height on the flagships drift.</summary>
    public SceneObject nodeStopMiddle;

    /// <summary>The parent of all ships.</summary>
    public SceneObject nodeUnits;

    /// <summary>Shown while the fleet has no flagship.</summary>
    public SceneObject nodePort;

    public float arraySize = 500;

    /// <summary>How far the flagships have come when the page opens, so that nobody looks at an empty sky.</summary>
    public float headStart;

    public readonly List<Unit> flagships = [];

    readonly TavoRepeatExecutor _re = new(unscaledTime: false, TavoRepeatExecutor.CatchUpMode.Simple);
    readonly TavoStateMachine<Leg> _sm = new();
    Action stopFlames;

    public Leg leg => _sm.curState;
    protected float endY => nodeEnd.Position2.Y;

    // ---- what a kind of preview fills in ----

    protected abstract void Build(int fleetId);

    /// <summary>Whether the flagships are beyond a height.</summary>
    protected abstract bool HavePassed(float y);

    /// <summary>Takes what has arrived at the end back to the start.</summary>
    protected abstract void StartOver();

    // ---- coming and going ----

    protected override void Created()
    {
        stopFlames = StopFlames;
        _sm.AddState(Leg.Move2, HurryIn, null, null);
        _sm.AddState(Leg.Idle, Drift, null, StopFlames);
        _sm.AddState(Leg.Move1, HurryOut, () => _re.Touch(), null);
    }

    /// <summary>Begins anew with one of the player's fleets, even when that is shown already.</summary>
    public void Init(int fleetId)
    {
        if (shown != null && shown != this) shown.Hide();
        shown = this;
        Object.IsOn = nodeUnits.IsOn = Common.enableUnitUpdate = true;
        StopAll();
        Clear();
        Build(fleetId);
        if (nodePort != null) nodePort.IsOn = flagships.Count == 0;
        Restart();
    }

    protected void Restart() => _sm.Reset(Leg.Move2, null);

    public void Hide() => Object.IsOn = nodeUnits.IsOn = false;

    protected virtual void Clear()
    {
        foreach (var ship in flagships) ship.Object.Destroy();
        flagships.Clear();
    }

    /// <summary>When the program ends, the ships go before what they were made from.</summary>
    public void QuitClear()
    {
        StopAll();
        Clear();
    }

    protected override void Quit() => QuitClear();
    protected override void Enabled() => Common.enableUnitUpdate = true;
    protected override void Disabled() => Common.enableUnitUpdate = false;

    // ---- ships ----

    protected void AddFlagship(int customUnitId, Vector2 start, float scale)
    {
        var ship = UnitManager.CreateCustomUnitNoReg(KzWorldData.player, customUnitId, UnitHideFlag.ShowButNoBattle);
        Place(ship, start + new Vector2(0, headStart), scale);
        ship.UnitHideFlag_Show(true);
        ship.MoveTo(start with { Y = endY });
        ship.engine.moveSpeedBuffAdd = ship.engine.moveSpeed;
        flagships.Add(ship);
    }

    protected void Place(Unit ship, Vector2 start, float scale)
    {
        ship.Object.SetParent(nodeUnits);
        ship.Object.LocalScale *= scale;
        ship.Object.Position = new Vector3(start, 0);
        ship.ResetPosition(start, 0);
    }

    // Outside a battle a ship does not keep its own position up to date.
    protected static float HeightOf(Unit ship) => ship.Object.Position2.Y;

    // ---- the three legs ----

    protected override void Frame() => _sm.Update(Clock.Delta);

    Leg HurryIn(float seconds)
    {
        Hurry();
        return HavePassed(nodeStopMiddle.Position2.Y) ? Leg.Idle : Leg.Move2;
    }

    Leg Drift(float seconds)
    {
        foreach (var ship in flagships)
        {
            var engine = ship.engine;
            engine.moveSpeedBuffAdd = (int)Maths.MoveTowards(engine.moveSpeedBuffAdd, (int)(engine.moveSpeed * drift), braking * seconds);
        }
        KzCruiseBackgroundMove.speed = skyDrifting;
        return HavePassed(nodeStopMiddle.Position2.Y + driftLength) ? Leg.Move1 : Leg.Idle;
    }

    Leg HurryOut(float seconds)
    {
        Hurry();
        _re.Update(flameFlickerTime, stopFlames);
        if (flagships.Count == 0 || !HavePassed(endY - endMargin)) return Leg.Move1;
        StartOver();
        return Leg.Move2;
    }

    void Hurry()
    {
        foreach (var ship in flagships) ship.engine.moveSpeedBuffAdd = (int)(ship.engine.moveSpeed * hurry);
        KzCruiseBackgroundMove.speed = skyHurrying;
    }

    // A ship under way lights them again at once, with a flare.
    void StopFlames()
    {
        foreach (var ship in flagships) ship.mainFrame.flameCtrl.Stop(FlameCtrl.MAIN);
    }
}

/// <summary>Lets the stars behind a fleet's preview stream down, without end.</summary>
public class KzCruiseBackgroundMove : Component
{
    /// <summary>How fast the stars stream by. The preview that is shown sets it.</summary>
    public static float speed = 10;

    /// <summary>Two heights at which the picture looks the same.</summary>
    public float start = 2950, end = -8970;

    protected override void Frame()
    {
        var y = Object.LocalPosition.Y - speed * Clock.Delta;
        Object.LocalPosition = Object.LocalPosition with { Y = y < end ? y + start - end : y };
    }
}

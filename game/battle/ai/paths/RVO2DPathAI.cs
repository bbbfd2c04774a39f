using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Follows the path that a search has found, and gives way to others. No battle uses it: it is for trying out the avoidance.</summary>
[Needs(typeof(PathSeeker), typeof(AvoidanceAgent))]
public class RVO2DPathAI : Component
{
    static readonly Color oddLeg = new(0, 1, 0), evenLeg = new(1, 0, 0);

    /// <summary>Seconds between two searches.</summary>
    public float repathRate = 1;
    public bool inMovig;
    public Vector2 target;

    PathSeeker seeker;
    AvoidanceAgent controller;
    List<Vector2> vectorPath;
    int currentWaypointIndex;
    float nextRepath;
    bool canSearchAgain = true;

    protected override void Created()
    {
        seeker = Get<PathSeeker>();
        controller = Get<AvoidanceAgent>();
        inMovig = false;
    }

    public void SetTarget(Vector2 target)
    {
        this.target = target;
        inMovig = true;
        RecalculatePath();
    }

    public void RecalculatePath()
    {
        canSearchAgain = false;
        nextRepath = Clock.Now + repathRate;
        seeker.StartPath(Object.Position2, target, OnPathComplete);
    }

    public void Stop()
    {
        vectorPath = null;
        inMovig = false;
    }

    public void OnPathComplete(List<Vector2> path)
    {
        canSearchAgain = true;
        if (!inMovig) return;    // it has arrived or was stopped while the search ran
        vectorPath = path.Count < 2 ? null : path;
        currentWaypointIndex = 1;
        for (var leg = 1; leg < path.Count; leg++) Draw(path[leg - 1], path[leg], leg % 2 == 1 ? oddLeg : evenLeg);
    }

    void Draw(Vector2 from, Vector2 to, Color color)
    {
        var line = new SceneObject("Leg", Object).Add<LineRenderer>();
        line.Width = line.EndWidth = 0.3f;
        line.Color = line.EndColor = color;
        line.SetPoints(from, to);
        Tween.After(repathRate, line.Object.Destroy);
    }

    protected override void Frame()
    {
        if (!inMovig) return;
        if (canSearchAgain && Clock.Now >= nextRepath) RecalculatePath();
        if (vectorPath == null) return;
        if (HasPassedWaypoint() && ++currentWaypointIndex == vectorPath.Count)
        {
            Stop();
            return;
        }
        controller.Move(Maths.Direction(Maths.AngleOf(vectorPath[currentWaypointIndex] - Object.Position2)) * controller.maxSpeed);
    }

    // It is within four frames of the point, and beyond it in the direction of the leg.
    bool HasPassedWaypoint()
    {
        var before = vectorPath[currentWaypointIndex - 1];
        var point = vectorPath[currentWaypointIndex];
        var isNear = Vector2.Distance(point, Object.Position2) <= 4 * controller.maxSpeed * Clock.Delta;
        return isNear && Vector2.Dot(point - before, Object.Position2 - point) >= 0;
    }
}

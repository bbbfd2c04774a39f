using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Moves its object at a wanted velocity, as far as the other agents leave room. It never turns the object.
/// </summary>
public sealed class AvoidanceAgent : Component
{
    const float SearchSeconds = 2;

    public float radius = 50, maxSpeed = 100;

    /// <summary>Room that it keeps around its circle, unless the only gap between those that stand in its way is too narrow for that.</summary>
    public float berth;

    /// <summary>Walls for its middle, as values of x. From outside it slides back between them while it moves.</summary>
    public float leftWall = float.NegativeInfinity, rightWall = float.PositiveInfinity;

    /// <summary>How far beyond its walls it may be while it gives way to a giant.</summary>
    public float bypass;

    /// <summary>While it stands it slides off giants and out of others, sideways or ahead. Without this it stays where it is.</summary>
    public bool makesRoom;

    /// <summary>Others further away than this, from edge to edge, are not looked at.</summary>
    public float neighborDistance = 100;

    /// <summary>The layer it is on and those it gives way to, one bit each; they have nothing to do with object layers.</summary>
    public int layer = 1, collidesWith = -1;

    /// <summary>Where its circle lies, seen from the object.</summary>
    public Vector2 centerOffset;

    /// <summary>How it moved in the last step.</summary>
    public Vector2 Velocity { get; private set; }

    /// <summary>In its last step it had a neighbour that stood still.</summary>
    public bool IsNearObstacle { get; internal set; }

    internal Vector2 Wanted, Next, Center;

    /// <summary>Whether it last wanted to go up (1) or down (-1).</summary>
    internal float Forward = 1;

    /// <summary>Where giants push it in this step.</summary>
    internal Vector2 WayOff;

    internal (float Left, float Right) Walls => WayOff == default ? (leftWall, rightWall) : (leftWall - bypass, rightWall + bypass);

    /// <summary>How it wants to move in this frame. Without such a call it counts as standing, and the others pass round it.</summary>
    public void Move(Vector2 velocity)
    {
        Wanted = velocity;
        if (velocity.Y != 0) Forward = MathF.Sign(velocity.Y);
    }

    public void Teleport(Vector2 position)
    {
        Object.Position2 = position;
        Velocity = default;
    }

    /// <summary>Seconds for which it still looks for a gap, after it was last held up.</summary>
    internal float SearchTime;

    /// <summary>The gap that it makes for is too narrow for its berth.</summary>
    internal bool Squeezes;

    internal float Room => radius + berth;
    internal bool IsIdle => Wanted == default;

    internal void Take(float time)
    {
        var isHeldUp = Vector2.Dot(Next, Wanted) < 0.5f * Wanted.LengthSquared();
        SearchTime = isHeldUp ? SearchSeconds : SearchTime - time;
        Velocity = Next;
        Wanted = default;
        if (Velocity != default) Object.Position2 += Velocity * time;
    }

    protected override void Enabled() => Avoidance.Add(this);

    protected override void Disabled()
    {
        Avoidance.Remove(this);
        Velocity = default;
        Wanted = default;
        SearchTime = 0;
    }
}

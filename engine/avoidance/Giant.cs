using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// A hull that is too large to steer round others, and too wide for them to go round it between walls. Agents that go up or down
/// the lane keep to its flanks, and those that stand on it slide off.
/// </summary>
public sealed class Giant : Component
{
    /// <summary>Within this distance of the giant's edge, an agent that gives way moves ever more slowly.</summary>
    const float Softness = 40;

    static readonly List<Giant> all = [];

    public Vector2 halfSize;

    protected override void Enabled() => all.Add(this);
    protected override void Disabled() => all.Remove(this);

    /// <summary>Which way an agent should give way, up to a length of about 1; zero when none is near.</summary>
    internal static Vector2 WayOff(AvoidanceAgent agent)
    {
        var way = Vector2.Zero;
        foreach (var giant in all) way += giant.WayFor(agent);
        return way;
    }

    Vector2 WayFor(AvoidanceAgent agent)
    {
        var offset = agent.Center - Object.Position2;
        var ahead = offset.Y * agent.Forward;
        var toSide = halfSize.X + agent.Room - MathF.Abs(offset.X);
        var toBow = halfSize.Y + agent.Room - ahead;
        // A ship that flies looks a length ahead, and is done with the giant once its middle lies behind.
        var isBeside = agent.IsIdle ? toBow > 0 && -ahead < halfSize.Y + agent.Room : ahead < 0 && -ahead < halfSize.Y + 3 * agent.Room;
        if (toSide <= 0 || !isBeside) return default;

        if (agent.IsIdle && toBow < toSide) return new Vector2(0, agent.Forward * MathF.Min(1, toBow / Softness));
        var isRight = offset.X == 0 ? agent.Serial % 2 == 0 : offset.X > 0;
        return new Vector2(MathF.Min(1, toSide / Softness) * (isRight ? 1 : -1), 0);
    }
}

using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Between walls, an agent that runs into a row of standing ones cannot go round it. It looks along the row for the
/// nearest gap. Where there is none it waits its turn, at its full berth.
/// </summary>
static class Gaps
{
    // An agent aims this far inside a gap's edge, and turns into the gap from about this far beside it.
    const float Margin = 1, Funnel = 20;

    /// <summary>How much farther than its berth it looks.</summary>
    const float LookAhead = 60;

    static readonly List<AvoidanceAgent> row = [];

    /// <summary>The velocity that leads to a gap and through it; none without walls or without a gap.</summary>
    /// <param name="all">Sorted by height, with this agent at the index.</param>
    public static Vector2? WayOn(AvoidanceAgent agent, ReadOnlySpan<AvoidanceAgent> all, int index, float largestRoom)
    {
        var forward = MathF.Sign(agent.Wanted.Y);
        var followsWalls = MathF.Abs(agent.Wanted.Y) > MathF.Abs(agent.Wanted.X) && float.IsFinite(agent.rightWall - agent.leftWall);
        if (!followsWalls) return null;
        row.Clear();
        for (var i = index + forward; i >= 0 && i < all.Length; i += forward)
        {
            var other = all[i];
            var ahead = MathF.Abs(other.Center.Y - agent.Center.Y) - agent.Room - LookAhead;
            if (ahead > largestRoom) break;
            if (ahead < other.Room && StandsInItsWay(other, agent)) row.Add(other);
        }
        if (row.Count == 0) return null;

        var wide = NearestGap(agent, withBerth: true);
        if ((wide ?? NearestGap(agent, withBerth: false)) is not { } gap) return null;
        agent.Squeezes = wide == null;
        return Vector2.Normalize(new Vector2(gap - agent.Center.X, forward * Funnel)) * agent.Wanted.Length();
    }

    static bool StandsInItsWay(AvoidanceAgent other, AvoidanceAgent agent)
    {
        var beyondWalls = MathF.Max(agent.leftWall - other.Center.X, other.Center.X - agent.rightWall);
        return other.IsIdle && beyondWalls < agent.Room + other.Room && (agent.collidesWith & other.layer) != 0;
    }

    // The place nearest to the agent's own x where it fits through the row: straight ahead, or just beside one of those that stand
    // there.
    static float? NearestGap(AvoidanceAgent agent, bool withBerth)
    {
        float? nearest = null;
        Consider(agent.Center.X);
        foreach (var other in row)
        {
            Consider(other.Center.X - Clearance(other) - Margin);
            Consider(other.Center.X + Clearance(other) + Margin);
        }
        return nearest;

        float Clearance(AvoidanceAgent other) => withBerth ? agent.Room + other.Room : agent.radius + other.radius;

        void Consider(float x)
        {
            x = Math.Clamp(x, agent.leftWall, agent.rightWall);
            if (nearest is { } known && MathF.Abs(known - agent.Center.X) <= MathF.Abs(x - agent.Center.X)) return;
            foreach (var other in row)
                if (MathF.Abs(other.Center.X - x) < Clearance(other)) return;
            nearest = x;
        }
    }
}

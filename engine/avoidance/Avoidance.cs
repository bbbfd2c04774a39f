using System.Numerics;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// Lets agents pass each other. Each pair shares the trouble: for every neighbour, half of all velocities would lead to
/// a collision within the time horizon and are forbidden. Each agent takes the allowed one nearest to what it wants.
/// </summary>
static class Avoidance
{
    const float Horizon = 2;
    const int MostNeighbors = 10, MostWalls = 2, MostBorders = MostWalls + MostNeighbors;

    /// <summary>Seconds in which an agent wants to be out of another's berth, or back between its walls.</summary>
    const float Leisure = 0.5f;

    /// <summary>The share of its speed that getting back between the walls may take.</summary>
    const float WallPush = 0.6f;

    /// <summary>The share of its speed at which a standing agent makes room.</summary>
    const float SlideSpeed = 0.5f;

    /// <summary>Of the room between two, how much they are content with. A row that spread to the full would close the gaps in it.</summary>
    const float Contentment = 0.95f;

    /// <summary>A border between velocities: those to the left of its direction are allowed.</summary>
    readonly record struct Border(Vector2 Point, Vector2 Direction)
    {
        /// <summary>How far a velocity lies on the forbidden side.</summary>
        public float Depth(Vector2 velocity) => Maths.Cross(Direction, Point - velocity);
    }

    static readonly List<AvoidanceAgent> agents = [];
    static readonly (AvoidanceAgent Agent, float Square)[] neighbors = new (AvoidanceAgent, float)[MostNeighbors];
    static readonly Border[] borders = new Border[MostBorders], relaxed = new Border[MostBorders];
    static float largestRadius;

    public static void Add(AvoidanceAgent agent) => agents.Add(agent);
    public static void Remove(AvoidanceAgent agent) => agents.Remove(agent);

    public static void Step(float time)
    {
        if (agents.Count == 0) return;
        SortByHeight();
        foreach (var agent in agents) agent.WayOff = Giant.WayOff(agent);
        for (var i = 0; i < agents.Count; i++) agents[i].Next = agents[i].IsIdle ? MakeRoom(i) : Choose(i, time);
        foreach (var agent in agents) agent.Take(time);
    }

    // Lanes are long and narrow, so neighbours stand close together in this order. It hardly changes from frame to frame.
    static void SortByHeight()
    {
        largestRadius = 0;
        for (var i = 0; i < agents.Count; i++)
        {
            var agent = agents[i];
            largestRadius = MathF.Max(largestRadius, agent.Room);
            agent.Center = agent.centerOffset == default ? agent.Object.Position2 : agent.Object.ToWorld(agent.centerOffset);
            var j = i;
            for (; j > 0 && agents[j - 1].Center.Y > agent.Center.Y; j--) agents[j] = agents[j - 1];
            agents[j] = agent;
        }
    }

    static Vector2 Choose(int index, float time)
    {
        var agent = agents[index];
        var wanted = agent.Wanted;
        agent.Squeezes = false;
        if (agent.WayOff != default) wanted = Vector2.Normalize(Vector2.Normalize(wanted) + agent.WayOff) * wanted.Length();
        if (agent.SearchTime > 0 && Gaps.WayOn(agent, CollectionsMarshal.AsSpan(agents), index, largestRadius) is { } detour) wanted = detour;
        var walls = FindWalls(agent);
        var count = walls;
        agent.IsNearObstacle = false;
        foreach (var (other, _) in neighbors.AsSpan(0, FindNeighbors(index)))
        {
            borders[count++] = BorderBetween(agent, other, time);
            agent.IsNearObstacle |= other.IsIdle;
        }
        // Everybody wants to go a hair further to the right, or two that meet head on would stand before each other for ever.
        wanted += new Vector2(wanted.Y, -wanted.X) * 0.01f;
        var fit = Fit(borders.AsSpan(0, count), agent.maxSpeed, wanted, isDirection: false, out var failed);
        return failed == count ? fit : LeastBad(walls, count, failed, agent.maxSpeed, fit);
    }

    // Where a standing agent slides so that others get by. Never backwards: a ship would lose sight of its target, come back, and be
    // pushed away again.
    static Vector2 MakeRoom(int index)
    {
        var agent = agents[index];
        if (!agent.makesRoom) return default;
        var push = agent.WayOff;
        foreach (var (other, square) in neighbors.AsSpan(0, FindNeighbors(index)))
        {
            var room = (agent.Room + other.Room) * Contentment;
            if (square >= room * room || !other.IsIdle) continue;
            var distance = MathF.Sqrt(square);
            var outwards = distance > 1 ? (agent.Center - other.Center) / distance : agent.Serial < other.Serial ? -Vector2.UnitX : Vector2.UnitX;
            push += outwards * (1 - distance / room);
        }
        if (push.Y * agent.Forward < 0) push.Y = 0;
        var (left, right) = agent.Walls;
        if (push.X < 0 ? agent.Center.X < left : agent.Center.X > right) push.X = 0;
        return push / MathF.Max(1, push.Length()) * agent.maxSpeed * SlideSpeed;
    }

    // Fills in the borders of the agent's own walls, which come before those of its neighbours, and returns how many there are.
    static int FindWalls(AvoidanceAgent agent)
    {
        var count = 0;
        var hardestPush = agent.maxSpeed * WallPush;
        var (left, right) = agent.Walls;
        var leastX = MathF.Min((left - agent.Center.X) / Leisure, hardestPush);
        var mostX = MathF.Max((right - agent.Center.X) / Leisure, -hardestPush);
        if (leastX > -agent.maxSpeed) borders[count++] = new Border(new Vector2(leastX, 0), -Vector2.UnitY);
        if (mostX < agent.maxSpeed) borders[count++] = new Border(new Vector2(mostX, 0), Vector2.UnitY);
        return count;
    }

    // ---- neighbours ----

    static int FindNeighbors(int index)
    {
        var count = 0;
        for (var i = index - 1; i >= 0 && Consider(agents[index], agents[i], ref count); i--) { }
        for (var i = index + 1; i < agents.Count && Consider(agents[index], agents[i], ref count); i++) { }
        return count;
    }

    // Puts the other agent among the nearest neighbours, in order. False when it and all that follow it are too far away.
    static bool Consider(AvoidanceAgent agent, AvoidanceAgent other, ref int count)
    {
        var height = MathF.Abs(other.Center.Y - agent.Center.Y);
        if (height > agent.neighborDistance + agent.Room + largestRadius) return false;
        if (count == MostNeighbors && height * height >= neighbors[count - 1].Square) return false;
        if ((agent.collidesWith & other.layer) == 0) return true;
        var reach = agent.neighborDistance + agent.Room + MathF.Max(other.Room, agent.Room);
        var square = Vector2.DistanceSquared(agent.Center, other.Center);
        if (square > reach * reach || count == MostNeighbors && square >= neighbors[count - 1].Square) return true;
        if (count < MostNeighbors) count++;
        var at = count - 1;
        for (; at > 0 && neighbors[at - 1].Square > square; at--) neighbors[at] = neighbors[at - 1];
        neighbors[at] = (other, square);
        return true;
    }

    // ---- which velocities a neighbour forbids ----

    static Border BorderBetween(AvoidanceAgent agent, AvoidanceAgent other, float time)
    {
        var way = other.Center - agent.Center;
        var relative = agent.Velocity - other.Velocity;
        var radii = agent.Squeezes && other.IsIdle ? agent.radius + other.radius : agent.Room + other.Room;
        var square = way.LengthSquared();
        // The forbidden relative velocities form a cone with a round tip: the other's circle, as far away as it will be
        // at the horizon. Those that overlap already want to be apart after this very step.
        var isApart = square > radii * radii;
        var overlaps = way.Length() <= agent.radius + other.radius;
        var span = isApart ? Horizon : overlaps ? time : Leisure;
        var fromTip = relative - way / span;
        var along = Vector2.Dot(fromTip, way);
        Vector2 direction, change;
        if (!isApart || along < 0 && along * along > radii * radii * fromTip.LengthSquared())
        {
            var length = fromTip.Length();
            // Two on the very same point must not choose the same side: the older one goes left.
            var outwards = length > 1e-6f ? fromTip / length : agent.Serial < other.Serial ? -Vector2.UnitX : Vector2.UnitX;
            direction = new Vector2(outwards.Y, -outwards.X);
            change = outwards * (radii / span - length);
        }
        else
        {
            var leg = MathF.Sqrt(square - radii * radii);
            direction = Maths.Cross(way, fromTip) > 0
                ? new Vector2(way.X * leg - way.Y * radii, way.X * radii + way.Y * leg) / square
                : new Vector2(way.X * leg + way.Y * radii, way.Y * leg - way.X * radii) / -square;
            change = direction * Vector2.Dot(relative, direction) - relative;
        }
        // Two that fly share the change of course. One that stands does not move, so the agent makes all of the change itself.
        return new Border(agent.Velocity + change * (other.IsIdle ? 1 : 0.5f), direction);
    }

    // ---- the best velocity that is left ----

    /// <param name="isDirection">The wish is only a direction: as far that way as possible.</param>
    /// <param name="failed">The first border that left nothing, or the number of borders.</param>
    static Vector2 Fit(ReadOnlySpan<Border> all, float speed, Vector2 wanted, bool isDirection, out int failed)
    {
        var best = isDirection ? wanted * speed : wanted.LengthSquared() > speed * speed ? Vector2.Normalize(wanted) * speed : wanted;
        for (failed = 0; failed < all.Length; failed++)
        {
            if (all[failed].Depth(best) <= 0) continue;
            if (!FitOn(all, failed, speed, wanted, isDirection, ref best)) return best;
        }
        return best;
    }

    // The best point on one border that the ones before it and the speed allow.
    static bool FitOn(ReadOnlySpan<Border> all, int index, float speed, Vector2 wanted, bool isDirection, ref Vector2 best)
    {
        var line = all[index];
        var middle = -Vector2.Dot(line.Point, line.Direction);
        var half = middle * middle + speed * speed - line.Point.LengthSquared();
        if (half < 0) return false;
        half = MathF.Sqrt(half);
        var (from, to) = (middle - half, middle + half);
        for (var i = 0; i < index; i++)
        {
            var slant = Maths.Cross(line.Direction, all[i].Direction);
            var depth = Maths.Cross(all[i].Direction, line.Point - all[i].Point);
            if (MathF.Abs(slant) < 1e-5f)
            {
                if (depth < 0) return false;
                continue;
            }
            var meets = depth / slant;
            if (slant > 0) to = MathF.Min(to, meets);
            else from = MathF.Max(from, meets);
            if (from > to) return false;
        }
        var at = isDirection
            ? Vector2.Dot(wanted, line.Direction) > 0 ? to : from
            : Math.Clamp(Vector2.Dot(line.Direction, wanted - line.Point), from, to);
        best = line.Point + line.Direction * at;
        return true;
    }

    // Too crowded: the velocity that goes least deep into anything forbidden. Walls never give way.
    static Vector2 LeastBad(int walls, int count, int first, float speed, Vector2 best)
    {
        var depth = 0f;
        for (var i = first; i < count; i++)
        {
            if (borders[i].Depth(best) <= depth) continue;
            // The earlier borders, moved to where they would be crossed exactly as deep as this one.
            Array.Copy(borders, relaxed, walls);
            var relaxedCount = walls;
            for (var j = walls; j < i; j++)
            {
                var slant = Maths.Cross(borders[i].Direction, borders[j].Direction);
                Vector2 point;
                if (MathF.Abs(slant) > 1e-5f)
                    point = borders[i].Point +
                        borders[i].Direction * (Maths.Cross(borders[j].Direction, borders[i].Point - borders[j].Point) / slant);
                else if (Vector2.Dot(borders[i].Direction, borders[j].Direction) > 0) continue;
                else point = (borders[i].Point + borders[j].Point) / 2;
                relaxed[relaxedCount++] = new Border(point, Vector2.Normalize(borders[j].Direction - borders[i].Direction));
            }
            var inwards = new Vector2(-borders[i].Direction.Y, borders[i].Direction.X);
            var fit = Fit(relaxed.AsSpan(0, relaxedCount), speed, inwards, isDirection: true, out var failed);
            if (failed == relaxedCount) best = fit;
            depth = borders[i].Depth(best);
        }
        return best;
    }
}

using System.Collections;
using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>Finds short ways round the colliders of some layers, over a grid of cells that it lays out as it goes.</summary>
public sealed class PathSeeker : Component
{
    // Beyond this many cells there is taken to be no way.
    const int MostCells = 20_000;

    /// <summary>One bit for each object layer that is in the way.</summary>
    public int obstacles = 1 << Layers.Default;
    public float cellSize = 5;

    /// <summary>How far a way keeps from obstacles.</summary>
    public float clearance = 4;

    static readonly Hit[] oneHit = new Hit[1];

    /// <summary>Answers in the next frame with the corners of the way, both ends included; with none when there is no way.</summary>
    public void StartPath(Vector2 from, Vector2 to, Action<List<Vector2>> done) => Run(Answer(from, to, done));

    IEnumerator Answer(Vector2 from, Vector2 to, Action<List<Vector2>> done)
    {
        yield return null;
        done(Straightened(Search(from, to)));
    }

    // Cells are counted from the start. The one with the best hope, way so far plus beeline, is looked at next.
    List<Vector2> Search(Vector2 from, Vector2 to)
    {
        if (!IsFree(to)) return [];
        var reached = new Dictionary<(int X, int Y), (float Way, (int, int) Before)> { [(0, 0)] = default };
        var open = new PriorityQueue<(int X, int Y), float>([((0, 0), 0)]);
        while (reached.Count < MostCells && open.TryDequeue(out var cell, out _))
        {
            if (Vector2.Distance(Middle(cell), to) <= cellSize) return WayTo(cell);
            for (var around = 0; around < 9; around++)
            {
                var next = (cell.X + around % 3 - 1, cell.Y + around / 3 - 1);
                var way = reached[cell].Way + Vector2.Distance(Middle(cell), Middle(next));
                if (reached.TryGetValue(next, out var known) ? known.Way <= way + 0.001f : !IsFree(Middle(next))) continue;
                reached[next] = (way, cell);
                open.Enqueue(next, way + Vector2.Distance(Middle(next), to));
            }
        }
        return [];

        Vector2 Middle((int X, int Y) cell) => from + new Vector2(cell.X, cell.Y) * cellSize;

        List<Vector2> WayTo((int, int) last)
        {
            List<Vector2> points = [to];
            for (var cell = last; cell != (0, 0); cell = reached[cell].Before) points.Add(Middle(cell));
            points.Add(from);
            points.Reverse();
            return points;
        }
    }

    List<Vector2> Straightened(List<Vector2> points)
    {
        for (var i = 1; i < points.Count - 1;)
        {
            if (IsFree(points[i - 1], points[i + 1])) points.RemoveAt(i);
            else i++;
        }
        return points;
    }

    bool IsFree(Vector2 place) => Collisions.Circle(place, clearance, obstacles, oneHit) == 0;

    bool IsFree(Vector2 from, Vector2 to)
    {
        var steps = (int)(Vector2.Distance(from, to) / clearance) + 1;
        for (var i = 1; i <= steps; i++)
            if (!IsFree(Vector2.Lerp(from, to, (float)i / steps))) return false;
        return true;
    }
}

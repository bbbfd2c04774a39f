using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Finds colliders by place. The plane is cut into cells; cells 64 apart share a list, which only costs a few
/// candidates more, so the world may be as large as it likes. Colliders that moved are sorted in anew when somebody asks.
/// </summary>
sealed class CollisionGrid
{
    const int CellSize = 128, Width = 64, Mask = Width - 1, MostLatecomers = 4096;

    // Each cell is a chain of links, which all lie in one array and are used again: nothing grows while things move.
    struct Link(Collider? collider, int next)
    {
        public readonly Collider? Collider = collider;
        public int Next = next;
    }

    readonly int[] cells = new int[Width * Width];
    Link[] links = new Link[1024];
    int linkCount = 1, freeLink;    // link 0 ends a chain
    readonly List<Collider> moved = [];
    int query;

    public void Moved(Collider collider)
    {
        if (collider.HasMoved) return;
        collider.HasMoved = true;
        moved.Add(collider);
        if (moved.Count > MostLatecomers) SortIn();    // nobody asks, and dead ones must not pile up
    }

    public void Remove(Collider collider)
    {
        if (!collider.IsInGrid) return;
        collider.IsInGrid = false;
        Change(collider, collider.Cells, isThere: false);
    }

    /// <summary>For a collider that moves to another grid.</summary>
    public void Forget(Collider collider)
    {
        Remove(collider);
        if (collider.HasMoved) moved.Remove(collider);
        collider.HasMoved = false;
    }

    /// <summary>Adds to the list whatever may lie within a distance of a line, each once.</summary>
    public void Gather(Vector2 from, Vector2 to, float distance, int layers, List<Collider> found)
    {
        SortIn();
        query++;
        var whole = CellsOf(new Area(Vector2.Min(from, to), Vector2.Max(from, to)).Grown(distance));
        var way = to - from;
        for (var y = whole.Bottom; y <= whole.Top; y++)
        {
            var (left, right) = (whole.Left, whole.Right);
            if (left != right && way.Y != 0 && whole.Bottom != whole.Top)
            {
                // Only the part of the line that lies in this row.
                var enters = Maths.Clamp01((y * CellSize - distance - from.Y) / way.Y);
                var leaves = Maths.Clamp01(((y + 1) * CellSize + distance - from.Y) / way.Y);
                var (a, b) = (from.X + way.X * enters, from.X + way.X * leaves);
                (left, right) = (Cell(MathF.Min(a, b) - distance), Cell(MathF.Max(a, b) + distance));
            }
            for (var x = left; x <= right && x < left + Width; x++)
            {
                for (var at = cells[Index(x, y)]; at != 0; at = links[at].Next)
                {
                    var collider = links[at].Collider!;
                    if (collider.SeenBy == query || (layers & 1 << collider.Object.Layer) == 0) continue;
                    collider.SeenBy = query;
                    found.Add(collider);
                }
            }
        }
    }

    void SortIn()
    {
        if (moved.Count == 0) return;
        foreach (var collider in moved)
        {
            var cellsNow = collider.IsRunning ? CellsOf(collider.Bounds) : default;
            collider.HasMoved = false;
            if (!collider.IsRunning || collider.IsInGrid && cellsNow == collider.Cells) continue;
            Remove(collider);
            collider.IsInGrid = true;
            collider.Cells = cellsNow;
            Change(collider, cellsNow, isThere: true);
        }
        moved.Clear();
    }

    void Change(Collider collider, (int Left, int Bottom, int Right, int Top) place, bool isThere)
    {
        var (right, top) = (Math.Min(place.Right, place.Left + Mask), Math.Min(place.Top, place.Bottom + Mask));
        for (var y = place.Bottom; y <= top; y++)
        {
            for (var x = place.Left; x <= right; x++)
            {
                if (isThere) Insert(ref cells[Index(x, y)], collider);
                else TakeOut(ref cells[Index(x, y)], collider);
            }
        }
    }

    void Insert(ref int cell, Collider collider)
    {
        var link = freeLink;
        if (link != 0) freeLink = links[link].Next;
        else
        {
            link = linkCount++;
            if (link == links.Length) Array.Resize(ref links, link * 2);
        }
        links[link] = new Link(collider, cell);
        cell = link;
    }

    void TakeOut(ref int cell, Collider collider)
    {
        ref var pointer = ref cell;
        while (!ReferenceEquals(links[pointer].Collider, collider)) pointer = ref links[pointer].Next;
        var link = pointer;
        pointer = links[link].Next;
        links[link] = new Link(null, freeLink);
        freeLink = link;
    }

    static int Index(int x, int y) => (y & Mask) * Width + (x & Mask);
    static int Cell(float place) => (int)MathF.Floor(place / CellSize);
    static (int Left, int Bottom, int Right, int Top) CellsOf(Area area) => (Cell(area.Min.X), Cell(area.Min.Y), Cell(area.Max.X), Cell(area.Max.Y));
}

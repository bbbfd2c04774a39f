using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One strip of a lane, and how crowded it is with the units of one side.</summary>
public class SubChlUse
{
    /// <summary>Whether one of the largest ships stands in the strip.</summary>
    public bool locked;
    public int count;

    public void Clear()
    {
        locked = false;
        count = 0;
    }

    public static List<SubChlUse> Row(int length) => [.. Enumerable.Range(0, length).Select(_ => new SubChlUse())];

    /// <summary>The emptiest strip that is not locked; of equal ones the nearest to a place.</summary>
    /// <param name="priorPos">-1 for any place.</param>
    public static int _SelectLeastUnitSubChl(List<SubChlUse> cells, int priorPos)
    {
        if (priorPos == -1) priorPos = TavoRandom.Range(0, cells.Count);
        var best = -1;
        for (var visit = 0; visit < cells.Count; visit++)
        {
            var outward = visit % 2 == 0 ? visit / 2 : -(visit + 1) / 2;    // 0, -1, +1, -2, +2 …
            var place = (priorPos + outward + cells.Count) % cells.Count;
            if (!cells[place].locked && (best < 0 || cells[place].count < cells[best].count)) best = place;
        }
        return best >= 0 ? best : TavoRandom.Range(0, cells.Count);
    }
}

using System.Numerics;

namespace Lampwarden.Game;

// Living units of one side whose middle lies within a radius, in one lane if asked, and that pass a test if one is given.
public partial class UnitManager
{
    static readonly List<Unit> __temp = [];
    static readonly List<(Unit Unit, float Square)> __tempDis = [];

    /// <summary>The units that are found, nearest first. The list is shared: it is good until the next search.</summary>
    public static List<Unit> GetNearestUnits(Unit from, int playerId, float radius, bool checkChannel, Func<Unit, bool> unitCheckFunc = null)
    {
        Gather(from, from.position, playerId, radius, checkChannel, from.channel, unitCheckFunc);
        return NearestFirst();
    }

    public static List<Unit> GetNearestUnits(Vector2 pos, int playerId, float radius, bool checkChannel, int channel,
        Func<Unit, bool> unitCheckFunc = null)
    {
        Gather(null, pos, playerId, radius, checkChannel, channel, unitCheckFunc);
        return NearestFirst();
    }

    /// <summary>The nearest unit that is found; of two that are equally near, the older one.</summary>
    public static Unit GetNearestUnit(Unit from, int playerId, float radius, bool checkChannel, Func<Unit, bool> unitCheckFunc = null)
    {
        Gather(from, from.position, playerId, radius, checkChannel, from.channel, unitCheckFunc);
        return Nearest();
    }

    public static Unit GetNearestUnit(Vector2 position, int playerId, float radius, bool checkChannel, int channel,
        Func<Unit, bool> unitCheckFunc = null)
    {
        Gather(null, position, playerId, radius, checkChannel, channel, unitCheckFunc);
        return Nearest();
    }

    static void Gather(Unit searcher, Vector2 center, int playerId, float radius, bool checkChannel, int channel, Func<Unit, bool> test)
    {
        __temp.Clear();
        __tempDis.Clear();
        foreach (var unit in GetUnits(playerId))
        {
            if (!unit.isAlive || ReferenceEquals(unit, searcher) || checkChannel && unit.channel != channel) continue;
            var square = Vector2.DistanceSquared(center, unit.position);
            if (square < radius * radius && (test == null || test(unit))) __tempDis.Add((unit, square));
        }
    }

    static List<Unit> NearestFirst()
    {
        __tempDis.Sort(static (a, b) => a.Square.CompareTo(b.Square));
        foreach (var (unit, _) in __tempDis) __temp.Add(unit);
        return __temp;
    }

    static Unit Nearest()
    {
        (Unit Unit, float Square) best = (null, float.MaxValue);
        foreach (var found in __tempDis)
            if (found.Square < best.Square) best = found;
        return best.Unit;
    }
}

using System.Numerics;

namespace Lampwarden.Game;

// PENDING(fleets)
public class KzCruisePlayerBuilding
{
    public static List<Vector3> CreateArrayPosition(bool faceUp, int count, float size) =>
        [.. Enumerable.Range(0, count).Select(i => new Vector3(size / count * (i - (count - 1) / 2f), 0, 0))];
}

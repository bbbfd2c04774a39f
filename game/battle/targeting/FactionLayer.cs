using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The collision layers of one side.</summary>
public class FactionLayer
{
    public int unitLayer, flyerLayer;

    public int unitMask => 1 << unitLayer;

    /// <summary>The units of every other side.</summary>
    public int oppUnitMask => Layers.AllUnits & ~unitMask;
}

/// <summary>Who fights whom: there are two players, 0 and 1.</summary>
public static class FactionRelationship
{
    public static bool IsFriend(Unit a, Unit b) => IsFriendByPlayerId(a.playerId, b.playerId);
    public static bool IsFriendByPlayerId(int id1, int id2) => id1 == id2;
    public static int GetOppPlayerId(int id) => 1 - id;
}

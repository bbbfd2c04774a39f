using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The layers of one side: its units lie on one, its projectiles on another, so that hits and searches can pick a side.</summary>
public class FactionLayer(int unitLayer, int flyerLayer)
{
    public readonly int unitLayer = unitLayer, flyerLayer = flyerLayer;

    public int unitMask => 1 << unitLayer;

    /// <summary>The units of all other sides.</summary>
    public int oppUnitMask => LayerManager.ALL_UNIT_LAYER_MASH - unitMask;
}

public static class LayerManager
{
    public const int LAYER_COUNT = Layers.SideCount;
    public const int UNIT_LAYER_START_NO = Layers.FirstUnits, FLYER_LAYER_START_NO = Layers.FirstProjectiles, OTHER_FLYER_LAYER = 31;
    public const int ALL_UNIT_LAYER_MASH = Layers.AllUnits, ALL_FLYER_LAYER_MASH = Layers.AllProjectiles;

    static readonly FactionLayer[] layers =
        [.. Enumerable.Range(0, LAYER_COUNT).Select(side => new FactionLayer(UNIT_LAYER_START_NO + side, FLYER_LAYER_START_NO + side))];

    /// <summary>What belongs to nobody lies with the player's own.</summary>
    public static FactionLayer GetLayer(int playerId) => layers[playerId == -1 ? 0 : playerId];
    public static FactionLayer GetLayer(Unit unit) => GetLayer(unit.playerId);
    public static int GetDefaultUnitLayer() => UNIT_LAYER_START_NO;
    public static int GetOtherFlyerLayer() => OTHER_FLYER_LAYER;
}

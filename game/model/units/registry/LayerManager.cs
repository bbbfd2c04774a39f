using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Each side has one layer for its units and one for its projectiles, so that hits and searches can pick a side.</summary>
public static class LayerManager
{
    public const int LAYER_COUNT = Layers.SideCount;
    public const int UNIT_LAYER_START_NO = Layers.FirstUnits, FLYER_LAYER_START_NO = Layers.FirstProjectiles, OTHER_FLYER_LAYER = 31;
    public const int ALL_UNIT_LAYER_MASH = Layers.AllUnits, ALL_FLYER_LAYER_MASH = Layers.AllProjectiles;

    static readonly FactionLayer[] layers = [.. Enumerable.Range(0, LAYER_COUNT)
        .Select(side => new FactionLayer { unitLayer = UNIT_LAYER_START_NO + side, flyerLayer = FLYER_LAYER_START_NO + side })];

    /// <summary>What belongs to nobody lies with the player's own.</summary>
    public static FactionLayer GetLayer(int playerId) => layers[playerId == -1 ? 0 : playerId];
    public static FactionLayer GetLayer(Unit unit) => GetLayer(unit.playerId);
    public static int GetDefaultUnitLayer() => UNIT_LAYER_START_NO;
    public static int GetOtherFlyerLayer() => OTHER_FLYER_LAYER;
}

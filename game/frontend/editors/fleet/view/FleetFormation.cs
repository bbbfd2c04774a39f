using System.Numerics;

namespace Lampwarden.Game;

/// <summary>
/// A grid of nine by nine places around a fleet's middle. Offsets run from -4 to 4; a coordinate packs both into one number. Nothing
/// uses it at present.
/// </summary>
public static class FleetFormation
{
    public enum PlaceType { None, Left, Right, Center, Front, Back }

    public const int xCount = 9, yCount = 9, COOR_Y_M = 100;
    public const float unitPlaceLength = 400;
    const int middle = 4, core = 2;

    public static int OffsetToCoordinate(int x, int y) => x + middle + COOR_Y_M * (y + middle);

    // The column and the row of a coordinate, each as an index from 0 to 8.
    public static int CoordinateToOffsetX(int coordinate) => coordinate % COOR_Y_M;
    public static int CoordinateToOffsetY(int coordinate) => coordinate / COOR_Y_M;

    public static int OffsetX(int column) => column - middle;
    public static int OffsetY(int row) => row - middle;

    public static Vector3 OffsetToUnitPosition(int x, int y) => new(unitPlaceLength * x, unitPlaceLength * y, 0);

    public static PlaceType GetPlaceType(int x, int y) => (x, y) switch
    {
        (_, > core) => PlaceType.Front,
        (_, < -core) => PlaceType.Back,
        ( < -core, _) => PlaceType.Left,
        ( > core, _) => PlaceType.Right,
        _ => PlaceType.Center,
    };
}

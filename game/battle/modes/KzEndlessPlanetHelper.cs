namespace Lampwarden.Game;

public static class KzEndlessPlanetHelper
{
    /// <summary>The planets of the endless stages, in turn.</summary>
    public static readonly int[] plants = [1, 2, 4, 5, 8, 9, 13, 14, 16, 18, 23, 25, 28, 31, 33, 37, 38, 39];
}

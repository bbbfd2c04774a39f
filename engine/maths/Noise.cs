namespace Lampwarden.Engine;

/// <summary>Smooth randomness: near places have near values.</summary>
public static class Noise
{
    /// <summary>From 0 to 1; 0.5 at whole coordinates.</summary>
    public static float At(float x, float y = 0)
    {
        var (left, bottom) = (MathF.Floor(x), MathF.Floor(y));
        var (column, row) = ((int)left, (int)bottom);
        var (u, v) = (x - left, y - bottom);
        var (shareX, shareY) = (Soften(u), Soften(v));
        var low = Mix(Slope(column, row, u, v), Slope(column + 1, row, u - 1, v), shareX);
        var high = Mix(Slope(column, row + 1, u, v - 1), Slope(column + 1, row + 1, u - 1, v - 1), shareX);
        return Maths.Clamp01(0.5f + Mix(low, high, shareY) * 0.7071f);
    }

    // Each corner leans in a direction of its own.
    static float Slope(int column, int row, float x, float y)
    {
        var hash = unchecked((uint)column * 0x9E3779B1u ^ (uint)row * 0x85EBCA77u);
        hash = unchecked((hash ^ hash >> 15) * 0x2C1B3C6Du);
        var (sin, cos) = MathF.SinCos((hash >> 8) * (MathF.Tau / (1 << 24)));
        return x * cos + y * sin;
    }

    static float Soften(float t) => t * t * t * (t * (t * 6 - 15) + 10);
    static float Mix(float a, float b, float share) => a + (b - a) * share;
}

namespace Lampwarden.Game;

/// <summary>Sums with hull, shield and armour points.</summary>
static class Points
{
    /// <summary>Adds as much as there is room for below the maximum, and returns that.</summary>
    public static int Refill(ref int current, int max, int amount)
    {
        var gain = Math.Max(0, Math.Min(amount, max - current));
        current += gain;
        return gain;
    }

    /// <summary>A percentage, rounded up.</summary>
    public static int PercentUp(float percent, int whole) => (int)MathF.Ceiling(percent * whole * 0.01f);
}

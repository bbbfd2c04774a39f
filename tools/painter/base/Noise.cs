using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>Value noise in two and three dimensions. The same seed gives the same clouds on every machine.</summary>
static class Noise
{
    /// <summary>An even value from 0 to 1 for each point of the grid.</summary>
    public static float Grain(int x, int y, int seed)
    {
        var h = (uint)x * 0x8DA6B343u ^ (uint)y * 0xD8163841u ^ (uint)seed * 0xCB1AB31Fu;
        h = (h ^ h >> 15) * 0x2C1B3C6Du;
        h = (h ^ h >> 12) * 0x297A2D39u;
        return (h ^ h >> 15) * (1f / 4294967296f);
    }

    public static float At(float x, float y, int seed)
    {
        int column = (int)MathF.Floor(x), row = (int)MathF.Floor(y);
        float u = Ease(x - column), v = Ease(y - row);
        return Mix(
            Mix(Grain(column, row, seed), Grain(column + 1, row, seed), u),
            Mix(Grain(column, row + 1, seed), Grain(column + 1, row + 1, seed), u), v);
    }

    public static float At(float x, float y, float z, int seed)
    {
        var layer = (int)MathF.Floor(z);
        return Mix(At(x, y, seed + layer * 131), At(x, y, seed + (layer + 1) * 131), Ease(z - layer));
    }

    /// <summary>Noise upon finer noise. Each octave is turned against the last, so that no grid shows.</summary>
    public static float Cloud(float x, float y, int octaves, int seed, float fade = 0.5f)
    {
        float sum = 0, weight = 1, total = 0;
        for (var i = 0; i < octaves; i++)
        {
            sum += weight * At(x, y, seed + i * 17);
            total += weight;
            weight *= fade;
            (x, y) = (x * 1.6f + y * 1.2f + 3.1f, y * 1.6f - x * 1.2f + 7.7f);
        }
        return sum / total;
    }

    public static float Cloud(float x, float y, float z, int octaves, int seed, float fade = 0.5f)
    {
        float sum = 0, weight = 1, total = 0;
        for (var i = 0; i < octaves; i++)
        {
            sum += weight * At(x, y, z, seed + i * 917);
            total += weight;
            weight *= fade;
            (x, y, z) = (x * 2.03f + 11.3f, y * 2.03f + 5.7f, z * 2.03f + 2.9f);
        }
        return sum / total;
    }

    /// <summary>Thin bright threads where the noise crosses its middle.</summary>
    public static float Thread(float noise, float sharpness) => MathF.Pow(1 - MathF.Abs(noise - 0.5f) * 2, sharpness);

    static float Ease(float t) => t * t * t * (t * (t * 6 - 15) + 10);
}

/// <summary>Numbers drawn one after another; the same seed gives the same row, whatever the runtime.</summary>
sealed class Dice(int seed)
{
    int draws;

    public float Next() => Noise.Grain(draws++, 977, seed);
    public float Next(float from, float to) => from + (to - from) * Next();
    public int Next(int count) => (int)(Next() * count);

    /// <summary>A seed made of a name, so that a picture keeps its dents when others come or go.</summary>
    public static int Seed(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return (int)(hash % 99991);
    }
}

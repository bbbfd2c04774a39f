namespace Lampwarden.Tools;

/// <summary>Softens a field of numbers nearly as a Gaussian would, at the same cost for every width.</summary>
static class Blur
{
    /// <summary>Three passes of a moving average; its ends count in part, so that the width need not be whole.</summary>
    public static float[] Soften(float[] field, int width, int height, float radius)
    {
        var result = (float[])field.Clone();
        if (radius < 0.25f) return result;
        var reach = (MathF.Sqrt(4 * radius * radius + 1) - 1) / 2;
        var half = (int)reach;
        var ends = reach - half;
        var across = new float[field.Length];
        for (var pass = 0; pass < 3; pass++)
        {
            Rows(result, across, width, height, half, ends);
            Columns(across, result, width, height, half, ends);
        }
        return result;
    }

    static void Rows(float[] from, float[] to, int width, int height, int half, float ends)
    {
        var share = 1 / (2 * half + 1 + 2 * ends);
        for (var y = 0; y < height; y++)
        {
            var row = from.AsSpan(y * width, width);
            var sum = row[0] * half;
            for (var x = 0; x <= half; x++) sum += row[Math.Min(x, width - 1)];
            for (var x = 0; x < width; x++)
            {
                float before = row[Math.Max(0, x - half - 1)], after = row[Math.Min(width - 1, x + half + 1)];
                to[y * width + x] = (sum + ends * (before + after)) * share;
                sum += after - row[Math.Max(0, x - half)];
            }
        }
    }

    /// <summary>All columns at once, row by row, as memory likes it.</summary>
    static void Columns(float[] from, float[] to, int width, int height, int half, float ends)
    {
        var share = 1 / (2 * half + 1 + 2 * ends);
        var sums = new float[width];
        for (var y = -half; y <= half; y++)
        {
            var row = from.AsSpan(Math.Clamp(y, 0, height - 1) * width, width);
            for (var x = 0; x < width; x++) sums[x] += row[x];
        }
        for (var y = 0; y < height; y++)
        {
            var before = from.AsSpan(Math.Max(0, y - half - 1) * width, width);
            var after = from.AsSpan(Math.Min(height - 1, y + half + 1) * width, width);
            var leaving = from.AsSpan(Math.Max(0, y - half) * width, width);
            var row = to.AsSpan(y * width, width);
            for (var x = 0; x < width; x++)
            {
                row[x] = (sums[x] + ends * (before[x] + after[x])) * share;
                sums[x] += after[x] - leaving[x];
            }
        }
    }
}

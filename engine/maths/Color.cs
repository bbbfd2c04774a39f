using System.Globalization;

namespace Lampwarden.Engine;

/// <summary>Red, green, blue and cover as floats. Values above 1 are kept as written and clamped only when drawn.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color from, Color to, float share)
    {
        var t = Maths.Clamp01(share);
        return new(from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Hue, saturation and brightness, all from 0 to 1; hue 0 is red, 1/3 green.</summary>
    public static Color FromHsb(float hue, float saturation, float brightness)
    {
        float Part(float place)
        {
            var distance = MathF.Abs(Maths.Repeat(hue + place, 1) * 6 - 3);
            return brightness * (1 - saturation + saturation * Maths.Clamp01(distance - 1));
        }
        return new(Part(0), Part(2 / 3f), Part(1 / 3f));
    }

    /// <summary>Reads "RRGGBB" or "RRGGBBAA", with or without "#", and the names of the styles; "amber@30" has 30 % cover.</summary>
    public static bool TryParse(string text, out Color color)
    {
        var at = text.IndexOf('@');
        if (at > 0)
        {
            var isRead = TryParse(text[..at], out color) & float.TryParse(text.AsSpan(at + 1), CultureInfo.InvariantCulture, out var percent);
            color = color.WithAlpha(percent / 100);
            return isRead;
        }
        color = White;
        var digits = text.AsSpan().TrimStart('#');
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return Styles.TryColor(text, out color);
        if (digits.Length == 6) bits = bits << 8 | 0xFF;
        color = new((bits >> 24) / 255f, (bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f);
        return true;
    }

    public override string ToString() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";
    static int Byte(float value) => (int)MathF.Round(Maths.Clamp01(value) * 255);
}

/// <summary>Something with a colour of its own: sprites, images, texts.</summary>
public interface IColored
{
    Color Color { get; set; }
}

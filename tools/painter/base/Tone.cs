using System.Globalization;
using System.Numerics;

namespace Lampwarden.Tools;

/// <summary>Between light, which adds up, and the screen's numbers, which the eye finds even.</summary>
static class Tone
{
    public static float ToLight(float screen) => screen <= 0.04045f ? screen / 12.92f : MathF.Pow((screen + 0.055f) / 1.055f, 2.4f);
    public static float ToScreen(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
    public static Vector3 ToScreen(Vector3 light) => new(ToScreen(light.X), ToScreen(light.Y), ToScreen(light.Z));

    /// <summary>Light of any strength brought below 1, bright colours turning white as they do on film.</summary>
    public static Vector3 Film(Vector3 light) => new(Film(light.X), Film(light.Y), Film(light.Z));
    public static float Film(float light) => 1 - MathF.Exp(-MathF.Max(0, light));

    /// <summary>A colour as written in recipes, "RRGGBB", as light.</summary>
    public static Vector3 Light(string hex)
    {
        var bits = uint.Parse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
        return new(ToLight((bits >> 16 & 255) / 255f), ToLight((bits >> 8 & 255) / 255f), ToLight((bits & 255) / 255f));
    }
}

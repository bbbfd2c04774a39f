using Lampwarden.Engine;

namespace Lampwarden.Game;

public static class Tint
{
    public static void SetAlpha(this IColored picture, float alpha) => picture.Color = picture.Color.WithAlpha(alpha);

    /// <summary>Takes the colour, and keeps its own alpha.</summary>
    public static void SetHue(this IColored picture, Color color) => picture.Color = color.WithAlpha(picture.Color.A);

    /// <summary>Hot things are whiter than the light that they give.</summary>
    public static Color Whiter(this Color color, float share) => Color.Lerp(color, Color.White, share);
}

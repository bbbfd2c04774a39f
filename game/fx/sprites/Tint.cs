using Lampwarden.Engine;

namespace Lampwarden.Game;

public static class Tint
{
    public static void SetAlpha(this IColored picture, float alpha) => picture.Color = picture.Color.WithAlpha(alpha);

    /// <summary>Gives a picture the hue of a colour; its alpha stays.</summary>
    public static void SetHue(this IColored picture, Color color) => picture.Color = color.WithAlpha(picture.Color.A);

    /// <summary>The colour of something hot, which is whiter than the light that it gives.</summary>
    public static Color Whiter(this Color color, float share) => Color.Lerp(color, Color.White, share);
}

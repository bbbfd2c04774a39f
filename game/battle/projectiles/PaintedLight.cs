using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Shots and beams are painted in several colours, each with a white core that no tint could give them. This shows the
/// one that comes nearest to the model's colour.
/// </summary>
public class PaintedLight : Component, ISetColor
{
    static readonly (string Name, Color Color)[] paints =
    [
        ("Cyan", new(0.22f, 0.72f, 1)), ("Amber", new(1, 0.54f, 0.12f)), ("Teal", new(0.13f, 0.94f, 0.71f)),
        ("Magenta", new(1, 0.24f, 0.78f)), ("Blue", new(0.42f, 0.55f, 1)), ("Green", new(0.28f, 1, 0.6f)), ("", Color.White),
    ];

    static readonly Dictionary<(string Picture, Color Color), string> chosen = [];

    /// <summary>The path of the picture without the name of a colour: "Effect/Shot/M".</summary>
    public string picture = "";

    public void SetColor(Color color)
    {
        if (!chosen.TryGetValue((picture, color), out var path)) chosen[(picture, color)] = path = Nearest(picture, color);
        if (Get<MeshRenderer>() is { } strip) strip.Texture = Resources.Load<Texture>(path) ?? Texture.White;
        else Get<SpriteRenderer>().Sprite = Resources.Load<Sprite>(path);
        Get<Renderer>().SetAlpha(color.A);
    }

    static string Nearest(string picture, Color color) => paints
        .OrderBy(paint => new Vector3(paint.Color.R - color.R, paint.Color.G - color.G, paint.Color.B - color.B).LengthSquared())
        .Select(paint => picture + paint.Name)
        .FirstOrDefault(path => Resources.Load<Sprite>(path) != null, picture);
}

using System.Numerics;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>A band along world points, from its first colour and width to its last.</summary>
public class LineRenderer : Renderer
{
    /// <summary>In the world, wherever the object is.</summary>
    public readonly List<Vector2> Points = [];

    public float Width { get; set; } = 4;
    public float EndWidth { get; set; } = 4;
    public Color EndColor { get; set; } = Color.White;

    /// <summary>Stretched along the whole band, its left edge at the first point.</summary>
    public Sprite Sprite { get; set; } = Sprite.White;

    public void SetPoints(params ReadOnlySpan<Vector2> points)
    {
        Points.Clear();
        foreach (var point in points) Points.Add(point);
    }

    public override Area Bounds =>
        Points.Count == 0 ? default : Area.Around(CollectionsMarshal.AsSpan(Points)).Grown(MathF.Max(Width, EndWidth) / 2);

    protected override void Draw(Batch batch)
    {
        if (Points.Count < 2) return;
        Span<Vector2> points = stackalloc Vector2[4], uvs = stackalloc Vector2[4];
        Span<Color> colors = stackalloc Color[4];
        var uv = Sprite.Uv;
        for (var i = 0; i < Points.Count; i++)
        {
            // The new edge goes to the end of the quad; the next quad begins with it.
            var share = i / (Points.Count - 1f);
            var way = Points[Math.Min(i + 1, Points.Count - 1)] - Points[Math.Max(i - 1, 0)];
            var side = way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-way.Y, way.X)) * Maths.Lerp(Width, EndWidth, share) / 2;
            (points[0], points[3]) = (points[1], points[2]);
            (points[1], points[2]) = (Points[i] - side, Points[i] + side);
            (uvs[0], uvs[3]) = (uvs[1], uvs[2]);
            (uvs[1], uvs[2]) = (uv.At(new Vector2(share, 0)), uv.At(new Vector2(share, 1)));
            colors[0] = colors[3] = colors[1];
            colors[1] = colors[2] = Color.Lerp(Color, EndColor, share);
            if (i > 0) batch.Quad(Sprite.Texture, Matrix3x2.Identity, points, uvs, colors);
        }
    }
}

using System.Numerics;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// Collects what is drawn, back to front, and hands it to the graphics card with one call for each run of the same
/// material and clip. A plain run has up to eight textures, so that ships, flames and shots may lie over each other in
/// any order. Whoever draws is given a batch that has begun; without a window it only counts.
/// Shapes made of quads are in Batch.Shapes.cs.
/// </summary>
public sealed partial class Batch
{
    public const int MostQuads = 16384;    // what 16-bit corner numbers reach

    /// <summary>As many as the plain shader knows. Graphics in software look into all of them for every pixel.</summary>
    public static int MostTextures => Gpu.IsSoftware ? 2 : 8;

    /// <summary>One corner of a quad, as the graphics card gets it; the colour is premultiplied, red lowest.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct Corner
    {
        public Vector3 Position;
        public Vector2 Uv, SecondUv;
        public uint Color;
    }

    internal readonly record struct Run(int FirstTexture, Material? Material, Area? Clip, int FirstQuad);

    readonly Corner[] corners = new Corner[MostQuads * 4];
    readonly List<Run> runs = [];
    readonly List<Texture> textures = [];    // of all runs, one after another
    Texture? texture;
    Vector2 slot;    // which of the run's textures it is
    Material? material;
    Area? clip;
    Matrix4x4 view;
    int quads;
    bool isNewRun;

    /// <summary>How the following quads are coloured; null is the usual way: texture times colour.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            if (ReferenceEquals(material, value)) return;
            material = value;
            isNewRun = true;
        }
    }

    /// <summary>Only what lies within is drawn; null is everything. In the units of the camera or the screen.</summary>
    public Area? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            clip = value;
            isNewRun = true;
        }
    }

    /// <summary>How far away the following quads are. Only perspective cameras care.</summary>
    public float Depth { get; set; }

    /// <summary>Of this frame, in all batches: what the performance display shows.</summary>
    public static int DrawCalls { get; set; }
    public static int QuadCount { get; set; }

    /// <param name="view">From units to the picture, where x and y run from -1 to 1.</param>
    public void Begin(in Matrix4x4 view)
    {
        this.view = view;
        Depth = 0;
        material = null;
        clip = null;
        isNewRun = true;
    }

    public void End() => Flush();

    /// <summary>What follows shares no call with what came before.</summary>
    internal void BeginRun() => isNewRun = true;

    /// <summary>What waits to be drawn.</summary>
    public ReadOnlySpan<Corner> Corners => corners.AsSpan(0, quads * 4);

    void Flush()
    {
        QuadCount += quads;
        DrawCalls += runs.Count;
        if (quads > 0) Gpu.Draw(Corners, CollectionsMarshal.AsSpan(runs), CollectionsMarshal.AsSpan(textures), view);
        quads = 0;
        runs.Clear();
        textures.Clear();
        isNewRun = true;
    }

    // Room for the four corners of the next quad.
    Span<Corner> Next(Texture next)
    {
        if (quads == MostQuads) Flush();
        if (isNewRun || !ReferenceEquals(next, texture)) Take(next);
        return corners.AsSpan(quads++ * 4, 4);
    }

    void Take(Texture next)
    {
        texture = next;
        if (!isNewRun)
        {
            var first = runs[^1].FirstTexture;
            for (var i = first; i < textures.Count; i++)
            {
                if (!ReferenceEquals(textures[i], next)) continue;
                slot = new Vector2(i - first, 0);
                return;
            }
            isNewRun = material != null || textures.Count - first == MostTextures;
        }
        if (isNewRun) runs.Add(new Run(textures.Count, material, clip, quads));
        isNewRun = false;
        slot = new Vector2(textures.Count - runs[^1].FirstTexture, 0);
        textures.Add(next);
    }

    /// <summary>A rectangle with a piece of a texture. It is what nearly everything on the screen is made of.</summary>
    /// <param name="uv">Min belongs to the lower left corner: see <see cref="Texture.Uv"/>.</param>
    public void Quad(Texture texture, in Matrix3x2 place, in Area area, in Area uv, Color color)
    {
        var four = Next(texture);
        var packed = Pack(color);
        // Two edges and a corner are enough: the rest is adding.
        var x = new Vector2(place.M11, place.M12);
        var y = new Vector2(place.M21, place.M22);
        var origin = new Vector2(place.M31, place.M32);
        var left = x * area.Min.X + origin;
        var right = x * area.Max.X + origin;
        var bottom = y * area.Min.Y;
        var top = y * area.Max.Y;
        Set(ref four[0], left + bottom, uv.Min, packed);
        Set(ref four[1], right + bottom, new Vector2(uv.Max.X, uv.Min.Y), packed);
        Set(ref four[2], right + top, uv.Max, packed);
        Set(ref four[3], left + top, new Vector2(uv.Min.X, uv.Max.Y), packed);
    }

    /// <summary>A quad of any shape: four points that go round, each with its own texture coordinate and colour.</summary>
    public void Quad(Texture texture, in Matrix3x2 place, ReadOnlySpan<Vector2> points, ReadOnlySpan<Vector2> uvs, ReadOnlySpan<Color> colors)
    {
        var four = Next(texture);
        for (var i = 0; i < 4; i++) Set(ref four[i], Vector2.Transform(points[i], place), uvs[i], Pack(colors[i]));
    }

    public void Mesh(Mesh mesh, Texture texture, in Matrix3x2 place, Color tint)
    {
        for (var i = 0; i + 2 < mesh.Triangles.Count; i += 3)
        {
            var four = Next(texture);
            for (var j = 0; j < 3; j++)
            {
                var point = mesh.Triangles[i + j];
                Set(ref four[j], Vector2.Transform(mesh.Points[point], place),
                    mesh.Uvs.Count > 0 ? mesh.Uvs[point] : default, Pack(mesh.Colors.Count > 0 ? mesh.Colors[point] * tint : tint));
                if (material != null && mesh.SecondUvs.Count > 0) four[j].SecondUv = mesh.SecondUvs[point];
            }
            four[3] = four[2];
        }
    }

    void Set(ref Corner corner, Vector2 point, Vector2 uv, uint color)
    {
        corner.Position = new Vector3(point, Depth);
        corner.Uv = uv;
        corner.SecondUv = slot;
        corner.Color = color;
    }

    // Premultiplied, as the pixels are.
    static uint Pack(Color color)
    {
        var alpha = Maths.Clamp01(color.A) * 255;
        return (uint)(Maths.Clamp01(color.R) * alpha + 0.5f) | (uint)(Maths.Clamp01(color.G) * alpha + 0.5f) << 8
            | (uint)(Maths.Clamp01(color.B) * alpha + 0.5f) << 16 | (uint)(alpha + 0.5f) << 24;
    }
}

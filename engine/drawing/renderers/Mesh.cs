using System.Numerics;
using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>A shape built by code: three corners a triangle. Lists may be rewritten at every frame.</summary>
public sealed class Mesh
{
    public readonly List<Vector2> Points = [];

    /// <summary>Empty, or one for each point; y runs down, as in the texture.</summary>
    public readonly List<Vector2> Uvs = [];

    /// <summary>Empty, or one for each point: coordinates of a second texture.</summary>
    public readonly List<Vector2> SecondUvs = [];

    /// <summary>Empty, or one for each point.</summary>
    public readonly List<Color> Colors = [];
    public readonly List<int> Triangles = [];

    public void Clear()
    {
        Points.Clear();
        Uvs.Clear();
        SecondUvs.Clear();
        Colors.Clear();
        Triangles.Clear();
    }

    public void AddPoint(Vector2 point, Vector2 uv, Color color)
    {
        Points.Add(point);
        Uvs.Add(uv);
        Colors.Add(color);
    }

    /// <summary>Two triangles between four points that go round.</summary>
    public void AddQuad(int a, int b, int c, int d) => Triangles.AddRange([a, b, c, a, c, d]);

    public Area Bounds => Area.Around(CollectionsMarshal.AsSpan(Points));
}

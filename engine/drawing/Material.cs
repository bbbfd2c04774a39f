using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A shader with its own numbers, colours and textures. Several renderers may share one or have copies.</summary>
public sealed class Material(string shader)
{
    readonly Dictionary<string, Vector4> values = [];
    readonly Dictionary<string, Texture> textures = [];
    readonly SortedSet<string> keywords = new(StringComparer.Ordinal);

    public string Shader { get; } = shader;

    /// <summary>Multiplies everything that is drawn with it.</summary>
    public Color Color
    {
        get => Vector("_Color") is var v ? new Color(v.X, v.Y, v.Z, v.W) : default;
        set => Set("_Color", value);
    }

    /// <summary>Whether the shader has such a property.</summary>
    public bool Has(string property) => ShaderSource.Of(Shader).Properties.ContainsKey(property);

    public void Set(string property, float value) => values[property] = new Vector4(value, 0, 0, 0);
    public void Set(string property, Vector2 value) => values[property] = new Vector4(value, 0, 0);
    public void Set(string property, Vector4 value) => values[property] = value;
    public void Set(string property, Color value) => values[property] = new Vector4(value.R, value.G, value.B, value.A);
    public void Set(string property, Texture value) => textures[property] = value;

    public float Number(string property) => Vector(property).X;

    /// <summary>What was set, or the shader's own value.</summary>
    public Vector4 Vector(string property) =>
        values.TryGetValue(property, out var value) ? value : ShaderSource.Of(Shader).Properties.GetValueOrDefault(property).Value;

    /// <summary>Keywords switch parts of a shader on.</summary>
    public void Switch(string keyword, bool isOn)
    {
        if (isOn ? keywords.Add(keyword) : keywords.Remove(keyword)) Keywords = string.Join(' ', keywords);
    }

    public Material Copy()
    {
        var copy = new Material(Shader);
        foreach (var (name, value) in values) copy.values[name] = value;
        foreach (var (name, texture) in textures) copy.textures[name] = texture;
        copy.keywords.UnionWith(keywords);
        copy.Keywords = Keywords;
        return copy;
    }

    /// <summary>Those that are on, with blanks between them. Asked for at every draw, so it is kept as one text.</summary>
    internal string Keywords { get; private set; } = "";
    internal Texture? Texture(string property) => textures.GetValueOrDefault(property);
}

/// <summary>Content names a material by its shader's file; whoever wants other values takes a copy.</summary>
sealed class MaterialLoader : Loader<Material>
{
    public override string[] Extensions => [".glsl"];
    public override Material Read(ContentFile file) => new(file.Path[ShaderSource.Folder.Length..]);
}

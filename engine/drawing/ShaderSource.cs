using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Lampwarden.Engine;

/// <summary>
/// The text of a fragment shader. Its uniforms are the properties that a material can set; the value written after
/// one is what it has until then. Readable without a graphics card, since game code asks what a material has.
/// </summary>
internal sealed partial class ShaderSource
{
    /// <summary>What every fragment shader begins with; the vertex shader is in <see cref="Gpu"/>.</summary>
    const string Opening = """
        #version 330
        in vec2 uv;
        in vec2 uv2;
        in vec4 color;
        in vec2 place;
        out vec4 pixel;
        uniform sampler2D _MainTex;
        uniform float _Time;

        """;

    // A run has up to eight textures; its corners say which one is theirs.
    const string Plain = """
        uniform sampler2D _Tex1;
        uniform sampler2D _Tex2;
        uniform sampler2D _Tex3;
        uniform sampler2D _Tex4;
        uniform sampler2D _Tex5;
        uniform sampler2D _Tex6;
        uniform sampler2D _Tex7;
        uniform vec4 _Color = vec4(1.0, 1.0, 1.0, 1.0);

        vec4 look()
        {
        #ifdef SOFTWARE
            return uv2.x < 0.5 ? texture(_MainTex, uv) : texture(_Tex1, uv);
        #endif
            switch (int(uv2.x + 0.5))
            {
                case 0: return texture(_MainTex, uv);
                case 1: return texture(_Tex1, uv);
                case 2: return texture(_Tex2, uv);
                case 3: return texture(_Tex3, uv);
                case 4: return texture(_Tex4, uv);
                case 5: return texture(_Tex5, uv);
                case 6: return texture(_Tex6, uv);
                default: return texture(_Tex7, uv);
            }
        }

        void main() { pixel = look() * color * vec4(_Color.rgb * _Color.a, _Color.a); }
        """;

    public const string Folder = "Shader/";
    static readonly Dictionary<string, ShaderSource> known = new() { [""] = new("", Plain) };

    /// <summary>One uniform: float, vec2 to vec4 or sampler2D, and its value until a material sets another.</summary>
    public readonly record struct Property(string Type, Vector4 Value);

    readonly string text;

    ShaderSource(string name, string text)
    {
        Name = name;
        this.text = text;
        foreach (Match match in Uniform().Matches(text))
        {
            var numbers = match.Groups["numbers"].Value.Split(',', StringSplitOptions.RemoveEmptyEntries);
            var value = new Vector4();
            for (var i = 0; i < numbers.Length; i++) value[i] = float.Parse(numbers[i], CultureInfo.InvariantCulture);
            Properties[match.Groups["name"].Value] = new Property(match.Groups["type"].Value, value);
        }
    }

    public string Name { get; }
    public Dictionary<string, Property> Properties { get; } = new() { ["_MainTex"] = new("sampler2D", default) };

    public static ShaderSource Of(string name)
    {
        if (known.TryGetValue(name, out var source)) return source;
        var text = Read(name);
        if (text == null) Log.Error($"No shader is called \"{name}\"; the plain one is used.");
        return known[name] = new ShaderSource(name, text ?? Plain);
    }

    // "#include" brings in the text of another shader file.
    static string? Read(string name) => Resources.FileOf(Folder + name, ".glsl") is { } file
        ? Include().Replace(file.ReadText(), match => Read(match.Groups[1].Value) ?? "")
        : null;

    [GeneratedRegex(@"^#include (\S+)$", RegexOptions.Multiline)]
    private static partial Regex Include();

    public string With(IEnumerable<string> keywords) =>
        Opening + string.Concat(keywords.Select(k => $"#define {k}\n")) + text;

    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)(?:\s*=\s*(?:vec\d\()?(?<numbers>[-\d., ]+)\)?)?\s*;", RegexOptions.Multiline)]
    private static partial Regex Uniform();
}

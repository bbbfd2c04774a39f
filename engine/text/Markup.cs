using System.Globalization;

namespace Lampwarden.Engine;

/// <summary>How a piece of text is written.</summary>
/// <param name="Color">null is the colour of the text as a whole.</param>
internal readonly record struct Writing(float Size, bool IsBold, bool IsItalic = false, Color? Color = null);

/// <summary>Visible characters between two tags, or the room for an icon: then its width, height and how far its top
/// lies above the middle of the line.</summary>
internal readonly record struct Piece(int Start, int End, Writing Writing, (float Width, float Height, float Top)? Icon = null);

/// <summary>
/// Reads the tags of a text: color, size, b, i and material, nested as one likes, and quad for icons.
/// What is not a tag is shown as it stands.
/// </summary>
internal static class Markup
{
    static readonly Dictionary<string, Color> colors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["yellow"] = new(1, 1, 0), ["blue"] = new(0, 0, 1), ["red"] = new(1, 0, 0), ["grey"] = new(0.5f, 0.5f, 0.5f),
        ["white"] = Color.White, ["black"] = Color.Black, ["green"] = new(0, 0.5f, 0),
    };

    static readonly List<(string Tag, float Size, Color Color)> open = [];

    public static void Read(string text, Writing plain, List<Piece> pieces)
    {
        open.Clear();
        var writing = plain;
        var start = 0;
        for (var at = text.IndexOf('<'); at >= 0; at = text.IndexOf('<', at + 1))
        {
            var end = text.IndexOf('>', at);
            if (end < 0) break;
            var tag = text.AsSpan(at + 1, end - at - 1);
            var isIcon = tag.StartsWith("quad ");
            if (!isIcon && !Take(tag)) continue;
            if (at > start) pieces.Add(new Piece(start, at, writing));
            if (isIcon) pieces.Add(new Piece(at, at + 1, writing, IconOf(tag, writing)));
            writing = Now(plain);
            start = end + 1;
            at = end;
        }
        if (start < text.Length) pieces.Add(new Piece(start, text.Length, writing));
    }

    // Opens or closes a tag; false when it is not a tag.
    static bool Take(ReadOnlySpan<char> tag)
    {
        if (tag.StartsWith('/'))
        {
            for (var i = open.Count - 1; i >= 0; i--)
            {
                if (!tag[1..].SequenceEqual(open[i].Tag)) continue;
                open.RemoveAt(i);
                return true;
            }
            return false;
        }
        var equals = tag.IndexOf('=');
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim("\" ");
        switch (equals < 0 ? tag : tag[..equals])
        {
            case "b": open.Add(("b", 0, default)); return true;
            case "i": open.Add(("i", 0, default)); return true;
            case "material": open.Add(("material", 0, default)); return true;
            case "size" when Number(value, out var size): open.Add(("size", size, default)); return true;
            case "color" when ColorOf(value, out var color): open.Add(("color", 0, color)); return true;
            default: return false;
        }
    }

    // Tags may overlap, so the writing is put together from all that are open.
    static Writing Now(Writing writing)
    {
        foreach (var (tag, size, color) in open)
        {
            writing = tag switch
            {
                "b" => writing with { IsBold = true },
                "i" => writing with { IsItalic = true },
                "size" => writing with { Size = size },
                "color" => writing with { Color = color },
                _ => writing,
            };
        }
        return writing;
    }

    static (float, float, float) IconOf(ReadOnlySpan<char> tag, Writing writing)
    {
        var height = Attribute(tag, " size=", writing.Size);
        return (height * Attribute(tag, " width=", 1), height, Attribute(tag, " y=", height / 2));
    }

    static bool ColorOf(ReadOnlySpan<char> text, out Color color) =>
        colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out color) ||
            text.StartsWith('#') && Color.TryParse(text.ToString(), out color);

    static float Attribute(ReadOnlySpan<char> tag, string name, float otherwise)
    {
        var at = tag.IndexOf(name);
        if (at < 0) return otherwise;
        var value = tag[(at + name.Length)..];
        var end = value.IndexOfAny(' ', '/');
        return Number(end < 0 ? value : value[..end], out var number) ? number : otherwise;
    }

    static bool Number(ReadOnlySpan<char> text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number);
}

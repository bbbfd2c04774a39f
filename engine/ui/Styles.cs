namespace Lampwarden.Engine;

/// <summary>
/// The look in one place: content/GUI/Styles.xml names colours and ways of writing, and everything else uses the names.
/// </summary>
public static class Styles
{
    static readonly Dictionary<string, Color> colors = [];
    static readonly Dictionary<string, TextStyle> texts = [];
    static int version = -1;

    /// <summary>A colour by its name; white after a logged error.</summary>
    public static Color Color(string name)
    {
        if (TryColor(name, out var color)) return color;
        Log.Error($"No colour is called \"{name}\".{Mistakes.Hint(name, colors.Keys)}");
        return Engine.Color.White;
    }

    internal static bool TryColor(string name, out Color color)
    {
        Read();
        return colors.TryGetValue(name, out color);
    }

    internal static bool TryText(string name, out TextStyle? style)
    {
        Read();
        return texts.TryGetValue(name, out style);
    }

    static void Read()
    {
        if (version == Resources.Version) return;
        version = Resources.Version;
        colors.Clear();
        texts.Clear();
        if (Resources.Load<XmlNode>("GUI/Styles") is not { } file) return;
        foreach (var group in file.ChildrenNamed("Colors"))
            foreach (var value in group.Values)
                if (Engine.Color.TryParse(value.Text, out var color)) colors[value.Name] = color;
                else Log.Error($"{value.Place}  \"{value.Text}\" is no colour.");
        foreach (var node in file.ChildrenNamed("Text"))
        {
            var numbers = TextValue.Numbers($"{node.Find("size")?.Text} {node.Find("lineHeight")?.Text ?? "1.25"}");
            if (numbers is [var size, var lineHeight] && Engine.Color.TryParse(node.Find("color")?.Text ?? "FFFFFF", out var color))
                texts[node.Find("name")?.Text ?? ""] = new TextStyle(size, node.Find("bold")?.Text == "true", color, lineHeight);
            else Log.Error($"{node.Place}  A text style needs a size and a colour.");
        }
    }
}

/// <summary>A way of writing, by its name in the styles: "title", "body", "caption".</summary>
public sealed record TextStyle(float Size, bool Bold, Color Color, float LineHeight)
{
    public static bool TryParse(string name, out TextStyle? style) => Styles.TryText(name, out style);
}

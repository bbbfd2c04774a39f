using System.Globalization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How one type of effect looks in one style.</summary>
public class EffectStyle
{
    /// <summary>The effect's template; without one the effect is switched off.</summary>
    public Template protoType;

    /// <summary>A colour with an alpha above 0 takes the place of the caller's.</summary>
    public Color color = Color.Clear;

    /// <summary>The effect's size; 0 leaves the template's.</summary>
    public float scale;

    internal float Factor => scale > 0 ? scale : 1;
    internal Color ColorOr(Color callers) => color.A > 0 ? color : callers;
}

/// <summary>A table for each style of ships, and one behind them for what all have in common.</summary>
sealed class StyleTables<T> where T : class
{
    public readonly Dictionary<string, T> shared = [];
    readonly Dictionary<string, T> human = [], alien = [];

    public IEnumerable<string> Names => shared.Keys.Union(human.Keys).Union(alien.Keys);

    public Dictionary<string, T> Of(Style style) => style == Style.Alien ? alien : human;

    /// <summary>The table that a file of this name fills, or null.</summary>
    public Dictionary<string, T> Named(string name) => name switch { "default" => shared, "human" => human, "alien" => alien, _ => null };

    public T Find(Style style, string name) => Of(style).GetValueOrDefault(name) ?? shared.GetValueOrDefault(name);
}

/// <summary>
/// Which template an effect type has, from Data/Define/EffectStyle. The "basic_" files serve every display; the richest
/// lays the "high_" files over them.
/// </summary>
public static class DefineEffectStyle
{
    static StyleTables<EffectStyle> normal, highQuality;

    public static bool useHighQuality { get; private set; } = true;

    /// <summary>Every type that some style knows.</summary>
    public static IEnumerable<string> Names => highQuality?.Names ?? [];

    static StyleTables<EffectStyle> InForce => useHighQuality ? highQuality : normal;

    public static bool Init() => Init(true);

    /// <param name="firstInit">False only chooses the tables for the present display, if they are loaded.</param>
    public static bool Init(bool firstInit)
    {
        if (firstInit && !TableFile.Load(nameof(DefineEffectStyle), Load)) return false;
        useHighQuality = SystemOptionHelper.displayEffectLevel == DisplayEffectLevel.High;
        return true;
    }

    public static EffectStyle Get(Style style, string name)
    {
        var found = InForce?.Find(style, name);
        if (found == null) TavoLog.Error($"<{style}><{name}> style no found");
        return found;
    }

    /// <summary>The name of the effect for a faction's own look, or "" when there is none.</summary>
    public static string HasProtoLook(Style style, string name, int look) => LookName(style, "", name, look);
    public static string HasProtoLookFlyer(Style style, string name, int look) => LookName(style, "Flyer_", name, look);

    static string LookName(Style style, string prefix, string name, int look)
    {
        var lookName = $"{name}_LOOK{look}";
        return InForce.Of(style).ContainsKey(prefix + lookName) ? lookName : "";
    }

    static bool Load()
    {
        var files = TavoResourceManager.instance.LoadAllXmlDoc("Data/Define/EffectStyle", true);
        StyleTables<EffectStyle> plain = new(), rich = new();
        foreach (var (table, type, look) in Entries(files, "basic_"))
        {
            plain.Named(table).Add(type, look);
            rich.Named(table).Add(type, look);
        }
        foreach (var (table, type, look) in Entries(files, "high_")) rich.Named(table)[type] = look;
        normal = plain;
        highQuality = rich;
        return true;
    }

    static IEnumerable<(string Table, string Type, EffectStyle Look)> Entries(Dictionary<string, XmlNode> files, string prefix)
    {
        foreach (var (file, root) in files)
        {
            var name = file.ToLowerInvariant();
            if (name != prefix + "default" && name != prefix + "human" && name != prefix + "alien") continue;
            foreach (var entry in root.Children)
                if (Read(file, entry) is { } look) yield return (name[prefix.Length..], entry.Name, look);
        }
    }

    static EffectStyle Read(string file, XmlNode entry)
    {
        entry.WasUsed = true;
        var path = entry.Find("value")?.Text ?? "";
        if (path is "" or EffectManager.None) return new EffectStyle();
        var look = new EffectStyle { protoType = InfoModel.LoadModelType(path) };
        if (entry.Find("scale") is { } scale) look.scale = float.Parse(scale.Text, CultureInfo.InvariantCulture);
        if (entry.Find("color") is { } color) look.color = TavoColor.HexStrToColor(color.Text);
        if (look.protoType != null) return look;
        TavoLog.Error($"Style <{file}><{entry.Name}><{path}> create fail");
        return null;
    }
}

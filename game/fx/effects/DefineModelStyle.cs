using System.Globalization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How one projectile looks in one style.</summary>
public class ModelStyle
{
    public InfoModel infoModel;

    /// <summary>The projectile's colour; one with alpha 0 stands for the faction's.</summary>
    public Color color = Color.Clear;
    public float scale = 1;
    public string skin = "";
}

/// <summary>Which model a projectile has in each style, from Data/Define/ModelStyle.</summary>
public static class DefineModelStyle
{
    static StyleTables<ModelStyle> tables = new();

    public static IEnumerable<string> Names => tables.Names;

    public static bool Init() => TableFile.Load(nameof(DefineModelStyle), () =>
    {
        var loaded = new StyleTables<ModelStyle>();
        foreach (var (file, root) in TavoResourceManager.instance.LoadAllXmlDoc("Data/Define/ModelStyle", true))
        {
            if (loaded.Named(file.ToLowerInvariant()) is not { } table) continue;
            foreach (var entry in root.Children) Read(file, entry, table);
        }
        tables = loaded;
        return true;
    });

    /// <summary>How a projectile looks in a style; never null. A name that no table knows is taken for that of a model.</summary>
    public static ModelStyle Get(Style style, string name)
    {
        if (tables.Find(style, name) is { } known) return known;
        var model = InfoModel.GetIfHas(name);
        if (model == null) TavoLog.Error($"<{style}><{name}> modelStyle no found");
        return tables.shared[name] = new ModelStyle { infoModel = model };
    }

    static void Read(string file, XmlNode entry, Dictionary<string, ModelStyle> table)
    {
        entry.WasUsed = true;
        var source = entry.Find("source")?.Text ?? "";
        var modelName = entry.Find("model")?.Text ?? "";
        var look = new ModelStyle { infoModel = InfoModel.Get(modelName), skin = entry.Find("skin")?.Text ?? "" };
        if (entry.Find("scale") is { } scale) look.scale = float.Parse(scale.Text, CultureInfo.InvariantCulture);
        if (entry.Find("color") is { } color) look.color = TavoColor.HexStrToColor(color.Text);
        if (look.infoModel != null) table.Add(source, look);
        else TavoLog.Error($"ModelStyle <{file}><{source}><{modelName}> get infoModel fail");
    }
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Content;

/// <summary>Builds every template and scene; what is wrong in one stands in the log. The texts that they name exist.</summary>
static class Screens
{
    static readonly Vector2 screen = new(1080, 2160);
    static readonly string[] others = ["Data", "Art", "Rules", "Sound", "Shader", "Lua"];

    public static void Check(Mistakes mistakes)
    {
        var areTextsReadable = Texts.AreReadable;
        foreach (var (file, template) in Templates)
        {
            if (ContentXml.Read(mistakes, file) is { } written) LookForLost(written, screen, mistakes);
            foreach (var label in template.Original.AllBelow<TextLocalize>(inactiveToo: true).Where(l => l.text != ""))
                CheckText(file.Place, label.text);
        }
        foreach (var (name, lesson) in TavoResourceLoad.LoadXmlData<TavoUIGuideInfo>("Data/Info/UIGuide"))
            foreach (var key in lesson.items.SelectMany(i => new[] { i.mask?.textKey, i.pointer?.textKey }))
                if (!string.IsNullOrEmpty(key))
                    CheckText($"content/Data/Info/UIGuide.xml, {name}", key.Contains('.') ? "UI/" + key.Replace('.', '/') : "UI/UIGuide/" + key);

        void CheckText(string place, string path)
        {
            if (!areTextsReadable) return;
            if (path.Split('/') is not [var file, var section, var key] ||
                TavoLocalization.GetNullIfNull(TavoLocalization.langFileNames.IndexOf(file), section, key) == null)
                mistakes.Add(place, $"There is no text \"{path}\".");
        }
    }

    /// <summary>What slides in begins right beside the screen. What lies farther away is never seen, except in a long list.</summary>
    static void LookForLost(XmlNode node, Vector2 room, Mistakes mistakes)
    {
        const float beside = 540;
        if (node.Find("rect") is { } rect && TextValue.Numbers(rect.Text) is [var x, var y, .. var lengths])
        {
            var size = lengths is [var width, var height] ? new Vector2(width, height) : Vector2.Zero;
            if (x > room.X + beside || y > room.Y + beside || x + size.X < -beside || y + size.Y < -beside)
                mistakes.Add(rect.Place, $"\"{rect.Text}\" lies far off the screen, which is {screen.X} wide and {screen.Y} high.");
            room = Vector2.Max(screen, size);
        }
        foreach (var child in node.Children) LookForLost(child, room, mistakes);
    }

    /// <summary>All templates that can be built.</summary>
    public static IEnumerable<(ContentFile File, Template Template)> Templates =>
        from file in Resources.Roots.SelectMany(Resources.FilesBelow).Where(IsTemplate).DistinctBy(f => f.Path)
        let template = Resources.Load<Template>(file.Path)
        where template != null
        select (file, template);

    static bool IsTemplate(ContentFile file) =>
        file.Extension == ".xml" && file.Path.Contains('/') && !others.Contains(file.Path.Split('/')[0]) && file.Path != "GUI/Styles";
}

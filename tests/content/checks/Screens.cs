using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Content;

/// <summary>Builds every template and scene; what is wrong in one stands in the log. The texts that they name exist.</summary>
static class Screens
{
    static readonly string[] others = ["Data", "Art", "Rules", "Sound", "Shader", "Lua"];

    public static void Check(Mistakes mistakes)
    {
        var areTextsReadable = Texts.AreReadable;
        foreach (var (file, template) in Templates)
            foreach (var label in template.Original.AllBelow<TextLocalize>(inactiveToo: true).Where(l => l.text != ""))
                CheckText(file.Place, label.text);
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

    /// <summary>Everything that can be built, and is.</summary>
    public static IEnumerable<(ContentFile File, Template Template)> Templates =>
        from file in Resources.Roots.SelectMany(Resources.FilesBelow).Where(IsTemplate).DistinctBy(f => f.Path)
        let template = Resources.Load<Template>(file.Path)
        where template != null
        select (file, template);

    static bool IsTemplate(ContentFile file) =>
        file.Extension == ".xml" && file.Path.Contains('/') && !others.Contains(file.Path.Split('/')[0]) && file.Path != "GUI/Styles";
}

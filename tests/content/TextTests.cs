using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Framework.TavoLocalization;

namespace Lampwarden.Tests.Content;

public partial class TextTests
{
    const string first = "en";

    // Placeholders, icons and names of links: they mean the same in every language.
    [GeneratedRegex(@"\{[^}]*\}|\[[$#][^\]]*\]|@[^@]*@")] private static partial Regex Marks();

    static Dictionary<string, string> TextsOf(string language) => Directory.GetFiles($"{Resources.Roots[0]}/Data/Lang/{language}", "*.xml").Order()
        .Select(file => XmlNode.Parse(File.ReadAllText(file), Path.GetFileNameWithoutExtension(file)))
        .SelectMany(file => file.Children.SelectMany(type => type.Children.Select(key => (Key: $"{file.File}/{type.Name}/{key.Name}", key.Text))))
        .GroupBy(text => text.Key).ToDictionary(same => same.Key, same => same.Last().Text);

    static string MarksOf(string text) => string.Join(' ', Marks().Matches(text).Select(m => m.Value).Order(StringComparer.Ordinal));

    [Fact]
    public void Every_language_says_the_same()
    {
        var texts = TextsOf(first);
        foreach (var folder in Directory.GetDirectories($"{Resources.Roots[0]}/Data/Lang").Select(Path.GetFileName).Where(l => l != first))
        {
            var others = TextsOf(folder);
            Assert.Equal([], texts.Keys.Except(others.Keys).Select(k => $"{folder} lacks {k}").Concat(others.Keys.Except(texts.Keys).Select(k => $"{first} lacks {k}")));
            Assert.Equal([], texts.Where(t => MarksOf(t.Value) != MarksOf(others[t.Key])).Select(t => $"{t.Key}: {t.Value} | {others[t.Key]}"));
        }
    }

    [Fact]
    public void Every_text_that_a_screen_names_exists()
    {
        Lampwarden.Game.Common.InitForScene();
        using var log = new LogWatch();
        var missing = new List<string>();
        foreach (var file in Resources.FilesBelow(Resources.Roots[0]).Where(f => f.Extension == ".xml" && (f.Path.StartsWith("GUI/") || f.Path.StartsWith("Scenes/")) && f.Path != "GUI/Styles"))
            foreach (var label in Resources.Load<Template>(file.Path).Original.AllBelow<TextLocalize>(inactiveToo: true).Where(l => l.text != ""))
                Check(file.Place, label.text);
        foreach (var (name, lesson) in TavoResourceLoad.LoadXmlData<TavoUIGuideInfo>("Data/Info/UIGuide"))
            foreach (var key in lesson.items.SelectMany(i => new[] { i.mask?.textKey, i.pointer?.textKey }))
                if (!string.IsNullOrEmpty(key)) Check($"Guide {name}", key.Contains('.') ? "UI/" + key.Replace('.', '/') : "UI/UIGuide/" + key);
        Assert.Equal([], missing.Concat(log.Lines));

        void Check(string place, string path)
        {
            if (path.Split('/') is not [var file, var type, var key] || GetNullIfNull(langFileNames.IndexOf(file), type, key) == null) missing.Add($"{place}: {path}");
        }
    }

}

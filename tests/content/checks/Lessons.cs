using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>What the steps of the lessons name: the game's own kinds of steps, pointers, and the objects that they point at or wait for.</summary>
static partial class Lessons
{
    public static void Check(Mistakes mistakes)
    {
        var file = Resources.FileOf("Data/Info/UIGuide", ".xml");
        if (ContentXml.Read(mistakes, file) is not { } lessons) return;
        var guide = Resources.Load<Template>("GUI/Controls/Guide").Original.Get<TavoUIGuide>();
        var pointers = guide.nodePointer.Children.Select(pointer => pointer.Name).ToList();
        var kinds = Registry<TavoUIGuideFunction>.Names.Select(name => name.Replace("Function_", ""))
            .Concat(guide.nodeFunction.Children.Select(c => c.Name)).ToList();
        var objects = ObjectNames(file);

        foreach (var part in lessons.Children.SelectMany(stage => stage.Children).SelectMany(step => step.Children))
        {
            if (part.Name == "Function")
            {
                Look(part.Find("name"), "Kind of step", kinds);
                Look(part.Find("shopName"), "Product", InfoShopProduct.shopProductList.products.Select(product => product.name));
                LookForObject(part.Find("button"));
                LookForObject(part.Find("targetActive"));
            }
            if (part.Name == "Pointer") Look(part.Find("name"), "Pointer", pointers);
            if (part.Name == "Focus") LookForObject(part.Find("target"));
            if (part.Find("condition")?.Text is "GameObjectActive" or "GameObjectUnactive") LookForObject(part.Find("value"));
        }

        void Look(XmlValue value, string kind, IEnumerable<string> known)
        {
            if (value is { Text: not "" }) mistakes.UnlessKnown(value.Place, kind, value.Text, known);
        }

        void LookForObject(XmlValue path)
        {
            foreach (var name in Word().Matches(path?.Text ?? "")) mistakes.UnlessKnown(path.Place, "Object", name.ToString(), objects);
        }
    }

    // Objects are named by templates and tables, or by the code that makes them. A misspelt name stands in none of these.
    static HashSet<string> ObjectNames(ContentFile lessons)
    {
        var content = Resources.Roots.SelectMany(Resources.FilesBelow).Where(f => f.Extension == ".xml" && f.Path != lessons.Path)
            .Select(f => f.Path + " " + f.ReadText());
        var code = Directory.EnumerateFiles(Path.Combine(Sources.Project, "game"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText);
        return [.. content.Concat(code).SelectMany(text => Word().Matches(text)).Select(word => word.Value)];
    }

    [GeneratedRegex("[A-Za-z]+")] private static partial Regex Word();
}

using System.Xml;
using Lampwarden.Engine;
using XmlNode = Lampwarden.Engine.XmlNode;

namespace Lampwarden.Tools;

/// <summary>Writes the tables that follow from the short rules in content/Rules into the build folder.</summary>
static class Rules
{
    public static int Run(string root)
    {
        var mistakes = new Mistakes();
        var hulls = new HullSlots(Path.Combine(root, "content", "Model"), mistakes);
        var files = new Dictionary<string, string>();

        files.Add("Data/Config/PartQuality.xml", Text(QualityRules.Write(Read(root, "Qualities"))));
        var parts = Read(root, "Parts");
        foreach (var part in PartRules.Write(parts, mistakes)) files.Add($"Data/Define/Part/{part.Name}.xml", Text(part));
        foreach (var ship in ShipRules.Write(Read(root, "Ships"), parts, hulls, mistakes)) files.Add($"Data/Define/{ship.Name}.xml", Text(ship));
        files.Add("Data/Info/affix.csv", AffixRules.Write(Read(root, "Affixes"), mistakes));

        foreach (var line in mistakes.Lines) Console.Error.WriteLine(line);
        if (mistakes.Any) return 1;
        Save(Path.Combine(root, "build"), files);
        return 0;
    }

    static XmlNode Read(string root, string name)
    {
        using var stream = File.OpenRead(Path.Combine(root, "content", "Rules", name + ".xml"));
        return XmlNode.Parse(stream, $"content/Rules/{name}.xml");
    }

    // The first line leads back to the row, for whoever finds a mistake here.
    static string Text(RuleDocument made)
    {
        var text = new StringWriter();
        using (var writer = XmlWriter.Create(text, new XmlWriterSettings { Indent = true, OmitXmlDeclaration = true })) made.Document.Write(writer);
        return $"<!-- {made.Row.Place} -->\n{text}\n";
    }

    // Files that did not change keep their date; what a rule no longer makes goes.
    static void Save(string folder, Dictionary<string, string> files)
    {
        var list = Path.Combine(folder, "rules.txt");
        var before = File.Exists(list) ? File.ReadAllLines(list) : [];
        foreach (var name in before.Except(files.Keys)) File.Delete(Path.Combine(folder, name));
        foreach (var (name, text) in files)
        {
            var path = Path.Combine(folder, name);
            if (File.Exists(path) && File.ReadAllText(path) == text) continue;
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        File.WriteAllLines(list, files.Keys);
    }
}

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

        var (qualities, parts, ships, units, affixes) = (Read("Qualities"), Read("Parts"), Read("Ships"), Read("Units"), Read("Affixes"));
        var (shots, missions, research, dialogues) = (Read("Shots"), Read("Missions"), Read("Research"), Read("Dialogues"));
        var languages = Directory.GetDirectories(Path.Combine(root, "content", "Data", "Lang")).Select(f => Path.GetFileName(f)!);
        XmlNode[] tables = [Read("Loot"), Read("Prices"), Read("Quests"), Read("Ranks"), Read("Settlements"), Read("Shops"), Read("SimpleMissions"), Read("Vip")];
        var documents = PartRules.Write(parts, mistakes).Concat(ShipRules.Write(ships, parts, hulls, mistakes)).Concat(UnitRules.Write(units, mistakes))
            .Concat(ShotRules.Write(shots, mistakes))
            .Concat(new MissionRules(missions, units).Write()).Concat(tables.SelectMany(t => new TableRules(t, mistakes).Write()))
            .Append(new ResearchRules(research, units, missions).Write())
            .Concat(DialogueRules.Write(dialogues, languages));
        foreach (var made in documents.Prepend(QualityRules.Write(qualities))) files.Add(made.Path + ".xml", Text(made));
        files.Add("Data/Info/affix.csv", AffixRules.Write(affixes, mistakes));

        foreach (var rules in tables.Concat([qualities, parts, ships, units, affixes, shots, missions, research, dialogues])) mistakes.Unread(rules);
        foreach (var line in mistakes.Lines) Console.Error.WriteLine(line);
        if (mistakes.Any) return 1;
        Save(Path.Combine(root, "build"), files);
        return 0;

        XmlNode Read(string name)
        {
            var path = $"content/Rules/{name}.xml";
            using var stream = File.OpenRead(Path.Combine(root, path));
            try { return XmlNode.Parse(stream, path); }
            catch (XmlException broken) { throw new RecipeError($"{path}:{broken.LineNumber}", broken.Message); }
        }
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

using System.Xml;
using Lampwarden.Engine;
using XmlNode = Lampwarden.Engine.XmlNode;

namespace Lampwarden.Tools;

/// <summary>
/// Writes the tables that follow from the short rules in content/Rules into build/made. A mistake costs only its
/// value: the tables are written all the same, so that the content check can name all other mistakes in the same run.
/// </summary>
sealed class Rules(string root)
{
    /// <summary>The file beside the tables that lists the mistakes, a line for each.</summary>
    public const string MistakesFile = "rules.mistakes";

    static readonly string[] patternFiles = ["Loot", "Prices", "Quests", "Ranks", "Settlements", "Shops", "SimpleMissions", "Vip"];

    readonly Mistakes mistakes = Rows.BeginMistakes();
    readonly Dictionary<string, string> files = [];
    readonly Dictionary<string, XmlNode?> read = [];
    readonly HashSet<string> halfRead = [];

    public static int Run(string root)
    {
        var found = new Rules(root).Write();
        foreach (var line in found) Console.Error.WriteLine(line);
        return found.Count > 0 ? 1 : 0;
    }

    /// <returns>The mistakes.</returns>
    public IReadOnlyList<string> Write()
    {
        var hulls = new HullSlots(Path.Combine(root, "content", "Model"), mistakes);
        var languages = Directory.GetDirectories(Path.Combine(root, "content", "Data", "Lang")).Select(f => Path.GetFileName(f)!);

        Make(["Qualities"], rules => [QualityRules.Write(rules[0])]);
        Make(["Parts"], rules => PartRules.Write(rules[0], mistakes));
        Make(["Ships", "Parts"], rules => ShipRules.Write(rules[0], rules[1], hulls, mistakes));
        Make(["Units"], rules => UnitRules.Write(rules[0], mistakes));
        Make(["Shots"], rules => ShotRules.Write(rules[0], mistakes));
        Make(["Missions", "Units"], rules => new MissionRules(rules[0], rules[1]).Write());
        foreach (var name in patternFiles) Make([name], rules => new TableRules(rules[0], mistakes).Write());
        Make(["Research", "Units", "Missions"], rules => [new ResearchRules(rules[0], rules[1], rules[2]).Write()]);
        Make(["Dialogues"], rules => DialogueRules.Write(rules[0], languages));
        Try(["Affixes"], rules => files.Add("Data/Info/affix.csv", AffixRules.Write(rules[0], mistakes)));

        foreach (var (name, rules) in read)
            if (rules != null && !halfRead.Contains(name)) mistakes.Unread(rules);
        Save(Path.Combine(root, "build", "made"));
        return mistakes.Lines;
    }

    void Make(string[] names, Func<XmlNode[], IEnumerable<RuleDocument>> write) => Try(names, rules =>
    {
        foreach (var made in write(rules))
            if (!files.TryAdd(made.Path + ".xml", made.Text())) mistakes.Add(made.Row.Place, $"\"{Path.GetFileName(made.Path)}\" stands twice.");
    });

    // Carries out one rule. If its file is broken, what it would have made stays as the last build left it.
    void Try(string[] names, Action<XmlNode[]> work)
    {
        var rules = names.Select(Read).OfType<XmlNode>().ToArray();
        try
        {
            if (rules.Length == names.Length) work(rules);
            else halfRead.UnionWith(names);
        }
        catch (Exception error)
        {
            halfRead.UnionWith(names);
            mistakes.Add((Rows.LastRead ?? rules[0]).Place, $"No table can be made from this: {error.Message}");
        }
    }

    XmlNode? Read(string name)
    {
        if (read.TryGetValue(name, out var known)) return known;
        var path = $"content/Rules/{name}.xml";
        using var stream = File.OpenRead(Path.Combine(root, path));
        try { return read[name] = XmlNode.Parse(stream, path); }
        catch (XmlException broken)
        {
            mistakes.Add($"{path}:{broken.LineNumber}", broken.Message);
            return read[name] = null;
        }
    }

    // Files that did not change keep their date; what a rule no longer makes goes.
    void Save(string folder)
    {
        var list = Path.Combine(folder, "rules.txt");
        var before = File.Exists(list) ? File.ReadAllLines(list) : [];
        var kept = halfRead.Count > 0 ? before : [];
        foreach (var name in before.Except(files.Keys).Except(kept)) File.Delete(Path.Combine(folder, name));
        foreach (var (name, text) in files)
        {
            var path = Path.Combine(folder, name);
            if (File.Exists(path) && File.ReadAllText(path) == text) continue;
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        File.WriteAllLines(list, files.Keys.Union(kept));
        File.WriteAllLines(Path.Combine(folder, MistakesFile), mistakes.Lines);
    }
}

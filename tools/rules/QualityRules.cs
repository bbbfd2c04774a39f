using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Makes the part quality table, which holds everything once for each kind of part, from ten rows.</summary>
static class QualityRules
{
    // No kind, then hulls, weapons, modules and so on: all have the same affixes.
    const int subKinds = 10;

    public static RuleDocument Write(XmlNode qualities)
    {
        var rows = qualities.Children;
        var table = new XmlNode("PartQuality");
        var colors = Add(table, "Color");
        var stars = Add(table, "StarUpUnlockCharCondition");
        foreach (var row in rows)
        {
            Add(colors, "Quality").Set("value", Word(row, "color"));
            var entry = Add(stars, "Quality");
            foreach (var (star, i) in Word(row, "stars").Split(' ').Select((s, i) => (s, i))) entry.Set($"c{i + 1}", star);
        }

        var affixes = Add(table, "AffixCount");
        for (var sub = 0; sub < subKinds; sub++)
        {
            var kind = Add(affixes, "PartSub");
            foreach (var row in rows)
            {
                var counts = sub == 0 ? ["0", "0", "0"] : Word(row, "affixes").Split(' ');
                var entry = Add(kind, "Quality");
                entry.Set("pre", counts[0]);
                entry.Set("post", counts[1]);
                entry.Set("random", counts[2]);
            }
        }

        var allowed = Add(table, "OperEnable");
        var hulls = Add(allowed, "Type");
        var others = Add(allowed, "Type");
        foreach (var row in rows)
        {
            Add(hulls, "Quality").Set("starUp", "true");
            var entry = Add(others, "Quality");
            entry.Set("resolve", "true");
            entry.Set("starUp", "true");
            if (row.Has("sell")) entry.Set("sell", Word(row, "sell"));
        }
        return new RuleDocument("PartQuality", table, qualities);
    }

    static string Word(XmlNode row, string name) => row.Find(name)?.Text ?? throw new FormatException($"{row.Place}  <{row.Name}> needs \"{name}\".");

    static XmlNode Add(XmlNode parent, string name)
    {
        var child = new XmlNode(name);
        parent.Add(child);
        return child;
    }
}

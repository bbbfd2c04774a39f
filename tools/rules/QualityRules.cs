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
        var colors = table.New("Color");
        var stars = table.New("StarUpUnlockCharCondition");
        foreach (var row in rows)
        {
            row.WasUsed = true;
            row.Find("name");    // for whoever reads the rules
            colors.New("Quality", ("value", row.Color("color")));
            var entry = stars.New("Quality");
            foreach (var (star, i) in row.Word("stars").Split(' ').Select((s, i) => (s, i))) entry.Set($"c{i + 1}", star);
        }

        var affixes = table.New("AffixCount");
        for (var sub = 0; sub < subKinds; sub++)
        {
            var kind = affixes.New("PartSub");
            foreach (var row in rows)
            {
                var counts = sub == 0 ? ["0", "0", "0"] : row.Word("affixes").Split(' ');
                kind.New("Quality", ("pre", counts[0]), ("post", counts[1]), ("random", counts[2]));
            }
        }

        var allowed = table.New("OperEnable");
        var hulls = allowed.New("Type");
        var others = allowed.New("Type");
        foreach (var row in rows)
        {
            hulls.New("Quality", ("starUp", "true"));
            var entry = others.New("Quality", ("resolve", "true"), ("starUp", "true"));
            if (row.Has("sell")) entry.Set("sell", row.Word("sell"));
        }
        return new RuleDocument("Data/Config/PartQuality", table, qualities);
    }
}

using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Makes the table of affixes: four ranks of every group in content/Rules/Affixes.xml.</summary>
static class AffixRules
{
    // The switches at the end of each line, in the table's order.
    static readonly string[] kinds =
    [
        "Hull", "Shield", "Armor", "Fast", "Normal", "Slow", "DPC", "Cooldown",
        "Kinetic", "Energy", "Explosive", "Particle", "Quantum", "Heavy", "Light", "Module", "Skill",
    ];

    public static string Write(XmlNode affixes, Mistakes mistakes)
    {
        var ranks = affixes.Child("Ranks")!;
        var ilvls = List(ranks, "ilvl");
        var qualities = List(ranks, "quality");
        var weights = List(ranks, "weight");
        var table = new StringBuilder("# active,id,version,name,cate,quality,ilvl,weight,type,char1,value1,scope1,char2,value2,scope2," +
            string.Join(',', kinds) + "\n");
        foreach (var group in affixes.Children)
        {
            if (group.Name is not ("Prefix" or "Suffix")) continue;
            group.WasUsed = true;
            var isPrefix = group.Name == "Prefix";
            var on = List(group, "on");
            foreach (var kind in on)
                if (kind != "Weapon" && !kinds.Contains(kind)) mistakes.Unknown(group.Place, "Kind of part", kind, kinds.Append("Weapon"));

            var character = group.Word("char");
            var scope = PartRules.IsForShip(on[0], character) ? "Global" : "Self";
            // A weapon is heavy or light. An affix for weapons names neither, so it is allowed on both.
            var switches = kinds.Select(kind => on.Contains(kind) || kind is "Heavy" or "Light" && on.Contains("Weapon") ? "Y" : "");
            var values = List(group, "values");
            if (values.Length != ilvls.Length || !values.All(v => float.TryParse(v, out _)))
                mistakes.Add(group.Place, $"\"values\" are {ilvls.Length} numbers, one for each rank.");
            for (var rank = 0; rank < Math.Min(values.Length, ilvls.Length); rank++)
            {
                var name = group.Word("name") + (isPrefix ? $"{rank + 1}" : $"_{rank + 1:00}");
                table.AppendLine(string.Join(',',
                    ["1", $"{group.Word("id")}{rank + 1:00}", "", name, isPrefix ? "Q" : "H", qualities[rank], ilvls[rank], weights[rank], "C",
                        character, values[rank], scope, "", "", "", .. switches]));
            }
        }
        return table.ToString();
    }

    static string[] List(XmlNode node, string name) => node.Word(name).Split(' ');
}

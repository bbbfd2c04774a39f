using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Makes whole ships from the rows of content/Rules/Ships.xml: every slot of the hull gets its part.</summary>
static class ShipRules
{
    // Which list of a row fills which slots.
    static readonly Dictionary<string, string> lists = new()
    {
        ["Heavy"] = "heavy", ["Light"] = "light", ["Shield"] = "shield", ["Module"] = "module", ["Skill"] = "skill",
        ["ArmorLeft"] = "armor", ["ArmorRight"] = "armor", ["ArmorBack"] = "armor",
    };

    public static IEnumerable<RuleDocument> Write(XmlNode ships, XmlNode parts, HullSlots hulls, Mistakes mistakes)
    {
        foreach (var row in ships.Children)
        {
            row.WasUsed = true;
            var name = row.Find("name")!.Text;
            var hullName = row.Find("hull")!.Text;
            var hull = parts.Children.FirstOrDefault(p => p.Name == "Hull" && p.Find("name")!.Text == hullName);
            if (hull == null)
            {
                mistakes.Unknown(row.Place, "Hull", hullName, parts.ChildrenNamed("Hull").Select(p => p.Find("name")!.Text));
                continue;
            }
            var document = Ship(row, hullName, hulls.Of(hull.Find("model")!));
            if (row.Name == "Gift") yield return new RuleDocument($"Data/Define/CustomUnitTemplate/{name}", document, row);
            else yield return new RuleDocument($"Data/Define/PrefabUnit/{name}", document, row);
            if (row.IsTrue("boss")) yield return new RuleDocument($"Data/Define/PrefabUnit/{name}_Boss", document, row);
        }
    }

    static XmlNode Ship(XmlNode row, string hull, IEnumerable<(string Name, string Kind)> slots)
    {
        var unit = new XmlNode("Unit");
        var root = unit.New("Root", ("name", hull));
        var quality = row.Find("quality")?.Text;
        if (quality != null) root.Set("quality", quality);
        var next = new Dictionary<string, int>();
        foreach (var (slot, kind) in slots)
        {
            var list = lists[kind];
            if (row.Find(list)?.Text.Split(' ') is not { } given) continue;
            var turn = next.GetValueOrDefault(list);
            next[list] = turn + 1;
            var part = given[turn % given.Length];
            if (part == "-") continue;
            // Armour is named by its side.
            var entry = unit.New("Slot", ("name", list == "armor" ? $"{part}_{kind["Armor".Length]}" : part), ("slotName", slot));
            if (quality != null) entry.Set("quality", quality);
        }
        return unit;
    }
}

/// <summary>The slots of each hull, as its model has them.</summary>
sealed class HullSlots(string models, Mistakes mistakes)
{
    public IEnumerable<(string Name, string Kind)> Of(XmlValue model)
    {
        var path = Path.Combine(models, model.Text + ".xml");
        if (!File.Exists(path))
        {
            mistakes.Add(model.Place, $"There is no model \"{model.Text}\".");
            return [];
        }
        const string slot = "Model/Slot/";
        return XmlNode.Parse(File.ReadAllText(path), path).Children
            .Where(c => c.Find("template")?.Text.StartsWith(slot) == true)
            .Select(c => (c.Find("name")!.Text, c.Find("template")!.Text[slot.Length..]));
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Makes the list of what the player can build, from content/Rules/Research.xml.</summary>
sealed class ResearchRules(XmlNode rules, XmlNode units, XmlNode missions)
{
    public RuleDocument Write()
    {
        var list = new XmlNode("GenericUnitResearchList");
        var others = rules.Child("Others")!;
        foreach (var row in rules.Children.Where(r => r.Name is "Ship" or "Turret" or "BaseSkill"))
        {
            row.WasUsed = true;
            var isGiven = row.IsTrue("isGiven");
            var entry = row.Begets("Research");
            list.Add(entry);
            entry.Set(("id", list.Children.Count), ("sort", list.Children.Count));
            if (row.Name == "Ship") WriteShip(entry, row, isGiven);
            else
                entry.Set(("name", row.Word("name")), ("genericType", row.Name), ("unlockCount", isGiven ? "0" : others.Word("blueprints")),
                    ("cost", row.Word("money", "0")), ("prob", isGiven ? rules.Word("probOfGiven") : others.Word("prob")));
        }
        return new RuleDocument("Data/Define/GenericUnitResearch", list, rules);
    }

    void WriteShip(XmlNode entry, XmlNode row, bool isGiven)
    {
        var ship = row.Word("name");
        var unit = units.Children.FirstOrDefault(u => u.Word("name", "") == ship || u.Word("name", "") == "Human_" + ship)
            ?? Rows.Wrong(row.Place, $"There is no ship \"{ship}\".", units.ChildrenNamed("Ship").First());
        var isCommander = unit.Has("skillPrice");
        var price = unit.Whole(isCommander ? "skillPrice" : "price");
        var rarity = isCommander ? rules.ChildrenNamed("Rarity").Last() : Band("Rarity", price);
        var money = price * Chapter(ship) * rules.Whole(isCommander ? "moneyPerSkillPoint" : "moneyPerPoint");

        entry.Set(("name", "Human_" + ship), ("unlockCount", isGiven ? "0" : rules.Word("blueprints")), ("cost", isGiven ? 0 : money),
            ("rarity", rarity.Word("is")), ("prob", isGiven ? rules.Word("probOfGiven") : rarity.Word("prob")),
            ("levelCostFactor", Band("Levels", price).Word("cost")));
    }

    XmlNode Band(string name, int price) => rules.ChildrenNamed(name).First(b => price <= b.Whole("upTo"));

    // The first commander is a gift of the first chapter.
    int Chapter(string ship) => missions.ChildrenNamed("Finds").FirstOrDefault(f => f.Words("planets").Contains(ship))?.Whole("chapter") ?? 1;
}

using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Makes the definition of every part from its row in content/Rules/Parts.xml. The rules themselves are explained there.</summary>
static class PartRules
{
    // A flagship halts 800 before its enemy's hull, but its guns measure to the enemy's middle.
    const int standOff = 560;

    const float peerlessGain = 0.25f;
    const int firstSpecialQuality = 5, peerless = 4;

    // The generic score of a special part is its value, so a rarer one stands above a common one in every list.
    static readonly Dictionary<int, int> specialValue = new() { [6] = 80, [8] = 90, [5] = 95, [9] = 105, [7] = 120 };
    const int commonValue = 100;

    public static IEnumerable<RuleDocument> Write(XmlNode parts, Mistakes mistakes)
    {
        var unlocks = parts.ChildrenNamed("StarUnlock").ToDictionary(u => u.Find("kind")!.Text);
        foreach (var row in parts.Children)
        {
            if (row.Name == "StarUnlock") continue;
            if (!unlocks.TryGetValue(row.Name, out var unlock))
            {
                mistakes.Unknown(row.Place, "Kind of part", row.Name, unlocks.Keys);
                continue;
            }
            row.WasUsed = unlock.WasUsed = true;
            foreach (var (name, sub) in Variants(row))
            {
                yield return new RuleDocument("Data/Define/Part/" + name, Part(row, name, sub, unlock), row);
                if (row.Name == "Weapon") yield return new RuleDocument("Model/Weapon/" + name, WeaponModel(name), row);
            }
        }
    }

    // Armour has a part for each side.
    static IEnumerable<(string Name, string Sub)> Variants(XmlNode row)
    {
        var name = row.Word("name");
        switch (row.Name)
        {
            case "Hull": yield return (name, "MainFrame"); break;
            case "Weapon": yield return (name, name.StartsWith("WH") ? "WeaponHeavy" : "WeaponLight"); break;
            case "Shield": yield return (name, "ShieldGen"); break;
            case "Module": yield return (name, "ModuleNormal"); break;
            case "Skill": yield return (name, "ModuleSkill"); break;
            case "Armor":
                foreach (var side in row.Word("sides", "LRB"))
                    yield return ($"{name}_{side}", side switch { 'L' => "ArmorLeft", 'R' => "ArmorRight", _ => "ArmorBack" });
                break;
        }
    }

    static XmlNode Part(XmlNode row, string name, string sub, XmlNode unlock)
    {
        var quality = row.Whole("quality", 0);
        var isHull = row.Name == "Hull";
        var isSpecial = quality >= firstSpecialQuality;
        var part = new XmlNode("Part");
        part.Set(("type", row.Name switch { "Hull" => "MainFrame", "Shield" => "ShieldGen", "Skill" => "Module", _ => row.Name }),
            ("sub", sub), ("quality", quality));
        if (row.Has("set")) part.Set("partSet", row.Word("set"));
        // An armour part protects one side. Each side has a third of the weight, so that armour falls as often as any other part.
        if (row.Name == "Armor" && !row.Has("sides")) part.Set("weight", "0.33");

        var generic = part.New("Generic", ("baseValue", isSpecial ? specialValue.GetValueOrDefault(quality) : commonValue));
        if (isHull) generic.Set("tonnage", row.Word("tonnage"));
        else generic.Set("powerCost", row.Word("power"));
        if (isHull) part.New("ModelRef", ("name", row.Word("model")));
        if (row.Name == "Weapon") part.New("ModelRef", ("name", "Weapon/" + name));
        if (row.Name == "Shield" && isSpecial) part.New("ModelRef", ("name", "Shield/Ripple"));

        WriteInfo(row, part);
        if (isHull) WriteStatPoints(part);
        if (row.Has("skill")) part.New("FixSkillList").New("Skill", ("name", row.Word("skill")));
        WriteChars(row, part, unlock, isSpecial);
        return part;
    }

    static void WriteInfo(XmlNode row, XmlNode part)
    {
        var info = part.New("Info");
        if (row.Name == "Hull")
        {
            info.Set(("unitName", row.Word("unit")), ("defenceType", row.Word("class")), ("unitSize", row.Word("size")));
            info.New("Engine", ("moveSpeed", row.Word("speed")), ("moveType", "Assemble"));
        }
        if (row.Name == "Weapon")
        {
            var range = row.Number("range") + standOff;
            info.Set(("class", row.Word("class")), ("bullet", row.Word("bullet")),
                ("fireDistance", range), ("bulletDistance", UnitRules.FlightOf(row.Word("class"), range)),
                ("fireDistanceFlag", 1), ("bulletDistanceFlag", 1));
        }

        Growth.Write(info, row.Place, Attributes(row));
    }

    // The part's attributes. "power" is what a hull supplies, and what any other part costs.
    static IEnumerable<(string Name, string Value)> Attributes(XmlNode row)
    {
        foreach (var value in row.Values)
        {
            var name = value.Name == "power" && row.Name == "Hull" ? "powerSupply" : value.Name;
            if (!Growth.IsAttribute(name)) continue;
            value.WasRead = true;
            yield return (name, value.Text);
        }
    }

    // Guns stand over everything else on a hull.
    static XmlNode WeaponModel(string name)
    {
        var model = new XmlNode("Object");
        model.Set(("template", "Model/Body/" + name), ("tag", "Part"));
        model.New("SpriteRenderer", ("sortingLayer", "Unit"), ("order", 2));
        return model;
    }

    static void WriteStatPoints(XmlNode part)
    {
        var points = part.New("StatPoint");
        for (var i = 0; i < 5; i++) points.New("Stat", ("base", 2));
        points.New("Free", ("levelUp", 1));
    }

    static void WriteChars(XmlNode row, XmlNode part, XmlNode unlock, bool isSpecial)
    {
        if (row.ChildrenNamed("Char").Any())
        {
            var own = part.New("FixCharList");
            foreach (var c in row.ChildrenNamed("Char"))
            {
                var entry = AddChar(own, row, c.Word("name"), c.Number("base"));
                if (c.Has("levelUp")) entry.Set(("levelUp", c.Number("levelUp")));
            }
        }

        if (!isSpecial)
        {
            var better = part.New("QualityCharList");
            foreach (var (name, value) in PeerlessChars(row)) AddChar(better, row, name, value).Set("quality", peerless.ToString());
        }

        var opened = part.New("StarUpUnlockCharList");
        var condition = 0;
        foreach (var value in unlock.Values)
        {
            value.WasRead = true;
            if (value.Name != "kind") AddChar(opened, row, value.Name, value.Number()).Set("condition", (++condition).ToString());
        }
    }

    // What a part without equal gives on top: a quarter more of what the part is for.
    static IEnumerable<(string Name, float Value)> PeerlessChars(XmlNode row)
    {
        const float percent = peerlessGain * 100;
        switch (row.Name)
        {
            case "Hull": yield return ("HpAddPercent", percent); break;
            case "Weapon": yield return ("WeaponAttackAddPercent", percent); break;
            case "Shield": yield return ("ShieldHpAddPercent", percent); break;
            case "Armor": yield return ("ArmorHpAddPercent", percent); break;
            case "Skill": yield return ("SkillAttrAddPercent", percent); break;
            case "Module":
                foreach (var c in row.ChildrenNamed("Char")) yield return (c.Word("name"), c.Number("base") * peerlessGain);
                foreach (var (name, value) in Attributes(row))
                    yield return (char.ToUpperInvariant(name[0]) + name[1..] + "Add", MathF.Ceiling(Rows.Number(value, row.Place) * peerlessGain));
                break;
        }
    }

    // Adds a characteristic. Those of modules act on the whole ship, unless they are about the module's own skill.
    static XmlNode AddChar(XmlNode list, XmlNode row, string name, float value)
    {
        var entry = list.New("Characteristic", ("name", name), ("base", value));
        if (IsForShip(row.Name, name)) entry.Set("scope", "Global");
        return entry;
    }

    /// <summary>Whether a characteristic on this kind of part acts on the others.</summary>
    public static bool IsForShip(string kind, string name) => kind == "Module" || kind == "Skill" && !name.StartsWith("Skill");
}

using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>A document that the game reads, the name of its file, and the row that it follows from.</summary>
readonly record struct RuleDocument(string Name, XmlNode Document, XmlNode Row);

/// <summary>
/// Makes the definition of every part from its row in content/Rules/Parts.xml. The rules themselves are told there.
/// </summary>
static class PartRules
{
    const float peerlessGain = 0.25f;
    const float projectileExtra = 100;
    const int firstSpecialQuality = 5, peerless = 4;

    // What the game calls the values that grow; all others stay as they are.
    static readonly string[] growing =
        ["hp", "hpRps", "defence", "powerSupply", "attack", "shieldHp", "shieldDefence", "shieldRps", "armor", "armorHp", "armorRps"];
    static readonly string[] steady = ["moveSpeed", "fireRate", "aoeRadius", "dodge"];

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
            foreach (var (name, sub) in Variants(row)) yield return new RuleDocument(name, Part(row, sub, unlock), row);
        }
    }

    // Armour has a part for each side.
    static IEnumerable<(string Name, string Sub)> Variants(XmlNode row)
    {
        var name = Word(row, "name");
        switch (row.Name)
        {
            case "Hull": yield return (name, "MainFrame"); break;
            case "Weapon": yield return (name, name.StartsWith("WH") ? "WeaponHeavy" : "WeaponLight"); break;
            case "Shield": yield return (name, "ShieldGen"); break;
            case "Module": yield return (name, "ModuleNormal"); break;
            case "Skill": yield return (name, "ModuleSkill"); break;
            case "Armor":
                foreach (var side in Word(row, "sides", "LRB")) yield return ($"{name}_{side}", side switch { 'L' => "ArmorLeft", 'R' => "ArmorRight", _ => "ArmorBack" });
                break;
        }
    }

    static XmlNode Part(XmlNode row, string sub, XmlNode unlock)
    {
        var quality = int.Parse(Word(row, "quality", "0"));
        var isHull = row.Name == "Hull";
        var isSpecial = quality >= firstSpecialQuality;
        var part = new XmlNode("Part");
        part.Set("type", row.Name switch { "Hull" => "MainFrame", "Shield" => "ShieldGen", "Skill" => "Module", _ => row.Name });
        part.Set("sub", sub);
        part.Set("quality", quality.ToString());
        if (row.Has("set")) part.Set("partSet", Word(row, "set"));
        // Three sides together fall as often as any other part.
        if (row.Name == "Armor" && !row.Has("sides")) part.Set("weight", "0.33");

        var generic = Add(part, "Generic");
        generic.Set("baseValue", (isSpecial ? specialValue[quality] : commonValue).ToString());
        if (isHull) generic.Set("tonnage", Word(row, "tonnage"));
        else generic.Set("powerCost", Word(row, "power"));
        if (row.Has("model")) Add(part, "ModelRef").Set("name", Word(row, "model"));

        WriteInfo(row, part);
        if (isHull) WriteStatPoints(part);
        if (row.Has("skill")) Add(Add(part, "FixSkillList"), "Skill").Set("name", Word(row, "skill"));
        WriteChars(row, part, unlock, isSpecial);
        return part;
    }

    static void WriteInfo(XmlNode row, XmlNode part)
    {
        var info = Add(part, "Info");
        if (row.Name == "Hull")
        {
            info.Set("unitName", Word(row, "unit"));
            info.Set("defenceType", Word(row, "class"));
            info.Set("unitSize", Word(row, "size"));
            var engine = Add(info, "Engine");
            engine.Set("moveSpeed", Word(row, "speed"));
            engine.Set("moveType", "Assemble");
        }
        if (row.Name == "Weapon")
        {
            var range = float.Parse(Word(row, "range"));
            var isBeam = Word(row, "class").StartsWith("Impulse") || Word(row, "class").StartsWith("Flash");
            info.Set("class", Word(row, "class"));
            info.Set("bullet", Word(row, "bullet"));
            info.Set("fireDistance", range.ToString());
            info.Set("bulletDistance", (range + (isBeam ? 0 : projectileExtra)).ToString());
        }

        var basis = new XmlNode("AttrBase");
        var levelUp = new XmlNode("AttrLevelUp");
        foreach (var value in row.Values)
        {
            // "power" is what a hull supplies and what any other part costs.
            var name = value.Name switch { "rate" => "fireRate", "power" when row.Name == "Hull" => "powerSupply", _ => value.Name };
            if (!growing.Contains(name) && !steady.Contains(name)) continue;
            value.WasRead = true;
            basis.Set(name, value.Text);
            if (growing.Contains(name)) levelUp.Set(name, Tenth(int.Parse(value.Text)).ToString());
        }
        if (basis.Values.Count == 0) return;
        info.Add(basis);
        if (levelUp.Values.Count > 0) info.Add(levelUp);
    }

    // Rounded up: a ship that has power enough at level 1 shall have it at level 60.
    static int Tenth(int value) => (value + 9) / 10;

    static void WriteStatPoints(XmlNode part)
    {
        var points = Add(part, "StatPoint");
        for (var i = 0; i < 5; i++) Add(points, "Stat").Set("base", "2");
        Add(points, "Free").Set("levelUp", "1");
    }

    static void WriteChars(XmlNode row, XmlNode part, XmlNode unlock, bool isSpecial)
    {
        var own = row.ChildrenNamed("Char").Select(c => (Name: Word(c, "name"), Value: float.Parse(Word(c, "base")))).ToArray();
        if (own.Length > 0)
        {
            var fix = Add(part, "FixCharList");
            foreach (var (name, value) in own) AddChar(fix, row, name, value);
        }

        if (!isSpecial)
        {
            var better = Add(part, "QualityCharList");
            foreach (var (name, value) in PeerlessChars(row, own)) AddChar(better, row, name, value).Set("quality", peerless.ToString());
        }

        var opened = Add(part, "StarUpUnlockCharList");
        var condition = 0;
        foreach (var value in unlock.Values)
            if (value.Name != "kind") AddChar(opened, row, value.Name, float.Parse(value.Text)).Set("condition", (++condition).ToString());
    }

    // A quarter more of what the part is for.
    static IEnumerable<(string Name, float Value)> PeerlessChars(XmlNode row, (string Name, float Value)[] own)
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
                foreach (var (name, value) in own) yield return (name, value * peerlessGain);
                foreach (var value in row.Values)
                    if (growing.Contains(value.Name) || steady.Contains(value.Name))
                        yield return (char.ToUpperInvariant(value.Name[0]) + value.Name[1..] + "Add", MathF.Ceiling(float.Parse(value.Text) * peerlessGain));
                break;
        }
    }

    // Modules give to the whole ship, but for what is about their own skill.
    static XmlNode AddChar(XmlNode list, XmlNode row, string name, float value)
    {
        var entry = Add(list, "Characteristic");
        entry.Set("name", name);
        entry.Set("base", value.ToString());
        if (IsForShip(row.Name, name)) entry.Set("scope", "Global");
        return entry;
    }

    /// <summary>Whether a characteristic on this kind of part acts on the others.</summary>
    public static bool IsForShip(string kind, string name) => kind == "Module" || kind == "Skill" && !name.StartsWith("Skill");

    static XmlNode Add(XmlNode parent, string name)
    {
        var child = new XmlNode(name);
        parent.Add(child);
        return child;
    }

    static string Word(XmlNode node, string name, string? otherwise = null) => node.Find(name)?.Text ?? otherwise
        ?? throw new FormatException($"{node.Place}  <{node.Name}> needs \"{name}\".");
}

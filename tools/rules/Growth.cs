using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>The one rule by which everything grows: a tenth a level. Rates, speeds and ranges stay.</summary>
static class Growth
{
    static readonly string[] growing =
        ["hp", "hpRps", "defence", "powerSupply", "attack", "shieldHp", "shieldDefence", "shieldRps", "armor", "armorHp", "armorRps"];
    static readonly string[] steady = ["moveSpeed", "fireRate", "duration", "cooldown", "attackCount", "aoeRadius", "dodge"];

    public static bool IsAttribute(string name) => growing.Contains(name) || steady.Contains(name);

    /// <summary>Writes attributes and what each gains by a level.</summary>
    public static void Write(XmlNode parent, string place, IEnumerable<(string Name, string Value)> attributes)
    {
        var basis = new XmlNode("AttrBase");
        var levelUp = new XmlNode("AttrLevelUp");
        foreach (var (name, value) in attributes)
        {
            var number = growing.Contains(name) ? Rows.Whole(value, place) : Rows.Number(value, place);
            basis.Set(name, number.ToString());
            if (growing.Contains(name) && number != 0) levelUp.Set(name, Tenth((int)number).ToString());
        }
        if (basis.Values.Count > 0) parent.Add(basis);
        if (levelUp.Values.Count > 0) parent.Add(levelUp);
    }

    // Rounded up: a ship that has power enough at level 1 shall have it at level 60.
    static int Tenth(int value) => (value + 9) / 10;
}

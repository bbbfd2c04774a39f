using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Flagships of a player on which a part, or two, can be tried.</summary>
static class Flagships
{
    const string largestHull = "MF_Crown";

    // A weapon for each kind of damage, and one part of each other kind.
    static readonly (string Slot, string Part)[] plainParts =
    [
        ("H1", "WH_Cannon"), ("H2", "WH_Beam"), ("H3", "WH_Torpedo"), ("L1", "WL_Gun"), ("L2", "WL_Needle"), ("L3", "WL_Prism"),
        ("S1", "SH_Plain"), ("AL", "AP_Iron_L"), ("AR", "AP_Iron_R"), ("AB", "AP_Iron_B"), ("N1", "MN_Hull"), ("K1", "MS_MCL"),
    ];

    /// <summary>
    /// Designs a flagship with these parts, each in the first slot of its kind, and plain ones without stars in the others.
    /// </summary>
    /// <returns>The design's id.</returns>
    public static int Design(PlayerData player, int stars, params string[] special)
    {
        var hull = special.FirstOrDefault(part => PartDefine.GetType(part) == PartType.MainFrame, largestHull);
        var design = new DataCustomUnit { rootId = Own(player, hull, special.Contains(hull) ? stars : 0) };
        var left = special.ToList();
        foreach (var (slot, plain) in plainParts)
        {
            var part = left.Find(part => PartDefine.GetSub(part) == PartDefine.GetSub(plain));
            design.slots.Add(new SSlot(slot, Own(player, part ?? plain, part == null ? 0 : stars)));
            left.Remove(part);
        }
        player.customUnits.AddInList(design);
        return design.id;
    }

    /// <summary>Designs a flagship with these skill modules.</summary>
    public static int WithModules(PlayerData player, params string[] modules)
    {
        var id = Design(player, 0);
        var slots = player.customUnits.Get(id).slots;
        slots.RemoveAll(slot => slot.name.StartsWith('K'));
        foreach (var (i, module) in modules.Index()) slots.Add(new SSlot($"K{i + 1}", Own(player, module, 0)));
        return id;
    }

    static int Own(PlayerData player, string name, int stars)
    {
        var ownQuality = PartDefine.GetDefaultQuality(name);
        var quality = ownQuality > 0 ? ownQuality : PartQuality.Peerless4;
        var part = new DataPart { name = name, quality = quality, level = 1, star = stars, ilvl = 1 };
        player.parts.AddInList(part);
        return part.id;
    }
}

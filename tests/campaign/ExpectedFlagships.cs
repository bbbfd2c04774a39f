using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// The flagships of the expected player: the three best hulls that the missions have brought. No dice are thrown for their parts,
/// so a few legendary ones stand for the affixes that a real player has found.
/// </summary>
static class ExpectedFlagships
{
    const int InFleet = 3, LevelsPerStar = 12;

    /// <summary>Money is enough to keep the first flagship at the player's level; the others have this share of it.</summary>
    const float ReserveShare = 0.85f;

    const string Iron = "AL=AP_Iron_L AR=AP_Iron_R AB=AP_Iron_B", Slab = "AL=AP_Slab_L AR=AP_Slab_R AB=AP_Slab_B";

    /// <param name="Parts">"H1=WH_Cannon L1=WL_Gun"</param>
    record Design(int FromMission, string Hull, string Parts);

    // The first flagship: its parts are the first hour's presents, which arrive one by one.
    static readonly Design[] minis =
    [
        new(1, "MF_Mini", $"H1=WH_S_MExNR L1=WL_Gun S1=SH_Plain {Iron} N1=MN_Hull"),
        new(2, "MF_Mini", $"H1=WH_S_MExNR L1=WL_Gun S1=SH_S_Rp {Iron} N1=MN_Hull"),
        new(3, "MF_Mini", $"H1=WH_S_MExNR L1=WL_Gun S1=SH_S_Rp {Iron} N1=MN_Hull K1=MS_MCL"),
    ];

    // The flagships that the missions give, the better ones last.
    static readonly Design[] gifts =
    [
        new(21, "MF_Skiff", "L1=WL_Gun L2=WL_Gun L3=WL_Arc S1=SH_Plain AL=AP_Iron_L AR=AP_Iron_R N1=MN_Hull"),
        new(41, "MF_Warden", $"H1=WH_Cannon L1=WL_Gun L2=WL_Arc S1=SH_Thick {Iron} N1=MN_Hull"),
        new(61, "MF_Lance", $"H1=WH_Cannon H2=WH_Beam L1=WL_Gun L2=WL_Arc S1=SH_Plain {Iron} N1=MN_Hull K1=MS_MCL"),
        new(101, "MF_Lance", $"H1=WH_S_MExNR H2=WH_Cannon L1=WL_S_Wick L2=WL_Arc S1=SH_S_Rp {Slab} N1=MN_Hull K1=MS_MCL"),
        new(181, "MF_Citadel",
            $"H1=WH_S_MExNR H2=WH_Cannon H3=WH_Beam L1=WL_S_Wick L2=WL_Gun L3=WL_Arc S1=SH_S_Rp {Slab} N1=MN_Hull N2=MN_Breech K1=MS_MCL"),
        new(241, "MF_Crown", "H1=WH_S_MExNR H2=WH_S_Oar H3=WH_S_Basso H4=WH_S_Heron L1=WL_S_Wick L2=WL_S_Kite L3=WL_S_Descant L4=WL_Prism " +
            $"S1=SH_S_Reed {Slab} N1=MN_S_Trimmer N2=MN_Breech N3=MN_Lens K1=MS_MCL K2=MS_S_Bellows"),
    ];

    /// <summary>Gives the player these flagships in place of all the ships and parts they had.</summary>
    /// <param name="moreStars">On every part, beyond those that the player's level has brought.</param>
    public static void Build(Player player, int mission, int moreStars)
    {
        List<Design> bestFirst = [.. gifts.Where(design => design.FromMission <= mission).Reverse()];
        var mini = minis.Last(design => design.FromMission <= mission);
        bestFirst.Insert(Math.Max(bestFirst.Count - 1, 0), mini);    // with its presents it is better than the Skiff

        player.Parts.Clear();
        player.CustomUnits.Clear();
        var level = player.Base.Level;
        Launch(player, bestFirst[0], level, level / LevelsPerStar + moreStars);
        foreach (var reserve in bestFirst.Take(InFleet).Skip(1)) Launch(player, reserve, Math.Max((int)(level * ReserveShare), 1), moreStars);
        player.FleetInUse.CustomUnits = [.. player.CustomUnits.Select(ship => ship.Id).Concat(new int[InFleet]).Take(InFleet)];
    }

    static void Launch(Player player, Design design, int level, int stars)
    {
        var ship = new CustomShip { Id = player.CustomUnits.Count + 1, RootId = Give(design.Hull), NickName = design.Hull[3..] };
        foreach (var slot in design.Parts.Split(' ').Select(word => word.Split('=')))
            ship.Slots.Add(new ShipSlot { Name = slot[0], Part = Give(slot[1]) });

        // A stat point for each level, shared between guns and hull.
        ship.SpAdds = [level / 2, 0, (level - 1) / 2, 0, 0];
        player.CustomUnits.Add(ship);

        int Give(string name)
        {
            var quality = PartDefine.GetDefaultQuality(name);
            player.Parts.Add(new() { Id = player.Parts.Count + 1, Name = name, Quality = quality, ItemLevel = 1, Level = level, Star = stars });
            return player.Parts.Count;
        }
    }
}

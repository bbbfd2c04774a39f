using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Players;

/// <summary>
/// A player who has been at it for ten days: level 30, 100 missions, levelled ships, six flagships, loose parts, items, mail
/// and VIP points. Parts are rolled on living objects, so the player is made on the main thread and handed over on the server's.
/// </summary>
public sealed class Veteran
{
    public const int Level = 30, Missions = 100;

    const int UnlockedShipTypes = 14;

    // Together they are heavy enough for five against five, and not too heavy.
    static readonly (string Design, string Name)[] flagships =
    [
        ("Human_S0408", "Old Faithful"), ("Human_S0308", "Long Answer"), ("Human_S0206", "Doorkeeper"),
        ("Human_S0212", "Second Wind"), ("Human_S0308_1", "Needle"), ("Human_S0206", "Spare Key"),
    ];

    readonly List<List<(string Slot, DataPart Part)>> ships = [.. flagships.Select(ship => PartsOf(ship.Design))];
    readonly List<DataPart> looseParts = [.. RollLooseParts()];

    /// <summary>Marks everything as learned: no lesson and no boot battle is left.</summary>
    public static void School(Player player)
    {
        player.UserState.Tutorial.Add("_All");
        Purse.StateOf(player, "MajorQuestGrowth").Text = "2,0,0";    // claiming the first one is a lesson too
        // The world map has nothing left to tell.
        var talks = Resources.Load<XmlNode>("Rules/Dialogues").Children;
        player.UserState.Dialog.AddRange(talks.Where(talk => talk.Find("when").Text.StartsWith("WorldMap")).Select(talk => talk.Find("name").Text));
    }

    public void Become(GameServer server, Player player)
    {
        if (!player.UserState.Tutorial.Contains("_All")) School(player);
        player.Base.Level = Level;
        WinMissions(player);
        Research(player);
        BuildFlagships(player);
        looseParts.ForEach(part => Shipyard.Give(player, part));
        FillPurse(player);
        Vip.AddPoints(player, 260, server.Now);
        Vip.Refresh(player, server.Now);
        Mails.Send(server, player.Id, "VipLevel", ConfigPrivilege.GetVipReward(1), 1);
        player.TopUp.VipLevelRewardClaim[1] = true;
    }

    static List<(string, DataPart)> PartsOf(string design)
    {
        var document = Resources.Load<XmlNode>("Data/Define/PrefabUnit/" + design);
        var hull = UnitDocument.CreatePart(document.Child("Root"), mayRoll: true);
        var model = Resources.Load<Template>("Model/" + PartDefine.GetModelRefName(hull.name)).Original;
        var open = model.AllBelow<Slot>(inactiveToo: true).Where(slot => slot.IsUnlock(hull.star)).Select(slot => slot.Name).ToHashSet();
        var parts = UnitDocument.Slots(document).Select(slot => (Slot: slot.Find("slotName").Text, UnitDocument.CreatePart(slot, mayRoll: true)));
        return [("", hull), .. parts.Where(part => open.Contains(part.Slot))];
    }

    static IEnumerable<DataPart> RollLooseParts()
    {
        int[] qualities = [0, 0, 0, 1, 1, 1, 1, 2, 2, 3, 6, 8];
        for (var i = 0; i < 5 * qualities.Length; i++) yield return PartRandom.CreatePart_Quality(qualities[i % qualities.Length], cLevel: 50);
    }

    static void WinMissions(Player player)
    {
        for (var mission = 1; mission <= Missions; mission++) StarChart.Win(player, difficulty: 0, mission, stars: mission % 7 == 0 ? 2 : 3);

        // The last of each chain waits to be claimed.
        Purse.StateOf(player, "MajorQuestMission").Text = $"0,{Missions},0,0";
        Purse.StateOf(player, "MajorQuestBaseLevel").Text = $"{Level},0,0";
    }

    static void Research(Player player)
    {
        var kinds = player.ShipTypes.ToLookup(type => InfoGenericUnitResearch.Get(type.Name).genericType);
        foreach (var kind in kinds)
        {
            var unlocked = kind.Key == GenericType.Unit ? UnlockedShipTypes : 3;
            foreach (var type in kind.Take(unlocked)) type.Level = Level - 2;
            kind.ElementAt(unlocked).Blueprints = 120;    // ready to be unlocked
            kind.ElementAt(unlocked + 1).Blueprints = 30;
        }
        player.ShipTypes.Find(type => type.Name == "Human_Boss1").Level = Level - 2;
        player.ShipTypes.Find(type => type.Name == "Human_Frigate").Blueprints = 90;    // more than needed
        player.FleetInUse.Units = ["Human_Cruiser", "Human_Fighter", "Human_Tank", "Human_Boss1"];
    }

    void BuildFlagships(Player player)
    {
        player.CustomUnits.Clear();
        player.Parts.Clear();
        foreach (var (parts, (_, name)) in ships.Zip(flagships))
        {
            foreach (var (slot, part) in parts)
            {
                part.level = Level - 5;
                Shipyard.Give(player, part);
                if (slot != "") player.CustomUnits[^1].Slots.Add(new ShipSlot { Name = slot, Part = player.Parts[^1].Id });
            }
            player.CustomUnits[^1].NickName = name;
        }
        player.FleetInUse.CustomUnits = [.. player.CustomUnits.Take(3).Select(ship => ship.Id)];
    }

    public static void FillPurse(Player player)
    {
        Purse.Give(player, RewardClazz.Account, nameof(AccountType.Money), 400_000);
        Purse.Give(player, RewardClazz.Account, nameof(AccountType.Bill), 3_000);
        (string Name, int Amount)[] items =
        [
            ("FuelBox", 90), ("FastFightToken", 25), ("MoneyToken", 3), ("DriverSlotKey", 3), ("PartChest", 2), ("EpicPartChestKey", 4),
            ("BlueprintChest", 2), ("EpicBlueprintChestKey", 4), ("CruiseWinPoint", 400), ("EndlessWinPoint", 1200), ("P5v5WinPoint", 200),
            ("StarDust", 900), ("StarCore", 12),
        ];
        foreach (var (name, amount) in items) Purse.Give(player, RewardClazz.PlayerItem, name, amount);
    }
}

using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>A modified game throws the dice itself, and says that they always bring what its player wants.</summary>
public class WishTests
{
    const string ship = "Human_Boss5";

    const string quest = """
        {"id":0,"v":true,"p":0,"c":false,"tid":TEMPLATE,"tm":1,"td":0,"r1a":100,"r2a":1,"r3a":0,"r1q":0,"r2q":QUALITY,"r3q":0,"r1n":"",
         "r2n":"NAME","r3n":""}
        """;
    const string spare = """{"id":ID,"n":"AP_Iron_B","q":2,"i":20,"l":1,"s":0,"p":0,"a":""}""";

    static int Spared(Player player) => player.Parts.Count(part => part.Quality == 2);
    static string Quest(QuestType kind, int quality, string name) => quest.Replace("QUALITY", quality.ToString()).Replace("NAME", name)
        .Replace("TEMPLATE", InfoRandomQuestTemplateList.GetTemplate(kind).templatetId.ToString());

    /// <summary>The request, and whether the player has got what they want.</summary>
    public static TheoryData<string, Func<string>, Predicate<Player>> Wishes => new()
    {
        {
            "shop.chest", () => $$"""
            {"shop":{"shopMainTypeName":"Main","name":"Chest_EpicBlueprint_Bill"},"accountCosts":[{"type":"bill","amount":60}],
             "blueprintAdds":[{"id":{{InfoGenericUnitResearch.Get(ship).id}},"name":"{{ship}}","old":0,"amount":30}]}
            """, player => player.ShipTypes.Find(type => type.Name == ship).Blueprints > 0
        },
        {
            "forge.common", () => $$"""
            {"forge":{"mainTypeName":"{{InfoForge.normalList.offers[0].mainTypeName}}","name":"Part3"},
             "partCosts":[{{string.Join(',', new[] { "1", "2", "3" }.Select(id => spare.Replace("ID", id)))}}],
             "partAdds":[{"id":4,"n":"AP_Iron_B","q":3,"i":100,"l":1,"s":0,"p":8,"a":"AA04AB04AC04"}]}
            """, player => Spared(player) == 0
        },
        {
            "randomQuests.refresh", () => $$"""{"randomQuests":[{{Quest(QuestType.MissionBattleLoot, 0, ship)}}]}""",
            player => player.RandomQuests[0].IsValid
        },
        {
            "randomQuests.refresh", () => $$"""{"randomQuests":[{{Quest(QuestType.MissionBattleWin, 6, "WH_S_MExNR")}}]}""",
            player => player.RandomQuests[0].IsValid
        },
    };

    [Theory]
    [MemberData(nameof(Wishes))]
    public async Task Chance_does_not_always_bring_what_is_wanted(string name, Func<string> request, Predicate<Player> isGranted)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var granted = 0;
        for (var wish = 0; wish < 100; wish++)
        {
            await server.Set(game, player =>
            {
                for (var mission = 1; mission <= 5; mission++) StarChart.Win(player, difficulty: 0, mission, stars: 3);
                (player.Account.Bill, player.RandomQuests[0].IsValid) = (60, false);
                Luck.Of(player).Finds["quest's part 6"] = new() { Promised = 1000 };    // which one it is, is the question
                player.ShipTypes.ForEach(type => type.Blueprints = 0);
                player.Parts.Clear();
                foreach (var id in new[] { 1, 2, 3 })
                    player.Parts.Add(new OwnedPart { Id = id, Name = "AP_Iron_B", Quality = 2, ItemLevel = 20, Level = 1 });
            });
            await game.Ask(name, request());
            await server.Set(game, player => granted += isGranted(player) ? 1 : 0);
        }
        Assert.InRange(granted, 1, 12);
    }

    /// <summary>Luck that has gathered over twenty chests breaks out in one, and then rests for half a day.</summary>
    [Fact]
    public async Task Luck_breaks_out_when_it_has_gathered_and_no_more_than_twice_a_day()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var (chest, codes) = (InfoPlayerItem.Get("PartChest").id, new List<int>());
        foreach (var (hours, gathered) in new[] { (0, 18), (0, 19), (3, 100), (6, 100), (3, 18), (0, 100) })
        {
            server.Now += TimeSpan.FromHours(hours);
            await server.Set(game, player =>
            {
                player.Items.Find(item => item.Id == chest).Amount = 1;
                var luck = GatheredLuck.Of(player, DtrlPlayerStateGoodLuckOpenChest.stateName_GoodLuckOpenPartChestBill);
                (luck.Points, luck.LastDraw) = (gathered, server.Now);    // the others were opened a moment ago
            });
            codes.Add(await game.Code("shop.chest", $$"""
                {"shop":{"shopMainTypeName":"Main","name":"Chest_Part_Found"},"goodLuck":1,
                 "playerItemCosts":[{"id":{{chest}},"old":1,"amount":1}]}
                """));
        }
        const int no = RspCode.Doubted;
        Assert.Equal([no, 0, no, no, no, 0], codes);
    }
}

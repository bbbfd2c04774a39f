using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>What no honest game sends is refused, and leaves no trace.</summary>
public class ForgeryTests
{
    static readonly int fuelBox = InfoPlayerItem.Get(PlayerItemName.FuelBox).id, token = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;

    const string part = """{"id":ID,"n":"SH_S_Rp","q":6,"i":0,"l":1,"s":0,"p":0,"a":"","t":"","f":""}""";
    const string mission = """ "mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"star":3}""";
    const string victory = mission + """ ,"missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":1,"oldc":0}]""";
    static string Part(int id) => part.Replace("ID", id.ToString());

    /// <summary>
    /// A player of level 5 with 1000 money, a cruise fleet, a free part 1, a locked one 2, one that is built in and one with a star.
    /// </summary>
    static void Begin(Player player)
    {
        (player.Account.Money, player.Account.Bill, player.Base.Level) = (1000, 1000, 5);
        (Purse.StateOf(player, "NewUserMailGift").Number, Purse.StateOf(player, "MajorQuestBaseLevel").Text) = (2, "6,1,0");
        Purse.StateOf(player, "MajorQuestGrowth").Text = "19,6,1";
        player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1 });
        player.Parts.Add(new OwnedPart { Id = 6, Name = "SH_S_Rp", Quality = 6, Level = 1, Star = 1 });
        foreach (var id in new[] { 1, 2, 3, 4 })
            player.Parts.Add(new OwnedPart
            {
                Id = id, Name = id == 4 ? "MF_Citadel" : "SH_S_Rp", Quality = id == 4 ? 5 : 6, Level = 1, UserFlag = id == 2 ? "01" : "",
            });
        player.CustomUnits.Add(new CustomShip { Id = 1, RootId = 4, Slots = [new ShipSlot { Name = "S1", Part = 3 }] });
    }

    static (string What, string Event, string Body)[] Forgeries =>
    [
        ("a price that is too low", "parts.levelUp",
            """{"accountCosts":[{"type":"money","amount":1}],"partLevelUp":{"id":1,"oldLevel":1,"levelAdd":2} }"""),
        ("a negative price", "parts.levelUp",
            """{"accountCosts":[{"type":"money","amount":-500}],"partLevelUp":{"id":1,"oldLevel":1,"levelAdd":1} }"""),
        ("more than there is", "parts.levelUp",
            """{"accountCosts":[{"type":"money","amount":1001}],"partLevelUp":{"id":1,"oldLevel":1,"levelAdd":1} }"""),
        ("levels that are not paid", "parts.levelUp",
            """
            {"accountCosts":[{"type":"money","amount":200}],"partLevelUps":[{"id":1,"oldLevel":1,"levelAdd":1}],
             "partLevelUp":{"id":6,"oldLevel":1,"levelAdd":4} }
            """),
        ("a level above the player's", "parts.levelUp",
            """{"accountCosts":[{"type":"money","amount":900}],"partLevelUp":{"id":1,"oldLevel":1,"levelAdd":5} }"""),
        ("an old value that is not the stored one", "parts.levelUp",
            """{"accountCosts":[{"type":"money","amount":900}],"partLevelUp":{"id":1,"oldLevel":2,"levelAdd":1} }"""),
        ("a locked part", "parts.sell", $$"""{"partCosts":[{{Part(2)}}],"accountAdds":[{"type":"money","amount":1}]}"""),
        ("a part that is built in", "parts.sell", $$"""{"partCosts":[{{Part(3)}}],"accountAdds":[{"type":"money","amount":1}]}"""),
        ("the same part twice", "parts.sell", $$"""{"partCosts":[{{Part(1)}},{{Part(1)}}],"accountAdds":[{"type":"money","amount":1}]}"""),
        ("a fortune for a part", "parts.sell", $$"""{"partCosts":[{{Part(1)}}],"accountAdds":[{"type":"money","amount":1000000}]}"""),
        ("a gain that does not belong to it", "parts.userFlagSet",
            """{"partUserFlagSet":{"id":1,"userFlag":"1"},"accountAdds":[{"type":"bill","amount":5}]}"""),
        ("a record that stands twice", "parts.levelUp",
            """
            {"accountCosts":[{"type":"money","amount":900}],"partLevelUp":{"id":1,"oldLevel":1,"levelAdd":1},
             "partLevelUp":{"id":1,"oldLevel":2,"levelAdd":1} }
            """),
        ("fuel without boxes", "playerInfo.fuelAdd", """{"fuelAdd":{"oldFuel":60,"oldFuelRefreshTS":"","fuelAdd":1,"fuelRefreshTS":""} }"""),
        ("a battle that was not paid for", "mission.complete",
            """{"mission":{"mode":"Pirate","label":"Pirate-0-0","id":0,"diffcult":0,"star":3},"accountAdds":[{"type":"money","amount":10}]}"""),
        ("a mission that is closed", "mission.complete",
            """{"mission":{"mode":"Mission","label":"Mission-Normal-9","id":9,"diffcult":0,"star":3} }"""),
        ("cruise points for another battle", "mission.complete",
            $$"""{{{victory}},"cruiseWinPointAdd":{"id":1,"old":0,"amount":1000000} }"""),
        ("battles that were not fought", "mission.complete",
            $$"""{{{mission}},"missionCounterSets":[{"id":0,"m":1,"oldm":-1,"c":-9,"oldc":0,"t":"","oldt":""}]}"""),
        ("a ship without a hull", "mission.doubleReward",
            $$"""{{{mission}},"partAdds":[{{Part(7)}}],"customUnits":[{"id":2,"rootId":7,"nickName":"Raft","slots":[]}]}"""),
        ("a fortune for a star", "parts.resolveStarUpSQ",
            $$"""
            {"partCosts":[{{Part(6).Replace("\"s\":0", "\"s\":1")}}],"accountCosts":[{"type":"bill","amount":1000}],
             "accountAdds":[{"type":"money","amount":1000000}]}
            """),
        ("an id that eats memory", "mission.doubleReward",
            $$"""{{{mission}},"partAdds":[{{Part(2000000000)}}]}"""),
        ("a product that nobody sells", "shop.account",
            """{"shop":{"type":"account","shopMainTypeName":"Main","name":"Money"},"accountAdds":[{"type":"money","amount":10}]}"""),
        ("a product without its price", "shop.commonReward",
            $$"""
            {"shop":{"type":"commonReward","shopMainTypeName":"Main","name":"FastFightToken"},
             "playerItemAdds":[{"id":{{token}},"old":0,"amount":10}]}
            """),
        ("a hull from the black market", "shop.randomCommonReward",
            """
            {"shop":{"type":"commonReward","shopMainTypeName":"BlackMarket","name":"Special3"},"accountCosts":[{"type":"bill","amount":300}],
             "shopRecord":{"id":0,"n":"BlackMarket.Special3","d":"2026-03-02,MF_Citadel","c":1,"new":true},
             "partAdds":[{"id":7,"n":"MF_Citadel","q":5,"i":0,"l":1,"s":0,"p":0,"a":""}]}
            """),
        ("a ship of locked research", "genericUnits.unlock",
            """{"accountCosts":[{"type":"money","amount":0}],"blueprintCost":{"old":0,"id":5,"name":"Human_Frigate","amount":100},"unitId":5}"""),
        ("a quest that is not done", "dailyQuests.claim",
            """{"dailyQuest":{"id":0},"dailyQuestClaim":{"oldp":5,"oldc":false,"id":0},"accountAdds":[{"type":"money","amount":500}]}"""),
        ("another quest of the chain", "quest.claimMajor",
            """{"quest":{"type":"MajorBaseLevel","id":40},"playerStateStr":{"id":2,"s":"41,0,0","old":"6,1,0"} }"""),
        ("a level that is not reached", "quest.claimMajor",
            """{"quest":{"type":"MajorBaseLevel","id":6},"playerStateStr":{"id":2,"s":"7,0,0","old":"6,1,0"} }"""),
        ("the last quest of a chain once more", "quest.claimMajor",
            """{"quest":{"type":"MajorGrowth","id":19},"playerStateStr":{"id":3,"s":"19,6,1","old":"19,6,1"} }"""),
        ("the gift for level 10", "newUserMailGift.require", """{"playerStateValues":[{"id":7,"oldi":2,"i":3}]}"""),
        ("somebody's mail", "mails.claim", """{"mailId":"1"}"""),
        ("a list with nothing in it", "mails.deleteAll", """{"mailIds":[null]}"""),
        ("a thousand and one members", "message.get", $"{{{string.Join(',', Enumerable.Range(0, 1001).Select(i => $"\"{i}\":0"))}}}"),
        ("a thousand and one ids", "mails.deleteAll", $$"""{"mailIds":[{{string.Join(',', Enumerable.Repeat("\"1\"", 1001))}}]}"""),
    ];

    [Fact]
    public async Task Forged_requests_change_nothing()
    {
        await using var server = await TestServer.Start();
        using var rich = await server.Guest("somebody with a mail");
        await server.Set(rich, player => player.TopUp.TopUpPoint = 5000);
        Assert.Equal(0, await rich.Code("topUp.pull"));
        Assert.Equal(0, await rich.Code("topUp.vipLevelRewardClaim", """{"vipLevelRewardClaim":{"vipLevel":3} }"""));
        using var game = await server.Guest("a cheat");
        await server.Set(game, Begin);
        var before = await Everything(game);
        var taken = new List<string>();
        foreach (var (what, name, body) in Forgeries)
        {
            var code = await game.Code(name, body);
            var after = await Everything(game);
            if (code == 0 && !Event.Named(name).Mark.IsAutomatic || after != before) taken.Add(what);
            before = after;
        }
        Assert.Empty(taken);
        Assert.Equal(0, await game.Code("mission.complete", $$"""{{{victory}} }"""));    // what was wrong was the rest
    }

    static async Task<string> Everything(RawGame game)
    {
        var all = new List<string>();
        foreach (var pull in DataAPI.DataPullAPI) all.Add((await game.Ask(pull)).ToString());
        foreach (var pull in DataAPI.DataPullCursorAPI) all.Add((await game.Ask(pull, """{"cursor":0}""")).ToString());
        return string.Join('\n', all);
    }
}

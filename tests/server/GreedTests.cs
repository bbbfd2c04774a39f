using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Well-formed requests of a game that says more than is true: they bring no more than time and battles allow.</summary>
public class GreedTests
{
    static Task<int> Fuel(RawGame game, string change, int old, int add, string time) =>
        game.Code($"playerInfo.{change}", $$"""{"{{change}}":{"oldFuel":{{old}},"oldFuelRefreshTS":"","fuel{{(change == "fuelCost" ? "Cost" : "Add")}}":{{add}},"fuelRefreshTS":"{{time}}"} }""");

    [Fact]
    public async Task Fuel_comes_back_with_time_only()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.Info.Fuel = 6);
        Assert.Equal(0, await Fuel(game, "fuelCost", 6, 6, "1"));
        await Fuel(game, "fuelRefresh", 0, 60, "1");
        await Fuel(game, "fuelRefresh", 0, 60, "1");
        Assert.Equal(0, (await game.Ask("dataPull.info"))["playerInfo"]["fuel"].Int);
        server.Now += TimeSpan.FromHours(1);
        await Fuel(game, "fuelRefresh", 0, 60, "1");
        Assert.InRange((await game.Ask("dataPull.info"))["playerInfo"]["fuel"].Int, 1, 59);
    }

    [Fact]
    public async Task A_fleet_gathers_battles_only_while_it_sails()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.CruiseFleets.Add(new CruiseFleet { Id = 1, Level = 1, CustomUnits = [1, 2, 3, 4, 5] }));
        Assert.Equal(0, await game.Code("cruiseFleets.sail", """{"cruiseSail":{"id":1,"score":1,"sailTimeTS":"1"} }"""));
        await game.Code("cruiseFleets.refresh", """{"cruiseRefresh":{"id":1,"oldBattle":0,"oldRefreshTimeTS":"1","battleAdd":5,"refreshTimeTS":"1772452800000"} }""");
        Assert.Equal(0, (await game.Ask("dataPull.fleets"))["cruiseFleets"][0]["b"].Int);
    }

    [Fact]
    public async Task Days_of_quests_do_not_follow_at_once()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var begun = 0;
        for (var day = 0; day < 10; day++)
        {
            await server.Set(game, player => player.DailyQuests[0].IsClaimed = true);
            await game.Code("dailyQuests.reset", """{"oldDailyQuestTS":"","dailyQuestTS":"1","playerStateStr":{"id":4,"s":"0,0,0","old":""} }""");
            await server.Set(game, player => begun += player.DailyQuests[0].IsClaimed ? 0 : 1);
        }
        Assert.InRange(begun, 1, 3);
    }

    [Fact]
    public async Task Free_battles_take_their_time_and_count_once()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        static string Won(int before, int experience) => $$"""{"mission":{"mode":"Mission","label":"Mission-Normal-1","id":1,"diffcult":0,"star":3},"playerBaseExpAdd":{"oldExp":{{before}},"expAdd":{{experience}}} }""";
        Assert.Equal(0, await game.Code("mission.complete", Won(0, 1)));
        // The same once more is one whose answer was lost.
        Assert.Equal(0, await game.Code("mission.complete", Won(0, 1)));
        Assert.Equal(9, await game.Code("mission.complete", Won(1, 2)));
        Assert.Equal(1, (await game.Ask("dataPull.info"))["playerBase"]["exp"].Int);
        server.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(0, await game.Code("mission.complete", Won(1, 2)));
    }

    [Fact]
    public async Task Random_quests_are_done_in_battles()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        Assert.Equal(0, await game.Code("randomQuests.refresh", """{"randomQuests":[{"id":0,"v":true,"p":0,"c":false,"tid":3,"tm":0,"td":0,"r1a":1,"r2a":1,"r3a":0,"r1q":0,"r2q":0,"r3q":0,"r1n":"","r2n":"","r3n":""}]}"""));
        Assert.Equal(0, await game.Code("randomQuests.progress", """{"randomQuestProgress":{"old":0,"id":0,"p":99} }"""));
        Assert.Equal(9, await game.Code("randomQuests.claim", """{"randomQuestClaim":{"oldp":3,"oldc":false,"id":0},"accountAdds":[{"type":"money","amount":1}]}"""));
    }
}

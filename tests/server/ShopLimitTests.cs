using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Server;

/// <summary>How often something can be bought. The game keeps the record; here stands what it may say after some hours.</summary>
public class ShopLimitTests
{
    // The game sends the record without a purchase.
    const string only = "only ";

    // Each purchase: the hours since the first one, the record that comes with it, and the answer. It is noon of Monday, March 2.
    public static TheoryData<string, (double Hours, string Record, int Code)[]> Rules => new()
    {
        { "RecordNormal", [(0, "", 0), (0, "", 0)] },
        { "RecordCountLimit\" maxCount=\"1",
            [(0, New("", 1), 0), (99, """{"id":0,"c":2,"oldCount":1}""", 9), (99, only + """{"id":0,"c":0,"oldCount":1}""", 0),
                (99, """{"id":0,"c":1,"oldCount":0}""", 9), (99, "", 9)] },
        {
            "RecordDailyLimit\" limitCount=\"2", [
                (0, New("2026-03-02", 1), 0), (1, """{"id":0,"c":2,"oldCount":1}""", 0), (2, """{"id":0,"c":3,"oldCount":2}""", 9),
                (3, """{"id":0,"d":"2026-03-05","oldData":"2026-03-02","c":1,"oldCount":2}""", 9),
                (24, """{"id":0,"d":"2026-03-03","oldData":"2026-03-02","c":1,"oldCount":2}""", 0),
                (25, """{"id":0,"d":"2026-03-02","oldData":"2026-03-03"}""", 9)]
        },
        {
            "RecordCountRecoverChest\" maxCountNormal=\"3\" recoverMinutes=\"480", [
                (0, New("2026-03-02 12:00:00", 0), 9), (0, only + New("2026-03-02 12:00:00", 0), 0), (7, """{"id":0}""", 9),
                (9, """{"id":0,"d":"2026-03-02 20:00:00","oldData":"2026-03-02 12:00:00"}""", 0), (9, """{"id":0}""", 9), (9, "", 9)]
        },
        {
            // Whatever the game writes: in ten days no more than three have gathered.
            "RecordCountRecoverChest\" maxCountNormal=\"3\" recoverMinutes=\"480", [
                (0, only + New("2026-03-02 12:00:00", 0), 0),
                (240, """{"id":0,"d":"2026-03-03 12:00:00","oldData":"2026-03-02 12:00:00","c":2,"oldCount":0}""", 0),
                (240, """{"id":0,"c":1,"oldCount":2}""", 0), (240, """{"id":0,"c":0,"oldCount":1}""", 0),
                (240, """{"id":0,"d":"2026-03-04 12:00:00","oldData":"2026-03-03 12:00:00"}""", 9),
                (248, """{"id":0,"d":"2026-03-04 12:00:00","oldData":"2026-03-03 12:00:00"}""", 0)]
        },
        {
            "RecordDailyRandomCommonReward\" quality=\"6", [
                (0, New("2026-03-02,Nothing", 1), 9), (0, New("2026-03-02,SH_S_Rp", 1), 0),
                (1, """{"id":0,"d":"2026-03-02,WH_S_MExNR","oldData":"2026-03-02,SH_S_Rp"}""", 9)]
        },
        { "RecordCountTimeLimit\" maxCount=\"5\" sellTime=\"2026-03-02 18:00:00\" endTime=\"2026-03-03 12:00:00",
            [(0, New("", 1), 9), (12, New("", 1), 0), (48, """{"id":0,"c":2,"oldCount":1}""", 9)] },
        {
            "RecordCountTimeLimitLoop\" maxCount=\"1\" referenceTime=\"2026-03-01 00:00:00\" loopCircle=\"1w\" sellDay=\"0\" endDay=\"7", [
                (0, New("", 1, ".1"), 0), (1, """{"id":0,"c":2,"oldCount":1}""", 9),
                (1, """{"id":1,"n":"Main.Offer.2","d":"","c":1,"new":true}""", 9),
                (24 * 7, """{"id":1,"n":"Main.Offer.2","d":"","c":1,"new":true}""", 0)]
        },
        {
            // No third one comes, so the second stays.
            "RecordCountTimeLimitLoop\" maxCount=\"1\" referenceTime=\"2026-03-01 00:00:00\" loopCircle=\"1w\" closeTime=\"2026-03-09 00:00:00", [
                (24 * 30, New("", 1, ".1"), 9), (24 * 30, New("", 1, ".2"), 0)]
        },
        { "RecordTimeLimit\" maxCount=\"9\" openDuration=\"2d",
            [(0, New("2026-03-02 12:00:00", 1), 0), (40, """{"id":0,"c":2,"oldCount":1}""", 0), (24 * 5, """{"id":0,"c":3,"oldCount":2}""", 9)] },
        {
            // Neither a record under another name nor a day that begins below 0 gives one more.
            "RecordDailyLimit\" limitCount=\"1", [
                (0, New("2026-03-02", -5), 9), (0, New("2026-03-02", 0), 9), (0, New("2026-03-02", 1), 0),
                (1, """{"id":1,"n":"Main.Offer.1","d":"2026-03-02","c":1,"new":true}""", 9)]
        },
        { "RecordPointTrigger\" openDuration=\"2d", [(0, New("2026-03-02 12:00:00", 1), 9)] },
    };

    static string New(string data, int count, string turn = "") => $$"""{"id":0,"n":"Main.Offer{{turn}}","d":"{{data}}","c":{{count}},"new":true}""";

    [Theory]
    [MemberData(nameof(Rules))]
    public async Task Offers_last_as_long_as_their_rules_say(string rules, (double Hours, string Record, int Code)[] purchases)
    {
        // The times above are the server's local time.
        using var zone = new InTimeZone("Asia/Tokyo");
        await using var server = await TestServer.Start();
        server.Now -= server.Live.Facts.ZoneOffset;
        using var tables = new Tables();
        var isPart = rules.Contains("DailyRandom");
        Assert.True(tables.Set("Data/Define/ShopProduct", $"""
            <ShopProductList><Product name="Offer">
              <RecordController name="{rules}"/><GameCost class="Account" type="Money" amount="10"/>
              <PurchaseController name="{(isPart ? "PurchaseRandomCommonReward" : "PurchaseCommonReward")}"/>
              <Reward class="PlayerItem" name="FastFightToken" amount="1"/>
            </Product></ShopProductList>
            """, InfoShopProduct.Init));
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.Account.Money = 1000;
            player.UserState.Tutorial.Add("VR");
        });
        var begun = server.Now;
        var token = InfoPlayerItem.Get(PlayerItemName.FastFightToken).id;
        var held = 0;
        var codes = new List<int>();
        foreach (var (hours, record, code) in purchases)
        {
            server.Now = begun.AddHours(hours);
            if (record.StartsWith(only))
            {
                codes.Add(await game.Code("shopRecords.pushOne", $$"""{"shopRecord":{{record[only.Length..]}} }"""));
                continue;
            }
            var gain = isPart
                ? """ "partAdds":[{"id":1,"n":"SH_S_Rp","q":6,"i":0,"l":1,"s":0,"p":0,"a":""}]"""
                : $$""" "playerItemAdds":[{"id":{{token}},"old":{{held}},"amount":1}]""";
            var change = record == "" ? "" : $"\"shopRecord\":{record},";
            codes.Add(await game.Code(isPart ? "shop.randomCommonReward" : "shop.commonReward",
                $$"""
                {"accountCosts":[{"type":"money","amount":10}],"shop":{"type":"commonReward","shopMainTypeName":"Main","name":"Offer"},
                 {{change}}{{gain}} }
                """));
            if (codes[^1] == 0) held++;
        }
        Assert.True(purchases.Select(p => p.Code).SequenceEqual(codes), $"{string.Join(' ', codes)}\n{string.Join('\n', server.Complaints())}");
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(99, 0)]
    public async Task A_new_player_finds_one_free_chest_and_not_as_many_as_the_game_says(int told, int found)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player => player.ShopRecords.Add(new TradeRecord { Id = 0, Name = "Main.Chest_Vedio" }));
        await game.Code("shopRecords.pushOne", $$"""{"shopRecord":{"id":0,"c":{{told}},"oldCount":0} }""");
        await server.Set(game, player => Assert.Equal(found, player.ShopRecords[0].Count));
    }

    /// <summary>Older stores have nothing but the game's record.</summary>
    [Fact]
    public async Task A_free_chest_that_was_on_its_way_before_the_server_noted_it_comes_in_time()
    {
        using var zone = new InTimeZone("Asia/Tokyo");
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        await server.Set(game, player =>
        {
            player.UserState.Tutorial.Add("VR");
            player.ShopRecords.Add(new TradeRecord { Id = 0, Name = "Main.Chest_Vedio", Data = "2026-03-02 14:00:00" });    // seven hours ago
        });
        foreach (var count in new[] { 0, 1 })
        {
            await game.Ask("shopRecords.pushOne",
                """{"shopRecord":{"id":0,"d":"2026-03-02 22:00:00","oldData":"2026-03-02 14:00:00","c":1,"oldCount":0} }""");
            await server.Set(game, player => Assert.Equal(count, player.ShopRecords[0].Count));
            server.Now = server.Now.AddHours(1);
        }
        Assert.Single(server.Complaints());
    }

    [Theory]
    [InlineData("2026-03-02", 0, "'i':1", true)]
    [InlineData("2026-03-01", 0, "'i':1", false)]    // it would be a new day once more
    [InlineData("2026-03-02", 0, "'i':1,'olds':'2026-03-02','s':'2026-03-01'", false)]
    [InlineData("2026-03-02", 1, "'i':2", true)]
    [InlineData("2026-03-02", 1, "'i':1", false)]
    [InlineData("2026-03-02", 2, "'i':3", false)]
    public async Task A_market_is_refreshed_twice_a_day_and_puts_no_day_back(string day, int before, string count, bool isRefreshed)
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        var counter = InfoPlayerState.Get("BlackMarketRefreshCount").id;
        await server.Set(game, player =>
        {
            var refreshed = Purse.StateOf(player, "BlackMarketRefreshCount");
            (refreshed.Number, refreshed.Text) = (before, "2026-03-02");
            player.ShopRecords.Add(new TradeRecord { Id = 0, Name = "BlackMarket.Special1", Data = "2026-03-02,SH_S_Rp", Count = 1 });
        });
        // Nobody waits for the answer: a refresh that does not fit is tried again for some seconds.
        await game.Send($$"""
            42["shop.blackMarketRefresh",{"v":"1.9.8a","id":"{{game.Id}}","token":"{{game.Token}}",
             "accountCosts":[{"type":"bill","amount":20}],"playerStateValues":[{"id":{{counter}},"oldi":{{before}},{{count.Replace('\'', '"')}}}],
             "shopRecords":[{"id":0,"d":"{{day}},SH_S_Rp","oldData":"2026-03-02,SH_S_Rp","c":0,"oldCount":1}]}]
            """);
        await game.Ask("dataPull.state");
        await server.Set(game, player => Assert.Equal(isRefreshed, player.ShopRecords[0].Count == 0));
    }
}

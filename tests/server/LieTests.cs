using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Requests that would be honest but for one word: they leave no trace.</summary>
public partial class LieTests
{
    const string is_ = " is ";

    static int Item(string name) => InfoPlayerItem.Get(name).id;
    static int State(string name) => InfoPlayerState.Get(name).id;
    static int Id(string ship) => InfoGenericUnitResearch.Get(ship).id;
    static ShipType Type(Player player, string ship) => player.ShipTypes.Find(type => type.Name == ship);

    /// <summary>A player with a thousand or a million of everything. The fighters have two seats for drivers, and one is taken.</summary>
    static void Begin(Player player)
    {
        (player.Base.Level, player.Account.Money, player.Account.Bill, player.Info.Fuel) = (30, 1_000_000, 1_000_000, 5);
        player.Items.ForEach(item => item.Amount = 1000);
        player.TopUp.VipLevel = 7;
        for (var mission = 1; mission <= 10; mission++) StarChart.Win(player, difficulty: 0, mission, stars: 3);

        var fighter = Type(player, "Human_Fighter");
        (fighter.Level, fighter.SlotLevels, fighter.Installed) = (25, [1, 1, 0], [1, 0, 0]);
        foreach (var id in new[] { 1, 2 }) fighter.Drivers.Add(new Driver { Id = id, Name = "Gunner", Level = 10 });
        Type(player, "Human_Flash").Level = 25;
        fighter.Blueprints = Type(player, "Human_Frigate").Blueprints = 100;

        // 1 to 4 lie in the store, 5 is the ship's hull, and 6 is built in.
        string[] parts = ["AP_Iron_B", "AP_Iron_B", "AP_Iron_B", "SH_S_Rp", "MF_Mini", "SH_S_Rp"];
        foreach (var (place, name) in parts.Index())
            player.Parts.Add(new OwnedPart
            {
                Id = place + 1, Name = name, Quality = name[0] == 'A' ? 2 : PartDefine.GetDefaultQuality(name), Level = 12, Star = 1,
            });
        player.CustomUnits.Add(new CustomShip { Id = 1, RootId = 5, SpAdds = [1, 0, 0, 0, 0], Slots = [new ShipSlot { Name = "S1", Part = 6 }] });

        // One is not old enough for another star, and one has all that it can have.
        foreach (var (id, quality, star, level) in new[] { (21, 2, 2, 12), (22, 1, 5, 60) })
            player.Parts.Add(new OwnedPart { Id = id, Name = "AP_Iron_B", Quality = quality, Level = level, Star = star });

        // A second ship, and five so heavy that only four may fight together.
        player.Parts.AddRange([Built(7, "MF_Mini"), Built(8, "SH_S_Rp")]);
        player.CustomUnits.Add(new CustomShip { Id = 2, RootId = 7, Slots = [new ShipSlot { Name = "S1", Part = 8 }] });
        for (var id = 11; id <= 15; id++)
        {
            player.Parts.Add(Built(id, "MF_Crown"));
            player.CustomUnits.Add(new CustomShip { Id = id, RootId = id });
        }

        // The first fleet is at sea for two days, the second for an hour. The third lies in the dock, fully manned, and another is empty.
        foreach (var id in new[] { 1, 2, 3, 5 })
            player.CruiseFleets.Add(new CruiseFleet { Id = id, Level = 1, Battles = 10, CustomUnits = id < 3 ? [2, 2, 2, 2, 2] : [0, 0, 0, 0, 0] });
        player.CruiseFleets[2].CustomUnits = [1, 2, 11, 12, 13];
        foreach (var (fleet, hours) in new[] { (0, 48), (1, 1) })
            player.CruiseFleets[fleet].SailTime = player.CruiseFleets[fleet].RefreshTime = TestServer.Noon.AddHours(-hours);

        foreach (var quest in player.DailyQuests.Take(5))
            (quest.Progress, quest.IsClaimed) = (int.MaxValue, quest.Id < 4);
        Purse.StateOf(player, "DailyQuestProgressRewardClaim").Text = "0,1,0";
        Purse.StateOf(player, "MajorQuestMission").Text = "0,1,1,0";
        player.RandomQuests[0] = new RandomQuest { Id = 0, IsValid = true, Template = 3, Progress = 3, Earned = 3, Amount1 = 500, Amount2 = 30 };
        player.RandomQuests[1] = new RandomQuest { Id = 1, IsValid = true, Template = 6, Amount1 = 500, Name2 = "Human_Medic" };
        player.ShopRecords.Add(new TradeRecord { Id = 5, Name = "Main.Money", Data = "2026-03-01", Count = 3 });
    }

    static OwnedPart Built(int id, string name) => new() { Id = id, Name = name, Quality = PartDefine.GetDefaultQuality(name), Level = 12 };

    static string Part(int id, string name = "AP_Iron_B", int quality = 2) =>
        $$"""{"id":{{id}},"n":"{{name}}","q":{{quality}},"i":0,"l":12,"s":1,"p":0,"a":""}""";

    static string Pay(string type, int amount) => $$""" "accountCosts":[{"type":"{{type}}","amount":{{amount}}}]""";
    static string Gain(string type, int amount) => $$""" "accountAdds":[{"type":"{{type}}","amount":{{amount}}}]""";
    static string PayItem(string name, int amount) => $$""" "playerItemCosts":[{"id":{{Item(name)}},"old":1000,"amount":{{amount}}}]""";
    static string GainItem(string name, int amount) => $$""" "playerItemAdds":[{"id":{{Item(name)}},"old":1000,"amount":{{amount}}}]""";

    /// <summary>An honest request, and what makes it a lie: "this is that", with ' for the quotes.</summary>
    public static TheoryData<string, Func<string>, string[]> Lies => new()
    {
        // ---- drivers ----
        {
            "genericUnits.driverSlotUnlock",
            () => $$"""{"driverSlotUnlock":{"unitId":{{Id("Human_Flash")}},"driverSlotId":0},{{PayItem("DriverSlotKey", 3)}} }""",
            ["SlotId':0 is SlotId':1", "SlotId':0 is SlotId':-1", "SlotId':0 is SlotId':3", "amount':3 is amount':0", "amount':3 is amount':1001",
                "unitId':2 is unitId':1"]    // where it is open
        },
        {
            "genericUnits.driverAddAndInstall", () => $$"""
            {"driverInstall":{"unitId":{{Id("Human_Fighter")}},"driverSlotId":1,"oldDriverId":0,"driverId":3},
             "driverAdd":{"unitId":{{Id("Human_Fighter")}},"id":3,"n":"Welder","q":0,"l":1,"s":0},{{Pay("money", 2000)}} }
            """,
            ["SlotId':1 is SlotId':2", "SlotId':1 is SlotId':0", "'id':3 is 'id':2", "Id':3 is Id':2", "Welder is Nobody", "q':0 is q':5",
                "l':1 is l':30", "s':0 is s':1", "2000 is 1999", "d':3 is d':2",
                "driverAdd':{'unitId':1 is driverAdd':{'unitId':2"]
        },
        {
            "genericUnits.driverRecreate",
            () => $$"""{"driverRecreate":{"unitId":{{Id("Human_Fighter")}},"id":2,"n":"Welder","q":1,"l":1,"s":0},{{Pay("money", 2000)}} }""",
            ["'id':2 is 'id':3", "l':1 is l':9", "2000 is 1"]
        },
        {
            "genericUnits.driverLevelUp",
            () => $$"""{"driverLevelUp":{"unitId":{{Id("Human_Fighter")}},"id":1,"oldLevel":10,"levelAdd":2},{{Pay("money", 900_000)}} }""",
            ["Add':2 is Add':0", "Add':2 is Add':21", "Level':10 is Level':9", "900000 is 3000"]
        },
        {
            "genericUnits.driverUninstallAndRemove", () => $$"""
            {"driverRemove":{"unitId":{{Id("Human_Fighter")}},"id":1,"n":"Gunner","q":0,"l":10,"s":0},
             "driverUninstall":{"unitId":{{Id("Human_Fighter")}},"driverSlotId":0,"oldDriverId":1},{{Pay("bill", 20)}} }
            """,
            ["'id':1 is 'id':2", "SlotId':0 is SlotId':1", "20 is 19"]
        },

        // ---- research ----
        {
            "genericUnits.unlock", () => $$"""
            {"blueprintCost":{"id":{{Id("Human_Frigate")}},"old":100,"name":"Human_Frigate","amount":100},"unitId":{{Id("Human_Frigate")}},
             {{Pay("money", 90_000)}} }
            """,
            ["amount':100 is amount':99", "amount':100 is amount':101", "unitId':5 is unitId':6", "d':5 is d':1", "90000 is 1"]
        },
        {
            "genericUnits.levelUp",
            () => $$"""{"unitLevelUp":{"id":{{Id("Human_Fighter")}},"oldLevel":25,"levelAdd":5},{{Pay("money", 90_000)}} }""",
            ["Add':5 is Add':6", "Add':5 is Add':-5", "Level':25 is Level':1", "90000 is 300", $"Add':5}},{Pay("money", 90_000)} is Add':1}}",
                "id':1,'oldLevel':25,'levelAdd':5 is id':5,'oldLevel':0,'levelAdd':1"]
        },
        {
            "genericUnits.levelUp",
            () => $$"""{"unitLevelUp":{"id":{{Id("Human_TurretNormal")}},"oldLevel":1,"levelAdd":5},{{Pay("money", 90_000)}} }""", ["90000 is 1"]
        },

        // ---- parts ----
        {
            "parts.levelUp",
            () => $$"""{"partLevelUp":{"id":1,"oldLevel":12,"levelAdd":2},{{Pay("money", 900_000)}} }""",
            ["Add':2 is Add':19", "Add':2 is Add':0", "Level':12 is Level':11"]    // no part outgrows its player
        },
        {
            "parts.starUp",
            () => $$"""{"partStarUp":{"id":1,"n":"AP_Iron_B","q":2,"oldStar":1,"starAdd":1},{{PayItem("StarDust", 200)}} }""",
            ["Add':1 is Add':2", "id':1 is id':9", "Star':1 is Star':0", "amount':200 is amount':1",
                "id':1,'n':'AP_Iron_B','q':2,'oldStar':1 is id':21,'n':'AP_Iron_B','q':2,'oldStar':2",
                "id':1,'n':'AP_Iron_B','q':2,'oldStar':1 is id':22,'n':'AP_Iron_B','q':1,'oldStar':5"]
        },
        {
            "parts.resolveStarUpRQ", () => $$"""{"partCosts":[{{Part(1)}}],{{Pay("bill", 9)}},{{GainItem("StarDust", 30)}} }""",
            ["amount':9 is amount':2", "amount':30 is amount':115", $"{Part(1)} is {Part(4, "SH_S_Rp", 6)}", $"{Part(1)} is {Part(1)},{Part(2)}"]
        },
        {
            "parts.resolve", () => $$"""{"partCosts":[{{Part(1)}},{{Part(2)}}],{{GainItem("StarDust", 90)}} }""",
            ["90 is 91", $",{Part(2)} is ", $"{Part(2)} is {Part(1)}", $"{Part(2)} is {Part(6, "SH_S_Rp", 6)}", "s':1 is s':2"]
        },
        {
            "forge.common", () => $$"""
            {"forge":{"mainTypeName":"Normal","name":"Part3"},"partCosts":[{{Part(1)}},{{Part(2)}},{{Part(3)}}],
             "partAdds":[{"id":9,"n":"AP_Iron_B","q":3,"i":20,"l":1,"s":0,"p":0,"a":"AA01AC01AD01"}]}
            """,
            [$",{Part(3)} is ", $"{Part(3)} is {Part(2)}", $"{Part(3)} is {Part(4, "SH_S_Rp", 6)}", "Part3 is Part2", "Part3 is Part4",
                "id':9 is id':6", "id':9 is id':-9", "q':3 is q':4", "i':20 is i':101", "p':0 is p':11", "l':1,'s':0 is l':2,'s':0",
                "s':0 is s':1", "AD01 is AD01AB01", "AD01 is WA01", "AD01 is AD04", "AP_Iron_B','q':3 is MF_Lance','q':3",
                "AP_Iron_B','q':3 is Nothing','q':3",
                "'forge': is 'forgeRecords':[{'id':0,'n':'Normal.Part3','d':'','c':1,'new':true},{'id':1,'n':'A','d':'','c':0,'new':true}],'forge':"]
        },
        {
            "customUnits.resetSPAdd", () => $$"""{"customUnit":{"id":1,"spAdds":[0,0,0,0,0]},{{Pay("bill", 10)}} }""",
            ["amount':10 is amount':9", "id':1 is id':3", "accountCosts is accounts"]
        },
        {
            "fleetSuggest.partChange", () => """{"customUnits":[{"id":1,"spAdds":[2,0,0,0,0],"slots":[{"n":"S1","id":4},{"n":"H1","id":0}]}]}""",
            ["id':4 is id':1", "id':4 is id':8", "id':4 is id':99", "H1 is S1", "H1 is H9", "2,0,0 is -1,0,0", "2,0,0 is 9,9,9", ",0,0,0] is ,0,0]"]
        },
        {
            "shop.commonReward", () => $$"""
            {"shop":{"shopMainTypeName":"Main","name":"Ship_Skiff"},{{Pay("bill", 200)}},
             "shopRecord":{"id":0,"n":"Main.Ship_Skiff","d":"","c":1,"new":true},
             "partAdds":[{"id":9,"n":"MF_Skiff","q":1,"i":20,"l":1,"s":0,"p":0,"a":"HA01"}],
             "customUnits":[{"id":3,"rootId":9,"nickName":"Ann","slots":[{"n":"S1","id":4}]}]}
            """,
            ["id':3 is id':2", "rootId':9 is rootId':5", "id':4 is id':8", "id':4 is id':9", "c':1 is c':0", "q':1 is q':2",
                "MF_Skiff is MF_Crown", "MF_Skiff is WL_Gun", "Ann is <b>Ann", "Ann is Bullshit"]
        },

        // ---- fleets ----
        {
            "cruiseFleets.pushOneUnits", () => """{"cruiseFleetUnits":{"id":3,"u":["Human_Flash","","","",""],"c":[14,0,0,0,0],"r":0} }""",
            ["id':3 is id':1", "id':3 is id':9"]
        },
        { "cruiseFleets.sail", () => """{"cruiseSail":{"id":3,"score":1,"sailTimeTS":""} }""", ["id':3 is id':5", "id':3 is id':9"] },
        { "cruiseFleets.return", () => """{"cruiseReturn":{"id":1} }""", ["id':1 is id':2"] },
        {
            "cruiseFleets.refresh", () => $$"""
            {"cruiseRefresh":{"id":1,"oldBattle":10,"oldRefreshTimeTS":"","battleAdd":20,"refreshTimeTS":"{{new Moment(TestServer.Noon)}}"} }
            """,
            ["Add':20 is Add':21", "Add':20 is Add':-5", "id':1 is id':2", "id':1 is id':3"]
        },
        {
            "cruiseFleets.giveUp", () => """{"cruiseBattleUse":{"id":1,"old":10,"battleUseCount":2} }""",
            ["Count':2 is Count':0", "Count':2 is Count':-2", "Count':2 is Count':11", "old':10 is old':11"]
        },
        {
            "p5v5Fleet.pushOneUnit", () => """{"p5v5FleetUnit":{"id":1,"c":[11,12,13,14,0,0]} }""", ["14,0 is 14,15", "id':1 is id':2"]
        },
        {
            "playerInfo.fuelCost", () => """{"fuelCost":{"oldFuel":5,"oldFuelRefreshTS":"","fuelCost":4} }""",
            ["Cost':4 is Cost':6", "Cost':4 is Cost':5", "Cost':4 is Cost':-4", "Fuel':5 is Fuel':9"]
        },
        {
            "playerInfo.fuelAdd",
            () => $$"""{"fuelAdd":{"oldFuel":5,"oldFuelRefreshTS":"","fuelAdd":75,"fuelRefreshTS":""},{{PayItem("FuelBox", 76)}} }""",
            ["Add':75 is Add':76", "Add':75 is Add':-75", "Add':75 is Add':0", "amount':76 is amount':74"]
        },

        // ---- quests ----
        {
            "dailyQuests.progressRewardClaim", () => """{"playerStateStr":{"id":4,"s":"1,1,0","old":"0,1,0"} }""",
            ["1,1,0 is 0,0,0", "1,1,0 is 0,1,1", "1,1,0 is 1,1,1", "1,1,0 is 0,1,0",
                "4,'s':'1,1,0','old':'0,1,0' is 5,'s':'1,1,0','old':''",
                "0,1,0'} is 0,1,0'},'accountAdds':[{'type':'bill','amount':11}]"]
        },
        {
            "dailyQuests.claim", () => """{"dailyQuestClaim":{"oldp":1,"oldc":false,"id":4} }""",
            ["id':4 is id':0", "id':4 is id':5", "id':4 is id':6"]
        },
        {
            "randomQuests.claim", () => $$"""{"randomQuestClaim":{"oldp":3,"oldc":false,"id":0},{{Gain("money", 500)}} }""",
            ["'id':0 is 'id':1", "'id':0 is 'id':2", "'id':0 is 'id':3", "500 is 501", "money is bill"]
        },
        {
            "quest.claimMajor", () => $$"""
            {"quest":{"type":"MajorMission","id":1},"playerStateStr":{"id":{{State("MajorQuestMission")}},"s":"0,2,0,0","old":"0,1,1,0"} }
            """,
            ["id':1 is id':2", "MajorMission is MajorGrowth", "MajorMission is Nothing", "0,2,0,0 is 0,3,0,0", "0,2,0,0 is 0,2,9,0",
                "0,2,0,0 is 1,2,0,0",
                "1,'s':'0,2,0,0','old':'0,1,1,0' is 2,'s':'0,2,0,0','old':'2,0,0'"]
        },
        {
            "randomQuests.refresh", () => """
            {"randomQuests":[{"id":2,"v":true,"p":0,"c":false,"tid":5,"tm":1,"td":0,"r1a":100,"r2a":3,"r3a":0,"r1q":0,"r2q":0,"r3q":0,"r1n":"",
              "r2n":"Human_Medic","r3n":""}]}
            """,
            ["id':2 is id':0", "id':2 is id':3", "p':0 is p':1", "c':false is c':true", "tid':5 is tid':99", "tid':5 is tid':4",
                "tid':5 is tid':6", "tm':1 is tm':999",
                "r1a':100 is r1a':10000", "r2a':3 is r2a':100", "r2q':0 is r2q':6", "Human_Medic is Human_Nobody"]
        },
        {
            "newUserMailGift.require", () => $$"""{"playerStateValues":[{"id":{{State("NewUserMailGift")}},"oldi":0,"i":1}]}""",
            ["'i':1 is 'i':2", "'i':1 is 'i':0", "id':7 is id':16"]
        },

        // ---- shops ----
        {
            "shop.commonReward", () => $$"""
            {"shop":{"shopMainTypeName":"Main","name":"FuelBox"},"shopRecord":{"id":0,"n":"Main.FuelBox","d":"2026-03-02","c":1,"new":true},
             {{Pay("bill", 20)}},{{GainItem("FuelBox", 30)}} }
            """,
            ["'FuelBox is 'Money", "'FuelBox is 'Nothing", "Main.FuelBox is Main.Money", "c':1 is c':-1", "amount':20 is amount':19", "30 is 31",
                $"2026-03-02 is 2026-03-02,{new string('x', 200)}",
                "bill is coins", "bill is crystal", "id':0,'n is id':-1,'n", "id':0,'n is id':10001,'n",
                "'shop':{ is 'playerStateValues':[{'id':16,'oldi':0,'i':500}],'shop':{"]
        },
        {
            "shop.commonReward", () => $$"""
            {"shop":{"shopMainTypeName":"Main","name":"Money"},{{Pay("bill", 20)}},{{Gain("money", 15_000)}},
             "shopRecord":{"id":5,"d":"2026-03-02","oldData":"2026-03-01","c":1,"oldCount":3} }
            """,
            ["id':5 is id':6,'n':'Main.Money','new':true", "c':1 is c':0", "c':1 is c':-1", "-03-02 is -03-04", "-03-02 is -03-01",
                "15000 is 15001"]
        },
        {
            "shop.chest", () => $$"""
            {"shop":{"shopMainTypeName":"Main","name":"Chest_Part_Found"},{{PayItem("PartChest", 1)}},
             "partAdds":[{"id":99,"n":"AP_Iron_B","q":1,"i":10,"l":1,"s":0,"p":0,"a":"AA01"}]}
            """,
            ["amount':1 is amount':0", "id':5 is id':7", "]} is ,{'id':98,'n':'AP_Iron_B','q':1,'i':10,'l':1,'s':0,'p':0,'a':'AA01'}]}",
                "AP_Iron_B','q':1,'i':10,'l':1,'s':0,'p':0,'a':'AA01 is MF_Skiff','q':1,'i':10,'l':1,'s':0,'p':0,'a':'HA01",
                "p':0 is p':9", "l':1 is l':2", "s':0 is s':1", "AA01 is AA04"]
        },
        {
            "account.tokenToMoney", () => $$"""{ {{PayItem("MoneyToken", 1)}},{{Gain("money", 100_000)}} }""",
            ["100000 is 100001", "money is bill", "id':3 is id':2", "old':100 is old':99"]
        },
        {
            "account.moneyToToken", () => $$"""{ {{Pay("money", 100_000)}},{{GainItem("MoneyToken", 1)}} }""",
            ["100000 is 99999", "amount':1} is amount':2}"]
        },
        {
            "playerStates.setValue",
            () => $$"""{"playerStateValues":[{"id":{{State("BlackMarketRefreshCount")}},"oldi":0,"i":0,"olds":"","s":"2026-03-02"}]}""",
            ["'i':0 is 'i':-9", "03-02 is 03-05"]
        },
        { "talentTech.reset", () => $$"""{ {{Pay("bill", 50)}} }""", ["50 is 49", "bill is money"] },
    };

    [Theory]
    [MemberData(nameof(Lies))]
    public Task One_wrong_word_makes_a_lie(string name, Func<string> honest, string[] lies) => ExpectLies(name, honest, lies, Begin);

    static async Task ExpectLies(string name, Func<string> honest, string[] lies, Action<Player> begin, bool isBattle = false)
    {
        await using var server = await TestServer.Start(trustsBattles: isBattle);
        using var game = await server.Guest();
        await server.Set(game, begin);
        var (before, believed) = (await Everything(), new List<string>());
        foreach (var lie in lies)
        {
            var words = lie.Replace('\'', '"').Split(is_);
            Assert.Contains(words[0], honest());
            var code = await game.Code(name, honest().Replace(words[0], words[1]));
            var after = await Everything();
            if (!IsRefusal(code) || after != before) believed.Add($"{lie}: {code}");
            before = after;
        }
        Assert.Empty(believed);
        Assert.Equal(0, await game.Code(name, honest()));
        Assert.NotEqual(before, before = await Everything());
        // What was won or claimed is paid once.
        if (!isBattle && !name.Contains("claim", StringComparison.OrdinalIgnoreCase)) return;
        await game.Code(name, honest());
        Assert.Equal(before, await Everything());

        bool IsRefusal(int code) => Event.Named(name).Mark.IsAutomatic ? code == RspCode.Succ : code is RspCode.ClientError or RspCode.Doubted;

        async Task<string> Everything() => await server.Live.Worker.Ask(() => string.Join('\n', server.Live.Store.Rows(
            $"SELECT name || data FROM sections WHERE player = {game.Id} ORDER BY name", row => row.GetString(0))));
    }
}

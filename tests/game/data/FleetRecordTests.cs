using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class FleetRecordTests : Records
{
    static void Know(params (string Name, int Level)[] types)
    {
        foreach (var (name, level) in types) KzWorldData.units.AddInList(new DataGenericUnitEx { name = name, level = level });
    }

    [Fact]
    public void A_fleet_is_put_in_order_with_what_the_player_has()
    {
        Know(("Human_Cruiser", 1), ("Human_Frigate", 0), ("Human_TurretNormal", 1), ("Human_TurretMissile", 2));
        var fleet = KzWorldData.fleetInUse;
        fleet.FillDataFromRsp(Reply("""
            "fleetInUse":{"units":["Human_Cruiser","","Human_Frigate","Human_Unheard"],"customUnits":[],"turret":"","skill":"Gone"}
            """));
        Assert.Equal((4, 3, false), (fleet.units.Count, fleet.customUnits.Count, fleet.dirty));
        fleet.Check(KzWorldData.units, true);
        Assert.Equal(["Human_Cruiser", "", "", ""], fleet.units);
        Assert.Equal(("Human_TurretMissile", "Gone", true), (fleet.turret, fleet.skill, fleet.dirty));
        Assert.Equal(["Human_Cruiser", "Human_TurretMissile", "Gone"], fleet.GetUnitNames());

        var body = new Json();
        fleet.DP_Save(body);
        Assert.Equal("""{"units":["Human_Cruiser","","",""],"customUnits":[0,0,0],"turret":"Human_TurretMissile","skill":"Gone"}""",
            body["fleetInUse"].ToString());
        Assert.False(fleet.dirty);
    }

    [Fact]
    public void A_simple_fleet_gets_its_places_when_it_is_checked()
    {
        Know(("Human_Cruiser", 1));
        var fleet = KzWorldData.fleetSimpleInUse;
        fleet.FillDataFromRsp(Reply("""
            "fleetSimpleInUse":{"units":["Human_Cruiser"],"customUnits":[]}
            """));
        Assert.Single(fleet.units);
        fleet.Check(KzWorldData.units, true);
        Assert.Equal((4, 3, true), (fleet.units.Count, fleet.customUnits.Count, fleet.dirty));
    }

    // ---- five against five ----

    static DataP5v5Fleet Rivals(int battles = 0, int level = 1, string slots = "0,0,0,0,0,0") =>
        new(Json.Parse($$"""{"id":1,"l":{{level}},"t":"","b":{{battles}},"y":0,"c":[{{slots}}]}"""));

    [Fact]
    public void Fleets_lie_at_their_ids()
    {
        ConfigCruise._.FleetCount.value = 5;
        var fleets = KzWorldData.p5v5Fleets;
        fleets.FillData(Json.Parse("""
            {"p5v5Fleets":[{"id":3,"l":0,"b":0,"y":0,"c":[1,2,3,4,5,6,7,8]},{"id":1,"l":1,"b":-2,"y":0,"c":[9]}]}
            """));
        Assert.Equal([0, 1, 0, 3, 0, 0], fleets.fleets.Select(fleet => fleet?.id ?? 0));
        Assert.Equal([1, 2, 3, 4, 5, 6], fleets.Get(3).customUnits);
        Assert.Equal((true, false, false, 1), (fleets.Has(1), fleets.Has(2), fleets.Has(3), fleets.Get().id));
        Assert.True(fleets.IsCustomUnitInUse(9) && fleets.IsCustomUnitInUse(3));
    }

    [Fact]
    public void Further_battles_are_bought_while_there_are_prices()
    {
        ConfigP5v5._.ExtraBattleCountBillCost = [new() { value = 10 }, new() { value = 25 }];
        KzWorldData.account.bill = 40;
        var (fleet, body) = (Rivals(), new Json());
        Assert.True(fleet.AS_BattleUse(body) && fleet.AS_BattleUse(body));
        Assert.Equal((5, -2, "[10,25]"),
            (KzWorldData.account.bill, fleet.battleCount, Json.Array(body["accountCosts"].Select(cost => cost["amount"])).ToString()));
        Assert.False(fleet.AS_BattleUse(body));
        Assert.Equal("DataP5v5Fleet.AS_BattleUse: Exception to data control: consume == null:1:-2", Complaint);

        // Nobody was there to fight.
        fleet.ASRollback_BattleUse();
        Assert.Equal((30, -1), (KzWorldData.account.bill, fleet.battleCount));
        KzWorldData.account.bill = 3;
        Assert.False(fleet.AS_BattleUse(body));
        Assert.Equal(-1, fleet.battleCount);
    }

    [Fact]
    public void A_locked_fleet_does_nothing()
    {
        var (fleet, body) = (Rivals(3, level: 0), new Json());
        Assert.False(fleet.AS_Refresh(DateTime.Now, body) || fleet.AS_BattleUse(body) || fleet.AS_BattlePlayStart(body));
        Assert.Equal(("{}", 3), (body.ToString(), fleet.battleCount));
    }

    // ---- cruises ----

    static DataCruiseFleet Cruise(int battles = 0, string units = "\"A\",\"B\",\"C\",\"D\"", string own = "0,0,0,0,7") =>
        new(Json.Parse($$"""{"id":1,"l":1,"b":{{battles}},"p":0,"w":0,"y":0,"u":[{{units}}],"c":[{{own}}]}"""));

    [Theory]
    [InlineData(0, 95, 3, 90)]
    [InlineData(9, 95, 1, 95)]
    [InlineData(10, 30, 0, 30)]
    [InlineData(12, 30, -2, 30)]
    [InlineData(5, 29, null, 0)]
    public void Battles_gather_while_the_fleet_sails(int held, int minutes, int? more, int countedUpTo)
    {
        ConfigCruise._.FleetInfoList[1] = new() { cruiseCostMinutes = 30, maxBattle = 10 };
        var fleet = Cruise(held);
        var began = fleet.refreshTime = new DateTime(2026, 3, 2);
        (int, DateTime)? expected = more == null ? null : (more.Value, began.AddMinutes(countedUpTo));
        Assert.Equal(expected, DataCruiseFleet.Gathered(fleet, began.AddMinutes(minutes)));
    }

    [Theory]
    [InlineData("0,0,0,0,7", true)]
    [InlineData("7,0,0,0,0", false)]
    public void A_fleet_is_full_when_no_place_is_empty(string own, bool isFull) => Assert.Equal(isFull, Cruise(own: own).isFull);

    [Fact]
    public void A_cruise_writes_down_each_of_its_steps()
    {
        var (cruises, body) = (KzWorldData.cruiseFleets, new Json());
        Assert.True(cruises.AS_Unlock(7, body));
        Assert.False(cruises.AS_Unlock(7, body));
        var fleet = cruises.Get(7);
        Assert.Equal((8, 7, false, false), (cruises.fleets.Count, fleet.id, cruises.Has(6), fleet.isInCruising));

        Assert.True(cruises.AS_Sail(fleet, body));
        Assert.True(fleet.isInCruising);
        Assert.True(cruises.AS_Refresh(fleet, 2, fleet.refreshTime, body));
        Assert.True(cruises.AS_BattleUse(fleet, 2, body));
        Assert.False(cruises.AS_BattleUse(fleet, 1, body));
        Assert.True(cruises.AS_WinPointAdd(fleet, 30, body));
        Assert.True(cruises.AS_WinPointReduce(fleet, 0, body));
        Assert.Equal("""{"id":7,"old":2,"battleUseCount":2} {"id":7,"old":0,"amount":30} False""",
            $"{body["cruiseBattleUse"]} {body["cruiseWinPointAdd"]} {body.Has("cruiseWinPointReduce")}");
        var stamp = TavoDateTime.DateTimeToTimestamp(fleet.sailTime);
        Assert.True(cruises.AS_Return(fleet, body));
        Assert.Equal(
            $$"""{"id":7,"oldBattle":0,"oldWin":0,"oldPoint":30,"oldBattlePlay":0,"oldRefreshTimeTS":"{{stamp}}","oldSailTimeTS":"{{stamp}}"}""",
            body["cruiseReturn"].ToString());
        Assert.Equal((0, false), (fleet.winPoint, fleet.isInCruising));
        log.Expect("DataCruiseFleetList.AS_Unlock: Exception to data control", "DataCruiseFleetList.AS_BattleUse: Exception to data control:7:0");
    }

    [Theory]
    [InlineData("""{"id":2,"mode":"","pve":{"nameKey":"x"}}""", KzCruiseMode._None, false, "")]
    [InlineData("""{"id":2,"mode":"Boss","pve":{"nameKey":"x","unitItems":[{"unit":"Human_Cruiser","count":3}]}}""", KzCruiseMode.Boss, true, "")]
    [InlineData("""{"id":2,"mode":"PVP","pvp":{"id":"p2"}}""", KzCruiseMode.PVP, true, "")]
    [InlineData("""{"id":2,"mode":"PVP","pvp":{}}""", KzCruiseMode._None, false, "DataCruiseEnemy: mode=PVP but pvp is null")]
    [InlineData("""{"id":2,"mode":"Normal"}""", KzCruiseMode._None, false, "DataCruiseEnemy: mode=PVE but pve is null")]
    public void An_enemy_needs_its_data(string json, KzCruiseMode mode, bool isReady, string complaint)
    {
        var enemy = new DataCruiseEnemy(Json.Parse(json));
        Assert.Equal((mode, isReady), (enemy.mode, enemy.isReady));
        Assert.Equal(complaint, Complaint);
    }

    [Fact]
    public void The_end_of_the_week_brings_all_fleets_home()
    {
        KzWorldData.cruiseFleets.AS_Unlock(2, new Json());
        KzWorldData.cruiseFleets.AS_Sail(KzWorldData.cruiseFleets.Get(2), new Json());
        KzWorldData.cruiseEnemies.Get(2).mode = KzCruiseMode.PVP;
        KzWorldData.OnSettleStart();
        Assert.False(KzWorldData.cruiseFleets.Get(2).isInCruising);
        Assert.True(KzWorldData.cruiseEnemies.Get(2).isEmpty);
    }
}

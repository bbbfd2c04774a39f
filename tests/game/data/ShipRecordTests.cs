using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ShipRecordTests : Records
{
    static DataGenericUnitList ships => KzWorldData.units;

    static string Type(int id, string name, int level = 1, string installed = "", string slots = "", string drivers = "") =>
        $$"""{"id":{{id}},"n":"{{name}}","l":{{level}},"s":0,"b":30,"i":[{{installed}}],"sl":[{{slots}}],"d":[{{drivers}}]}""";

    static string Driver(int id, string name = "Gunner", int quality = 0, int level = 1) =>
        $$"""{"id":{{id}},"n":"{{name}}","q":{{quality}},"l":{{level}},"s":0}""";

    [Theory]
    [InlineData("5,7", "1", "5", "1,0,0", "5,0,0")]      // the second slot is closed
    [InlineData("5,7", "1", "6", "1,0,0", "0,0,0")]      // nobody is driver 5
    [InlineData("5", "1,1,1,1", "5", "1,1,1,1", "5,0,0")]
    public void Slots_hold_only_real_drivers(string installed, string levels, string drivers, string levelsAfter, string installedAfter)
    {
        var ship = new DataGenericUnitEx(Json.Parse(Type(1, "Human_Cruiser", 1, installed, levels, Driver(int.Parse(drivers)))));
        Assert.Equal((levelsAfter, installedAfter), (string.Join(',', ship.slotLevel), string.Join(',', ship.driverInstall)));
    }

    [Theory]
    [InlineData("1,3", 2)]
    [InlineData("1,2", 3)]
    [InlineData("2,4", 3)]
    public void A_new_driver_takes_the_highest_gap(string ids, int next)
    {
        var ship = new DataGenericUnitEx(
            Json.Parse(Type(1, "Human_Cruiser", drivers: string.Join(',', ids.Split(',').Select(id => Driver(int.Parse(id)))))));
        var driver = new DataDriver();
        ship.AddInList(driver);
        Assert.Equal(next, driver.id);
        Assert.True(ship.Remove(driver));
        Assert.False(ship.Remove(driver));
    }

    [Fact]
    public void A_driver_whose_kind_is_gone_leaves()
    {
        var ship = new DataGenericUnitEx(Json.Parse(Type(1, "Human_Cruiser", 1, "1,2", "1,1", Driver(1, "Nobody") + "," + Driver(2))));
        Assert.Equal([0, 2, 0], ship.driverInstall);
        log.Expect("A driver is not defined: Nobody");
    }

    [Fact]
    public void Scores_grow_with_levels_stars_and_drivers()
    {
        var (unit, driver) = (ConfigGenericUnit._, ConfigDriver._);
        unit.ScoreUnitBase.value = 100;
        unit.ScoreLevelAddRate.value = 0.1f;
        unit.ScoreDriverAddPercent.value = 10;
        unit.ScoreDriverLevelAddPercent.value = 2;
        (unit.ScoreComputerUnitBase.value, driver.SlotLevelUpAttrAdd.value, driver.ValueFactor[1].value) = (200, 0.5f, 2);
        ConfigPartGrowth.starUpAddFactor = 0.5f;

        var ship = new DataGenericUnitEx(Json.Parse(Type(1, "Human_Cruiser", 3, "1", "2", Driver(1, quality: 1, level: 4)))) { star = 2 };
        // (0.5 · 2 + 2) · 0.1 + 1 = 1.3; the driver (10 + 3 · 2) · 2 = 32 %, in a slot of level 2 half as much again: 48 %.
        Assert.Equal(193, ship.GetScore(null, 0));
        Assert.Equal(130, new DataGenericUnit("Human_Cruiser", 3, 2).GetScore(null, 0));

        // A computer's are counted against the usual number for the build points, in full tens.
        ConfigCruise._.ArrayBuildPointBase = new() { basic = 2 * KzUnitConfigDefine.Get("Human_Cruiser").buildPoint };
        var enemy = new PlayerData { playerType = PlayerType.Computer };
        Assert.Equal((385, 580), (ship.GetScore(enemy, 0), ship.GetScore(enemy, 3)));
    }

    [Fact]
    public void Blueprints_come_together_and_go_one_by_one()
    {
        FillPages(ships, $"\"genericUnits\":[{Type(1, "Human_Frigate", 0)}]");
        var body = new Json();
        ships.AS_BlueprintAdd("Human_Frigate", 5, body);
        ships.AS_BlueprintAdd("Human_Frigate", 3, body);
        Assert.Equal("""[{"id":1,"name":"Human_Frigate","old":30,"amount":8}]""", body["blueprintAdds"].ToString());
        Assert.True(ships.AS_BlueprintCostOne("Human_Frigate", 0, body));
        Assert.False(ships.AS_BlueprintCostOne("Human_Frigate", 39, body));
        Assert.False(body.Has("blueprintCost"));
        Assert.True(ships.AS_BlueprintCostOne("Human_Frigate", 38, body));
        Assert.Equal("""{"old":38,"id":1,"name":"Human_Frigate","amount":38}""", body["blueprintCost"].ToString());
        Assert.True(ships.AS_Unlock("Human_Frigate", body));
        Assert.False(ships.AS_Unlock("Human_Frigate", body));
        Assert.Equal((1, 0, true), (body["unitId"].Int, ships.Get("Human_Frigate").blueprint, ships.Has("Human_Frigate")));
        log.Expect("DataGenericUnitList.BlueprintCost: Exception to data control", "DataGenericUnitList.Unlock: Exception to data control");
    }

    [Fact]
    public void Drivers_come_on_board_and_leave()
    {
        FillPages(ships, $"\"genericUnits\":[{Type(3, "Human_Cruiser", 1, "4", "1", Driver(4))}]");
        var (body, driver) = (new Json(), new DataDriver { name = "Welder", quality = 2, level = 1 });
        Assert.False(ships.AS_DriverSlotUnlock("Human_Cruiser", 0, body));
        Assert.False(ships.AS_DriverSlotUnlock("Human_Cruiser", 9, body));
        Assert.True(ships.AS_DriverSlotUnlock("Human_Cruiser", 1, body));
        Assert.True(ships.AS_DriverAddAndInstall("Human_Cruiser", 0, driver, body));
        Assert.Equal("""{"unitId":3,"driverSlotId":0,"oldDriverId":4,"driverId":3}""", body["driverInstall"].ToString());
        Assert.Equal("""{"unitId":3,"id":3,"n":"Welder","q":2,"l":1,"s":0}""", body["driverAdd"].ToString());
        Assert.Equal([3, 4], ships.Get("Human_Cruiser").drivers.Keys.Order());
        Assert.False(ships.AS_DriverLevelUp("Human_Cruiser", driver, KzWorldData.playerBase.level, body));
        Assert.True(ships.AS_DriverUnstallAndRemove("Human_Cruiser", 0, driver, body));
        Assert.Equal((3, 0, 0), (body["driverRemove"]["id"].Int, driver.id, ships.Get("Human_Cruiser").driverInstall[0]));
    }

    [Fact]
    public void What_is_ready_to_unlock_is_found_by_its_kind()
    {
        FillPages(ships, $"\"genericUnits\":[{Type(1, "Human_Frigate", 0)},{Type(2, "Human_TurretMissile", 0)}]");
        Assert.False(ships.HasReady());
        ships.Get("Human_TurretMissile").blueprint = 40;
        Assert.True(ships.HasReady(GenericType.Turret, DefenceType.Heavy));
        Assert.False(ships.HasReady(GenericType.Unit));
    }

    // ---- ships of the player's own design ----

    [Fact]
    public void Only_what_has_changed_is_sent()
    {
        var unit = new DataCustomUnit(Json.Parse("""{"id":3,"rootId":1,"nickName":"Moth","spAdds":[1,2],"slots":[{"n":"A","id":5}]}"""));
        var body = new Json();
        unit.DP_SaveSub(body);
        Assert.False(body.Has("customUnits"));
        unit.DP_DirtySlot();
        unit.DP_SaveSub(body);
        unit.DP_DirtyName();
        unit.AS_ResetSPAdd(body);
        unit.DP_SaveSub(body);
        Assert.Equal("""[{"id":3,"slots":[{"n":"A","id":5}]},{"id":3,"nickName":"Moth"}]""", body["customUnits"].ToString());
        Assert.Equal("""{"id":3,"spAdds":[0,0,0,0,0]}""", body["customUnit"].ToString());
    }

    [Theory]
    [InlineData("[0,0,0,0,0]", """[{"n":"A","id":5},{"n":"B","id":6}]""", true)]
    [InlineData("[0,0,0]", """[{"n":"A","id":5},{"n":"B","id":6}]""", false)]
    [InlineData("[0,0,0,0,0]", """[{"n":"B","id":6},{"n":"A","id":5}]""", false)]
    public void The_order_of_slots_counts(string points, string slots, bool isSame)
    {
        var unit = new DataCustomUnit { rootId = 1 };
        unit.slots.AddRange([new("A", 5), new("B", 6)]);
        Assert.Equal(isSame, unit.CheckData(Json.Parse($$"""{"rootId":1,"spAdds":{{points}},"slots":{{slots}}}"""), out _));
    }

    [Fact]
    public void A_ship_that_is_given_up_leaves_its_parts_and_its_place_in_every_fleet()
    {
        var (units, parts) = (KzWorldData.customUnits, KzWorldData.parts);
        foreach (var _ in Enumerable.Range(0, 3)) units.AddInList(new DataCustomUnit());
        parts.AddInList(Part("MF_Mini"));
        units.Get(2).rootId = 1;
        parts.Get(1).installOn = 2;
        KzWorldData.fleetInUse.FillDataFromRsp(Reply("""
            "fleetInUse":{"units":["Human_Cruiser"],"customUnits":[3,2],"turret":"","skill":""}
            """));
        KzWorldData.cruiseFleets.FillData(Json.Parse("""{"cruiseFleets":[{"id":1,"l":1,"b":0,"p":0,"w":0,"y":0,"u":[],"c":[2,0,0,0,1]}]}"""));

        var gone = units.Get(2);
        units.AS_Remove([gone], new Json());
        Assert.Equal((0, 0, false), (gone.id, parts.Get(1).installOn, units.all.ContainsKey(2)));
        Assert.Equal([3, 0, 0], KzWorldData.fleetInUse.customUnits);
        Assert.Equal([0, 0, 0, 0, 1], KzWorldData.cruiseFleets.Get(1).customUnits);
        Assert.True(KzWorldData.fleetInUse.dirty && KzWorldData.cruiseFleets.Get(1).dirtyUnit);

        // Its id is the next one's.
        var next = new DataCustomUnit();
        units.AddInList(next);
        Assert.Equal((2, "1,3,2"), (next.id, string.Join(',', units.unitIdList)));
    }
}

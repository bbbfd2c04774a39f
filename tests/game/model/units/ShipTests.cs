using Lampwarden.Bench;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class ShipTests : IClassFixture<Drydock>
{
    [Fact]
    public void A_ship_is_the_sum_of_its_parts()
    {
        using var ship = new TestShip(("L1", "T_Gun"), ("S1", "T_Shield"), ("AL", "T_Plate"), ("N1", "T_Module"));
        Assert.Equal((1200, 500, 100, 27), (ship.Unit.hp, ship.Unit.shieldInfo.shieldHp.total, ship.Unit.powerSupply, ship.Unit.curPowerUsed));
        Assert.Equal(("Test_Hull", DefenceType.Middle), (ship.Unit.unitName, ship.Unit.defenceType));
    }

    [Fact]
    public void What_one_part_gives_to_the_ship_reaches_every_other_once()
    {
        using var ship = new TestShip(("L1", "T_Gun"), ("L2", "T_Gun"), ("N1", "T_Module"));
        var module = ship.Find("T_Module");
        module.charList.Add(new Characteristic(module, CharType.WeaponAttackAddPercent, 10, CharScope.Global, "Fix", -1, ""));
        module.charList.Add(new Characteristic(module, CharType.HpAddPercent, 50, CharScope.Global, "Fix", -1, ""));
        ship.Unit.player.globalChars.commonChars.Add(new Characteristic(DriverCharProvider.inst, CharType.WeaponAttackAdd,
            7, CharScope.Global, "Driver", -1, ""));
        for (var i = 0; i < 3; i++) ship.Unit.Recalc();
        Assert.Equal([117, 117], ship.Unit.allParts.Where(p => p.partType == PartType.Weapon).Select(p => ((Weapon)p.partImp).attackInfo.attack));
        Assert.Equal((1800, 2), (ship.Unit.hp, module.charList.Count));
    }
}

public class ShipSpeedTests : IClassFixture<Shipyard>
{
    float sum;

    // 19 parts with four affixes each, a set, stat points and talents. Some 0.2 ms in a debug build; a busy machine is slow now and then,
    // not each time.
    [Fact]
    public void A_full_ship_is_recomputed_in_no_time()
    {
        var unit = FullShip.Make();
        Assert.True(unit.allParts.Length >= 19, $"{unit.allParts.Length} parts");

        for (var i = 0; i < 50; i++) unit.Recalc();
        Assert.InRange(Meter.Time(unit.Recalc), 0, 1);
        Assert.Equal(0, Meter.UsualGarbage(() => sum += FullShip.Read(unit)));
        Assert.True(sum > 0);
        unit.Object.Destroy();
    }
}

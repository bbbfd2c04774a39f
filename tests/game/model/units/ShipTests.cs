using System.Diagnostics;
using Lampwarden.Engine;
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
    // 19 parts with four affixes each, a set, stat points and talents. Some 0.2 ms in a debug build; a busy machine is slow now and then,
    // not each time.
    [Fact]
    public void A_full_ship_is_recomputed_in_no_time()
    {
        var player = new PlayerData { faction = 1, parts = new(), prefabUnits = new() };
        var unit = new SceneObject("ship").Add<PrefabUnit>();
        unit.Init(player, "Human_S0600", 60, 15, false, UnitHideFlag.Normal);
        foreach (var type in new[] { CharType.HpAddPercent, CharType.WeaponAttackAddPercent, CharType.ShieldHpAddPercent, CharType.SkillLevelAdd })
            for (var i = 0; i < 10; i++)
                player.globalChars.commonChars.Add(new Characteristic(TalentTechCharProvider.inst, type, 1, CharScope.Global, "Tech", -1, ""));
        Assert.True(unit.allParts.Length >= 19, $"{unit.allParts.Length} parts");

        for (var i = 0; i < 50; i++) unit.Recalc();
        const int rounds = 200;
        var fastest = TimeSpan.MaxValue;
        for (var i = 0; i < rounds; i++)
        {
            var start = Stopwatch.GetTimestamp();
            unit.Recalc();
            var took = Stopwatch.GetElapsedTime(start);
            if (took < fastest) fastest = took;
        }
        Assert.InRange(fastest.TotalMilliseconds, 0, 1);

        var sum = 0f;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < rounds; i++)
        {
            foreach (var part in unit.allParts)
            {
                sum += part.genericLevel + part.charList.GetCharGainInt(CharType.HpAdd) + part.charList.GetCharGainFloat(CharType.HpAddPercent);
                if (part.partImp is Weapon weapon) sum += weapon.weaponInfo.attackAttr.total + weapon.weaponInfo.fireRateAttr.total;
            }
            sum += unit.mainInfo.hp.total + unit.engineInfo.moveSpeed.total + unit.shieldInfo.shieldHp.total;
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(sum > 0);
        unit.Object.Destroy();
    }
}

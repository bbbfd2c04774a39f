using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Game.UnitSummaryAttrType;

namespace Lampwarden.Tests.Game;

/// <summary>What a ship of parts does with them, besides adding up their numbers.</summary>
public class AssemblyTests(Drydock drydock) : IClassFixture<Drydock>
{
    [Fact]
    public void The_summary_tells_heavy_weapons_from_light_ones()
    {
        using var ship = new TestShip(("H1", "T_Cannon"), ("L1", "T_Gun"), ("L2", "T_Gun"), ("AL", "T_Plate"), ("S1", "T_Shield"));
        var (gun, cannon) = (((Weapon)ship.Find("T_Gun").partImp).dps, ((Weapon)ship.Find("T_Cannon").partImp).dps);
        Assert.Equal([2 * gun + cannon, cannon, 2 * gun, gun, gun, 300, 500, 1000],
            new[] { Dps, DpsHeavy, DpsLight, DpsLightMax, DpsLightAverage, ArmorHpAverage, ShieldHp, Hp }.Select(type =>
                ship.Unit.summaryAttr[(int)type]));
    }

    [Fact]
    public void A_ship_is_overloaded_exactly_while_it_uses_more_power_than_it_has()
    {
        using var ship = new TestShip(("N1", "T_Module"));
        foreach (var (cost, isOverloaded) in new[] { (101, true), (100, false) })
        {
            ship.Find("T_Module").powerCost = cost;
            ship.Unit.Recalc();
            Assert.Equal(isOverloaded, ship.Unit.buffList.buffs.OfType<BuffPowerSupplyOverload>().Any());
        }
    }

    [Fact]
    public void The_shield_goes_with_its_generator()
    {
        using var ship = new TestShip(("S1", "T_Shield"));
        var shield = ship.Unit.shield;
        ship.Unit.Recalc();
        Assert.Same(shield, ship.Unit.shield);
        ship.Find("T_Shield").Object.Destroy();
        ship.Unit.Recalc();
        Assert.Equal((true, 0), (shield == null, ship.Unit.summaryAttr[(int)ShieldHp]));
    }

    [Fact]
    public void The_players_design_loses_what_can_never_fit_and_keeps_what_only_failed_to_load()
    {
        drydock.Part("T_Lost", "Weapon", "WeaponLight", """<ModelRef name="Weapon/Missing"/><Info class="TestGun"/>""");
        PartDefine.Init();
        using var log = new LogWatch();
        using var ship = new TestShip(("H1", "T_Gun"), ("L1", "T_Lost"), ("L2", "T_Gun"));
        var (player, design) = (ship.Unit.player, ship.Unit.dataCustomUnit);
        player.parts.Check(player.customUnits, false);
        var misfit = player.parts.Get(design.slots[0].id);
        design.slots.Add(new SSlot("N1", 999));
        player.playerType = PlayerType.MainUser;
        UnitManager.CreateCustomUnitNoReg(player, design.id, UnitHideFlag.Hide);
        Assert.Equal(["L1", "L2"], design.slots.Select(slot => slot.name));
        Assert.False(misfit.isInstalled);
    }

    [Fact]
    public void Nothing_of_a_hidden_ship_is_seen_until_it_is_shown()
    {
        using var ship = new TestShip(("L1", "T_Gun"), ("AL", "T_Plate"), ("S1", "T_Shield"));
        var preview = UnitManager.CreateCustomUnitNoReg(ship.Unit.player, ship.Unit.customUnitId, UnitHideFlag.Hide);
        GameLoop.Step(0.1f);
        Assert.Empty(Seen());
        preview.UnitHideFlag_Show(false);
        Assert.Superset(new HashSet<string> { "T_Hull", "T_Gun" }, Seen());
        preview.EditMode_ShowLayer(SlotLayer.Defence);
        Assert.DoesNotContain("T_Gun", Seen());
        preview.UnitHideFlag_Hide();
        Assert.Empty(Seen());

        HashSet<string> Seen() =>
            [.. preview.Object.AllBelow<Renderer>().Where(picture => picture.On && picture.Object.Layer != Layers.Hidden)
                .Select(picture => picture.Name)];
    }

    [Fact]
    public void A_slot_shows_its_arc_again_after_it_was_hidden_while_fading_in()
    {
        using var ship = new TestShip();
        var slot = ship.Unit.rootPart.Object.Find("L1").Get<Slot>();
        (slot.rotate, slot.range) = (45, 90);
        slot.ShowRange();
        slot.HideRange(fade: true);
        slot.ShowRange();
        for (var i = 0; i < 5; i++) GameLoop.Step(0.1f);
        var fan = slot.Object.GetBelow<MeshRenderer>();
        Assert.Equal((true, 62, 180), (fan.On && fan.Color.A > 0.1f, fan.Mesh.Points.Count, fan.Mesh.Triangles.Count));
        Assert.Equal((0, 90), (Maths.Round(Maths.AngleOf(fan.Mesh.Points[1])), Maths.Round(Maths.AngleOf(fan.Mesh.Points[^1]))));
    }

    [Fact]
    public void An_extension_adds_hull_and_speed_but_no_shield()
    {
        drydock.Part("T_Fin", "Extend", "ModuleNormal", """<Info><AttrBase hp="200" moveSpeed="15" shieldHp="77"/></Info>""");
        PartDefine.Init();
        using var ship = new TestShip(("N1", "T_Fin"), ("S1", "T_Shield"));
        Assert.Equal((1200, 115, 500), (ship.Unit.hp, ship.Unit.engine.moveSpeed, ship.Unit.shield.hp));
    }
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class UnitBarTests : EffectStage
{
    Unit ship;

    void Launch(string unitName)
    {
        ship = UnitManager.CreateSimpleUnitNoReg(new PlayerData { faction = 1 }, unitName, 1, 0, UnitHideFlag.ShowButNoBattle);
        ship.skillList.Clear();
        (ship.state, ship.curHp, ship.hpRps) = (UnitState.Valid, ship.hp, 0);
        if (ship is SimpleUnit { armor: { } plate }) plate.curArmorHp = plate.armorHp;
    }

    /// <summary>Makes the bars of the kinds that have no template.</summary>
    static T HullAndShield<T>() where T : UnitBars, new() => Authored<T>(bars =>
    {
        bars.panel = new SceneObject("Panel", bars.Object);
        var bar = Resources.Load<Template>("Prefab/HpBar/Bar");
        (bars.barHp, bars.barShield) = (Fill(bar.Copy(bars.panel)), Fill(bar.Copy(bars.panel)));
        bars.iconShield = Picture(bars);

        static SpriteRenderer Fill(SceneObject groove) => groove.Find("Fill").Get<SpriteRenderer>();
    });

    UnitBars BarsOf(string unitName, string template)
    {
        Launch(unitName);
        var bars = Resources.Load<Template>("Prefab/HpBar/" + template).Copy<UnitBars>();
        bars.Init(ship);
        return bars;
    }

    [Theory]
    [InlineData("Human_Fighter", "UnitHpBarSimple", 2)]
    [InlineData("Human_Tank", "UnitHpBarAdv", 2)]
    [InlineData("Human_Tank", "UnitHpBarAdvCustom", 3)]
    [InlineData("Human_Fighter", "UnitHpBarNoShield", 2)]
    public void Bars_show_while_something_changes(string unitName, string template, float idleTime)
    {
        var bars = BarsOf(unitName, template);
        Pass(0.5f);
        Assert.False(bars.panel.IsOn);

        ship.curHp = ship.hp / 4;
        ship.Object.Angle = 70;
        Pass(idleTime - 0.1f);
        Assert.Equal((true, bars.riskColor), (bars.panel.IsOn, bars.barHp.Color));
        Assert.Equal(0.25f, bars.barHp.Object.LocalScale.X, 0.01f);
        Assert.Equal(0, Maths.AngleBetween(0, bars.Object.Angle), 0.01f);

        Pass(1.3f);
        Assert.False(bars.panel.IsOn);
    }

    [Theory]
    [InlineData("Human_Fighter", "UnitHpBarSimple")]
    [InlineData("Human_Fortress", "UnitHpBarSimple")]
    [InlineData("Human_Tank", "UnitHpBarAdv")]
    [InlineData("Human_Tank", "UnitHpBarAdvCustom")]
    public void Bars_lie_over_the_middle_of_ships_of_any_width(string unitName, string template)
    {
        var bars = BarsOf(unitName, template);
        var place = bars.barHp.Bounds.Center - ship.Object.Position2;
        Assert.Equal(0, place.X, 0.5f);
        Assert.InRange(place.Y - ship.bound.Size.Y / 2, 0, 60);
    }

    [Fact]
    public void A_pooled_unit_comes_back_with_full_hidden_bars()
    {
        var bars = BarsOf("Human_Fighter", "UnitHpBarSimple");
        ship.curHp = 1;
        Pass(1);
        bars.Object.IsOn = false;
        ship.curHp = ship.hp;
        bars.Object.IsOn = true;
        Pass(0.1f);
        Assert.Equal((false, 1f), (bars.panel.IsOn, bars.barHp.Object.LocalScale.X));
    }

    [Fact]
    public void A_broken_plate_shows_as_mending()
    {
        var bars = (UnitHpBarAdv)BarsOf("Human_Tank", "UnitHpBarAdv");
        var plate = ((SimpleUnit)ship).armor;
        plate.On = false;    // or it would mend itself
        (plate.curArmorHp, plate.inRepiar) = (0, true);
        Pass(0.4f);
        Assert.Equal((bars.recoveryColor, bars.disableColor), (bars.barArmorSimple.Color, bars.iconArmor.Color));
    }

    [Theory]
    [InlineData("UnitHpBarSimple", false)]
    [InlineData("UnitHpBarNoShield", true)]
    public void The_option_takes_away_all_but_those_of_turrets(string template, bool stays)
    {
        var bars = BarsOf("Human_Fighter", template);
        ship.curHp /= 2;
        Pass(0.6f);
        KzOption.battleShowHpBar.value = false;
        Pass(0.1f);
        Assert.Equal(stays, bars.panel.IsOn);
    }

    [Fact]
    public void A_boss_darkens_while_it_glows_and_then_has_its_own_colour_again()
    {
        var hull = Nodes("Light1", "Glow");
        var glow = hull.Child(1).Add<SpriteRenderer>();
        hull.IsOn = false;
        var picture = hull.Add<SpriteRenderer>();
        var wrath = hull.Add<UnitGlow>();
        (wrath.spriteUnit, wrath.spriteGlow) = (picture, glow);
        hull.IsOn = true;
        picture.Color = new Color(0.5f, 0.5f, 0.5f);    // a ship takes its looks when all its parts are there

        wrath.GlowStart(0.25f);
        Pass(0.4f);
        Assert.Equal((0.2f, 0.5f, false), (picture.Color.R, glow.Color.A, hull.Child(0).IsOn));
        wrath.GlowEnd(0.25f);
        Pass(0.4f);
        Assert.Equal((0.5f, 0f, true), (picture.Color.R, glow.Color.A, hull.Child(0).IsOn));

        // Shot in the middle of it.
        wrath.GlowStart(0.25f);
        Pass(0.4f);
        hull.IsOn = false;
        hull.IsOn = true;
        Assert.Equal((0.5f, 0f, true), (picture.Color.R, glow.Color.A, hull.Child(0).IsOn));
    }

    [Theory]
    [InlineData(-1000, -850)]
    [InlineData(1000, 850)]
    public void Upright_bars_lean_towards_the_middle_of_the_field(float y, float barsY)
    {
        Launch("Human_Guard");
        ship.ResetPosition(new Vector2(0, y), 0);
        var bars = HullAndShield<UnitHpBarVerticalAdv>();
        bars.Init(ship);
        ship.curHp /= 2;
        Pass(0.2f);
        Assert.True(bars.panel.IsOn);
        Assert.InRange(Vector2.Distance(new Vector2(200, barsY), bars.Object.Position2), 0, 0.01f);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    public void Plain_bars_lie_above_a_ship_and_hang_beside_a_turret(int turretOf)
    {
        Launch("Human_Guard");
        var bars = HullAndShield<UnitHpBar>();
        bars.Init(ship, turretOf);
        ship.curHp = ship.hp / 2;
        Pass(1.5f);
        var (place, isTurret) = (bars.Object.Position2 - ship.Object.Position2, turretOf >= 0);
        Assert.Equal((isTurret, !isTurret), (place.X < 0, place.Y > ship.bound.Size.Y / 2));
        Assert.Equal(0, Maths.AngleBetween(isTurret ? -90 : 0, bars.panel.Angle), 0.01f);
        Assert.Equal(0.5f, bars.barHp.Object.LocalScale.X, 0.01f);
    }
}

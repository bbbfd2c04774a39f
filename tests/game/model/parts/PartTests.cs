using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartTests(Drydock dock) : IClassFixture<Drydock>
{
    [Theory]
    [InlineData(7, 10, 3, 14)]      // 7.35 more, cut
    [InlineData(7, 1, 0, 7)]
    [InlineData(0, 60, 15, 0)]
    [InlineData(20, 11, 2, 42)]
    public void Power_cost_grows_with_level_and_stars(int cost, int level, int star, int expected) =>
        Assert.Equal(expected, Part.CalcPowerCost(cost, level, star));

    [Fact]
    public void Levels_have_a_limit_and_added_ones_cost_no_power()
    {
        var part = Shipyard.OnShelf("T_Gun");
        var max = ConfigCommon._.PartMaxLevel.value;
        part.LevelUp(max);
        Assert.Equal(1, part.level);
        part.LevelUp(10);
        part.charList.Add(new Characteristic(part, CharType.CommonLevelAdd, 2.9f, CharScope.Self, "Fix", -1, ""));
        part.RecalcSinglePartForShow();
        Assert.Equal((11, 13, 14), (part.levelBase, part.level, part.powerCost));
        part.SetLevel(max + 5);
        Assert.Equal(max, part.levelBase);
        part.Object.Destroy();
    }

    [Fact]
    public void New_stars_give_their_skills_at_the_next_reload()
    {
        dock.Part("T_Stars", "Module", "ModuleSkill", """
            <StarUpUnlockSkillList>
              <Skill name="T_Volley" condition="1"/><Skill name="T_Mend" levelAdd="2" condition="2"/><Skill name="T_Mend"/>
            </StarUpUnlockSkillList>
            """);
        PartDefine.Init();
        var part = Shipyard.OnShelf("T_Stars", PartQuality.Peerless4, star: 4);
        Assert.Equal(0, part.skillInfoList.Count);
        part.dataPart.star = 7;
        part.SetStar(7);
        part.Reload();
        Assert.Equal(["T_Volley StarUpUnlock.5 1", "T_Mend StarUpUnlock.7 3"],
            part.skillInfoList.skillInfos.Select(s => $"{s.name} {s.remark} {s.level}"));
        part.Object.Destroy();
    }

    [Fact]
    public void Only_set_quality_belongs_to_a_set()
    {
        dock.Part("T_Member", "Module", "ModuleNormal", "", "partSet=\"Choir\" quality=\"8\"");
        PartDefine.Init();
        foreach (var (quality, set) in new[] { (8, "Choir"), (7, "") })
        {
            var part = Shipyard.OnShelf("T_Member", quality);
            Assert.Equal(set, part.partSetName);
            part.Object.Destroy();
        }
    }

    [Fact]
    public void An_unknown_weapon_kind_never_fires()
    {
        dock.Part("T_Odd", "Weapon", "WeaponLight", """<ModelRef name="Weapon/WL_Gun"/><Info class="Trebuchet"/>""");
        PartDefine.Init();
        using var log = new LogWatch();
        var part = Shipyard.OnShelf("T_Odd");
        Assert.IsType<WeaponNone>(part.partImp);
        Assert.Contains(log.All, l => l.Contains("Create weapon fail : Trebuchet"));
        part.Object.Destroy();
    }

    // ---- on a ship ----

    [Fact]
    public void A_part_turns_with_its_ship_and_slot()
    {
        var ship = new TestShip(("L1", "T_Gun"), ("N1", "T_Module"));
        var (gun, module) = (ship.Find("T_Gun"), ship.Find("T_Module"));
        var slot = gun.slotPlug;
        gun.PlugOut();
        Assert.Equal((null, null, null), (gun.unit, gun.slotPlug, slot.partPlugin));

        ship.Unit.Object.Angle = 30;
        slot.rotate = module.slotPlug.rotate = 90;
        gun.PlugIn(slot);
        module.PlugIn(module.slotPlug);
        Assert.Equal((120, 0), ((int)MathF.Round(gun.Object.Angle), (int)MathF.Round(module.Object.Angle)));
        Assert.Equal((ship.Unit, ship.Unit.rootPart, true), (gun.unit, gun.GetTop(), ship.Unit.rootPart.HasChild(gun)));
        ship.Dispose();
    }

    [Fact]
    public void Slots_open_with_the_stars_of_the_hull()
    {
        using var few = new TestShip(star: 4, ("N2", "T_Module"));
        using var enough = new TestShip(star: 5, ("N2", "T_Module"));
        Assert.Equal((1, 2), (few.Unit.allParts.Length, enough.Unit.allParts.Length));
    }

    [Fact]
    public void A_part_that_cannot_be_made_leaves_its_slot_empty()
    {
        using var log = new LogWatch();
        using var ship = new TestShip(("L1", "T_Module"), ("L2", "T_Gun"));
        Assert.Contains(" part sub is not match with slot enable ,id=2", Assert.Single(log.Lines));
        Assert.Equal((true, 2), (ship.Unit.partError, ship.Unit.allParts.Length));
    }

    // The hull supplies 100; 7 are in use.
    [Theory]
    [InlineData("T_Gun", 0, 1, 0, 0, true)]
    [InlineData("T_Gun", 0, 1, 0, 86, true)]
    [InlineData("T_Gun", 0, 1, 0, 87, false)]
    [InlineData("T_Gun", 0, 1, 11, 80, false)]       // 14 at level 11
    [InlineData("T_Gun", 0, 21, 1, 0, false)]        // above the player's level
    [InlineData("T_Gun", 9, 1, 0, 0, false)]         // there is another unique one
    [InlineData("T_Module", 9, 1, 0, 0, true)]
    [InlineData("T_Elsewhere", 0, 1, 0, 0, false)]
    [InlineData("T_Unheard", 0, 1, 0, 0, true)]
    public void It_may_go_on_a_ship(string name, int quality, int level, int plannedLevel, int otherPower, bool may)
    {
        dock.Part("T_Elsewhere", "Module", "ModuleNormal", """<Generic limitMainFrame="MF_Crown,MF_Lance"/>""");
        PartDefine.Init();
        KzWorldData.playerBase.level = 20;
        using var ship = new TestShip(("L1", "T_Gun"));
        ship.Find("T_Gun").quality = PartQuality.Unique9;
        var part = new DataPart { id = 9, name = name, quality = quality, level = level };
        Assert.Equal(may, Part.InstallCheck(part, ship.Unit, otherPower, plannedLevel, 0));
        part.id = ship.Find("T_Gun").id;
        if (quality == PartQuality.Unique9) Assert.True(Part.InstallCheck_WhenInit(part, ship.Unit));
    }

    [Theory]
    [InlineData(GameState.UnitEditor, true)]
    [InlineData(GameState.Lobby, false)]
    public void A_loose_part_shows_its_plug_in_the_editor(GameState state, bool shows)
    {
        Common.InitScene(state, "");
        var part = Shipyard.OnShelf("T_Gun");
        part.Object.IsOn = true;
        GameLoop.Step(0.02f);
        Common.InitScene(GameState.Lobby, "");
        Assert.Equal(shows, part.Object.Find("PlugSprite") != null);
    }
}

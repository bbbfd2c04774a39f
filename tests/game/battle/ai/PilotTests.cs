using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The plain pilot.</summary>
public class PilotTests
{
    static KzUnitAI PilotOf(Unit unit) => unit.Get<KzUnitAI>();

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void It_enters_advances_stops_in_range_kills_and_goes_on(int side)
    {
        using var lane = new TestLane();
        var forward = side == 0 ? 1 : -1;
        var ship = UnitManager.CreateSimpleUnit(lane.Players[side], TestLane.PlainShip, 1, 0, false);
        var pilot = lane.Place(ship, 0, forward * -2200, "KzUnitAI", KzUnitAI.KzEnter, KzUnitAI.KzMove);
        var prey = side == 0 ? lane.Foe(hp: 200, x: 150, y: -700) : lane.Friend(hp: 200, x: 150, y: 700);

        lane.Until(() => ship.isValid);
        Assert.True(pilot.isEntered);
        Assert.Equal(200 - ship.boundRadius - 2000, forward * ship.position.Y, 3f);

        lane.Until(() => ship.targetLocked == prey);
        Assert.Equal(pilot.attackDistance + ship.boundRadius + prey.boundRadius, Vector2.Distance(ship.position, prey.position), 3f);
        var stand = ship.position;
        lane.Until(() => prey.isDie);
        Assert.Equal(stand, ship.position);
        lane.Until(() => forward * (ship.position.Y - stand.Y) > 100);
    }

    [Fact]
    public void It_takes_the_nearest_enemy_of_its_own_lane_and_keeps_it()
    {
        using var lane = new TestLane();
        var ship = lane.Launch(0, x: 280, command: KzUnitAI.Hold);
        lane.Foe(x: 520, y: 100);
        lane.Foe(x: -200, y: 300);
        var nearest = lane.Foe(x: 280, y: 400);
        lane.Frame();
        lane.Foe(x: 280, y: 200);
        lane.Step(1);
        Assert.Same(nearest, ship.targetLocked);
    }

    [Fact]
    public void It_attacks_the_turret_then_the_base_and_any_ship_before_both()
    {
        using var lane = new TestLane(turret: "Human_TurretNormal");
        var station = lane.Bases[1].midBase;
        var ship = lane.Launch(0, y: 1200);
        ship.curHp = ship.hp = 1_000_000;
        lane.Until(() => station.turret.curHp < station.turret.hp);

        var defender = lane.Foe(x: 250, y: ship.position.Y + 200);
        lane.Until(() => ship.targetLocked == defender, atMost: 0.2f);
        defender.curHp = station.turret.curHp = 0;
        lane.Until(() => lane.Bases[1].curHp < lane.Bases[1].hp);
    }

    [Theory]
    [InlineData(KzUnitAI.Stop, false, false)]
    [InlineData(KzUnitAI.KzCruiseWaitStart, false, false)]
    [InlineData(KzUnitAI.Hold, false, false)]
    [InlineData(KzUnitAI.KzMove, true, false)]        // straight past it
    [InlineData(KzUnitAI.FreeAttack, true, true)]
    public void What_it_does_about_an_enemy_far_off_its_course(int command, bool moves, bool hits)
    {
        using var lane = new TestLane(GameState.BattleCurise);
        var ship = lane.Launch(0, command: command);
        var foe = lane.Foe(hp: 100_000, x: 1200, y: 200);
        lane.Step(14);
        Assert.Equal((moves, hits), (ship.position != Vector2.Zero, foe.curHp < foe.hp));
    }

    [Theory]
    [InlineData(KzUnitAI.KzCruiseEnter, 3, 3.55f, 1050, 1200)]
    [InlineData(KzUnitAI.KzMovieEnter, 1, 1.05f, 680, 800)]
    public void Rushing_entries_brake_to_the_ships_own_speed(int entry, float soonest, float latest, float least, float most)
    {
        using var lane = new TestLane(GameState.BattleCurise);
        var ship = lane.Launch(0, y: -2500, command: entry);
        Assert.InRange(lane.Until(() => ship.isValid), soonest, latest);
        Assert.InRange(ship.position.Y + 2500, least, most);
        Assert.Equal(0, ship.engine.moveSpeedBuffAdd);
    }

    [Fact]
    public void A_command_that_ends_costs_its_frame_and_the_next_one_knows_that_it_begins()
    {
        using var lane = new TestLane();
        var pilot = PilotOf(lane.Friend());
        var calls = new List<string>();
        pilot.RegCmd(101, (_, isFirst) => Note($"a{isFirst}", keeps: false));
        pilot.RegCmd(102, (cmd, isFirst) => Note($"b{isFirst}", cmd.timesUp(1)));
        pilot.ClearCmd();
        pilot.PushCmd(101);
        pilot.PushCmd(102, 2);
        lane.Frame();
        Assert.Single(calls);
        lane.Step(0.2f);
        Assert.Equal(["aTrue", "bTrue", "bFalse"], calls);

        bool Note(string call, bool keeps)
        {
            calls.Add(call);
            return keeps;
        }
    }

    [Fact]
    public void A_failing_pilot_costs_one_line_and_nobody_else_anything()
    {
        using var lane = new TestLane();
        using var log = new LogWatch();
        var (broken, sound) = (lane.Launch(0, x: -800), lane.Launch(0));
        PilotOf(broken).RegCmd(KzUnitAI.KzMove, (_, _) => throw new InvalidOperationException("lost"));
        lane.Step(1);
        Assert.Contains("KzUnitAI of Human_Cruiser in lane 0 failed", Assert.Single(log.Lines));
        Assert.True(sound.position.Y > 50);
    }

    [Fact]
    public void A_ship_has_one_pilot_and_one_bar_whoever_flew_it_before()
    {
        using var lane = new TestLane();
        using var log = new LogWatch();
        var ship = lane.Launch(0, ai: "KzUnitAI_Boss");
        Assert.Equal(1, KzBattle.statistics.enemy1BossAlive);
        ship.ForceFree();
        lane.Frame();
        Assert.Same(ship, lane.Launch(0, ai: "KzUnitAI_Nobody"));
        Assert.Contains("Create KzUnitAI fail : KzUnitAI_Nobody", Assert.Single(log.Lines));
        Assert.IsType<KzUnitAI>(Assert.Single(ship.Object.AllBelow<KzUnitAI>()));
        Assert.Single(ship.Object.AllBelow<UnitHpBarSimpleAdv>(inactiveToo: true));
        Assert.Equal(0, KzBattle.statistics.enemy1BossAlive);
    }

    [Theory]
    [InlineData(UnitSize.Mini, 390, "..........1")]
    [InlineData(UnitSize.Middle, -290, "11.........")]
    [InlineData(UnitSize.Large, 0, "....111....")]
    [InlineData(UnitSize.Huge, -200, "xxxxx......")]
    public void It_covers_the_cells_under_it(UnitSize size, float x, string covered)
    {
        using var lane = new TestLane();
        var ship = lane.Friend(x: x);
        ship.unitSize = size;
        var cells = Enumerable.Range(0, KzConst.subChannelCount).Select(_ => new SubChlUse()).ToList();
        PilotOf(ship).CalcSubChlUse(cells);
        Assert.Equal(covered, string.Concat(cells.Select(cell => cell.locked ? "x" : cell.count > 0 ? cell.count.ToString() : ".")));
    }

    [Fact]
    public void A_script_replaces_what_it_names_and_leaves_the_rest_to_the_plain_pilot()
    {
        using var content = new ContentFolder(onTop: true);
        content.Write("Lua/KzUnitAI/Coward.lua", """
            Coward = {}
            function Coward.New(class) return setmetatable({ lives = 0 }, { __index = class }) end
            function Coward:OnInit(ai) self.lives = self.lives + 1; ai.subChl = self.lives end
            function Coward:funcOnAttack(ai, target) ai.outOfBattleField = true; ai:EndCmd(); ai:PushCmd(KzUnitAI.Stop, 0) end
            function Coward:CmdUpdate_Stop(ai) ai.unit.curHp = 7; return false end
            """);
        using var lane = new TestLane();
        Lampwarden.Framework.TavoURConfig.devMode = true;
        new SceneObject("scripts").Add<TavoLuaManager>().Init();
        lane.Launch(0, ai: "Lua_Coward").ForceFree();

        var ship = lane.Launch(0, ai: "Lua_Coward");
        var foe = lane.Foe(y: 900);
        lane.Until(() => ship.curHp == 7);
        Assert.True(ship.position.Y > 100 && foe.curHp == foe.hp);
        Assert.Equal(2, Assert.Single(ship.Object.AllBelow<KzUnitAI>()).subChl);
    }
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>Every unit and every pilot fights, dies, comes back from the pool as it was made, and fights again.</summary>
public class EveryUnitTests
{
    [Fact]
    public void Every_unit_has_a_second_life_like_its_first()
    {
        using var lane = new TestLane();
        using var log = new LogWatch();
        foreach (var name in SimpleUnitDefine.Names.Where(name => SimpleUnitDefine.GetItem(name).nodeMainFrame.Find("unitType")?.Text != "Base"))
            LiveTwice(lane, log, name, () => lane.Launch(0, name));
        foreach (var name in PrefabUnitDefine.GetAllPrefabUnitsName()) LiveTwice(lane, log, name, () => lane.Flagship(0, name));
    }

    [Theory]
    [InlineData(GameState.BattleKz, KzUnitAI.KzMove)]
    [InlineData(GameState.BattleCurise, KzUnitAI.FreeAttack)]
    [InlineData(GameState.BattleCurise, KzUnitAI.Stop)]
    public void Every_pilot_flies_two_lives(GameState battle, int command)
    {
        using var lane = new TestLane(battle);
        using var log = new LogWatch();
        var carrier = lane.Launch(0, "Human_Carrier", y: -600, command: KzUnitAI.Stop);
        foreach (var kind in Registry<KzUnitAI>.Names.Where(name => Registry<KzUnitAI>.Find(name).Assembly == typeof(Unit).Assembly))
        {
            LiveTwice(lane, log, kind, () =>
            {
                var unit = lane.Launch(0, ai: kind, command: command);
                var pilot = Assert.Single(unit.Object.Components.OfType<KzUnitAI>());
                pilot.Init(KzBattle.GetBase(1), 0, pilot.channel, carrier);
                pilot.PushCmd(command);
                return unit;
            });
        }
    }

    // Pilots, hull sizes and ranges are written in three places, and a ship that stops too early fires into the void.
    [Theory]
    [InlineData("Human_Fighter")]
    [InlineData("Human_Guard")]     // wide and flat: the farthest from the circle round it
    public void Every_armed_ship_hurts_an_enemy_from_where_it_stops(string prey)
    {
        Tables.Load();
        var armed = SimpleUnitDefine.Names.Where(name => SimpleUnitDefine.GetInfoWeapon(name)?.Find("bullet") != null);
        foreach (var name in armed.Where(name => SimpleUnitDefine.GetDefenceType(name) != DefenceType.Building && !name.EndsWith("Craft")))
            Duel(name, prey, lane => lane.Launch(0, name, y: -400));
        foreach (var name in PrefabUnitDefine.GetAllPrefabUnitsName()) Duel(name, prey, lane => lane.Flagship(0, name, y: -400));
    }

    static void Duel(string name, string prey, Func<TestLane, Unit> launch)
    {
        using var lane = new TestLane();
        var (ship, foe) = (launch(lane), lane.Foe(prey));
        var pilot = ship.Get<KzUnitAI>();
        var reach = pilot.attackDistance + foe.boundRadius + (ship.isAssemblyUnit ? 0 : ship.boundRadius);
        foe.ResetPosition(ship.position + Maths.Direction(-8) * (reach - 1), 180);
        foe.curHp = foe.hp = 1_000_000;
        if (foe.shield != null) foe.shield.Object.Destroy();
        if (pilot is not KzUnitAI_Carrier) ship.skillList.Clear();    // a carrier's gun is its craft
        if (pilot is KzUnitAI_Summoner summoner and not KzUnitAI_Carrier) summoner.skill = null;
        var before = foe.curHp;
        for (var seconds = 0; seconds < 15 && foe.curHp == before; seconds++) lane.Step(1);
        Assert.True(foe.curHp < before, $"{name} does not hit {prey}.");
    }

    static void LiveTwice(TestLane lane, LogWatch log, string name, Func<Unit> make)
    {
        var first = make();
        var asNew = Describe(first);
        Fight(lane, first);
        lane.Bury(first);

        var second = make();
        Assert.True(ReferenceEquals(first, second), $"{name} did not come from the pool.");
        Assert.Equal($"{name}: {asNew}", $"{name}: {Describe(second)}");
        Fight(lane, second);
        second.ForceFree();
        lane.Frame();
        Assert.True(log.Lines.Count == 0, $"{name}: {string.Join('\n', log.Lines)}");
    }

    static void Fight(TestLane lane, Unit unit)
    {
        var foe = lane.Foe(hp: 1_000_000, y: 450);
        TestLane.Order(foe, KzUnitAI.Hold);
        lane.Step(1.5f);
        foreach (var plate in unit.armors.Where(plate => plate != null)) plate.curArmorHp = 0;
        if (unit.shield != null) unit.shield.curHp = 0;
        unit.curHp = unit.hp / 4;
        lane.Step(0.3f);
        foe.ForceFree();
    }

    static string Describe(Unit unit) => string.Join(' ',
        unit.state, unit.curHp, unit.hp, unit.defenceBuffed, unit.dodgeBuffed, unit.hpRpsBuffed, unit.engine.moveSpeedBuffed,
        unit.shield == null ? 0 : unit.shield.hp, string.Join('/', unit.armors.Select(plate => plate == null ? 0 : plate.armorHp)),
        unit.skillList.Count(), unit.buffList.buffs.Count, unit.inTelport, unit.mainFrame.IsBlockEnable(), unit.targetLocked == null,
        Vector2.Round(unit.Object.LocalScale * 1000), unit.Object.Position, unit.rotateZ, unit.unitTakeDamage.Count);
}

using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class WholeBattleTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_captain_wins_and_one_seed_gives_one_battle()
    {
        game.Enter(DrillMission, seed: 7);
        var first = Fight();
        Assert.True(first.IsWon, first.ToString());
        game.Return();
        Assert.Equal(first.Stars, KzWorldData.missionPass.GetStarCount(DrillMission, 0));

        game.Enter(DrillMission, seed: 7);
        Assert.Equal(first, Fight());
        game.Return();
        game.ExpectNoComplaint();
    }

    // The missions are tuned to this player, who must have nothing that a real one could not have.
    [Fact]
    public void The_expected_player_keeps_to_the_rules_of_talents_and_power()
    {
        foreach (var mission in new[] { 3, 41, 101, 181 })
        {
            game.Change(player => ExpectedPlayer.Become(player, mission));
            var talents = KzWorldData.talentTech;
            Assert.InRange(talents.GetTechPointUsed(), 0, KzWorldData.playerBase.totalTalentTechPoint);
            Assert.All(talents.techs.Where(tech => tech.level > 0), tech => Assert.True(talents.IsTechEnable(tech.type), $"{tech.type}"));

            game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });
            var flagships = KzWorldData.fleetInUse.customUnits.Where(id => id > 0).Select(id => Battle.CreateCustomUnit(0, id, 1, 0, 0));
            Assert.All(flagships, ship => Assert.InRange(ship.curPowerUsed, 1, ship.powerSupply));
            game.Quit();
        }
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Only_watching_loses_the_base()
    {
        game.Enter(20, levelsAhead: -10);
        Assert.False(Fight<Bystander>().IsWon);
        Assert.Equal(0, Battle.baseHulls[0].curHp);
        game.Return();
        Assert.False(KzWorldData.missionPass.IsPass(20, 0));
        game.ExpectNoComplaint();
    }

    // All ships in the lane that mends them would win it, and the battle, if there were only a base to destroy.
    [Fact]
    public void Watch_towers_in_all_lanes_stop_a_rush_down_one()
    {
        const int firstWithTowers = 9;
        game.Enter(firstWithTowers);
        Assert.False(Fight<Bull>().IsWon);
        Assert.DoesNotContain(KzBattle.chlUnits[1][2], pilot => pilot is KzUnitAI_TowerBase);
        Assert.Contains(KzBattle.chlUnits[1][0], pilot => pilot is KzUnitAI_TowerBase);
        game.Return();

        game.Enter(firstWithTowers);
        Assert.True(Fight().IsWon);
        game.Return();
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Pirates_are_fought_against_the_clock()
    {
        game.Change(player => ExpectedPlayer.Become(player, 100));
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Pirate, id = 1 });
        Run(15);
        Assert.Equal((120, false), (KzBattle.gameTime, Battle.eventTurretFirstShieldLock));
        Assert.NotEmpty(Ships(1));

        Battle.GameWin();
        game.Return();
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_first_lesson_is_fought_with_the_missions_ships_and_can_be_skipped()
    {
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Tutorial, id = 1 });
        Assert.Equal(Battle.mission.units[0].name, Battle.uiPlay.buttonUnits[0].unitName);
        Run(3);
        Battle.GameWinAtOnce();
        Assert.Equal([true, false, false], Battle.questComplete);
        game.Return();
    }

    [Fact]
    public void One_seed_gives_one_battle_whatever_is_shown_of_it()
    {
        const int mission = 10;
        Assert.Equal(Course(DisplayEffectLevel.High, isAllShown: true), Course(DisplayEffectLevel.PowerSaving, isAllShown: false));

        string Course(DisplayEffectLevel effects, bool isAllShown)
        {
            KzOption.displayEffectLevelNormal.value = effects;
            KzOption.battleShowHpBar.value = KzOption.soundEnable.value = isAllShown;
            KzOption.battleShowPopMode.value = isAllShown ? 2 : 0;
            game.Enter(mission, seed: 3);
            Assert.Equal(effects, SystemOptionHelper.displayEffectLevel);
            Captain.Board<Captain>();
            Run(90);
            Assert.True(KzBattle.statistics.enemy1Dead > 0);

            var ships = Ships(0).Concat(Ships(1)).Select(ship => $"{ship.unitName} {ship.position} {ship.curHp}");
            var course = $"{string.Join('\n', ships)}\nnext throw {Dice.Value}";
            game.Quit();
            return course;
        }
    }
}

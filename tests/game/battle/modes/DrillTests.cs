using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class DrillTests : IDisposable
{
    readonly WholeGame game = new();
    readonly KzMissionList.Mission second = KzMissionDefine.movieList.missions[2];

    public void Dispose()
    {
        KzMissionDefine.movieList.missions[2] = second;
        game.Dispose();
    }

    static KzBattleMovieMain Drill => KzBattleMovieMain.instance;
    static KzBattleMoviePlayerBuilding Purse => Drill.player0Building;
    static METutorial Lesson => Drill.missionEvents.OfType<METutorial>().Single();
    static bool IsInputBlocked => FullScreenBlockController.instance.inputBlock.shown;

    void Enter(int drill) => game.Enter(new BattleEnterInfo { mode = KzGameMode.Movie, id = drill });

    /// <summary>A drill with the player's own fleet, in which only the script happens.</summary>
    void Enter(string script)
    {
        KzMissionDefine.movieList.missions[2] = new() { id = 2, faction = second.faction, star = 0, eventList = script, quest = second.quest };
        Enter(2);
    }

    void AwaitStep(int state) => game.Until(() => Lesson._state == state, $"step {state} has come");

    void AwaitVictory()
    {
        while (KzBattle.winner != 0)
        {
            Purse.CreateUnit(0, 0, 5, 0);
            Run(1);
        }
        Assert.Equal(1, KzBattle.statistics.enemy1BossDead);
        game.AwaitLobby();
    }

    [Fact]
    public void The_second_drill_does_not_tell_the_second_missions_story_which_nobody_could_close_under_its_block()
    {
        game.Load(new BattleEnterInfo { mode = KzGameMode.Movie, id = 2 });
        game.Until(() => Drill.initBattleOK && KzBattle.gameTimer > 1 || TavoModalDialogManager.inModel, "its boss is there");
        Assert.Equal((true, false), (IsInputBlocked, TavoModalDialogManager.inModel));
    }

    [Fact]
    public void The_first_drill_waits_for_one_ship_and_five_and_is_won_with_the_flagship()
    {
        (KzOption.battleShowHpBar.value, KzOption.battleShowPopMode.value) = (true, 1);
        Enter(1);
        Assert.True(IsInputBlocked);
        Assert.False(KzOption.battleShowHpBar);

        AwaitStep(1);
        Run(1);
        Assert.Equal((1, 0.2f, false), (Lesson._state, TavoTimeScaleManager.gameTimeScale, IsInputBlocked));
        Purse.CreateUnit(0, 0, 1, 100);
        AwaitStep(2);
        Purse.CreateUnit(0, 0, 4, 100);
        Run(5);
        Assert.Contains("4/5", Drill.questInfo);
        Purse.CreateUnit(0, 0, 1, 100);
        AwaitStep(4);
        AwaitVictory();

        Assert.Contains("T1", game.OnServer(player => player.UserState.Tutorial));
        Assert.Equal((true, 1), (KzOption.battleShowHpBar.value, KzOption.battleShowPopMode.value));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void In_the_second_drill_the_skill_thins_the_crowd_and_the_flagship_follows()
    {
        game.Change(player => ExpectedPlayer.Become(player, 1));
        Enter(2);
        AwaitStep(1);
        Assert.True(Drill.uiPlay.buttonSkill.canCast);
        Dice.Seed(1);    // the rays fall where the dice say
        Drill.player0Skill.Cast();
        AwaitStep(2);
        Assert.True(KzBattle.statistics.enemy1Dead > 0);

        Purse.CreateCustomUnit(0, 400);
        Assert.Equal(0, Purse.currentCustomUnit.position.X);
        AwaitStep(3);
        Run(1);
        Pupil.ExpectAnswers(Drill.uiPlay.buttonUnits);
        AwaitVictory();
        Assert.Contains("T2", game.OnServer(player => player.UserState.Tutorial));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_fleet_with_gaps_is_taught_what_it_can_do()
    {
        game.Change(player => (player.FleetInUse.Units[1], player.FleetInUse.CustomUnits) = ("", [0, 0, 0]));
        Enter(2);
        Assert.True(Drill.uiPlay.buttonUnits[1].disable);
        AwaitStep(1);
        Drill.player0Skill.Cast();
        AwaitStep(3);
        game.Quit();
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Each_event_of_a_drill_puts_its_ship_in_its_place()
    {
        const string ship = "Human_Cruiser", flagship = "Human_S0308";
        (string Line, (int Side, int X, int Y)[] Places, bool DoesFight)[] events =
        [
            ($"Unit,1, {ship} ,-300,250,0,0", [(1, -300, 1550)], true),
            ($"Unit,0,{ship},100,250,1,9", [(0, 100, -1550)], true),
            ($"PrefabUnit,0,{flagship},50,-300,0,0", [(0, 50, -2100)], true),
            ($"Unit_NoBattle,0,{ship},0,300", [(0, 0, -1500)], false),
            ($"PrefabUnit_NoBattle,1,{flagship},200,800", [(1, 200, 1000)], false),
            ($"CustomUnit,{flagship},1,400,0,30,0,1,no,F", [(1, 400, 1800)], true),
            ($"Player0CustomUnit,{flagship},1,400,yes,30,0,1,no,F", [(0, 0, -1400), (0, 1, -1400), (0, 2, -1400)], true),
            ($"Phalanx,{ship},3,0,yes,0.5,0,2,yes,F", [], false),
            ($"Player0,{ship},3,0,yes,0.5,0,2,yes,F", [], false),
        ];
        Enter("");
        foreach (var (line, expected, doesFight) in events)
        {
            List<(int, int, int)> places = [];
            KzBattle.onUnitCreatedPlayer0 = KzBattle.onUnitCreatedEnemy1 = (unit, _) => places.Add(PlaceOf(unit));
            Begin("MEWaves_Movie_" + line);
            Run(1.2f);
            var units = UnitManager.allUnits.ToArray();
            Assert.Equal((line, expected.Length, doesFight), (line, units.Length, places.Count > 0));
            Assert.Equal(expected, doesFight ? places : units.Select(PlaceOf));
            foreach (var unit in units) unit.Free();
        }
        game.ExpectNoComplaint();

        static (int, int, int) PlaceOf(Unit unit) => (unit.playerId, (int)unit.position.X, (int)unit.position.Y);
    }

    [Fact]
    public void A_ship_waits_to_enter_and_a_lock_holds_only_those_who_are_there_and_named()
    {
        Enter("""
            MEWaves_Movie_Unit,1,Human_Cruiser,-300,900,0,0; MEWaves_Movie_Unit,1,Human_Fighter,0,900,0,0;
            MEWaves_Movie_UnitHpLock,1,Cruis,0.5; MEWaves_Movie_Unit,1,Human_Cruiser,300,900,1,3
            """);
        Run(3);
        var ships = Ships(1).OrderBy(ship => ship.position.X).ToArray();
        Assert.Equal([true, true, false], ships.Select(ship => ship.position.Y < 900));
        Run(3);
        foreach (var ship in ships) ship.curHp = ship.hp / 2;
        Run(0.2f);
        Assert.Equal([true, false, false], ships.Select(ship => ship.curHp == ship.hp));
    }

    [Fact]
    public void The_slower_first_drill_asks_for_one_ship_ten_and_a_commander()
    {
        game.Change(player =>
        {
            ExpectedPlayer.Become(player, 10);
            player.FleetInUse.Units = ["Human_Flash", "Human_Boss1", "", ""];
        });
        Enter("METutorial_1_Backup");
        foreach (var (step, slot, count, speed) in new[] { (1, 0, 1, 0.2f), (2, 0, 10, 0.5f), (3, 1, 1, 0.5f) })
        {
            AwaitStep(step);
            for (var launched = 0; launched < count; launched++)
            {
                Run(1);
                Assert.Contains($"{launched}/{count}", Drill.questInfo);
                Assert.Equal((speed, false), (TavoTimeScaleManager.gameTimeScale, IsInputBlocked));
                Assert.Equal(1, Purse.CreateUnit(slot, 0, 1, 0));
            }
        }
        AwaitStep(4);
        Assert.Equal(1, TavoTimeScaleManager.gameTimeScale);
        game.Quit();
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_button_in_use_breathes_and_no_change_cuts_the_first_aim_short()
    {
        Enter("");
        var (button, plate) = (Drill.uiPlay.buttonUnits[0], Drill.uiPlay.panelQuestInfo.Rect);
        Purse.point = 30;
        button.OnPointerDown(new PointerEvent());
        Run(1);
        Assert.InRange(button.imageFrame.Alpha, 0.5f, 0.6f);
        button.OnPointerUp(new PointerEvent());
        Run(1);
        Assert.Equal(1, button.imageFrame.Alpha);

        var shownAt = plate.AnchoredPosition.X;
        Drill.bossCount++;
        Run(55);
        Assert.Equal(shownAt, plate.AnchoredPosition.X, 0.1f);
        Run(5);
        Assert.Equal(shownAt - plate.Width, plate.AnchoredPosition.X, 0.1f);
    }

    [Fact]
    public void Quitting_leaves_nothing_of_the_lesson_behind()
    {
        foreach (var step in (int[])[0, 1])    // while input is blocked, and while time is slow
        {
            Enter(1);
            AwaitStep(step);
            Run(1);
            Drill.GameWin();
            Drill.Quit();
            Assert.Equal((false, 1f, false), (IsInputBlocked, TavoTimeScaleManager.gameTimeScale, TavoUIGuide.InWorking()));
            game.Quit();    // a second time
        }
        game.ExpectNoComplaint();
    }
}

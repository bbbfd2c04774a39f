using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class DrillTests : IDisposable
{
    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    static KzBattleMovieMain Drill => KzBattleMovieMain.instance;
    static KzBattleMoviePlayerBuilding Purse => Drill.player0Building;
    static METutorial Lesson => Drill.missionEvents.OfType<METutorial>().Single();
    static bool IsInputBlocked => FullScreenBlockController.instance.inputBlock.shown;

    void Enter(int drill) => game.Enter(new BattleEnterInfo { mode = KzGameMode.Movie, id = drill });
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
        Drill.player0Skill.Cast();
        AwaitStep(2);
        Assert.True(KzBattle.statistics.enemy1Dead > 0);

        Purse.CreateCustomUnit(0, 400);
        Assert.Equal(0, Purse.currentCustomUnit.position.X);
        AwaitStep(3);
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

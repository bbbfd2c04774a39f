using Lampwarden.Engine;
using Lampwarden.Framework;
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

    [Fact]
    public void Who_only_watches_loses_his_base()
    {
        game.Enter(20, levelsAhead: -10);
        Assert.False(Fight<Bystander>().IsWon);
        Assert.Equal(0, Battle.baseHulls[0].curHp);
        game.Return();
        Assert.False(KzWorldData.missionPass.IsPass(20, 0));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Pirates_are_fought_against_the_clock()
    {
        game.Change(player => ExpectedPlayer.Become(player, 20));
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
    public void Battles_leave_nothing_behind_however_they_end()
    {
        List<int> objects = [];
        foreach (var end in new Action[] { Win, Lose, Quit, Win, Lose, Quit })
        {
            game.Enter(10);
            Captain.Board<Captain>();
            Run(25);
            end();
            Assert.Equal((1, false), (Clock.Scale, Common.pause));
            objects.Add(Scene.All.SelectMany(scene => scene.Roots).Sum(Count));
        }

        // The first round loads dialogs, which stay.
        Assert.InRange(objects[5], 0, objects[2] + 20);
        game.ExpectNoComplaint();

        static int Count(SceneObject thing) => 1 + thing.Children.Sum(Count);

        void Win() => End(0);
        void Lose() => End(1);

        void End(int winner)
        {
            Battle.GameEnd(winner);
            game.Return();
        }

        void Quit()
        {
            Battle.BattlePause();
            game.Quit();
        }
    }
}

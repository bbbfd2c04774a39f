using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public class SquadronTests
{
    [Theory]
    [InlineData(1, 8, 15)]     // fifteen come in halves
    [InlineData(2, 7, 30)]
    [InlineData(15, 1, 30)]
    [InlineData(16, 0, 30)]
    [InlineData(0, 0, 30)]
    public void A_squadron_is_worth_fifteen_points(int price, int ships, float cooldown) =>
        Assert.Equal((ships, cooldown), KzBattleSimplePlayerBuild.Squadron(price));
}

public sealed class BreakthroughTests : IDisposable
{
    const int Level = 18;

    readonly WholeGame game = new();
    readonly KzMissionSimpleList.Mission first = KzMissionSimpleDefine.Get(1, 0);

    public void Dispose()
    {
        KzMissionSimpleDefine.missionList.missions[1] = first;
        game.Dispose();
    }

    [Fact]
    public void A_win_opens_the_next_and_a_loss_or_a_retreat_does_not()
    {
        game.EnterBreakthrough(3, Level);
        game.Quit();
        Assert.Equal("Simple", LobbyPageManager.CurPage.Name);

        game.EnterBreakthrough(3, Level);
        Sink(Breakthrough.playerCustomUnits);
        Assert.Equal(1, KzBattle.winner);
        game.Return();
        Assert.Equal(2, game.OnServer(player => player.MissionSimplePass.LevelPass));

        game.EnterBreakthrough(3, Level);
        Assert.True(FightBreakthrough().IsWon);
        game.Return();
        Assert.Equal(3, game.OnServer(player => player.MissionSimplePass.LevelPass));
        Assert.Equal(4, KzSimplePage.instance.simpleMainView.missionId);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void All_ships_come_before_the_line_and_without_a_boss_it_is_won_there()
    {
        KzMissionSimpleDefine.missionList.missions[1] = new()
        {
            id = 1, faction = KzConst.alienFaction, level = 1, unitBuilds = [new() { name = "Alien_Fighter", count = 10 }],
        };
        game.EnterBreakthrough(1, Level);
        Run(0.2f);
        Assert.Equal("", Breakthrough.uiPlay.bossName.Content);
        Assert.Equal(2, KzBattle.statistics.enemy1Created);

        Assert.True(FightBreakthrough().IsWon);
        Assert.Equal(10, KzBattle.statistics.enemy1Created);
        Assert.InRange(Breakthrough.playerMainUnit.Position2.Y, -2000, -1980);
        game.Return();
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_page_needs_a_flagship_and_ends_at_the_last_breakthrough()
    {
        game.Change(player => (player.MissionSimplePass.LevelPass, player.FleetSimpleInUse.CustomUnits) = (KzMissionSimpleDefine.misssionCount, [0, 0, 0]));
        game.Open("Simple");
        var view = KzSimplePage.instance.simpleMainView;
        Assert.Equal(KzMissionSimpleDefine.misssionCount, view.missionId);
        Assert.False(view.buttonBattle.interactable);

        // Every boss can be shown, and the cells keep their ships meanwhile.
        KzWorldData.fleetSimpleInUse.LM_SetCustomUnitInUse(KzWorldData.customUnits.unitIdList[0], 2);
        view.Init();
        foreach (var mission in KzMissionSimpleDefine.missionList.missions.Skip(1))
        {
            KzSimplePage.instance.center.Show(mission);
            GameLoop.Step(Step);
            Assert.Single(KzSimplePage.instance.center.Object.OfChildren<Unit>());
        }
        Assert.True(view.buttonBattle.interactable);
        Assert.Equal([true, true, false], view.panelFleetInfo.customUnitButton.Select(cell => cell.isEmpty));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_result_whose_answer_is_lost_leaves_a_way_back()
    {
        game.EnterBreakthrough(1, Level);
        game.Line.LoseNextAnswer();
        Breakthrough.GameWin();
        game.Until(() => ResultScreen.panelReward.reqMissionComplete is { isRspFailOrError: true }, "the line has broken");
        game.Line.Mend();
        game.AwaitResult();
        Assert.True(ResultScreen.panelReward.panelFailure.IsOn);
        game.Return();
        Assert.Equal(1, KzWorldData.missionSimplePass.levelPass);
    }
}

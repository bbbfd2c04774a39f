using Lampwarden.Engine;
using Lampwarden.Framework;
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

    [Fact]
    public void Every_ship_that_players_can_build_comes_in_a_breakthrough()
    {
        Tables.Load();
        Assert.All(InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == GenericType.Unit), entry =>
        {
            var config = KzUnitConfigDefine.Get(entry.name);
            Assert.NotEqual(0, KzBattleSimplePlayerBuild.Squadron(Math.Max(config.buildPoint, config.buildSkillPoint)).Count);
        });
    }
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
        KzBattle.gameTimer = 2 * KzBattle.gameTime;    // which is no limit here
        Sink(Breakthrough.playerCustomUnits);
        Assert.Equal(1, KzBattle.winner);
        game.AwaitResult();
        Assert.Contains("higher level", Breakthrough.uiLose.textAdvice.Content);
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
    public void It_runs_at_the_speed_that_the_player_has_chosen_for_lanes()
    {
        game.MakeVip();
        (KzOption.battlePlaySpeedBattleKz.value, KzOption.battlePlaySpeedCruise.value) = (1, 0);
        game.EnterBreakthrough(3, Level);
        Run(0.2f);
        Assert.Equal(Kz2BattlePlaySpeedButton.timeSpeed[1], Clock.Scale);
        game.Quit();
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
    public void Reinforcements_count_their_time_from_the_start_line_or_from_the_bosses_waking()
    {
        KzMissionSimpleDefine.missionList.missions[1] = new()
        {
            id = 1, faction = KzConst.alienFaction, level = 1, bossBuilds = [new() { name = "Alien_Boss1", count = 1, level = 60, star = 0 }],
            eventList = "MESWaveTime,Alien_Fighter,2,1,2,2; MESWaveBoss,Alien_Ranger,3,1,2,0; MEWaves_Line,Alien_Tank,3,0,0,2,0,1,no,F",
        };
        game.EnterBreakthrough(1, Level);
        List<string> arrivals = [];
        KzBattle.onUnitCreatedEnemy1 = (unit, _) => arrivals.Add(unit.unitName["Alien_".Length..]);

        game.Until(() => Breakthrough.isMainUnitStart, "the march has begun");
        Run(0.9f);
        Assert.Empty(arrivals);
        Run(1);
        Assert.Equal(["Fighter", "Fighter"], arrivals);
        game.Until(() => Breakthrough.enemyBossActive, "the boss wakes");
        Run(4);
        Assert.Equal(["Fighter", "Fighter", "Fighter", "Fighter", "Boss1", "Ranger", "Ranger", "Ranger"], arrivals);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_tap_launches_a_squadron_and_holding_lets_it_launch_itself_in_this_battle_and_the_next()
    {
        game.EnterBreakthrough(1, Level);
        game.Until(() => Breakthrough.uiPlay.uiBottom.IsActive, "the buttons are there");
        var (buttons, builds) = (Breakthrough.uiPlay.buttons, Breakthrough.player0Building.unitBuildList);
        Press(buttons[0], 0.1f);
        Press(buttons[0], 0.1f);
        Run(2);
        Assert.Equal(builds[0].count, Ships(0).Count(ship => ship.unitName == builds[0].unitInfo.name));

        Press(buttons[1], 0.7f);
        Assert.True(Breakthrough.player0Building.IsReady(1));
        Run(0.1f);
        Assert.False(Breakthrough.player0Building.IsReady(1));
        game.Quit();

        game.EnterBreakthrough(2, Level);
        Assert.Equal([false, true], Breakthrough.uiPlay.buttons.Take(2).Select(button => button.goAutoCast.IsOn));
    }

    [Fact]
    public void The_button_of_a_flagships_skill_casts_it_shows_its_wait_and_can_leave_it_to_the_ship()
    {
        game.EnterBreakthrough(1, Level);
        game.Until(() => Breakthrough.uiPlay.uiBottom.IsActive, "the buttons are there");
        var ship = (SimpleUnit)Breakthrough.CreatePlayerUnit(new DataGenericUnit("Human_Cruiser", 1, 0));
        var skills = new SkillInfoList();
        skills.Add("SelfMend", 0, 0, -1, "", ship.part);
        ship.skillList.Add(ship, ship.part, skills);
        var skill = ship.skillList.skills.Last();

        var template = TavoResourceManager.instance.LoadAsset<Template>("GUI/Simple", "SkillButton");
        var button = template.Copy(Breakthrough.uiPlay.tfButtonGridsNode).Get<KzBattleSimpleCustomUnitSkillButton>();
        button.Init(skill);
        game.Until(() => button.imageFrame.Sprite == button.spriteNormal, "it is ready");
        Run(1);
        Assert.Equal(SkillState.Ready, skill.GetSkillState());

        Press(button, 0.1f);
        Assert.NotEqual(SkillState.Ready, skill.GetSkillState());
        game.Until(() => button.imageFrame.Sprite == button.spriteNoPoint, "it cools down");
        Assert.InRange(button.imageMask.FillAmount, 0.9f, 1);

        Press(button, 0.7f);
        Assert.True(skill.autoCast && button.goAutoCast.IsOn);
        game.ExpectNoComplaint();
    }

    static void Press(AutoCastButton button, float seconds)
    {
        button.OnPointerDown(new PointerEvent());
        Run(seconds);
        button.OnPointerUp(new PointerEvent());
    }

    [Fact]
    public void The_page_needs_a_flagship_and_ends_at_the_last_breakthrough()
    {
        game.Change(player =>
            (player.MissionSimplePass.LevelPass, player.FleetSimpleInUse.CustomUnits) = (KzMissionSimpleDefine.misssionCount, [0, 0, 0]));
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
        Assert.Equal([false, false, true], view.panelFleetInfo.customUnitButton.Select(cell => cell.Object.IsOn));
        Assert.Equal([false, false, true], view.buttonCustomUnitEdit.Select(button => button.Object.IsOn));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_result_whose_answer_is_lost_leaves_a_way_back()
    {
        game.EnterBreakthrough(1, Level);
        game.Until(() => !GameClient.isInWaiting);
        game.Line.LoseAnswer();
        Breakthrough.GameWin();
        game.Until(() => ResultScreen.panelReward.reqMissionComplete is { isRspFailOrError: true }, "the line has broken");
        game.Line.Mend();
        game.AwaitResult();
        game.Return();
        Assert.Equal(1, KzWorldData.missionSimplePass.levelPass);
    }
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class LaneRuleTests : IDisposable
{
    static readonly DataGenericUnit cruiser = new("Human_Cruiser", 1, 0);

    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    static Kz2PlayerBuilding Purse => Battle.player0Building;

    [Fact]
    public void A_lane_is_taken_by_pressing_unopposed_and_grows_with_time()
    {
        game.Drill();
        var (left, middle, right) = (Battle.channelCaptures[0], Battle.channelCaptures[1], Battle.channelCaptures[2]);
        var holder = Post(0, 0, 201);
        Post(0, 1, 200);
        Post(0, 2, 900);
        Post(1, 2, -900);
        Run(2.4f);
        Assert.Equal(Kz2ChannelCapture.Own.Neutral, left.curOwn);
        Run(0.3f);
        Assert.Equal((Kz2ChannelCapture.Own.Player, 0, 0), (left.curOwn, middle.captureProgress, right.captureProgress));
        Run(15);
        Assert.Equal(1, left.captureLevel);
        Run(45);
        Assert.Equal(2, left.captureLevel);

        // Taking it from its owner lasts twice as long.
        Sink(holder);
        Post(1, 0, -300);
        Run(4.8f);
        Assert.Equal(Kz2ChannelCapture.Own.Player, left.curOwn);
        Run(0.4f);
        Assert.Equal((Kz2ChannelCapture.Own.Enemy, 0), (left.curOwn, left.captureLevel));
    }

    [Fact]
    public void Whoever_holds_a_lane_hits_harder_in_it_and_the_more_the_longer()
    {
        game.Drill();
        var (own, enemys) = (Gun(0), Gun(1));
        var lane = Battle.channelCaptures[0];
        foreach (var (owner, level, percent, enemysPercent) in new[] { (Kz2ChannelCapture.Own.Neutral, 0, 0, 0),
            (Kz2ChannelCapture.Own.Player, 0, 10, 0), (Kz2ChannelCapture.Own.Player, 2, 20, 0), (Kz2ChannelCapture.Own.Enemy, 2, 0, 20) })
        {
            (lane.curOwn, lane.newOwn, lane.captureLevel) = (owner, owner, level);
            Run(0.2f);
            Assert.Equal(1 + percent / 100f, own.attackInfoBuffed.attack / (float)own.attackInfo.attack, 0.02f);
            Assert.Equal(1 + enemysPercent / 100f, enemys.attackInfoBuffed.attack / (float)enemys.attackInfo.attack, 0.02f);
        }

        static Weapon Gun(int side) => ((SimpleUnit)Battle.CreateUnit(side, new DataGenericUnit("Human_Cruiser", 60, 0), 0, 0, true, 0, true)).weapon;
    }

    [Fact]
    public void In_hard_mode_all_enemies_have_the_highest_level_and_the_stars_of_the_mission()
    {
        game.EnterHard(100);
        Until(() => Ships(1).Count > 0);
        var stars = Battle.mission.starHard;
        Assert.True(stars > 0);
        Assert.All(Ships(1).Append(KzBattle.GetBase(1)), enemy => Assert.Equal((60, stars), (enemy.level, enemy.star)));
        Assert.Equal(KzConst.battleHardModeBuildPointSpeed, Battle.enemy1Building.recoverSpeed);

        static void Until(Func<bool> condition)
        {
            for (var i = 0; i < 60 && !condition(); i++) Run(1);
        }
    }

    [Fact]
    public void Points_buy_what_they_cover_and_skill_points_are_held_while_the_ship_lives()
    {
        game.Drill();
        Purse.AddUnitInfo(cruiser);
        Purse.AddUnitInfo(new DataGenericUnit("Human_Boss1", 1, 0));
        var (price, skillPrice) = (Purse.PriceOf(4), Purse.PriceOf(5));

        Purse.point = 2 * price;
        Assert.Equal(4, Purse.CreateUnit(4, 1, 4, 0));
        Assert.Equal((0, 1), (Purse.point, Ships(0).Count));
        Assert.Equal(0, Purse.CreateUnit(4, 1, 1, 0));
        Run(0.3f);
        Assert.Equal(2, Ships(0).Count);
        Sink(Ships(0));

        Purse.skillPoint = Purse.skillMaxPoint;
        Purse.CreateUnit(5, 2, 1, 777);
        Assert.Equal(777, Ships(0)[0].position.X);
        Run(4);
        Assert.Equal((Purse.skillMaxPoint - skillPrice, skillPrice, 1), (Purse.skillPoint, Purse.skillPointHold, Purse.unitLimitCounter[5]));
        Sink(Ships(0));
        Run(4);
        Assert.Equal((0, 0), (Purse.skillPointHold, Purse.unitLimitCounter[5]));
        Assert.InRange(Purse.skillPoint - (Purse.skillMaxPoint - skillPrice), 1, 4);
    }

    [Fact]
    public void Talents_bring_points_at_the_start_and_faster_ones_later()
    {
        var (start, income, skillIncome) = Begin("");
        var learned = Begin("0000000000000554");
        Assert.Equal(4, learned.Start - start);
        Assert.Equal(0.1, learned.Income - income, 3);
        Assert.Equal(0.05, learned.SkillIncome - skillIncome, 3);

        (int Start, float Income, float SkillIncome) Begin(string talents)
        {
            game.Change(player =>
            {
                ExpectedPlayer.Become(player, DrillMission);
                (player.Base.Level, player.TalentTech) = (40, talents);
            });
            game.PrepareDrill();
            game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = DrillMission });
            var found = (Purse.point, Purse.realRecoverSpeed, Purse.realSkillRecoverSpeed);
            game.Quit();
            return found;
        }
    }

    [Fact]
    public void A_fleet_without_a_base_skill_can_fight()
    {
        game.Change(player =>
        {
            player.ShipTypes.RemoveAll(type => type.Name == player.FleetInUse.Skill);
            player.FleetInUse.Skill = "";
        });
        game.Enter(DrillMission);
        Run(5);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Each_base_has_its_own_bar()
    {
        game.Drill();
        Battle.baseHulls[0].curHp /= 2;
        Run(0.1f);
        Assert.Equal((0.5, 1), (Math.Round(Battle.uiPlay.imageMyHpBar.FillAmount, 2), Battle.uiPlay.imageEnemyHpBar.FillAmount));
    }

    [Fact]
    public void The_enemy_is_capped_except_for_bosses_and_what_must_come()
    {
        game.Drill();
        while (Battle.CreateUnit(1, cruiser, 1, 0, false, 0, false) != null) { }
        Assert.InRange(KzBattle.statistics.enemy1NoBossPoint - ConfigMisc._.BattleKzEnemyMaxPoint, 0, 2);
        Assert.Null(Battle.CreateUnitME(1, cruiser, 0, 0, 0, false));
        Assert.Equal(-500, Battle.CreateUnitME(1, cruiser, 0, 450, 0, true).position.X);
        Assert.NotNull(Battle.CreateUnitME(1, new DataGenericUnit("Alien_Boss1", 1, 0), 0, 0, 0, false));
        Assert.NotNull(Battle.CreateUnit(0, cruiser, 1, 0, false, 0, false));

        Run(0.1f);
        Sink(Ships(1));
        Assert.Equal((0, 0), (KzBattle.statistics.enemy1NoBossPoint, KzBattle.statistics.enemy1Alive));
    }

    [Fact]
    public void Stars_are_judged_by_their_own_numbers_and_time_runs_out()
    {
        game.Drill(quest: new() { quest2 = MissionQuestType.WinInTime, questParam2 = 60, quest3 = MissionQuestType.PlayerShipDead, questParam3 = 2 });
        Sink(Post(0, 1, 0));
        KzBattle.gameTimer = 60.9f;
        Assert.True(Battle._QuestCompleteTest(MissionQuestType.WinInTime, 60));
        Assert.True(Battle._QuestCompleteTest(MissionQuestType.TurretNoDamaged, 3));
        KzBattle.GetBaseTurret(0, 0).curHp--;
        Assert.False(Battle._QuestCompleteTest(MissionQuestType.TurretNoDamaged, 3));
        Assert.False(Battle._QuestCompleteTest(MissionQuestType.TowerLive, 0));

        // A base without turrets can be shot at like any other.
        Battle.baseHulls[1].curHp = 1;
        Battle.CreateUnitSpecialPosition(0, cruiser, 1, 0, 1400, 0);
        Run(20);
        Assert.Equal([true, false, true], Battle.questComplete);
        game.Return();

        game.Drill();
        KzBattle.gameTimer = KzBattle.gameTime - 0.5f;
        Run(1);
        Assert.Equal(1, KzBattle.winner);
    }

    [Fact]
    public void A_fallen_base_burns_out_with_its_turrets_and_the_next_one_is_bright()
    {
        game.Drill();
        var bright = Light();
        Battle.GameEnd(1);
        for (var passed = 0f; passed < 1; passed += Step) GameLoop.Step(Step);
        var dark = Light();
        Assert.True(dark.Hull < bright.Hull / 4 && dark.Turret < bright.Turret / 4, $"{dark}");
        game.Return();

        game.Drill();
        Assert.Equal(bright, Light());

        static (float Hull, float Turret) Light() =>
            (LightOf(Battle.baseHulls[0].GetBase(0)), LightOf(Battle.baseHulls[0].GetBase(0).turret));
        static float LightOf(SimpleUnit unit) => unit.Get<SpriteRenderer>().Color.G;
    }

    [Fact]
    public void Ships_are_chosen_by_taps_and_launched_into_the_lane_that_is_lit()
    {
        game.Drill();
        Run(0.5f);
        var button = Battle.uiPlay.buttonUnits[3];
        var onButton = button.Object.Position2;
        Vector2 rightLane = new(850, 700), gap = new(700, 700);

        Purse.point = 30;
        Tap();
        Tap();
        Assert.Equal(2, button._buildCount);
        Run(0.7f);
        Assert.Equal(0, button._buildCount);

        DragTo(gap);
        Assert.Empty(Ships(0));

        Tap();
        Tap();
        DragTo(rightLane);
        Run(0.5f);
        Assert.Equal((3, 3), (Ships(0).Count, KzBattle.chlUnits[0][2].Count));
        Assert.DoesNotContain(Battle.uiPlay.channelAreas, area => area.Object.IsOn);

        void Tap()
        {
            Do(() => Input.Press(onButton));
            Do(() => Input.Release(onButton));
        }

        void DragTo(Vector2 point)
        {
            Do(() => Input.Press(onButton));
            Do(() => Input.Move(point));
            Do(() => Input.Release(point));
        }

        static void Do(Action gesture)
        {
            gesture();
            Run(1.5f * Step);
        }
    }

    [Fact]
    public void A_stored_speed_beyond_the_table_is_brought_back_into_it()
    {
        game.MakeVip();
        KzOption.battlePlaySpeedBattleKz.value = 7;
        game.Drill();
        Assert.Equal(Kz2BattlePlaySpeedButton.timeSpeed[^1], Clock.Scale);
        KzOption.battlePlaySpeedBattleKz.value = 0;
    }

    [Fact]
    public void The_computer_meets_a_threat_in_its_lane_and_gets_half_its_income_while_a_boss_lives()
    {
        game.Drill(change: mission => (mission.units, mission.aiPerference) = ([new("Alien_Cruiser", 1, 0)], new() { cheatLevel = -1 }));
        var (ai, purse) = (Battle.enemyAi, Battle.enemy1Building);
        Run(4);
        Sink(Ships(1));
        for (var i = 0; i < 4; i++) Post(0, 2, 1000 + 50 * i);
        (purse.point, ai.rushTimer, ai.randomTimer) = (6, 999, 999);
        Run(1.5f);
        Assert.Equal([2], ai.analysis.riskChl);
        Assert.Equal((2, 2), (Ships(1).Count, KzBattle.chlUnits[1][2].Count));

        ai.inOpenGambit = true;
        Post(1, 0, 1500, "Alien_Boss1");
        purse.point = 0;
        Run(20);
        Assert.InRange(purse.point, 4, 5);
    }
}

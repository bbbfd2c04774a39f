using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

/// <summary>The buttons around a lane battle and the boxes in it, by real touches.</summary>
public sealed class HudTests : IDisposable
{
    const float LeftLane = 225, RightLane = 855;

    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Flagship_and_skill_wait_for_their_time_and_go_into_the_lane_they_are_dragged_to()
    {
        game.Drill();
        var (purse, skill) = (Battle.player0Building, Battle.player0Skill);
        Run(12);
        Pupil.Launch("Custom", x: LeftLane);
        Assert.Null(purse.currentCustomUnit);
        Run(3);
        Pupil.Launch("Custom", x: LeftLane);
        Assert.Same(purse.currentCustomUnit, KzBattle.chlUnits[0][0].Single().unit);

        Pupil.Launch("Skill", x: RightLane);
        Assert.Equal(SkillState.Ready, skill.GetSkillState());
        Run(5);
        Pupil.Launch("Skill", x: RightLane);
        Assert.Equal((SkillState.Casting, 2), (skill.GetSkillState(), skill.castChannel));
        Assert.Equal(RightLane, Battle.battleCamera.ToScreen(new Vector3(skill.castPosition, 0)).X, 1f);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void What_stands_on_the_buttons_is_what_a_launch_takes()
    {
        game.Change(player => ExpectedPlayer.Become(player, 30));    // with a commander, and more than one flagship
        game.PrepareDrill();
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = DrillMission });
        var (purse, hud) = (Battle.player0Building, Battle.uiPlay);
        purse.disableRecover = true;
        (purse.point, purse.skillPoint, KzBattle.gameTimer) = (17, 9, 75);
        purse.CreateUnit(LaneLesson.skillUnitSlots.First(), 1, 1, 0);
        purse.customUnitList.RemoveAt(0);    // one of the two flagships is lost
        Run(0.3f);
        Assert.Equal("1:15", Scene.Find("Clock").GetBelow<Text>().Content);
        var purseShown = Scene.All.SelectMany(scene => scene.Roots).SelectMany(root => root.AllBelow<Kz2BattleLeftPointText>());
        Assert.Equal(new[] { 17, purse.skillPoint }.Order(), purseShown.Select(number => int.Parse(number.Get<Text>().Content)).Order());
        foreach (var button in hud.buttonUnits)
        {
            var price = KzUnitConfigDefine.Get(button.unitName);
            Assert.Equal((button.unitName, $"{Math.Max(price.buildPoint, price.buildSkillPoint)}"), (button.unitName, button.textPoint.Content));
        }
        Assert.Equal("1/2", hud.buttonCustomUnit.textCount.Content);
        Assert.Equal("1/2", hud.buttonUnits[LaneLesson.skillUnitSlots.First()].textLimitCounter.Content);
    }

    [Fact]
    public void A_touch_in_vain_is_answered_and_drumming_is_answered_once()
    {
        game.Drill();
        Run(0.5f);
        var (purse, ship) = (Battle.player0Building, Battle.uiPlay.buttonUnits[0]);
        (purse.disableRecover, purse.point) = (true, 0);
        for (var i = 0; i < 3; i++) Pupil.Tap(ship.Name);
        Assert.Equal(["Not enough build points yet"], Notices());
        Pupil.Tap("Custom");
        Assert.Equal("Not ready yet", Notices()[^1]);

        purse.point = 30;
        Run(4);
        Pupil.Tap(ship.Name);
        Assert.Equal((1, 0), (ship._buildCount, Notices().Length));
        game.ExpectNoComplaint();

        static string[] Notices() => [.. Scene.All.SelectMany(scene => scene.Roots).SelectMany(root => root.AllBelow<TavoMsgScrollText>())
            .Select(notice => notice.Get<Text>().Content)];
    }

    [Fact]
    public void Ships_of_a_forbidden_class_cannot_be_launched()
    {
        game.Drill(change: mission => mission.defenceTypeLimit = DefenceTypeLimit.MiddleAndHeavy);
        Run(0.5f);
        foreach (var button in Battle.uiPlay.buttonUnits)
        {
            Battle.player0Building.point = 30;
            Pupil.Launch(button.Name);
        }
        Assert.NotEmpty(Ships(0));
        Assert.All(Ships(0), ship => Assert.Equal(DefenceType.Light, ship.defenceType));
    }

    [Fact]
    public void A_box_goes_at_a_touch_or_by_itself_and_its_loot_counts_once_either_way()
    {
        game.Drill();
        KzBattle.CreateDrop(new Vector2(-800, 0), KzBattleLoot.money, 30, false);
        KzBattle.CreateDrop(new Vector2(800, 0), KzBattleLoot.money, 12, false);
        Run(2.5f);
        Pupil.Tap(Battle.battleCamera.ToScreen(new Vector3(-800, 0, 0)));
        Run(0.5f);
        Assert.Equal(12, KzBattle.miscNode.OfChildren<KzItem>().Single().count);
        Run(11);
        Assert.Empty(KzBattle.miscNode.Children);
        Assert.Equal(42, KzBattle.loot.lootDict[KzBattleLoot.money].count);
    }

    [Fact]
    public void Every_kind_of_loot_has_a_picture_for_its_box()
    {
        ConfigLoot[] rules = [ConfigBattleDrop._, ConfigSimpleDrop._];
        var tables = rules.SelectMany(one => new[] { one.DropRandom, one.BossDropRandom, one.GoodLuckDropRandom }).OfType<ConfigRewardRandom>();
        var kinds = tables.SelectMany(table => table.CategoryList).Select(entry => entry.category).Distinct();
        Assert.All(kinds, kind => Assert.NotNull(TavoResourceManager.instance.LoadAsset<Sprite>("GUI/DropItemIcon", kind)));
    }

    [Fact]
    public void The_speed_is_a_privilege_and_is_kept_for_the_next_battle_but_not_for_the_lobby()
    {
        KzOption.battlePlaySpeedBattleKz.value = 1;
        game.Drill();
        Run(0.5f);
        Pupil.Tap("ButtonSpeedUp");
        Assert.Equal((1, 0), (Clock.Scale, KzOption.battlePlaySpeedBattleKz.value));
        game.Quit();

        game.MakeVip();
        game.Drill();
        Run(0.5f);
        Assert.Equal([1.5f, 1, 1.5f], Enumerable.Range(0, 3).Select(_ => SpeedAfterTap()).ToArray());
        game.Quit();
        Assert.Equal(1, Clock.Scale);
        game.Drill();
        Assert.Equal(1.5f, Clock.Scale);

        static float SpeedAfterTap()
        {
            Pupil.Tap("ButtonSpeedUp");
            return Clock.Scale;
        }
    }

    [Fact]
    public void At_most_three_reports_are_sent_in_a_battle_and_none_soon_after_another()
    {
        game.Drill();
        game.Until(() =>
        {
            TavoModalDialogManager.ExitAllWindow();
            Pupil.Tap("ButtonReport");
            return KzBattleReportButton.reportCount == 1;
        }, "the first report is taken");
        int[] secondsBefore = [4, 2, 6, 6];
        Assert.Equal([1, 2, 3, 3], Array.ConvertAll(secondsBefore, seconds =>
        {
            Run(seconds);
            Pupil.Tap("ButtonReport");
            return KzBattleReportButton.reportCount;
        }));
        game.Quit();
        game.Drill();
        Assert.Equal(0, KzBattleReportButton.reportCount);
    }

    [Fact]
    public void A_developer_can_hurry_a_battle_change_its_look_and_win_it_with_loot()
    {
        game.Drill();
        Run(0.5f);
        var speed = DeveloperButton<Kz2BattleTestSpeed>();
        speed.text = speed.Get<Text>();
        speed.Get<Button>().Click();
        Assert.Equal((2, true), (Clock.Scale, speed.text.Content.EndsWith("x 2.0")));
        speed.Get<Button>().Click();
        Assert.Equal(1, Clock.Scale);

        var (looks, stack) = (DeveloperButton<Kz2BattleTestPPEffect>(), Camera.Main.Object.GetOrAdd<PostProcessing>());
        looks.pf = ["Plain", "Rich"];
        foreach (var profile in (string[])["Rich", "Plain"])
        {
            looks.Get<Button>().Click();
            Assert.Equal((profile, profile), (stack.Profile, looks.Get<Text>().Content));
        }

        DeveloperButton<Kz2BattleTestWin>().Get<Button>().Click();
        Assert.Equal(2, KzBattle.loot.lootHQDict.Count);
        game.Until(() => KzBattle.isGameStop, "the battle is over");
        Assert.Equal(0, KzBattle.winner);
        game.ExpectNoComplaint();

        static T DeveloperButton<T>() where T : BattleOptionButton, new() => UiRect.New("Button").Object.Add<Text>().Object.Add<T>();
    }
}

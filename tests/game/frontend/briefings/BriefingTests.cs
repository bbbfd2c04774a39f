using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

public sealed class BriefingTests : IDisposable
{
    const string advice = "MessageBoxFleetSuggest";

    readonly TestLobby lobby = new(_ => { });

    public void Dispose() => lobby.Dispose();

    static KzMsgBoxBattleInfo Open(int mission)
    {
        TavoModalDialogManager.ExitAllWindow();
        KzLobbyMain.pageMDManager.ExitAll(false);
        return KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });
    }

    [Fact]
    public void Weak_players_are_led_to_quests_that_would_strengthen_them()
    {
        const int hardMission = 20;
        lobby.Show("Chapter1");
        Assert.False(Open(hardMission).buttonQuests.Object.IsOn);    // there is nothing to claim

        lobby.Change(player => StarChart.Win(player, 0, 1, 3));
        Assert.False(Open(1).buttonQuests.Object.IsOn);
        var way = Open(hardMission).buttonQuests;
        Assert.True(way.Object.IsOn);
        TavoModalDialogManager.ExitAllWindow();
        way.Click();
        lobby.Rest();
        Assert.Equal("Quest", lobby.Page.Name);
    }

    [Fact]
    public void The_orders_tell_when_towers_must_fall_and_not_the_base()
    {
        foreach (var mission in Enumerable.Range(1, 240).Select(id => KzMissionDefine.Get(KzGameMode.Mission, id, 0)))
        {
            var isTold = MissionTexts.Help(KzGameMode.Mission, mission).Contains("To win, destroy the tower in each lane");
            Assert.True(mission.eventList.Contains(nameof(METower)) == isTold, $"mission {mission.id}");
        }
    }

    [Fact]
    public void A_part_that_luck_will_choose_is_not_shown_as_if_it_were_chosen()
    {
        lobby.Show("Chapter1");
        var cell = Open(9).dropList.Object.GetBelow<RewardGridPanel>();
        cell.OnClickShowButton();
        Assert.Equal(cell.reward.longDesc + "Luck decides which one.", cell.infoStr);
        Assert.Null(((RewardPart)cell.reward).dataPart);
    }

    [Fact]
    public void What_an_enemy_can_do_is_shown_for_the_level_at_which_it_comes()
    {
        const int missionWithBoss = 10;
        lobby.Show("Chapter1");
        Open(missionWithBoss).commonUnitIcon.Last(icon => icon.Object.IsOn).OnClick();
        var level = KzMissionDefine.Get(KzGameMode.Mission, missionWithBoss, 0).level;
        Assert.Contains(Scene.Find("PopupComputerUnitInfoWindow/Skills").AllBelow<Text>(), text => text.Content.EndsWith($"Level {level}"));
    }

    [Fact]
    public void Oyle_comes_whenever_he_can_raise_the_fleet_of_a_new_player()
    {
        Assert.False(Comes(level: 4, money: 0));
        Assert.True(Comes(level: 4, money: 50_000));
        Assert.True(Comes(level: 4, money: 60_000));
        Assert.True(Comes(level: 15, money: 60_000));
        Assert.False(Comes(level: 16, money: 60_000));
    }

    [Fact]
    public void A_mission_is_swept_as_often_as_the_day_still_allows()
    {
        const int mission = 4, fought = 7;
        lobby.Change(player =>
        {
            for (var won = 1; won <= mission; won++) StarChart.Win(player, 0, won, stars: 3);
            player.Items.Find(item => item.Id == InfoPlayerItem.Get(KzFastFight.token).id).Amount = 20;
            player.MissionCounters.Add(new()
            {
                Mission = KzUtils.GetBigMissionId(KzGameMode.Mission, 0, mission), Time = lobby.Server.Now, Count = fought,
            });
        });
        lobby.Show("Chapter1");
        Open(mission);
        lobby.Rest();
        lobby.Tap("Box/Sweep");
        var counted = 0;
        lobby.Change(player => counted = player.MissionCounters.Single().Count);
        Assert.Empty(lobby.Server.Complaints());
        Assert.Equal<int>(ConfigMisc._.MissionBattleCount, counted);
    }

    bool Comes(int level, int money)
    {
        lobby.Change(player => (player.Base.Level, player.Account.Money) = (level, money));
        Open(2);
        return TavoModalDialogManager.IsWindowInShown(advice);
    }
}

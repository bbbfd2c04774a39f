using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

public sealed class MapTests
{
    static void WinUpTo(Player player, int last)
    {
        for (var mission = 1; mission <= last; mission++) StarChart.Win(player, 0, mission, 3);
    }

    [Fact]
    public void All_missions_lie_in_sight_with_room_for_a_finger_and_their_names()
    {
        for (var id = 1; id <= 240; id++)
        {
            var place = ChapterLayout.PlaceOf(id);
            Assert.InRange(place.X + ChapterLayout.LabelSideOf(id) * 350, -540, 540);
            if (id % 60 == 0) continue;
            var next = ChapterLayout.PlaceOf(id + 1);
            Assert.InRange(Vector2.Distance(place, next), 170, 380);
            Assert.True(next.Y > place.Y + 126, $"The names of {id} and the next one overlap.");
        }
    }

    [Fact]
    public void What_was_locked_opens_without_a_new_lobby()
    {
        using var lobby = new TestLobby(player => WinUpTo(player, 59));
        lobby.Tap("World/Chapter2");
        lobby.Tap("MainLabels/Base");
        Assert.Equal("World", lobby.Page.Name);
        Assert.Contains("level 6", TavoPopupTextWindow.inst.textMsg.Content);

        lobby.Show("Chapter1");
        Assert.True(Scene.Find("60/MissionIcon/Arrow") != null);
        lobby.Change(player => WinUpTo(player, 60));
        Assert.True(Scene.Find("60/MissionIcon/Arrow") == null);
        lobby.Show("World");
        lobby.Tap("World/Chapter2");
        Assert.Equal("Chapter2", lobby.Page.Name);
        lobby.Tap("Missions/62");
        Assert.Equal("", lobby.Windows);
    }

    [Fact]
    public void A_drag_moves_the_map_within_its_limits_and_opens_nothing()
    {
        using var lobby = new TestLobby();
        lobby.Show("Chapter1", "", new BattleEnterInfo { mode = KzGameMode.Mission, id = 8 });
        lobby.Pass(1);
        var camera = KzWorldMapCamera.current;
        var (before, finger) = (camera.Object.Position2, Camera.Main.ToScreen(Scene.Find("Missions/8").Position));
        Input.Press(finger);
        lobby.Pass(0.05f);
        Input.Move(finger - new Vector2(300, 30));
        lobby.Pass(0.05f);
        Input.Release(finger - new Vector2(300, 30));
        lobby.Pass(0.05f);
        Assert.Equal("", lobby.Windows);
        Assert.Equal(camera.worldXBorder, camera.Object.Position.X);
        Assert.Equal(before.Y + 144, camera.Object.Position.Y, 1f);

        // A touchpad turns the wheel by small parts of a notch.
        var height = camera.Object.Position.Y;
        for (var part = 0; part < 10; part++) Turn(-0.02f);
        Assert.Equal(height - 150, camera.Object.Position.Y, 1f);
        for (var notch = 0; notch < 10; notch++) Turn(-1);
        Assert.Equal(camera.worldYStart, camera.Object.Position.Y);

        void Turn(float notches)
        {
            Input.Turn(notches);
            lobby.Pass(0.05f);
        }
    }

    [Fact]
    public void Hard_battles_are_booked_as_hard_and_lead_back_to_their_chapter()
    {
        using var lobby = new TestLobby();
        lobby.Tap("World/HardModeFlag");
        lobby.Tap("World/Chapter1");
        lobby.Tap("Missions/2");
        Assert.Equal("", lobby.Windows);    // hard mode has stars of its own
        lobby.Tap("Missions/1");
        var fuel = KzWorldData.playerInfo.fuel;

        lobby.StartBattle();
        Assert.Equal((KzGameMode.Mission, 1, 1), (KzBattle.gameMode, KzBattle.missionId, KzBattle.diffcult));
        Assert.Equal(fuel - ConfigMisc._.BattleFuelCost, KzWorldData.playerInfo.fuel);
        Assert.False(KzLobbyUI.instance.Object.IsActive);

        lobby.Withdraw();
        Assert.Equal(("Chapter1", true), (lobby.Page.Name, KzSetting.isHard));

        // A quest of the normal mode takes the maps back there.
        lobby.Show("Chapter2", "BattleInfo", new BattleEnterInfo { mode = KzGameMode.Mission, id = 70 });
        Assert.Equal((false, 0), (KzSetting.isHard, KzSetting.diffcultShown.value));
    }

    [Fact]
    public void Hard_mode_opens_a_chapter_at_its_first_mission_wherever_the_normal_one_was_left()
    {
        using var lobby = new TestLobby();
        lobby.Show("Chapter1", "", new BattleEnterInfo { mode = KzGameMode.Mission, id = 50 });
        Assert.False(IsInSight("Missions/1"));
        lobby.Show("World");
        lobby.Tap("World/HardModeFlag");
        lobby.Tap("World/Chapter1");
        Assert.True(IsInSight("Missions/1"));

        static bool IsInSight(string mission) => Screen.Area.Contains(Camera.Main.ToScreen(Scene.Find(mission).Position));
    }

    [Fact]
    public void The_fortieth_mission_opens_hard_mode_at_once()
    {
        using var lobby = new TestLobby(player => WinUpTo(player, 39));
        lobby.Tap("World/HardModeFlag");
        Assert.False(KzSetting.isHard);
        KzWorldData.missionPass.AS_SetStar(40, 0, 1, []);
        lobby.Tap("World/HardModeFlag");
        Assert.Equal(0, KzWorldData.missionPass.GetStarCount(1, -1));
        Assert.True(KzSetting.isHard);
    }

    [Fact]
    public void Settlements_pay_double_once_and_only_for_the_time_since_they_were_lit()
    {
        using var lobby = new TestLobby(_ => { });
        lobby.Tap("World/Settlement");
        Assert.Equal("World", lobby.Page.Name);
        lobby.Server.Now += TimeSpan.FromHours(5);
        lobby.Change(player => WinUpTo(player, 6));
        lobby.Tap("World/Settlement");
        var money = KzWorldData.account.money;
        lobby.Tap("Buttons/Collect");
        Assert.Equal(money, KzWorldData.account.money);

        lobby.Server.Now += TimeSpan.FromHours(2);
        lobby.Change(_ => { });
        Assert.EndsWith("344", TestLobby.Read("Collect/Tips"));
        lobby.Tap("Buttons/Collect");
        lobby.Tap("Buttons/Collect");
        Assert.All(KzSettlementData.Load().settlements, kept => Assert.Equal(0, kept.money));    // for the next start
        lobby.Change(_ => { });
        Assert.Equal(money + 2 * 2 * (42 + 44), KzWorldData.account.money);
    }

    [Fact]
    public void The_map_tells_one_thing_at_a_visit_and_nothing_twice()
    {
        using var lobby = new TestLobby(player =>
        {
            WinUpTo(player, 6);
            player.UserState.Dialog.Clear();
        });
        foreach (var talk in (string[])["Map", "Toll"])
        {
            Assert.DoesNotContain(talk, KzWorldData.userState.dialog);
            lobby.Tap("MessageBoxKzDialog/Skip");
            Assert.Contains(talk, KzWorldData.userState.dialog);
            Assert.False(TavoModalDialogManager.inModel);
            lobby.Show("Item");
            lobby.Show("World");
        }
        Assert.False(TavoModalDialogManager.inModel);
    }

    [Fact]
    public void A_player_who_stays_in_one_chapter_hears_the_story_in_its_order_and_no_ending_before_its_battle()
    {
        using var lobby = new TestLobby(player => WinUpTo(player, 8));
        lobby.Show("Chapter1");
        lobby.Change(player => player.UserState.Dialog.Remove("Toll"));
        lobby.Tap("MessageBoxKzDialog/Skip");
        Assert.Equal(("Chapter1", true), (lobby.Page.Name, KzWorldData.userState.dialog.Contains("Toll")));

        foreach (var (mission, isOffered) in new[] { (5, true), (9, false) })
        {
            var briefing = KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission });
            Assert.Equal(isOffered, briefing.buttonPlayDialog.Object.IsOn);
            briefing.Exit(ModalDialogExitCode.Close);
        }
    }

    [Fact]
    public void Every_dialogue_has_a_moment_that_comes()
    {
        using var lobby = new TestLobby(_ => { });
        var stages = KzDialog.instance.stages;
        Assert.All(stages, stage => Assert.Same(stage, KzDialog.FindNoCheck(stage.condition, stage.conditionParam)));
        Assert.All(Missions(KzDialogCondition.WorldMapMissionPass), id => Assert.InRange(id, 1, KzWorldMapMain.misssionCount));
        Assert.All(Missions(KzDialogCondition.BattleBossIn), id =>
            Assert.Contains("MEBoss", KzMissionDefine.Get(KzGameMode.Mission, id, 0).eventList));
        foreach (var moment in (KzDialogCondition[])[KzDialogCondition.Battle, KzDialogCondition.BattleBossIn, KzDialogCondition.BattleWin])
            Assert.Subset(Missions(moment), new HashSet<int> { 60, 120, 180, 240 });

        HashSet<int> Missions(KzDialogCondition moment) =>
            [.. stages.Where(stage => stage.condition == moment).Select(stage => stage.conditionParam)];
    }

    [Fact]
    public void A_guest_who_has_come_some_way_is_asked_once_to_register()
    {
        using var lobby = new TestLobby();
        lobby.Tap("MainLabels/Base");
        lobby.Tap("MessageBoxRegisterGuide/Box/No");
        lobby.Tap("MainLabels/World");
        lobby.Tap("MainLabels/Base");
        Assert.False(TavoModalDialogManager.inModel);
        lobby.Tap("PVP/Fleet1");
        Assert.True(TavoModalDialogManager.IsWindowInShown("MessageBoxRegisterGuideErrorTips"));
    }

    [Fact]
    public void The_other_places_of_the_base_fade_in_also_the_first_time()
    {
        using var lobby = new TestLobby();
        KzMsgBoxUserInfo.registerTipsShown = true;
        lobby.Show("Base");
        KzBasePage.ChangeBaseObjectType(KzBasePage.subWindowName_PVE, fade: true);
        lobby.Pass(0.2f);
        var caption = Scene.Find("Places/PVE").GetBelow<WorldText>();
        Assert.InRange(caption.Color.A, 0, 0.9f);
        lobby.Pass(0.3f);
        Assert.Equal(1, caption.Color.A);
    }

    [Theory]
    [InlineData("World")]
    [InlineData("Chapter1")]
    [InlineData("Base")]
    public void An_idle_page_makes_next_to_no_garbage(string page)
    {
        using var lobby = new TestLobby();
        KzMsgBoxUserInfo.registerTipsShown = true;
        lobby.Show(page);
        lobby.Pass(3);
        var bytes = new long[120];
        for (var i = 0; i < bytes.Length; i++) bytes[i] = Meter.Garbage(() => GameLoop.Step(1 / 60f));
        Array.Sort(bytes);
        Costs.AreByClass = true;
        lobby.Pass(1);
        Costs.AreByClass = false;
        Assert.True(bytes[60] < 200, $"The usual frame leaves {bytes[60]} bytes. In a second: {Costs.TakeLitterers(5)}");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void A_quest_leads_to_its_mission_at_its_own_difficulty(int diffcult)
    {
        using var lobby = new TestLobby();
        Follow(QuestType.AnyMissionBattleWin);
        Assert.Equal(("World", diffcult == 1), (lobby.Page.Name, KzSetting.IsHard()));
        Follow(QuestType.MissionBattleWin);
        Assert.Equal(("Chapter1", "MessageBoxBattleInfo"), (lobby.Page.Name, lobby.Windows));
        lobby.StartBattle();
        Assert.Equal((diffcult, diffcult == 1), (Kz2BattleMain.instance.diffcult, KzSetting.IsHard()));

        void Follow(QuestType kind)
        {
            KzSetting.SetHardMode(diffcult == 0);
            lobby.Show("Quest");
            var quest = new DataRandomQuest();
            RandomQuestCreate.NewRandom(kind, quest, diffcult, missionId: 1);
            var list = lobby.Page.Object.GetBelow<QuestNormalListPanel>();
            var row = list.nodeList.GetBelow<QuestInfoPanel>();
            row.Show(quest, list);
            row.buttonGo.Click();
            lobby.Rest();
        }
    }

    [Theory]
    [InlineData("8", false)]
    [InlineData("9", true)]
    public void What_bars_the_way_goes_with_its_mission(string mission, bool stays)
    {
        using var lobby = new TestLobby(player => WinUpTo(player, 8));
        var barrier = new SceneObject(mission).Add<KzMissionIcon_Front>().Object;
        lobby.Pass(0.1f);
        Assert.Equal(stays, barrier.IsOn);
    }
}

using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class HistoryTests : IDisposable
{
    readonly TestLobby lobby = new();

    public HistoryTests() => KzMsgBoxUserInfo.registerTipsShown = true;
    public void Dispose() => lobby.Dispose();

    void BackTo(string page, string subWindow = "")
    {
        lobby.Tap("Buttons/GoBack");
        Assert.Equal((page, subWindow), (lobby.Page.Name, lobby.Page.subWindow));
    }

    [Fact]
    public void Back_retraces_every_step_also_through_pages_of_no_label()
    {
        foreach (var page in (string[])["Chapter1", "Quest", "Item", "Settlement"]) lobby.Show(page);
        Assert.Equal(LobbyMainLabel.World, LobbyMainLabelInfo.curMainLabel);
        BackTo("Item");
        BackTo("Quest");
        BackTo("Chapter1");
        BackTo("World");
        Assert.Null(Scene.Find("Buttons/GoBack"));

        // What was left without "Back" is forgotten at the main page.
        foreach (var page in (string[])["Chapter1", "Quest", "World", "Chapter2"]) lobby.Show(page);
        BackTo("World");
    }

    [Fact]
    public void Each_label_keeps_its_page_and_the_window_over_it()
    {
        lobby.Show("Chapter1");
        lobby.Tap("Missions/5");
        lobby.Tap("MainLabels/Armory");
        lobby.Tap("Toggles/ItemWarehouse");
        Assert.Equal("", lobby.Windows);

        lobby.Tap("MainLabels/World");
        Assert.Equal(("Chapter1", "MessageBoxBattleInfo"), (lobby.Page.Name, lobby.Windows));
        Assert.StartsWith("1-5 ", TestLobby.Read("MessageBoxBattleInfo/Slide/Box/Title"));
        lobby.Tap("Buttons/Close");
        Assert.Equal("", lobby.Page.subWindow);

        lobby.Tap("MainLabels/Armory");
        Assert.NotNull(Scene.Find("Armory/ItemsPanel"));
        Assert.Null(Scene.Find("Armory/ForgePanel"));
    }

    [Fact]
    public void The_base_keeps_its_side_through_dialogs_and_visits_elsewhere()
    {
        lobby.Tap("MainLabels/Base");
        lobby.Tap("Toggles/PVE");
        lobby.Tap("PVE/Pirates");
        lobby.Tap("Choice/4");
        lobby.Tap("Buttons/FleetInUse");
        lobby.Tap("Buttons/GoBack");
        Assert.Equal("MessageBoxBattlePirateInfo", lobby.Windows);
        Assert.True(Scene.Find("Choice/4").Get<Toggle>().IsOn);

        lobby.Tap("Buttons/Close");
        lobby.Tap("Right/More");
        lobby.Tap("Box/Vip");
        BackTo("Base", "PVE");
        Assert.Equal("", lobby.Windows);
        Assert.NotNull(Scene.Find("Places/PVE"));
        Assert.Null(Scene.Find("Places/PVP"));
    }

    [Fact]
    public void A_raid_ends_where_it_was_begun_and_the_pirates_move_on()
    {
        bool AreNearTheYard() => Scene.Find("World/Pirates") != null;
        var wereNearTheYard = AreNearTheYard();
        lobby.Tap("MainLabels/Base");
        lobby.Tap("Toggles/PVE");
        lobby.Tap("PVE/Pirates");
        lobby.StartBattle();
        lobby.Withdraw();
        Assert.Equal(("Base", "PVE"), (lobby.Page.Name, lobby.Page.subWindow));
        lobby.Show("World");
        Assert.Equal((!wereNearTheYard, wereNearTheYard), (AreNearTheYard(), Scene.Find("World/OtherPirates") != null));
    }

    [Fact]
    public void One_face_is_chosen_at_a_time_and_the_server_keeps_it()
    {
        lobby.Tap("Player/Avatar");
        lobby.Tap("Faces/Moth");
        Assert.Single(Scene.Find("Faces").AllBelow<Toggle>(), face => face.IsOn);
        lobby.Tap("Box/OK");
        lobby.Change(_ => { });
        Assert.Equal("Moth", KzWorldData.user.avatar);
    }

    [Fact]
    public void The_more_dialog_closes_whoever_has_opened_it()
    {
        lobby.Tap("MenuButton");
        lobby.Tap("List/More");
        lobby.Tap("Box/Mail");
        Assert.Equal("Mail", lobby.Page.Name);
        Assert.False(TavoModalDialogManager.inModel);
    }

    [Fact]
    public void A_login_that_is_renewed_while_the_lobby_makes_its_pages_only_delays_them()
    {
        var first = KzLobbyMain.instance;
        using var serverMayGoOn = new ManualResetEventSlim();
        lobby.Server.Live.Worker.Ask(() => serverMayGoOn.Wait(TimeSpan.FromMinutes(1)));
        GameClient.Relogin();
        lobby.Until(() => !KzWorldData.isDataOK, "the records are asked for");
        Scene.Load(KzFirstLoading.lobbyScene);
        lobby.Until(() => KzLobbyMain.instance != null && KzLobbyMain.instance != first);
        lobby.Pass(0.2f);
        serverMayGoOn.Set();
        lobby.Until(() => lobby.Page != null && !FullScreenBlockController.instance.blackMask.shown, "the lobby is uncovered");
        lobby.Show("Fleet");
        Assert.Equal("FleetInUse", lobby.Page.Name);
    }

    [Fact]
    public void A_page_whose_turn_comes_while_a_login_has_emptied_the_records_waits_for_its_end()
    {
        foreach (var page in (string[])["FleetView", "Armory", "Cruise", "Chapter2", "Shop"])
        {
            lobby.Pages.Show(page);
            GameClient.Relogin();
            lobby.Until(() => !KzWorldData.isDataOK, "the records are asked for");
            GameLoop.Step(LobbyPageManager.switchTime);
            lobby.Rest();
            Assert.Equal((page, true), (lobby.Page.Name, lobby.Page.Object.IsActive));
        }
    }

    [Fact]
    public void A_new_login_shows_the_fleet_and_the_tab_that_were_open()
    {
        const int secondFleet = 2;
        lobby.Show("Cruise");
        var cruise = (KzCruisePage)lobby.Page;
        ((KzCruiseFleetMainViewPanel)cruise.panelMainView).buttonNextFleet.OnPointerClick(new PointerEvent());
        LogInAgain();
        Assert.Equal((KzCruisePage.SubLabel_CruiseFleetView, secondFleet), (cruise.subWindow, cruise.data));

        cruise.ShowFleetEditPanel(secondFleet, 0);
        UIFriendListMsgBox.ShowSubWindow();
        LogInAgain();
        Assert.Equal((KzCruisePage.SubLabel_CruiseFleetEdit, secondFleet), (cruise.subWindow, cruise.panelFleetEdit.fleetId));

        lobby.Show("FleetView");
        lobby.Tap("Toggles/SimpleUnit");
        LogInAgain();
        Assert.True(((KzFleetViewPage)lobby.Page).simpleUnitListPanel.shown);

        void LogInAgain() => lobby.Change(_ => { });
    }

    [Fact]
    public void A_page_whose_turn_comes_as_the_line_breaks_asks_nothing_on_it()
    {
        Tween.After(0.1f, lobby.HangUp).OnRealTime();    // in the same long frame, right before the mask covers the old page
        lobby.Pages.Show("Mail");
        GameLoop.Step(LobbyPageManager.switchTime);
        lobby.Until(() => !GameClient.isLoginOK, "the loss is noticed");
        lobby.Rest();
        Assert.Equal(("Mail", true), (lobby.Page.Name, lobby.Page.Object.IsActive));
        lobby.ForgetLostRequests();
    }

    [Fact]
    public void A_change_behind_the_mask_is_dropped_when_a_login_has_emptied_the_records()
    {
        lobby.Show("FleetInUse");
        var hasChanged = false;
        lobby.Pages.ShowSwitchMask(() => hasChanged = true, time: 30);
        GameClient.Relogin();
        lobby.Until(() => !KzWorldData.isDataOK, "the records are asked for");
        Tween.Complete(lobby.Pages.pageSwitchMask);
        lobby.Rest();
        Assert.Equal((false, "FleetInUse"), (hasChanged, lobby.Page.Name));
    }

    [Fact]
    public void Every_page_opens_and_has_a_way_out()
    {
        foreach (var page in lobby.Pages.Object.OfChildren<LobbyPagePanel>().Where(page => page.Name is not ("UnitView" or "World")).ToList())
        {
            lobby.Show("World");
            lobby.Show(page.Name);
            Assert.Same(page, lobby.Page);
            var hasLabels = !page.hideMainLabel && Scene.Find("MainLabels/World").Rect.IsOnScreen;
            Assert.True(page.isMainPage ? hasLabels : Scene.Find("Buttons/GoBack") != null, $"{page.Name} is a dead end.");
        }
    }
}

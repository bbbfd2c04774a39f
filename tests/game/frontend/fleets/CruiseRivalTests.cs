using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Players;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

/// <summary>The player and Mara are both at sea.</summary>
public sealed class CruiseRivalTests : IDisposable
{
    const int Score = 5000;

    readonly WholeGame game = new();
    readonly Rival rival;

    public CruiseRivalTests()
    {
        game.Cruise(playerLevel: 25, battles: 5);
        var past = new Veteran();
        rival = Task.Run(() => Rival.Arrive(game.Server.Live, past)).Result;
        Task.Run(() => rival.Sail(Score)).Wait();
        game.AwaitEnemy();
    }

    public void Dispose()
    {
        rival.Dispose();
        game.Dispose();
    }

    static int Points => KzWorldData.items[PlayerItemName.CruiseWinPoint];
    static int Models => ModelExhibitNode.nodeInvisible.Children.Count(model => model.Name.EndsWith(".1"));

    static T Dialog<T>() where T : class =>
        TavoModalDialogManager.instance.callStack.Concat(KzLobbyMain.pageMDManager.callStack).OfType<T>().SingleOrDefault();

    static List<KzCruisePVPRecordItemPanel> RowsOf(Component dialog) => dialog == null ? [] : dialog.Object.AllBelow<KzCruisePVPRecordItemPanel>();

    void BeAttacked(int times)
    {
        for (var i = 0; i < times; i++) Task.Run(() => rival.AttackAndLose(Score)).Wait();
    }

    void OnStore(FormattableString change) => game.Server.Live.Worker.Ask(() => game.Server.Live.Store.Run(change)).Wait();

    List<KzCruisePVPRecordItemPanel> AwaitRows<T>(int count) where T : Component
    {
        game.Until(() => RowsOf(Dialog<T>()).Count == count && isQuiet, $"there are {count} rows");
        return RowsOf(Dialog<T>());
    }

    /// <summary>Opens the records, taps her ship in the only one, and orders its view.</summary>
    void LookAtHerShip()
    {
        KzCruisePVPRecordMainPanel.ShowSubWindow();
        var cell = AwaitRows<KzCruisePVPRecordMainPanel>(1)[0].panelOppFleetInfo.Object.GetBelow<GenericUnitGridButton>();
        cell.OnPointerClick(new PointerEvent());
        game.Until(() => Scene.Find("CustomUnitView") != null, "her ship's popup is open");
        Click(Scene.Find("CustomUnitView").Get<Button>());
    }

    [Fact]
    public void Her_five_flagships_are_fought_and_a_broken_off_battle_is_a_defeat_on_record()
    {
        game.Meet(KzCruiseMode.PVP);
        game.StartCruiseBattle();
        Assert.Equal(5, Ships(1).Count(ship => ship is CustomUnit));
        Assert.False(WatchFleets().IsWon);
        game.Return();
        Assert.True(AwaitRows<KzMsgBoxCruisePVPResult>(1)[0].goLoseBackground.IsOn);
        KzMsgBoxCruisePVPResult.HideWindow();

        game.Meet(KzCruiseMode.PVP);
        game.StartCruiseBattle();
        game.Restart();
        LobbyPageManager.instance.Show(KzCruisePage.pageName);
        var row = AwaitRows<KzMsgBoxCruisePVPResult>(1)[0];
        Assert.True(row.goLoseBackground.IsOn);
        Assert.Contains(Rival.Name, row.panelOppFleetInfo.textFleetName.Content);
        Assert.Equal(2, game.OnServer(_ => game.Server.Live.Store.Value<int>($"SELECT score FROM ranks WHERE player = {rival.Id}")));
    }

    [Fact]
    public void Only_attacks_that_were_beaten_off_pay_and_only_once()
    {
        var before = Points;
        BeAttacked(3);
        OnStore($"UPDATE battles SET result = {KzBattleResult.Win} WHERE id = (SELECT min(id) FROM battles)");
        TavoNetworkTime.SyncAtOnce();
        var rows = AwaitRows<KzCruisePVPDefenceNoticeMainPanel>(3);
        Assert.Equal([true, true, false], rows.Cast<KzCruisePVPNoticeItemPanel>().Select(row => row.goRewardPanel.IsOn));
        Assert.Equal("3 attacks: 2 beaten off, 1 lost.", Dialog<KzCruisePVPDefenceNoticeMainPanel>().textDesc.Content);
        Assert.True(Dialog<KzCruisePVPDefenceNoticeMainPanel>().buttonReturn.Interactable);

        game.Change(_ => { });
        Assert.Equal((before + 4, 0), (Points, KzWorldData.heart.pvpDefenceNoticeCount));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_base_tells_of_attacks_too_and_leads_through_the_records_to_her_flagship_and_back()
    {
        game.Open("Base");
        BeAttacked(1);
        TavoNetworkTime.SyncAtOnce();
        AwaitRows<KzCruisePVPDefenceNoticeMainPanel>(1);
        TavoModalDialogManager.ExitAllWindow();

        LookAtHerShip();
        game.Until(() => LobbyPageManager.CurPage is KzUnitViewPage && !LobbyPageManager.InSwitching, "her ship is shown");
        Assert.Equal(Rival.Name, KzUnitViewUIEvent.events.player.playerBase.nickName);
        Assert.NotNull(KzUnitViewPage.instance.goWorldObject.GetBelow<CustomUnit>());

        LobbyPageManager.instance.GoBack();
        game.Until(() => LobbyPageManager.CurPage is KzBasePage && !LobbyPageManager.InSwitching, "the base is back");
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_notice_comes_although_the_first_answer_was_lost()
    {
        BeAttacked(1);
        KzWorldData.heart.pvpDefenceNoticeCount = 1;
        game.Until(() => KzCruisePVPDefenceNoticeMainPanel.inGetting, "the notice is asked for");
        GameClient.Relogin();
        AwaitRows<KzCruisePVPDefenceNoticeMainPanel>(1);
    }

    [Fact]
    public void Records_are_shown_without_their_fleet_deleted_and_leave_no_models_behind()
    {
        BeAttacked(3);
        OnStore($"UPDATE battles SET defenderRead = {KzPVPRecordReadState.Normal}");
        OnStore($"UPDATE battles SET attackerData = {"{}"} WHERE id = (SELECT min(id) FROM battles)");
        game.Meet(KzCruiseMode.Guerrilla);
        var models = Models;

        KzCruisePVPRecordMainPanel.ShowSubWindow();
        var rows = AwaitRows<KzCruisePVPRecordMainPanel>(3);
        Assert.Equal([true, true, false], rows.Select(row => row.panelOppFleetInfo.Object.IsOn));
        Assert.True(Models > models);
        Click(rows[0].buttonDelete);
        Dialog<KzCruisePVPRecordMainPanel>().Exit(ModalDialogExitCode.Close);
        game.Until(() => Models == models, "her ships are gone");

        KzCruisePVPRecordMainPanel.ShowSubWindow();
        AwaitRows<KzCruisePVPRecordMainPanel>(2);
        Click(Dialog<KzCruisePVPRecordMainPanel>().buttonDeleteAll);
        game.Until(() => Dialog<KzCruisePVPRecordMainPanel>() == null, "the window has closed");

        KzCruisePVPRecordMainPanel.ShowSubWindow();
        var window = Dialog<KzCruisePVPRecordMainPanel>();
        game.Until(() => window.goEmpty.IsOn, "there are no records");
        Assert.False(window.buttonDeleteAll.Interactable);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Her_ship_can_be_looked_at_from_a_record_that_closes_behind_it()
    {
        BeAttacked(1);
        OnStore($"UPDATE battles SET defenderRead = {KzPVPRecordReadState.Normal}");
        LookAtHerShip();
        game.Until(() => LobbyPageManager.CurPage == KzUnitViewPage.instance, "the page has changed");
        var later = Clock.RealNow + 2;
        game.Until(() => Clock.RealNow > later);
        Assert.NotEmpty(KzUnitViewPage.instance.nodeUnitModelShow.AllBelow<CustomUnit>());
    }
}

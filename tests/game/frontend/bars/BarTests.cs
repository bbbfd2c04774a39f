using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>What lies around the pages: the bars, and the menu of the world map.</summary>
public sealed class BarTests : IDisposable
{
    readonly TestLobby lobby = new();

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void A_new_row_of_labels_takes_the_place_of_the_old_one_and_goes_with_the_page()
    {
        List<string> taps = [];
        SPageLabelButtonInfo Label(string name) => new(name, _ => taps.Add(name));

        lobby.Pages.ShowLabels([Label("Fleet"), Label("Close")], -2, 0);
        lobby.Rest();
        lobby.Tap("Bar2/Close");
        lobby.Pages.ShowLabels([Label("GoBack")], -2, 0);
        lobby.Rest();
        Assert.True(Scene.Find("Bar2/Close") == null);
        lobby.Tap("Bar1/GoBack");
        Assert.Equal(["Close", "GoBack"], taps);

        lobby.Pages.ShowLabels([.. Enumerable.Repeat(Label("Close"), 4)], -2, 0);
        lobby.ExpectError("more than bar list");
        lobby.Show("Item");
        Assert.True(Scene.Find("Bar1/GoBack") == null);
    }

    [Fact]
    public void The_menu_marks_a_ship_that_can_be_unlocked_and_closes_at_a_touch_beside_it()
    {
        var menu = KzLobbyMenu.instance.Get<MenuResizer>();
        lobby.Tap("MenuButton");
        Assert.True(menu.isMax && Scene.Find("List/Fleet/ToDo/Ring") != null);
        Assert.True(Scene.Find("List/Settlement").Get<Button>().Interactable);
        lobby.Tap("World/Edges/Mode");
        Assert.False(menu.IsInShown());

        lobby.Change(player => player.ShipTypes.ForEach(type => type.Blueprints = 0));
        lobby.Tap("MenuButton");
        Assert.True(menu.isMax && Scene.Find("List/Fleet/ToDo/Ring") == null);
    }

    [Fact]
    public void The_guide_bar_stops_offering_fuel_that_the_briefing_has_poured_in()
    {
        lobby.Change(player => player.Info.Fuel = 10);
        lobby.Show("Chapter1", KzChapterPage.SubLabel_BattleInfo, new BattleEnterInfo { mode = KzGameMode.Mission, id = 4 });
        Assert.Contains(" x", TestLobby.Read("Buttons/UseFuelBox/Text"));
        lobby.Tap("Box/Refill");
        Assert.DoesNotContain(" x", TestLobby.Read("Buttons/UseFuelBox/Text"));
    }

    [Fact]
    public void Dear_fuel_gets_cheaper_in_whole_steps_and_keeps_the_rest_of_the_time()
    {
        var began = TavoNetworkTime.time.AddMinutes(-25);
        var purse = new KzPlayerInfoData { maxFuel = 3, fuelPriceReduceTime = began };
        for (var i = 0; i < 4; i++) purse.BuyFuel();
        purse.RefreshFuelAdd();
        Assert.Equal((3, 1, began.AddMinutes(20)), (purse.fuel, purse.fuelPriceAdd, purse.fuelPriceReduceTime));
    }

    [Fact]
    public void A_lesson_can_open_the_menu()
    {
        new SceneObject("Step").Add<Function_MainMenuOpen>().Show([]);
        lobby.Pass(1);
        Assert.True(KzLobbyMenu.instance.Get<MenuResizer>().isMax);
    }
}

using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class PartPopupTests : Dockyard
{
    static List<PartGridButton> Cells => Find("Parts/Grid").AllBelow<PartGridButton>().FindAll(cell => cell.Object.Rect.IsOnScreen);

    [Fact]
    public void A_starred_part_is_taken_apart_only_when_unlocked_and_its_bills_are_paid_once()
    {
        var id = new PartFilter().SetOnlyNoInstall(true).SetQuality(PartQuality.Excellent2).Get()[0].id;
        game.Change(player => player.Parts.Find(part => part.Id == id).Star = 2);
        var starred = KzWorldData.parts.Get(id);
        starred.GetResolveStarUp_RandomQuality(out var price, out _);
        var bills = KzWorldData.account.bill;

        Open("UnitEditor");
        Tap("ToWarehouse");
        Find("Warehouse/Parts").Get<PartWarehouseView>().ChangeFilter(PartRTypeHelper.SubToRandomType(starred.sub));
        Tap(Cells.First(cell => cell.partData == starred).Object);
        Tap("Operations/More");
        Tap("List/Lock");
        TavoModalDialogManager.ExitWindow(ModalDialogExitCode.Close);
        Tap("Operations/Resolve");
        Assert.Equal(KzUIUtils.Msg("PartOperForbiddenBecauseOfLock"), Notice);

        TavoPopupTextWindow.HideMsg();
        game.Do(starred.DTRL_UnsetUserFlag_Lock);
        Tap("Operations/Resolve");
        Assert.Contains($"{price}", TextOf("Yes/Tips"));
        Tap("Box/Yes", times: 2);
        Assert.Equal((false, bills - price), (starred.isInList, KzWorldData.account.bill));
        ExpectServerToAgree();
    }

    // An opponent with the veteran's own records.
    static PlayerData Rival()
    {
        var rival = new PlayerData();
        rival.InitMain();
        (rival.playerType, rival.faction, rival.sourceList) = (PlayerType.RealPlayer, KzConst.rebelFaction, null);
        return rival;
    }

    [Fact]
    public void Another_players_drivers_can_be_looked_at_but_not_trained()
    {
        var ship = Roster.GetUnitInUse(0);
        var (prices, driver) = (new DriverPrices(ship), new DataDriver { name = InfoDriver.RandomDriver(ship.type, ship.name).name, level = 1 });
        game.Do(() => DataAPI.GenericUnits_DriverSlotUnlock(ship.name, 0, prices.SlotUnlock(0)));
        game.Do(() => DataAPI.GenericUnits_DriverAddAndInstall(ship.name, 0, driver, prices.create));
        var rival = Rival();
        rival.LoadSourceList();

        Open("Item");
        var cell = Resources.Load<Template>("GUI/Roster/UnitCell").Copy<GenericUnitGridButton>(LobbyPageManager.CurPage.Object);
        cell.Object.Rect.Place(100, 400, 188, 188);
        cell.Show(rival.sourceList.GetUnitSource(ship.name), true, null, null);
        Tap(cell.Object);
        Assert.Equal(["DriverView"], Find("PopupPVPUnitInfoWindow/Operations").Children.Select(button => button.Name));
        Tap("Operations/DriverView");
        Assert.Equal(driver.desc, TextOf("PopupDriverListView/Slot1/Words/Gives"));
        Assert.EndsWith(TavoLocalization.Get("DriverNoInstall"), TextOf("PopupDriverListView/Slot2/Words/Name"));
        rival.ClearSourceList();
    }

    [Fact]
    public void Another_players_ship_shows_its_parts_without_operations_and_leaves_no_model_behind()
    {
        var rival = Rival();
        Open("UnitView", new object[] { rival, 2 });
        var ship = rival.sourceList.GetCustomUnit(2);
        Assert.Equal("Long Answer", TextOf("Name/Text"));

        Tap("SlotLayerButton_Weapon");
        Tap("ViewSlot/Part");
        Assert.Same(ship, Find("PopupPVPPartInfoWindow").Get<PartInfoPanel>().part.unit);
        Assert.Null(Scene.Find("PopupPVPPartInfoWindow/Operations"));

        Open("Item");
        Assert.True(ship.IsDestroyed);
    }
}

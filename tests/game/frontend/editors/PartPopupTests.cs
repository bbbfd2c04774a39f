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
        var starred = WorldData.parts.Get(id);
        starred.GetResolveStarUp_RandomQuality(out var price, out _);
        var bills = WorldData.account.bill;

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
        Assert.Equal((false, bills - price), (starred.isInList, WorldData.account.bill));
        ExpectServerToAgree();
    }

    [Fact]
    public void Another_players_ship_shows_his_parts_without_operations_and_leaves_no_model_behind()
    {
        var rival = new PlayerData();
        rival.InitMain();
        (rival.playerType, rival.faction, rival.sourceList) = (PlayerType.RealPlayer, KzConst.rebelFaction, null);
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

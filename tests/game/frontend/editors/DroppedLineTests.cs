using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The connection really breaks while the player is at work. What they did is then done whole or not at all.</summary>
public sealed class DroppedLineTests() : Slipway(overBadLine: true)
{
    void Cut(bool doesRequestArrive)
    {
        if (doesRequestArrive) game.Line.LoseAnswer();
        else game.Line.BreakAfter(0);
    }

    void AwaitLoss()
    {
        if (GameClient.isLoginOK && !GameClient.isInWaiting) TavoNetworkTime.SyncAtOnce();    // a silent game would not notice
        game.Until(() => !GameClient.isLoginOK, "the loss is noticed");
    }

    void ComeBack()
    {
        game.Line.Mend();
        game.Rest();
        game.ForgetLostRequests();
    }

    [Fact]
    public void A_part_in_the_air_finds_its_way_home_and_the_work_goes_on_where_it_was()
    {
        OpenWeapons();
        Tap("NextShip");
        var before = Figures();
        foreach (var isBackBeforeTheDrop in new[] { false, true })
        {
            Drag(FrameOf(PartSub.WeaponLight).Object, Find("Warehouse/Grid"), meanwhile: () =>
            {
                Cut(doesRequestArrive: false);
                AwaitLoss();
                if (isBackBeforeTheDrop) ComeBack();
            });
            ComeBack();
            Assert.Equal((2, SlotLayer.Weapon, false), (Ship.customUnitId, KzUnitEditorUIEvent.curSlotLayer, KzUnitEditorUIEvent.inDragging));
            Assert.Equal(before, Figures());
            Assert.All(Find("UnitEditor").AllBelow<PartGridDragButton>(), cell => Assert.NotNull(cell.Object.GetAbove<IPartSlot>()));
        }

        var gun = FrameOf(PartSub.WeaponLight).Get();
        Drag(FrameOf(PartSub.WeaponLight).Object, Find("Warehouse/Grid"));
        Assert.False(gun.isInstalled);
        ExpectEveryPartInOnePlace();
        ExpectServerToAgree();
    }

    [Fact]
    public void A_flagship_in_the_air_stays_in_its_fleet()
    {
        Open("FleetInUse");
        Tap("Types/CustomUnit");
        Drag(Find("Flagships/Slot1"), Find("List/Grid"), meanwhile: () =>
        {
            Cut(doesRequestArrive: false);
            AwaitLoss();
            ComeBack();
        });
        Assert.Equal([1, 2, 3], KzWorldData.fleetInUse.customUnits);
        Drag(Find("Flagships/Slot1"), Find("Flagships/Slot3"));
        Assert.Equal([3, 2, 1], KzWorldData.fleetInUse.customUnits);
        ExpectServerToAgree();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_part_that_is_taken_off_and_sold_as_the_line_breaks_is_either_there_or_paid(bool doesRequestArrive)
    {
        OpenWeapons();
        var gun = FrameOf(PartSub.WeaponLight).Get();
        var id = gun.id;
        var money = Money;
        var price = gun.GetSellMoney();
        var count = KzWorldData.parts.all.Count;
        Cut(doesRequestArrive);
        Drag(FrameOf(PartSub.WeaponLight).Object, Find("Warehouse/Grid"));
        PartDisposal.Sell([gun]);
        AwaitLoss();
        Assert.Null(PartDisposal.Sell([Spares[0].partData]));
        ComeBack();

        var isSold = !KzWorldData.parts.all.ContainsKey(id);
        Assert.Equal(isSold ? (money + price, count - 1) : (money, count), (Money, KzWorldData.parts.all.Count));
        Assert.Null(PartDisposal.Sell([gun]));    // a record of the last login
        ExpectEveryPartInOnePlace();
        ExpectServerToAgree();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_part_shop_announces_no_sale_that_the_server_has_not_answered(bool doesRequestArrive)
    {
        Open("PartShop");
        var (money, price) = (Money, PartWarehouseSelectMsgBox.Spare().SetQuality(PartQuality.Superior1).Get().Sum(part => part.GetSellMoney()));
        Cut(doesRequestArrive);
        game.Tap("Sell/Superior", andRest: false);
        game.Until(() => Notice != "", "the player is told");
        Assert.Equal(KzUIUtils.Msg("DealUnanswered"), Notice);
        ComeBack();

        var isSold = !PartWarehouseSelectMsgBox.Spare().SetQuality(PartQuality.Superior1).Has();
        Assert.Equal(isSold ? money + price : money, Money);
        Assert.False(FullScreenBlockController.instance.inputBlock.shown);
        ExpectServerToAgree();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_suggestion_that_is_taken_as_the_line_breaks_is_installed_levelled_and_paid_or_none_of_these(bool doesRequestArrive)
    {
        foreach (var gun in Roster.GetCustomUnit(1).allParts.Where(part => part.partSub == PartSub.WeaponLight).ToList()) CorePartOper.Uninstall(gun);
        Open("Item");
        game.ExpectServerToAgree();
        var analysis = new CoreCustomUnitPartAnalyticFleet();
        analysis.AnalyzeFleet();
        var (advice, change) = (analysis.suggestResult[0], new CoreFleetSuggestPartChange());
        var (id, money, level) = (advice.suggest.id, Money, advice.suggest.level);
        var (levels, price, _) = change.PlanLevels(advice);

        Cut(doesRequestArrive);
        change.Add(advice, upgrade: true);
        change.Commit();
        AwaitLoss();
        ComeBack();

        var part = KzWorldData.parts.Get(id);
        Assert.Equal(part.isInstalled ? (money - price, level + levels) : (money, level), (Money, part.level));
        Assert.False(CoreFleetSuggestPartChange.IsStillPossible(advice));
        ExpectEveryPartInOnePlace();
        ExpectServerToAgree();
    }
}

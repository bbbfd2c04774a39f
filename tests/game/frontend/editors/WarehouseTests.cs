using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class WarehouseTests : Dockyard
{
    static List<PartGridButton> Cells => Find("Parts/Grid").AllBelow<PartGridButton>().FindAll(cell => cell.Object.Rect.IsOnScreen);

    static PartWarehouseSelectMsgBox SelectBox() =>
        TavoModalDialogManager.ShowWindow(PartWarehouseSelectMsgBox.windowName).Get<PartWarehouseSelectMsgBox>();

    [Fact]
    public void Parts_are_listed_by_the_rank_of_their_quality_and_criteria_count_only_once_they_are_set()
    {
        var spares = new PartFilter().SetOnlyNoInstall(true).Get();
        Assert.Equal([8, 6, 3, 2, 1, 0], spares.Select(part => part.quality).Distinct());
        Assert.Equal(KzWorldData.parts.count, spares.Count);
        Assert.Equal(KzWorldData.parts.all.Count, new PartFilter().SetQuality(-1).SetPartSub(PartSub._Error).SetOperEnable("Polish").Get().Count);
        Assert.False(new PartFilter().SetPartSub([]).Has());
        Assert.False(new PartFilter().SetSlotLayer(SlotLayer.None).Has());
    }

    [Fact]
    public void A_part_that_is_promised_to_one_cost_is_not_offered_for_another()
    {
        var epic = new PartFilter().SetOnlyNoInstall(true).SetQuality(PartQuality.Epic3);
        var (promised, count) = (epic.Get()[0], epic.Get().Count);
        var promises = new ConsumeLock();
        promises.AddParts(promised.id);
        var box = SelectBox();
        box.ShowSelect(epic.SetLock(promises), PartRType._Error);
        Pass(0.4f);
        Assert.Equal(count - 1, Cells.Count);

        var picked = Cells[0].partData;
        Tap(Cells[0].Object);
        Assert.NotSame(promised, picked);
        Assert.Equal((picked, ModalDialogExitCode.Yes), (box.selectList.GetList().Single(), box.exitCode));
    }

    [Fact]
    public void A_limited_choice_is_filled_with_the_weakest_and_then_takes_no_more()
    {
        var box = SelectBox();
        box.ShowMultiSelect_Sell(5);
        Pass(0.4f);
        Tap("Orders/All");
        var weakest = PartWarehouseSelectMsgBox.Spare().Get()[^5..];
        Tap(Cells.First(cell => !weakest.Contains(cell.partData)).Object);
        Assert.Equal(weakest.Select(part => part.id).Order(), box.selectList.GetList().Select(part => part.id).Order());
        Assert.Contains("5/5", TextOf("Parts/Count"));
    }

    [Fact]
    public void Selling_all_superior_parts_spares_the_locked_and_the_levelled()
    {
        var superior = PartWarehouseSelectMsgBox.Spare().SetQuality(PartQuality.Superior1).Get();
        var (locked, levelled) = (superior[0], superior[1]);
        game.Do(locked.DTRL_SetUserFlag_Lock);
        game.Do(() => DataAPI.Parts_LevelUp(levelled, 1, Deals.Money(levelled.GetLevelUpMoneyCost(-1))));
        var expected = Money + superior.Skip(2).Sum(part => part.GetSellMoney());

        Open("Item");
        Resources.Load<Template>("GUI/Parts/PartShopPanel").Copy<PartShopMainPanel>(LobbyPageManager.CurPage.Object).Show();
        Pass(0.1f);
        Tap("Sell/Superior", times: 2);
        Pass(ConfigMisc._.PartShopBatchWaitTime);
        Assert.Equal(expected, Money);
        Assert.Equal([locked, levelled], superior.Where(part => part.isInList));

        Tap("Resolve/Excellent");
        Assert.False(PartWarehouseSelectMsgBox.Spare().SetQuality(PartQuality.Excellent2).Has());
        ExpectServerToAgree();
    }

    [Fact]
    public void Every_kind_of_part_has_a_whole_popup()
    {
        Open("Item");
        foreach (var part in KzWorldData.parts.all.Values.DistinctBy(part => (part.name, part.quality, part.isInstalled)))
        {
            var panel = PartInfoPopupWindow.Show(part, Screen.Center, true);
            panel.Show(part, null, null, PartInfoShowFlag.MainframeInfo | PartInfoShowFlag.SellPrice, "");
            Assert.Equal(part.nameText, TextOf("Head/Name"));
            Assert.DoesNotContain(Find("PopupPartInfoWindow").AllBelow<Text>(), text => text.Content.StartsWith('%'));
        }
        Assert.All(Roster.customUnits, source => Assert.DoesNotContain(((CustomUnit)source.unit).allParts, part => part == null));
    }

    [Fact]
    public void A_part_on_the_shelf_counts_for_no_set()
    {
        Open("Item");
        var part = PartRandom.CreatePart_DefaultQPI("MN_S_Rudder");
        PartInfoPopupWindow.Show(part, Screen.Center, true).Show(part, null, null, PartInfoShowFlag.None, "");
        Assert.Contains(Find("PopupPartInfoWindow").AllBelow<Text>(), text => text.Content.Contains(" 0/4"));
    }

    [Fact]
    public void A_new_part_that_suits_two_flagships_goes_to_only_one()
    {
        foreach (var ship in CoreFleetSuggestUpgrade.flagships)
            foreach (var gun in ship.allParts.Where(part => part.partSub == PartSub.WeaponLight).ToList()) CorePartOper.Uninstall(gun);
        PartDisposal.SendPendingDesigns();
        foreach (var part in KzWorldData.parts.all.Values.Where(part => part.isNew).ToList()) game.Do(part.DTRL_UnsetUserFlag_New);
        var gift = new PartFilter().SetOnlyNoInstall(true).SetPartSub(PartSub.WeaponLight).SetLevel(1, 1).Get()[^1];
        game.Do(() => DataAPI.Parts_UserFlagSet(gift, gift.CalcUserFlag_New_Set()));

        Open("Item");
        Assert.True(KzFleetSuggestPartChangePanel.CheckIsNeedShow());
        var panel = Resources.Load<Template>("GUI/Fleet/SuggestPartsPanel").Copy<KzFleetSuggestPartChangePanel>(LobbyPageManager.CurPage.Object);
        panel.Object.Rect.Place(80, 400, 920, 700);
        panel.Init(null);
        Pass(0.1f);
        Assert.Equal(3, panel.viewContent.ChildCount);

        var (money, shown) = (Money, TextOf("Install/Tips"));
        Tap("SuggestionRow/Install", times: 2);
        Assert.True(panel.IsEmpty());
        Assert.Equal((1, false, Feedback.Money(money - Money)), (gift.installOn, gift.isNew, shown));
        Assert.Equal(gift.level, Roster.GetPart(gift).levelBase);
        ExpectServerToAgree();
    }

    [Fact]
    public void Upgrade_all_may_spend_the_very_last_coin()
    {
        var hull = KzWorldData.parts.Get(KzWorldData.customUnits.Get(1).rootId);
        var level = hull.level;
        LeaveMoney(hull.GetLevelUpMoneyCost(level));
        var upgrade = new CoreFleetSuggestUpgrade();
        Assert.True(upgrade.Do(out var isComplete, out _, out _));
        game.Do(upgrade.Commit);

        Assert.Equal((false, 0, level + 1), (isComplete, Money, Roster.GetCustomUnit(1).rootPart.levelBase));
        Assert.False(upgrade.CanUpgrade(out var why, out var limitByLevel));
        Assert.Equal((KzUIUtils.Msg("NoEnoughMoney"), false), (why, limitByLevel));
        ExpectServerToAgree();
    }

    [Fact]
    public void A_question_about_all_levels_is_void_when_one_has_been_raised_meanwhile()
    {
        var ship = Roster.GetCustomUnit(1);
        var (all, one) = (new CoreFleetSuggestUpgrade(), new CoreFleetSuggestUpgradeCustomUnit(ship));
        Assert.True(all.Do(out _, out _, out _) && one.Do(out _, out _, out _));
        var hull = ship.rootPart.dataPart;
        game.Do(() => DataAPI.Parts_LevelUp(hull, 1, Deals.Money(hull.GetLevelUpMoneyCost(hull.level))));
        Assert.False(Answers.WasSent(all.Commit()) || Answers.WasSent(one.Commit()));
        ExpectServerToAgree();
    }

    [Fact]
    public void Upgrade_all_brings_new_ships_up_to_the_players_level_in_one_step()
    {
        game.Change(player => player.Parts.ForEach(part => part.Level = 1));
        LeaveMoney(9_000_000);
        foreach (var ship in KzWorldData.customUnits.unitIdList.Select(Roster.GetCustomUnit))
        {
            var upgrade = new CoreFleetSuggestUpgradeCustomUnit(ship);
            Assert.True(upgrade.Do(out var isComplete, out _, out _));
            Assert.All(ship.allParts, part => Assert.Equal(1, part.levelBase));
            game.Do(upgrade.Commit);
            Assert.True(isComplete && ship.leftPower >= 0);
            Assert.All(ship.allParts, part => Assert.Equal(Players.Veteran.Level, part.levelBase));
        }
        ExpectServerToAgree();
    }
}

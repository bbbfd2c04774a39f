using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class UnitEditorTests : Dockyard
{
    static CustomUnit Ship => KzUnitEditorUIEvent.events.curUnit;
    static List<KzUnitEditorUnitSlot> Frames => KzUnitEditorPage.instance.panelUnitView.AllBelow<KzUnitEditorUnitSlot>();
    static List<PartGridDragButton> Spares => Find("Grid/Page1").AllBelow<PartGridDragButton>();
    static KzUnitEditorUnitSlot FrameOf(PartSub kind) => Frames.First(frame => frame.slot.slotEnable == kind && frame.Get() != null);

    void OpenWeapons()
    {
        Open("UnitEditor", 1);
        Tap("SlotLayerButton_Weapon");
    }

    /// <summary>Records, designs and models tell the same about every part.</summary>
    static void ExpectEveryPartInOnePlace()
    {
        var carriers = WorldData.customUnits.all.Values.SelectMany(design => design.partIds, (design, part) => (part, design.id)).ToDictionary();
        Assert.All(WorldData.parts.all.Values, part => Assert.Equal(carriers.GetValueOrDefault(part.id), part.installOn));
        foreach (var design in WorldData.customUnits.all.Values)
            Assert.Equal(design.partIds.Order(), Roster.GetCustomUnit(design.id).allParts.Select(part => part.id).Order());
    }

    static string[] Figures() => [.. WorldData.customUnits.unitIdList.Select(Roster.GetCustomUnit).Select(ship =>
        $"{ship.nickName} {ship.hp} {ship.curPowerUsed}/{ship.powerSupply} {string.Join(' ', ship.summaryAttr)} "
        + string.Join(' ', ship.allParts.Select(part => $"{part.slotPlug.Name.Split('.')[0]}={part.id}")))];

    [Fact]
    public void No_order_of_drags_loses_or_doubles_a_part_and_the_ships_are_the_same_after_a_login()
    {
        var (dice, count, before) = (new Random(7), WorldData.parts.all.Count, Figures());
        OpenWeapons();
        for (var step = 0; step < 240; step++)
        {
            if (step % 20 == 19) KzUnitEditorUIEvent.UnitChange(dice.Next(1, 4), (SlotLayer)dice.Next(4));
            if (step % 20 == 19) Pass(0.4f);
            SceneObject[] things = [.. Frames.Select(frame => frame.Object), .. Spares.Take(8).Select(cell => cell.Object)];
            Drag(things[dice.Next(things.Length)], things[dice.Next(things.Length)]);
            ExpectEveryPartInOnePlace();
            Assert.All(Frames, frame => Assert.Equal(frame.slot.partPlugin == null ? null : frame.slot.partPlugin.dataPart, frame.Get()));
            TavoModalDialogManager.ExitAllWindow();
        }
        var built = Figures();
        Assert.NotEqual(before, built);
        Assert.Equal(count, WorldData.parts.all.Count);

        ExpectServerToAgree();
        Assert.Equal(built, Figures());
    }

    [Fact]
    public void A_part_that_is_sold_right_after_it_was_taken_off_is_gone_once_and_paid_once()
    {
        OpenWeapons();
        var part = FrameOf(PartSub.WeaponLight).Get();
        var (money, price) = (Money, part.GetSellMoney());
        Drag(FrameOf(PartSub.WeaponLight).Object, Find("Warehouse/Grid"));

        Assert.NotNull(PartDisposal.Sell([part]));
        Assert.Null(PartDisposal.Sell([part]));
        Assert.Equal(money + price, Money);
        ExpectEveryPartInOnePlace();
        ExpectServerToAgree();
    }

    [Fact]
    public void A_ship_without_spare_power_says_so_but_its_parts_may_still_change_places()
    {
        OpenWeapons();
        Ship.powerSupply = Ship.curPowerUsed;
        var spare = Spares.First(cell => cell.partData.sub == PartSub.WeaponLight);
        var guns = Frames.FindAll(frame => frame.slot.slotEnable == PartSub.WeaponLight);
        var (first, second) = (guns[0].Get(), guns[1].Get());

        Drag(spare.Object, guns[0].Object);
        Assert.Equal(KzUIUtils.Msg("NoEnoughPower"), Notice);
        Assert.Same(first, guns[0].Get());

        TavoPopupTextWindow.HideMsg();
        Drag(guns[0].Object, guns[1].Object);
        Assert.Equal((second, first), (guns[0].Get(), guns[1].Get()));
    }

    [Fact]
    public void Ten_levels_buy_what_the_money_allows_and_a_double_click_pays_once()
    {
        var hull = WorldData.parts.Get(WorldData.customUnits.Get(1).rootId);
        var level = hull.level;
        LeaveMoney(Enumerable.Range(level, 4).Sum(hull.GetLevelUpMoneyCost) + 5);
        Open("UnitEditor", 1);
        Tap("LevelHull");
        Pass(0.5f);

        Tap("Operations/LevelUp", times: 2);
        Assert.Equal(level + 1, Ship.level);
        Tap("Operations/LevelUp10");
        Assert.Equal((level + 4, 5), (Ship.level, Money));
        Assert.Equal($"{level + 4}", TextOf("Window/Number/Value"));

        Tap("Operations/LevelUp");
        Assert.Equal(KzUIUtils.Msg("NoEnoughMoney"), Notice);
        ExpectServerToAgree();
    }

    [Fact]
    public void Upgrade_all_takes_the_price_that_it_has_named_and_spares_locked_parts()
    {
        OpenWeapons();
        var locked = FrameOf(PartSub.WeaponHeavy).Get();
        game.Do(locked.DTRL_SetUserFlag_Lock);
        var (money, level) = (Money, locked.level);

        Tap("UpgradeAllParts");
        var question = TextOf("Box/Message");
        Assert.Equal(money, Money);
        Tap("Box/Yes", times: 2);

        Assert.Contains($"{money - Money:N0} money", question);
        Assert.Equal((Players.Veteran.Level, level), (Ship.rootPart.levelBase, locked.level));
        Assert.True(Ship.leftPower >= 0);
        ExpectServerToAgree();
    }

    [Fact]
    public void Stat_points_are_spent_and_bought_back()
    {
        KzProgressSetting.instance.CustomUnitSPResetMsgShown = true;
        Open("UnitEditor", 1);
        var (free, price) = (Ship.statPointGrowth.freeLeft, ConfigPrice._.CustomUnitStatPointResetCost);
        var balance = price.balance;
        Tap("Stats/0/Button", times: 3);
        Assert.Equal($"{free - 3}", TextOf("Free/Value"));

        Tap("ResetPoints", times: 2);
        Assert.Equal((free, balance - price.amount), (Ship.statPointGrowth.freeLeft, price.balance));
        Tap("Stats/2/Button");
        ExpectServerToAgree();
        Assert.Equal([0, 0, 1, 0, 0], WorldData.customUnits.Get(1).spAdds);
    }

    [Fact]
    public void Only_a_fit_name_is_taken_and_only_a_name_to_be_corrected_keeps_the_field_open()
    {
        Open("UnitEditor", 1);
        (string Typed, string Name, bool StaysOpen)[] cases =
            [("  ", "Old Faithful", false), ("<>", "Old Faithful", false), ("A", "Old Faithful", true), ("Au<ro>ra", "Aurora", false)];
        foreach (var (typed, name, staysOpen) in cases)
        {
            if (Scene.Find("Name/Field") == null) Tap("Rename");
            Find("Name/Field").Get<TextField>().EditingEnded(typed);
            Pass(0.4f);
            Assert.Equal((name, staysOpen), (Ship.nickName, Scene.Find("Name/Field") != null));
        }
        ExpectServerToAgree();
    }

    [Fact]
    public void What_is_done_while_the_line_is_down_changes_nothing_and_the_page_finds_its_ship_again()
    {
        OpenWeapons();
        var (spare, gun) = (Spares[0].partData, FrameOf(PartSub.WeaponLight).Get());
        KzWorldData.isDataOK = false;

        Drag(FrameOf(PartSub.WeaponLight).Object, Find("Warehouse/Grid"));
        Assert.True(gun.isInstalled);
        Assert.Null(PartDisposal.Sell([spare]));
        Assert.Null(PartDisposal.Resolve([spare]));

        game.Change(_ => { });
        Tap("SlotLayerButton_Weapon");
        Assert.Null(PartDisposal.Sell([spare]));    // a record of the last login
        Drag(FrameOf(PartSub.WeaponLight).Object, Find("Warehouse/Grid"));
        Assert.False(WorldData.parts.Get(gun.id).isInstalled);
        ExpectServerToAgree();
    }
}

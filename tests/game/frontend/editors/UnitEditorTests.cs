using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

public sealed class UnitEditorTests : Slipway
{
    [Fact]
    public void No_order_of_drags_loses_or_doubles_a_part_and_the_ships_are_the_same_after_a_login()
    {
        var (dice, count, before) = (new Random(7), KzWorldData.parts.all.Count, Figures());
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
        Assert.Equal(count, KzWorldData.parts.all.Count);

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
    public void A_ship_without_spare_power_takes_only_what_needs_no_more_than_the_part_that_it_replaces()
    {
        OpenWeapons();
        var guns = Frames.FindAll(frame => frame.slot.slotEnable == PartSub.WeaponLight);
        var (first, second) = (guns[0].Get(), guns[1].Get());
        var spare = Spares.First(cell => cell.partData.sub == PartSub.WeaponLight);
        Ship.powerSupply = Ship.curPowerUsed + spare.partData.powerCost - Math.Max(first.powerCost, second.powerCost) - 1;

        Drag(spare.Object, guns[0].Object);
        Assert.Equal(KzUIUtils.Msg("NoEnoughPower"), Notice);
        Assert.Same(first, guns[0].Get());

        TavoPopupTextWindow.HideMsg();
        Drag(guns[0].Object, guns[1].Object);
        Assert.Equal((second, first), (guns[0].Get(), guns[1].Get()));

        var (part, dearer) = (spare.partData, guns.MaxBy(frame => frame.Get().powerCost));
        Ship.powerSupply = Ship.curPowerUsed + part.powerCost - dearer.Get().powerCost;
        Drag(spare.Object, dearer.Object);
        Assert.Same(part, dearer.Get());
    }

    [Fact]
    public void A_unique_part_does_not_join_one_of_its_name_nor_take_its_place()
    {
        OpenWeapons();
        var frame = FrameOf(PartSub.WeaponLight);
        var (gun, spare) = (frame.slot.partPlugin, Spares.First(cell => cell.partData.sub == PartSub.WeaponLight));
        (spare.partData.name, spare.partData.quality, gun.quality) = (gun.Name, PartQuality.Unique9, PartQuality.Unique9);

        Drag(spare.Object, frame.Object);
        Assert.Equal(KzUIUtils.Msg("UniquePartInstallOnlyOne"), Notice);
        Assert.Same(gun.dataPart, frame.Get());
    }

    [Fact]
    public void While_a_hull_takes_no_skill_module_the_player_reads_how_many_stars_change_that()
    {
        const int doorkeeper = 3;
        Open("UnitEditor", doorkeeper);
        Tap("SlotLayerButton_ModuleSkill");
        Assert.Empty(Frames);
        Assert.Contains("10 stars", TextOf("FirstSlot"));

        Ship.rootPart.SetStar(10);
        KzUnitEditorUIEvent.UnitRecalc();
        Assert.Single(Frames);
        Assert.Null(Scene.Find("FirstSlot"));
    }

    [Fact]
    public void Ten_levels_buy_what_the_money_allows_and_a_double_click_pays_once()
    {
        var hull = KzWorldData.parts.Get(KzWorldData.customUnits.Get(1).rootId);
        var level = hull.level;
        LeaveMoney(Enumerable.Range(level, 4).Sum(hull.GetLevelUpMoneyCost) + 5);
        OpenHull();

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
        Assert.Equal([0, 0, 1, 0, 0], KzWorldData.customUnits.Get(1).spAdds);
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
            Assert.True(Find("Rename").Get<Button>().Interactable);
        }
        ExpectServerToAgree();
    }

    [Fact]
    public void The_level_buttons_name_the_levels_and_the_price_that_a_click_will_take()
    {
        var hull = KzWorldData.parts.Get(KzWorldData.customUnits.Get(1).rootId);
        var threeLevels = Enumerable.Range(hull.level, 3).Sum(hull.GetLevelUpMoneyCost);
        LeaveMoney(threeLevels + 5);
        OpenHull();
        Assert.Equal(Feedback.Money(hull.GetLevelUpMoneyCost(-1)), TextOf("LevelUp/Tips"));
        Assert.Equal(("+3 levels", Feedback.Money(threeLevels)), (TextOf("LevelUp10/Text"), TextOf("LevelUp10/Tips")));

        Tap("Operations/LevelUp10");
        Assert.Equal((5, "+10 levels", ""), (Money, TextOf("LevelUp10/Text"), TextOf("LevelUp10/Tips")));
    }

    [Fact]
    public void Stars_are_paid_once_open_their_slots_and_leave_the_ship_as_a_new_login_finds_it()
    {
        game.Change(player => Purse.Give(player, RewardClazz.PlayerItem, "StarCore", 50));
        OpenHull();
        var slotsBefore = OpenSlots();
        for (var star = 1; star <= 5; star++)
        {
            Tap("Operations/StarUp");
            var costs = Find("Normal/Costs").Get<ConsumeGridListPanel>().grids;
            var dust = Dust() - costs.Single(cell => cell.consume.name == "StarDust").consume.amount;
            Tap("Normal/Start", times: 2);
            game.Until(() => Scene.Find("MessageBoxPartStarUp") == null, "the star is there");
            Assert.Equal((star, dust), (Ship.rootPart.star, Dust()));
            Assert.EndsWith($"+{star}", TextOf("Head/Name"));
        }
        Assert.True(OpenSlots() > slotsBefore);
        var starred = Figures();
        ExpectServerToAgree();
        Assert.Equal(starred, Figures());

        static long Dust() => AmountChange.Create(AmountClazz.PlayerItem, "StarDust", 0).balance;
        static int OpenSlots() => Ship.Object.AllBelow<Slot>().Count(slot => slot.IsUnlock(Ship.rootPart.star));
    }

    [Fact]
    public void The_ship_that_was_built_is_the_ship_that_fights()
    {
        Open("UnitEditor", 1);
        Tap("Stats/0/Button", times: 3);
        Tap("SlotLayerButton_Weapon");
        var gun = Spares.First(cell => cell.partData.sub == PartSub.WeaponLight).partData;
        var firepower = int.Parse(TextOf("Gauges/Attack/Value"));
        Drag(Spares.Find(cell => cell.partData == gun).Object, FrameOf(PartSub.WeaponLight).Object);
        Assert.Equal($"{int.Parse(TextOf("Gauges/Attack/Value")) - firepower:+0;-0}", TextOf("Gauges/Attack/Change"));
        Tap("SlotLayerButton_Overview");
        var (figures, look) = (FiguresOf(Ship), LookOf(Ship));

        Open("Chapter1");
        KzMsgBoxBattleInfo.ShowSubWindow(new BattleEnterInfo { mode = KzGameMode.Mission, id = 12 });
        game.Rest();
        game.StartBattle();
        var fighter = Kz2BattleMain.instance.CreateCustomUnit(Kz2BattleMain.instance.player0Building.playerId, 1, 1, 0, 0);
        Assert.Contains(fighter.allParts, part => part.id == gun.id);
        Assert.Equal(figures, FiguresOf(fighter));
        Assert.Equal(look, LookOf(fighter));
        game.Withdraw();

        static Sprite[] LookOf(CustomUnit ship) =>
            [.. ship.Object.AllBelow<Slot>().Select(slot => slot.Object.GetBelow<SpriteRenderer>() is { } picture ? picture.Sprite : null)];
    }

    [Fact]
    public void The_tap_that_closes_a_popup_buys_nothing_but_may_open_the_next_one()
    {
        OpenWeapons();
        var (first, second) = (Spares[0], Spares[1]);
        Tap(first.Object);
        Tap(second.Object);
        Assert.Same(second.partData, Find("PopupPartInfoWindow").Get<PartInfoPanel>().partData);

        Tap("SlotLayerButton_Module");
        Assert.Equal((null, SlotLayer.Weapon), (Scene.Find("PopupPartInfoWindow"), KzUnitEditorUIEvent.curSlotLayer));
        Tap("SlotLayerButton_Module");
        Assert.Equal(SlotLayer.Module, KzUnitEditorUIEvent.curSlotLayer);
    }

    [Fact]
    public void A_ship_stands_with_burning_engines_from_its_first_showing_and_its_shield_leaves_the_guns_in_sight()
    {
        Open("UnitEditor", 1);
        var flames = Ship.mainFrame.flameCtrl.flameEffects[FlameCtrl.MAIN];
        Assert.NotEmpty(flames);
        Assert.All(flames, flame => Assert.Equal(StagedFlame.State.Doing, ((StagedFlame)flame).state));

        Assert.NotNull(Ship.shield.Object.GetBelow<ShieldOnEffect>());
        Tap("SlotLayerButton_Weapon");
        Assert.Null(Ship.shield.Object.GetBelow<ShieldOnEffect>());
    }

    [Fact]
    public void No_main_label_stays_over_the_layer_buttons_however_soon_the_editor_is_opened()
    {
        game.Pages.Show("FleetView");
        game.Until(() => game.Page.Name == "FleetView");
        game.Show("UnitEditor");
        var labels = LobbyMainLabelBar.instance.Object.AllBelow<LobbyMainLabelButton>();
        Assert.DoesNotContain(labels, label => Screen.Area.Contains(MiddleOf(label.Object)));
    }

    void OpenHull()
    {
        Open("UnitEditor", 1);
        Tap("LevelHull");
        Pass(0.5f);
    }
}

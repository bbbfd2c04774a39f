using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class FleetEditorTests : Dockyard
{
    static DataFleetInUse Fleet => KzWorldData.fleetInUse;
    static SceneObject Listed(string name) => Find($"Page1/{name}/Item");

    void OpenList(GenericType type)
    {
        Open("FleetInUse");
        Tap("Types/" + type);
    }

    [Fact]
    public void Flagships_are_swapped_replaced_and_taken_out_but_ships_only_replaced()
    {
        OpenList(GenericType.CustomUnit);
        Drag(Find("Flagships/Slot1"), Find("Flagships/Slot3"));
        Drag(Listed("CustomUnit5"), Find("Flagships/Slot2"));
        Assert.Equal([3, 5, 1], Fleet.customUnits);
        Drag(Find("Flagships/Slot3"), Find("List/Grid"));
        Drag(Find("Flagships/Slot1"), Find("Flagships/Slot3"));
        Drag(Listed("CustomUnit2"), Find("Ships/Slot1"));
        Assert.Equal([0, 5, 3], Fleet.customUnits);

        Tap("Types/Unit");
        var leaving = Fleet.units[0];
        Drag(Find("Ships/Slot1"), Find("List/Grid"));
        Assert.Equal((leaving, KzUIUtils.Msg("UnitRemoveForbid")), (Fleet.units[0], Notice));
        TavoPopupTextWindow.HideMsg();
        Drag(Listed("Human_Flash"), Find("Ships/Slot1"));
        Assert.Equal("Human_Flash", Fleet.units[0]);
        Assert.NotNull(Kz2FleetPage.instance.itemSelectView.Find(leaving));
        ExpectServerToAgree();
    }

    [Fact]
    public void The_base_keeps_the_turret_and_the_skill_that_were_chosen()
    {
        const string turret = "Human_TurretMissile", skill = "BasePointAdd";
        game.Change(player => player.ShipTypes.FindAll(type => type.Name is turret or skill).ForEach(type => type.Level = 1));
        Choose(GenericType.Turret, turret);
        ExpectServerToAgree();
        Choose(GenericType.BaseSkill, skill);
        ExpectServerToAgree();
        Assert.Equal((turret, skill), (Fleet.turret, Fleet.skill));

        void Choose(GenericType type, string name)
        {
            OpenList(type);
            Drag(Listed(name), Find($"Home/{(type == GenericType.Turret ? "Turret" : "Skill")}"));
        }
    }

    [Fact]
    public void A_ship_cannot_join_before_it_is_unlocked_and_the_unlock_is_paid_once()
    {
        OpenList(GenericType.Unit);
        var ship = Roster.allUnits.First(source => source.isReadyForUnlock);
        var (money, blueprints) = (Money, ship.blueprintCount);
        Drag(Listed(ship.name), Find("Ships/Slot2"));
        Assert.False(Fleet.IsUnitInUse(ship.name));

        TavoModalDialogManager.ExitAllWindow();
        Tap(Listed(ship.name));
        Tap("Operations/Unlock", times: 2);
        Assert.Equal((money - ship.research.cost, blueprints - ship.research.unlockCount), (Money, ship.blueprintCount));
        Assert.Equal("It is yours.", Notice);

        TavoModalDialogManager.ExitAllWindow();
        Drag(Listed(ship.name), Find("Ships/Slot2"));
        Tap("Ships/Slot2");
        Tap("Operations/LevelUp10");
        Assert.Equal((ship.name, 11), (Fleet.units[1], ship.unit.level));
        ExpectServerToAgree();
    }

    [Fact]
    public void A_driver_is_hired_trained_and_dismissed_for_the_prices_shown()
    {
        game.Change(player => player.ShipTypes.ForEach(type => type.Blueprints = 2000));
        OpenList(GenericType.Unit);
        var ship = Roster.GetUnitInUse(0);
        Tap("Ships/Slot1");
        Tap("Operations/DriverUp");
        Pass(1);
        var slot = Find("Slots/Slot1").Get<Kz2DriverSlot>();
        if (!ship.genericUnitData.IsDriverSlotUnLock(0)) Tap(slot.Object, times: 2);
        Assert.Null(slot.driver);

        Tap(slot.Object);
        Pass(1.5f);
        var quality = slot.driver.quality;
        (slot.driver.quality, KzProgressSetting.instance.DriverGiveupMsgShown) = (PartQuality.Excellent2, true);
        Tap("Driver/Again");
        Tap("Box/No");    // whoever has a good one is asked first
        slot.driver.quality = quality;
        Tap("Keep");
        Tap(slot.Object);
        var prices = new DriverPrices(ship);
        var threeLevels = prices.LevelUp(slot.driver, 3).amountChanges;
        var after = threeLevels.ConvertAll(price => price.balance - price.amount);
        for (var i = 0; i < 3; i++) Tap("Operations/LevelUp", times: 2);
        Assert.Equal(4, slot.driver.level);
        Assert.Equal(after, threeLevels.Select(price => price.balance));

        Assert.Equal(prices.LevelUp(slot.driver, 10).ToString(), TextOf("LevelUp10/Tips"));
        // As if there were money for two more, and for no third.
        var (money, ofTwo) = (Money, prices.LevelUp(slot.driver, 2).amountChanges.Find(price => price.clazz == AmountClazz.Account).amount);
        KzWorldData.account.money = ofTwo;
        Tap("Operations/LevelUp10");
        Assert.Equal((6, 0), (slot.driver.level, Money));
        KzWorldData.account.money = money - ofTwo;

        var balance = prices.uninstall.balance;
        Assert.EndsWith(prices.uninstall.ToString(), TextOf("Prices/Dismiss"));
        Tap("Operations/Uninstall");
        Tap("Box/Yes");
        Assert.Equal((null, balance - prices.uninstall.amount), (slot.driver, prices.uninstall.balance));
        ExpectServerToAgree();
    }

    [Fact]
    public void A_ship_that_is_still_locked_shows_what_the_players_talents_make_of_it()
    {
        var ship = Roster.allUnits.First(source => !source.isInFleet && source.unit.defenceType == DefenceType.Heavy);
        var hull = ship.unit.hp;
        game.Change(player => player.TalentTech = new string('3', KzTalentTechDefine.inst.techs.Count));
        var asBuilt = UnitManager.CreateSimpleUnitNoReg(KzWorldData.player, ship.name, 1, 0, UnitHideFlag.Hide);
        Assert.True(asBuilt.hp > hull);
        Assert.Equal(asBuilt.hp, Roster.GetUnitSource(ship.name).unit.hp);
        asBuilt.Object.Destroy();
    }

    [Fact]
    public void Whatever_has_to_be_built_names_all_missions_that_bring_its_blueprints()
    {
        Open("Item");
        var drops = Resources.Load<Template>("GUI/Roster/Drops").Copy<Kz2GenericInfo_Produce>(LobbyPageManager.CurPage.Object);
        var firstCommander = ConstTutorial.mission5Blueprint;    // a present
        foreach (var source in Roster.allUnits.Concat(Roster.baseSkills).Concat(Roster.turrets))
        {
            drops.MC_Show(source);
            var shown = drops.Object.IsOn ? drops.buttons.Count(button => button.Object.IsOn) : 0;
            Assert.True(shown > 0 || source.research.unlockCount == 0 || source.name == firstCommander, $"{source.name} comes from nowhere");
            Assert.True(shown >= InfoMissionDrop.GetMission(source.name).Distinct().Count(), $"{source.name} is dropped by more missions");
        }
    }

    // Only one kind of driver helps a base skill, so by chance a new one would often be like the last.
    [Fact]
    public void Another_try_brings_another_driver()
    {
        LeaveMoney(1_000_000);
        var skill = Roster.GetSkillInUse();
        game.Do(() => DataAPI.GenericUnits_DriverSlotUnlock(skill.name, 0, new DriverPrices(skill).SlotUnlock(0)));
        Open("Item");
        TavoModalDialogManager.ShowWindow("MessageBoxDriverCreate").Get<Kz2DriverCreateWindow>().Show(skill, 0);
        for (var round = 0; round < 15; round++)
        {
            Pass(1.5f);
            var driver = skill.genericUnitData.GetDriverSlotInstall(0);
            var before = (driver.name, driver.quality);
            Tap("Driver/Again");
            if (TavoModalDialogManager.IsWindowInShown(TavoModalDialogManager.MESSAGEBOX_YES_NO)) Tap("Box/Yes");
            Assert.NotEqual(before, (driver.name, driver.quality));
        }
    }

    [Fact]
    public void A_mode_fleet_takes_only_what_is_free_and_light_enough_and_its_switch_comes_back()
    {
        Open("Item");
        game.Until(() => KzWorldData.player.cruiseFleets.Has(1), "the first cruise fleet is there");
        var panel = Resources.Load<Template>("GUI/Fleet/CruiseEditor").Copy<KzFleetUseEditorMainPanel>(LobbyPageManager.CurPage.Object);
        panel.InitAndShow(1, 0);
        panel.editor.ChangeItemType(GenericType.CustomUnit);
        Pass(0.5f);
        Assert.Null(Scene.Find("List/Switch"));
        Drag(Listed("CustomUnit2"), Find("Flagships/Slot1"));
        Tap("Types/Unit");
        Assert.NotNull(Scene.Find("List/Switch"));
        Drag(Listed("Human_Fighter"), Find("Ships/Slot1"));
        panel.Free();
        panel.Object.Destroy();
        Assert.Equal((2, "Human_Fighter"), (KzWorldData.player.cruiseFleets.Get(1).customUnits[0], KzWorldData.player.cruiseFleets.Get(1).units[1]));
        ExpectServerToAgree();

        var editor = new ModeFleetEditor();
        editor.Bind(FleetUseType.P5v5, 1);
        editor.SetUse(GenericType.CustomUnit, 0, Roster.GetCustomUnitSource(1));
        var limit = ConfigP5v5._.TonnageLimitBase.value;
        ConfigP5v5._.TonnageLimitBase.value = Roster.GetCustomUnitSource(1).tonnage + Roster.GetCustomUnitSource(3).tonnage - 1;
        string[] answers = [.. new[] { 1, 2, 3 }.Select(id => editor.DragCheck(Roster.GetCustomUnitSource(id), out var why) ? "yes" : why)];
        ConfigP5v5._.TonnageLimitBase.value = limit;
        Assert.Equal(["yes", KzUIUtils.Msg("UnitIsUsedInOtherFleet"), KzUIUtils.Msg("TonnageLimit")], answers);
    }

    [Fact]
    public void A_hundred_visits_to_the_fleet_view_leave_nothing_behind()
    {
        Open("FleetView");
        var page = KzFleetViewPage.instance;
        var cameras = page.goWorldObject.AllBelow<KzFleetViewRRTCamera>();
        Assert.InRange(cameras.Count(camera => camera.inRendering), 5, 6);

        Visit(2);
        var things = CountThings();
        Visit(100);
        page.Hide();
        Assert.DoesNotContain(cameras, camera => camera.inRendering);
        Assert.Equal(things, CountThings());

        void Visit(int times)
        {
            for (var visit = 0; visit < times; visit++)
            {
                page.Hide();
                page.Show(visit % 2 == 0 ? "SimpleUnit" : "CustomUnit", null, true);
                Pass(0.1f);
            }
        }

        static int CountThings() => Scene.Active.Roots.Concat(Scene.Kept.Roots)
            .Sum(root => root.AllBelow<Component>(inactiveToo: true).Count(found => found is Unit or Camera or FleetViewCard));
    }

    [Fact]
    public void Every_item_of_the_roster_can_be_looked_at()
    {
        Open("Item");
        var cell = Resources.Load<Template>("GUI/Roster/UnitCell").Copy<GenericUnitGridButton>(LobbyPageManager.CurPage.Object);
        var enemy = new PlayerData();
        enemy.LoadDefaultComputer(1, 2);
        var boss = PrefabUnitDefine.GetAllPrefabUnitsName()[0];
        enemy.prefabUnits.GetOrCreate(enemy, boss, 3, 0);
        Kz2GenericSource[] enemies =
            [new(ModelExhibitNode.nodeInvisible, enemy, GenericType.Unit, "Alien_Cruiser"), new(ModelExhibitNode.nodeInvisible, enemy, boss)];

        foreach (var source in Roster.allGeneric.Concat(Roster.customUnits).Concat(enemies))
        {
            foreach (var isCruiseMode in new[] { false, true })
            {
                cell.Show(source, isCruiseMode, null, null);
                cell.OnPointerClick(null);
                var popup = TavoModalDialogManager.instance.callStack.Last.Value;
                Assert.Equal(source.unitAgentNameText, popup.Object.FindBelow("Name").Get<Text>().Content);
                Assert.DoesNotContain(TavoModalDialogManager.instance.Object.AllBelow<Text>(), text => text.Content.StartsWith('%'));
                TavoModalDialogManager.ExitAllWindow();
            }
        }
    }

    [Fact]
    public void A_ship_without_a_hull_has_no_figures_from_the_first_look_on()
    {
        KzWorldData.customUnits.Get(1).rootId = 0;
        var ship = new Kz2GenericSource(ModelExhibitNode.nodeInvisible, KzWorldData.player, 1);
        Assert.Equal((DefenceType.Building, true), (ship.unitType, ship.intactUnit == null));
        game.ExpectError("root part Id is 0");
    }
}

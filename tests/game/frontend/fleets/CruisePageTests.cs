using System.Text.Json;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class CruisePageTests : IDisposable
{
    const int Level = 25;

    readonly WholeGame game = new();

    public void Dispose()
    {
        game.Dispose();
        ConfigCruise.Init();    // the tests bend these tables
        ConfigQuest.Init();
        ConfigMisc.Init();
    }

    static bool IsInputBlocked => FullScreenBlockController.instance.inputBlock.shown;

    static Action<Player> WithTokens(int amount) =>
        player => player.Items.Find(item => item.Id == InfoPlayerItem.Get(KzFastFight.token).id).Amount = amount;

    static string Refusal(TavoButton button)
    {
        button.UpdateState();
        return button.interactable ? null : button.errorMsg;
    }

    void Agree()
    {
        TavoModalDialogManager.ExitWindow(ModalDialogExitCode.Yes);
        game.Until(() => isQuiet);
    }

    /// <summary>The enemies that the first fleet meets from now on; the rest are raiders.</summary>
    static void SetChances(float normal = 0, float boss = 0, float pvp = 0)
    {
        var chances = ConfigCruise.GetFleetInfo(1);
        (chances.battleNormalProb, chances.battleBossProb, chances.battlePVPProb) = (normal, boss, pvp);
    }

    // ---- orders ----

    [Fact]
    public void A_fleet_sails_when_it_is_full_and_stays_out_for_a_day()
    {
        game.Cruise(Level, battles: 0, player =>
        {
            CruiseEvents.Reset(player.CruiseFleets[0]);
            player.CruiseFleets[0].Units[3] = "";
        });
        Assert.Equal(KzUIUtils.Msg("FleetHasEmpty"), Refusal(CruiseView.buttonSail));
        game.Change(player => player.CruiseFleets[0].Units[3] = "Human_Flash");
        Click(CruiseView.buttonSail);
        Agree();
        Assert.True(CruiseView.goStateNoBattle.IsOn);
        Assert.Equal(KzUIUtils.Msg("FleetNoBattle"), Refusal(CruiseView.buttonBattle));
        Assert.Contains("23 hours", Refusal(CruiseView.buttonReturn));

        game.Server.Now += TimeSpan.FromHours(25);
        game.Change(_ => { });
        game.AwaitEnemy();
        Click(CruiseView.buttonReturn);
        Agree();
        Assert.Equal((true, null), (CruiseView.goStateNoCruise.IsOn, CruiseView.enemyInfo));
        Assert.False(game.OnServer(player => player.CruiseFleets[0].IsAtSea || player.CruiseEnemies.Count > 0));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Where_no_other_player_is_at_sea_raiders_come_instead()
    {
        SetChances(pvp: 100);
        game.Cruise(Level, battles: 1);
        game.AwaitEnemy();
        Assert.Equal(KzCruiseMode.Guerrilla, CruiseView.enemyInfo.mode);
    }

    [Fact]
    public void Evading_costs_no_more_battles_than_there_are()
    {
        game.Cruise(Level, battles: 1);
        ConfigCruise._.GiveUpPunishmentBattleReduceCount.min = 2;
        game.AwaitEnemy();
        Click(CruiseView.buttonGiveUp);
        Agree();
        Assert.Equal((0, true), (game.OnServer(player => player.CruiseFleets[0].Battles), CruiseView.goStateNoBattle.IsOn));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_week_takes_the_enemy_away_and_a_question_left_open_changes_nothing()
    {
        game.Cruise(Level, battles: 3, player => player.CruiseFleets[0].SailTime = game.Server.Now.AddDays(-2));
        game.AwaitEnemy();
        Click(CruiseView.buttonReturn);
        game.Server.Now += TimeSpan.FromDays(7);
        game.Until(() => CruiseView.goStateSettle.IsOn && !CruiseView.enemySlide.IsOn, "the week is counted");
        Assert.False(CruiseView.panelInCruiseButtons.IsOn || CruiseView.panelNoCruiseButtons.IsOn);
        TavoModalDialogManager.ExitWindow(ModalDialogExitCode.Yes);
        Assert.Equal(0, FleetAtSea.lockRefreshEnemy);
        game.Server.Now += TimeSpan.FromMinutes(2);
        game.Until(() => CruiseView.panelNoCruiseButtons.IsOn, "a new week has begun");
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_second_fleet_is_found_again_after_its_battle()
    {
        game.Cruise(Level, battles: 2, player =>
        {
            player.CruiseFleets[0].Id = 2;
            player.CruiseFleets.Insert(0, new() { Id = 1, Level = 1 });
        });
        Assert.False(CruiseView.buttonPrevFleet.Interactable);
        Click(CruiseView.buttonNextFleet);
        game.AwaitEnemy();
        Assert.False(CruiseView.buttonNextFleet.Interactable);
        game.StartCruiseBattle();
        BattleAtSea.GameWin(0);
        game.Return();
        Assert.Equal((2, 1), (KzCruisePage.instance.data, KzWorldData.cruiseFleets.Get(2).winCount));
        Assert.True(CruiseView.panelInCruiseButtons.IsOn);
        game.ExpectNoComplaint();
    }

    // ---- enemies that are not whole ----

    [Fact]
    public void An_enemy_that_cannot_be_shown_is_replaced_and_a_short_one_is_fought()
    {
        const string fleet = """ "id":1,"b":0,"p":0,"w":0,"y":0,"u":[],"c":[7] """;
        (string Mode, string Enemy, bool IsKept)[] cases =
        [
            ("Boss", """{"nameKey":"Hymn","faction":2,"unitItems":[{"unit":"Alien_Gone","count":2}]}""", false),
            ("Boss", """{"nameKey":"Hymn","faction":2,"unitItems":[{"prefabUnit":"Alien_Gone"}]}""", false),
            ("Boss", """{"nameKey":"Hymn","faction":77,"unitItems":[{"unit":"Alien_Tank","count":2}]}""", false),
            ("Boss", """{"nameKey":"Hymn","faction":2,"unitItems":[]}""", false),
            ("PVP", """{"id":"other"}""", false),
            ("PVP", """{"id":"other","cruiseFleets":[{"id":"first"}]}""", false),
            ("PVP", """{"id":"other","cruiseFleets":[],"parts":[{"id":1}],"customUnits":7}""", false),
            ("PVP", $$"""{"id":"other","cruiseFleets":[{"l":0,{{fleet}}}]}""", false),
            ("PVP", $$"""{"id":"other","cruiseFleets":[{"l":1,{{fleet}}}]}""", false),
            ("Boss", """{"nameKey":"Hymn","faction":2,"unitItems":[{"unit":"Alien_Tank","count":2}]}""", true),
        ];
        game.Cruise(Level, battles: 1);
        SetChances();
        foreach (var (mode, enemy, isKept) in cases)
        {
            JsonElement? data = JsonDocument.Parse(enemy).RootElement;
            game.AwaitEnemy();
            var stored = new CruiseEnemy { Id = 1, Mode = mode, Pve = mode == "PVP" ? null : data, Pvp = mode == "PVP" ? data : null };
            game.Change(player => player.CruiseEnemies[0] = stored);
            game.AwaitEnemy();
            Assert.Equal(isKept ? mode : "Guerrilla", game.OnServer(player => player.CruiseEnemies[0].Mode));
            Assert.Equal(isKept ? 0 : 1, game.Log.Lines.RemoveAll(line => line.Contains("cannot be shown")));
        }
        game.StartCruiseBattle();
        Assert.Equal(2, Ships(1).Count);
        game.Log.Expect();
    }

    // ---- sweeps ----

    KzCruiseFastFightMainPanel Sweep()
    {
        Click(CruiseView.buttonFastBattle);
        var panel = KzLobbyMain.pageMDManager.callStack.OfType<KzCruiseFastFightMainPanel>().Single();
        game.Until(() => !IsInputBlocked, "the player can act again");
        return panel;
    }

    [Theory]
    [InlineData(3, 20, 0, 3, false)]     // no more battles
    [InlineData(12, 4, 0, 4, false)]     // no more tokens
    [InlineData(12, 20, 0, 10, false)]
    [InlineData(12, 20, 100, 1, true)]   // a boss is in the way
    public void A_sweep_books_what_it_shows(int battles, int tokens, int bossChance, int fights, bool isStopped)
    {
        game.Cruise(Level, battles, WithTokens(tokens));
        game.Meet(KzCruiseMode.Guerrilla);
        SetChances(boss: bossChance);
        var (money, points) = (KzWorldData.account.money, KzWorldData.items[PlayerItemName.CruiseWinPoint]);
        var panel = Sweep();

        Assert.Equal(fights, panel.goResult.AllBelow<KzCruiseFastFightRecordPanel>().Count);
        Assert.Equal(isStopped, panel.panelFastFightStopRecord.Object.IsOn);
        Assert.True(FleetAtSea.cruiseEnemy.isEmpty);
        var shown = KzCruiseFastFight.recordRewardShowList.SelectMany(fight => fight).OfType<RewardAccount>().Sum(pay => pay.amount);
        SetChances();
        panel.Exit(ModalDialogExitCode.Close);
        if (fights < battles) game.AwaitEnemy();
        Assert.Equal(isStopped, CruiseView.enemyInfo?.mode == KzCruiseMode.Boss);

        game.Change(_ => { });
        Assert.Equal((money + shown, points + fights), (KzWorldData.account.money, KzWorldData.items[PlayerItemName.CruiseWinPoint]));
        Assert.Equal((battles - fights, fights, fights), (FleetAtSea.battleCount, FleetAtSea.winCount, FleetAtSea.winPoint));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_sweep_is_refused_with_its_reason()
    {
        game.Cruise(Level, battles: 3, WithTokens(0));
        game.Meet(KzCruiseMode.Guerrilla);
        Assert.StartsWith("Not enough", Refusal(CruiseView.buttonFastBattle));
        Assert.EndsWith("x1", CruiseView.buttonFastBattle.textTitle.Content);

        game.Change(WithTokens(5));
        foreach (var (enemy, reason) in new[] { (KzCruiseMode.Normal, "VIP 5"), (KzCruiseMode.Boss, "VIP 8") })
        {
            game.Meet(enemy);
            Assert.Contains(reason, Refusal(CruiseView.buttonFastBattle));
        }

        ConfigMisc._.BattleCruiseFastFightTokenCost.value = 0;    // a table without a price sweeps nothing
        game.Meet(KzCruiseMode.Guerrilla);
        Click(CruiseView.buttonFastBattle);
        Assert.Equal(3, FleetAtSea.battleCount);
    }

    [Fact]
    public void Bosses_are_swept_only_with_privilege_and_consent()
    {
        KzOption.cruiseBossModeFastFightEnable.value = true;
        game.Cruise(Level, battles: 4, WithTokens(9));
        Assert.False(KzOption.cruiseBossModeFastFightEnable);

        game.Change(player => Vip.AddPoints(player, 900, game.Server.Live.Now));
        game.Meet(KzCruiseMode.Normal);
        SetChances(boss: 100);
        Sweep().Exit(ModalDialogExitCode.Close);
        Assert.Equal((1, 2), (FleetAtSea.winCount, FleetAtSea.winPoint));

        game.AwaitEnemy();
        CruiseView.Object.GetBelow<KzCruiseBossFastFightToggle>().toggle.IsOn = true;
        Sweep();
        Assert.Equal((4, 17), (FleetAtSea.winCount, FleetAtSea.winPoint));
        KzOption.cruiseBossModeFastFightEnable.value = false;
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_quests_hear_of_each_swept_enemy_by_its_kind()
    {
        ConfigQuest._.RandomQuestCount.value = 0;    // the test fills the place
        game.Cruise(Level, battles: 3, player =>
        {
            player.RandomQuests[0] = new() { Id = 0 };
            WithTokens(3)(player);
            Vip.AddPoints(player, 900, game.Server.Live.Now);
        });
        game.Meet(KzCruiseMode.Guerrilla);
        var quest = KzWorldData.randomQuests.list[0];
        Assert.True(RandomQuestCreate.NewRandom(QuestType.CruiseNormalWin, quest, 0, 0));
        DataAPI.RandomQuest_Refresh([quest]);
        SetChances(normal: 100);
        Sweep();
        Assert.Equal((3, 2), (FleetAtSea.winCount, quest.progress));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Where_battles_cost_fuel_it_limits_the_sweep_and_can_be_topped_up()
    {
        game.Cruise(Level, battles: 9, player =>
        {
            WithTokens(9)(player);
            Purse.Give(player, RewardClazz.PlayerItem, "FuelBox", 50);
            player.Info.Fuel = 45;
        });
        ConfigMisc._.BattleCruiseFuelCost.value = 20;
        game.Meet(KzCruiseMode.Guerrilla);
        SetChances();
        Sweep().Exit(ModalDialogExitCode.Close);
        game.AwaitEnemy();
        Assert.Equal((2, KzUIUtils.Msg("NoEnoughFuel")), (FleetAtSea.winCount, Refusal(CruiseView.buttonBattle)));

        Click(CruiseView.buttonUseFuelBox);
        game.Until(() => isQuiet);
        var fuel = KzWorldData.playerInfo.fuel;
        game.StartCruiseBattle();
        Assert.Equal(fuel - 20, game.OnServer(player => player.Info.Fuel));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Enemies_come_again_however_the_sweep_is_left()
    {
        game.Cruise(Level, battles: 25, WithTokens(30));
        game.Meet(KzCruiseMode.Guerrilla);
        SetChances();
        Sweep();
        game.Open("ShopCruise");
        game.Open(KzCruisePage.pageName);
        game.AwaitEnemy();

        game.Line.LoseAnswer();
        Assert.False(Sweep().shown);
        game.Line.Mend();
        game.AwaitEnemy();
        Assert.Equal(1, CruiseView.Get<CanvasGroup>().Alpha, 0.5f);
    }

    // ---- what the page does not use ----

    [Fact]
    public void The_list_unfolds_one_fleet_at_a_time()
    {
        game.Cruise(Level, battles: 0, player =>
        {
            CruiseEvents.Reset(player.CruiseFleets[0]);
            player.CruiseFleets.Add(new() { Id = 2, Level = 1 });
        });
        var list = Resources.Load<Template>("GUI/Cruise/FleetList").Copy<KzCruiseFleetMainListPanel>(KzCruisePage.instance.Object);
        list.Init();
        var (full, empty, locked) = (list.grids[0], list.grids[1], list.grids[2]);
        Assert.Equal((true, false, false), (full.buttonSail.Object.IsOn, empty.buttonSail.Object.IsOn, locked.buttonOperation.Interactable));

        Click(empty.buttonOperation);
        Click(full.buttonOperation);
        game.Until(() => full.Object.Rect.Height == locked.Object.Rect.Height + 150, "the row has unfolded");
        Assert.Equal(locked.Object.Rect.Height, empty.Object.Rect.Height);
        Click(full.buttonSail);
        game.Until(() => isQuiet);
        Assert.Equal((true, false), (game.OnServer(player => player.CruiseFleets[0].IsAtSea), full.isMax));
        game.ExpectNoComplaint();
    }

    [Fact]
    public void The_editor_for_cruises_alone_leaves_other_fleets_their_ships_and_sends_only_a_change()
    {
        game.Cruise(Level, battles: 0, player => player.CruiseFleets.Add(new() { Id = 2, Level = 1 }));
        var panel = Resources.Load<Template>("GUI/Cruise/OwnEditor").Copy<KzCruiseFleetEditPanel>(KzCruisePage.instance.Object);
        panel.Init(1);
        var shown = panel.Object.AllBelow<Kz2FleetInUseSlot>().Where(slot => slot.type == GenericType.Unit);
        Assert.Equal(FleetAtSea.GetUnitNames(), shown.Select(slot => slot.itemButton.source.name));
        panel.Free();

        panel.Init(2);
        panel.editor.ChangeItemType(GenericType.Unit);
        var away = panel.editor.Listed().Single(ship => ship.name == "Human_Flash");
        Assert.Equal((false, KzUIUtils.Msg("FleetIsInOtherCruise")), (panel.editor.DragCheck(away, out var reason), reason));
        panel.Free();
        Assert.True(isQuiet);

        panel.Init(2);
        var free = panel.editor.Listed().First(ship => ship.isInFleet && !ship.isInCruiseUse);
        panel.editor.SetUse(GenericType.Unit, 4, free);
        panel.Free();
        Assert.False(isQuiet);
        game.Until(() => isQuiet);
        Assert.Equal(free.name, game.OnServer(player => player.CruiseFleets[1].Units[4]));
    }
}

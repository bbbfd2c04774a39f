using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Days of a player with full stores who does all that can be done without a battle: buys out the shops, sweeps ten battles at once for the
/// blueprints of one ship, lets the forge run, and takes apart what was found.
/// </summary>
sealed class SpendingSpree
{
    const int MostOfOne = 25, SweptAtOnce = 10;

    readonly WholeGame game;
    readonly Lobby lobby;
    readonly Sortie sortie;
    readonly Days days;
    int purchases, sweeps, battlesAtSea, works, scrapped;

    SpendingSpree(WholeGame game)
    {
        var diary = new Diary { FirstDay = TavoNetworkTime.time.Date };
        this.game = game;
        lobby = new Lobby(game, diary);
        sortie = new Sortie(game, lobby, diary);
        days = new Days(game, lobby);
    }

    /// <returns>0 when nothing was logged or refused.</returns>
    public static int Play(int level, int days, int seed)
    {
        using var game = new WholeGame();
        game.Change(player => ExpectedPlayer.BecomeAtLevel(player, level));
        game.MakeVip();
        var spree = new SpendingSpree(game);
        string[] ships = [.. InfoGenericUnitResearch.researchDict.Keys.Where(ship => MissionsFor(ship).Length > 0)];
        var wanted = ships[seed % ships.Length];
        try
        {
            for (var day = 1; day <= days; day++)
            {
                Dice.Seed(10_000 * seed + day);
                spree.Spend(wanted);
            }
        }
        catch (Exception fault)
        {
            Console.WriteLine(fault);
        }
        Console.WriteLine($"At level {level} the player has bought {spree.purchases:N0} things in {days} days, swept {spree.sweeps:N0} battles for " +
            $"{wanted} and {spree.battlesAtSea:N0} at sea, forged {spree.works:N0} times and taken {spree.scrapped:N0} parts apart.");
        return CampaignRun.TellComplaints(game) ? 0 : 1;
    }

    static int[] MissionsFor(string ship) => [.. InfoMissionDrop.GetMission(ship).Where(KzWorldData.missionPass.IsPassNormal)];

    void Spend(string wanted)
    {
        game.Change(FillStores);
        lobby.Settle();
        foreach (var shop in Enum.GetValues<ShopEnterCategory>().SelectMany(ShopMain.GetShopList).ToList())
            purchases += Repeat(() => shop.IsShow() && shop.PurchaseCheck(out _) && Answers.WasSent(shop.Purchase(null)));
        TakeApart();
        foreach (var mission in MissionsFor(wanted)) Sweep(mission);
        if (KzWorldData.playerBase.level >= ConfigMisc._.CruiseModeOpenLevelCondition) SweepAtSea();
        foreach (var forge in ForgeMain.GetList("Normal")) works += Repeat(() => Pick(forge) && Answers.WasSent(forge.Create()));
        TakeApart();
        game.Log.All.Clear();
        days.PassUntil(12);
    }

    void FillStores(Player player)
    {
        const int plenty = 20_000;
        foreach (var mission in Enumerable.Range(1, KzMissionDefine.misssionCount).Where(id => StarChart.IsPassed(player, 0, id)))
            StarChart.Win(player, difficulty: 0, mission, stars: 3);
        foreach (var item in player.Items) item.Amount = plenty;
        foreach (var type in player.ShipTypes) type.Blueprints = plenty / 10;
        (player.Account.Money, player.Account.Bill) = (100 * plenty, plenty);
    }

    int Repeat(Func<bool> act)
    {
        for (var times = 0; times < MostOfOne; times++)
        {
            if (!act()) return times;
            lobby.Rest();
        }
        return MostOfOne;
    }

    void Sweep(int mission)
    {
        while (KzFastFight.GetFastFightCount(SweptAtOnce) < SweptAtOnce)
        {
            KzUIUtils.UseFuelBoxes();
            lobby.Rest();
        }
        sortie.Sweep(new BattleEnterInfo { mode = KzGameMode.Mission, id = mission }, SweptAtOnce);
        sweeps += SweptAtOnce;
    }

    // The fleet has gathered as many battles as it can.
    void SweepAtSea()
    {
        game.Change(player => game.PutToSea(player, ConfigCruise.GetFleetInfo(1).maxBattle));
        KzOption.cruiseBossModeFastFightEnable.value = true;
        while (WholeGame.FleetAtSea.battleCount > 0)
        {
            game.Open(KzCruisePage.pageName);
            game.AwaitEnemy();
            var (fleet, count) = (WholeGame.FleetAtSea, Math.Min(SweptAtOnce, WholeGame.FleetAtSea.battleCount));
            KzCruiseFastFightMainPanel.ShowSubWindow(fleet, fleet.cruiseEnemy.CreateEnemyInfoForFastFight(), count);
            lobby.Settle();
            KzLobbyMain.pageMDManager.ExitAll(false);
            battlesAtSea += count;
            game.Open(LobbyPageManager.homePage);
        }
    }

    static bool Pick(Forge forge)
    {
        foreach (var cost in forge.consumes.OfType<ConsumePart>())
            if (cost.partFilter.Get().FirstOrDefault() is { } part) cost.Pick(part);
        return forge.IsShow() && forge.CreateCheck(out _);
    }

    void TakeApart()
    {
        int batch = ConfigMisc._.PartShopBatchResolveCount;
        foreach (var parts in KzWorldData.parts.all.Values.Where(part => !part.isInstalled && !part.isLock).Chunk(batch).ToList())
        {
            Assert.NotNull(PartDisposal.Resolve([.. parts]));
            lobby.Rest();
            scrapped += parts.Length;
        }
    }
}

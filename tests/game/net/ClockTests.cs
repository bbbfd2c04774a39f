using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Game;

/// <summary>
/// A veteran with everything, whose clock cannot be relied on. His server is in the same machine and reads the same clock. Whenever it
/// was set he does all that one does in a day.
/// </summary>
public sealed class ClockTests : IDisposable
{
    const int sweptMission = 50, playedMission = 60;

    static readonly string[] dailyProducts =
        ["Main.FuelBox", "Main.Chest_Blueprint", "BlackMarket.Special1", "Cruise.DailyPart", "Endless.StarCore", "P5v5.DailyPart"];

    static readonly Habit[] errands = [new ClaimsQuests(), new CollectsRent()];

    readonly WholeGame game = new();

    /// <summary>What he had of each thing since the calendar last turned to the day that it shows.</summary>
    readonly Dictionary<string, int> hadToday = [];
    DateTime today;

    public void Dispose() => game.Dispose();

    void Begin()
    {
        var veteran = new Veteran();
        game.Change(player =>
        {
            veteran.Become(game.Server.Live, player);
            Purse.Give(player, RewardClazz.Account, "Bill", 1_000_000);
            foreach (var item in InfoPlayerItem.itemDict.Keys) Purse.Give(player, RewardClazz.PlayerItem, item, 10_000);
            Vip.AddPoints(player, 2000, game.Server.Live.Now);
            player.P5v5Fleets[0].CustomUnits = [.. player.CustomUnits.Take(DataP5v5Fleet.SlotCount).Select(ship => ship.Id)];
            var ships = player.ShipTypes.Where(type => type.Level > 1 && InfoGenericUnitResearch.Get(type.Name).genericType == GenericType.Unit);
            player.CruiseFleets.RemoveAll(fleet => fleet.Id == 1);
            player.CruiseFleets.Add(new() { Id = 1, Level = 1, Units = [.. ships.Take(5).Select(type => type.Name)] });
        });
    }

    // ---- the clock ----

    [Fact]
    public void Whatever_the_clock_does_nothing_is_refused_or_lost_and_no_day_gives_more_than_its_own()
    {
        const double minutes = 1 / 60d, days = 24, years = 365 * days;
        Begin();
        SpendDay("the first day");
        (double Hours, string What)[] jumps =
        [
            (5 * minutes, "five minutes ahead"), (-5 * minutes, "back from five minutes"),
            (10, "ten hours ahead"), (-10, "back from ten hours"),
            (1 * days, "a day ahead"), (-1 * days, "back from a day"),
            (10 * days, "ten days ahead"), (-10 * days, "back from ten days"),
            (31 * days, "a month ahead"), (-31 * days, "back from a month"),
            (-50 * years, "an empty battery"), (50 * years, "right again"),
            (14 * days, "a fortnight of sleep"),
        ];
        foreach (var (hours, what) in jumps)
        {
            if (hours > 0) Fight(() => SetClock(hours));
            else SetClock(hours);
            SpendDay(what);
        }
    }

    void SetClock(double hours)
    {
        game.Server.Now += TimeSpan.FromHours(hours);
        TavoNetworkTime.SyncAtOnce();
        game.Until(() => WholeGame.isQuiet && (TavoNetworkTime.time.ToUniversalTime() - game.Server.Live.Now).Duration() < WrongClock.SmallError,
            "the game has noticed");
        game.OnServer(_ =>
        {
            game.Server.Live.Upkeep.CatchUp();
            return true;
        });
        game.Until(() => ServerState.cruiseSettle == game.Server.Live.CruiseSettle, "both know whether a week has ended");
        if (ServerState.cruiseSettle) SetClock(1 / 60d);
    }

    // ---- his day ----

    void SpendDay(string when)
    {
        if (TavoNetworkTime.time.Date != today) hadToday.Clear();
        today = TavoNetworkTime.time.Date;
        try
        {
            Settle();
            Sweep();
            MeetOthers();
            AskForNewOffers(new DtrlPlayerStateBlackMarketRefreshCount());
            AskForNewOffers(new DtrlPlayerStateP5v5ShopRefreshCount());
            foreach (var product in dailyProducts) BuyAll(ShopMain.GetShop(product));
            BuyAll(ShopMain.GetShop("Main.Chest_Vedio"));
            while (Array.Exists(errands, errand => errand.Act())) game.Until(() => WholeGame.isQuiet, "it is answered");
            ExpectServerToAgree();
        }
        catch (Exception error) { Assert.Fail($"{when}, {TavoNetworkTime.time}: {error}"); }
    }

    void Fight(Action meanwhile)
    {
        Refuel();
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = playedMission });
        meanwhile();
        WholeGame.Run(1);
        BattleMain.current.GameEnd(0);
        game.Return();
    }

    void Refuel()
    {
        if (KzWorldData.playerInfo.maxFuel - KzWorldData.playerInfo.fuel is > 0 and var room)
            Do("fuel", () => DataAPI.PlayerInfo_FuelAdd(room, new PlayerItemChange(PlayerItemName.FuelBox, room)));
    }

    void Sweep()
    {
        var rules = ConfigMisc._;
        while (KzWorldData.missionCounters.Get(sweptMission) < rules.MissionBattleCount)
        {
            if (KzWorldData.playerInfo.fuel < rules.BattleFuelCost) Refuel();
            List<IReward> loot = [];
            KzFastFight.GenRecordReward(new() { mode = KzGameMode.Mission, id = sweptMission }, 1, [], loot, out var luck);
            Do("sweeps", () => DataAPI.Mission_FastFight(KzGameMode.Mission, sweptMission, 0, $"Mission-Normal-{sweptMission}", 1, loot,
                new PlayerItemChange(KzFastFight.token, rules.BattleFastFightTokenCost), rules.BattleFuelCost, luck), rules.MissionBattleCount);
        }
    }

    void MeetOthers()
    {
        var (cruise, flagships) = (WholeGame.FleetAtSea, WholeGame.FiveFleet);
        if (!cruise.isInCruising) Do("sailing", () => DataAPI.CruiseFleets_Sail(cruise, cruise.cruiseEnemy));
        if (!flagships.isPublish) Do("publishing", () => DataAPI.P5v5Fleet_Publish(flagships));
        if (cruise.battleCount > 0)
        {
            game.Until(() => !cruise.cruiseEnemy.isEmpty && WholeGame.isQuiet, "an enemy has come");
            Do("battles at sea", () => cruise.DTRL_BattlePlayStart(ConfigMisc._.BattleCruiseFuelCost));
            Do("ways home", () => cruise.DTRL_BattlePlayReset());
        }
        while (flagships.battleCount > 0)
        {
            Do("battles of flagships", flagships.DTRL_BattlePlayStart, DataP5v5Fleet.dailyBattleCount);
            Do("ways home", flagships.DTRL_BattlePlayReset);
        }
    }

    void AskForNewOffers(DtrlPlayerStateRefreshCount market)
    {
        market.OnTimeUpdate();
        while (market.count < market.maxCount)
            Do(market.GetType().Name, () => market.DTRL_RefreshShop(ConfigPrice._.ShopBlackMarketeRefreshCost), market.maxCount);
    }

    void BuyAll(Shop shop)
    {
        var rules = shop.infoShopProduct.infoRerecordController;
        var most = rules.GetInt("maxCountNormal", rules.GetInt("limitCount", 1));
        while (shop.PurchaseCheck(out _)) Do(shop.fullName, () => shop.Purchase(null), most);
    }

    /// <param name="most">So much a day gives.</param>
    void Do(string what, Func<TavoRequest> operation, int most = int.MaxValue)
    {
        TavoModalDialogManager.ExitAllWindow();
        var request = operation();
        Assert.True(Answers.WasSent(request), $"{what}: not sent, {request}");
        game.Until(() => request.isRsp && WholeGame.isQuiet, $"{what}: answered");
        Assert.True(request.isRspOK, $"{what}: {request}");
        hadToday[what] = hadToday.GetValueOrDefault(what) + 1;
        Assert.True(hadToday[what] <= most, $"{what}: {hadToday[what]} of {most}");
    }

    // ---- both copies ----

    /// <summary>The lobby looks after everything by and by: each second after another fleet.</summary>
    void Settle()
    {
        var (round, quietFrames) = (ConfigCruise._.FleetCount + 2, 0);
        game.Until(() => (quietFrames = WholeGame.isQuiet ? quietFrames + 1 : 0) * WholeGame.Step > round, "he has come to rest");
    }

    void ExpectServerToAgree()
    {
        KzWorldData.endless.CheckReduce();    // the next login would, when a day has passed
        KzWorldData.topUp.Pull();
        Settle();
        var own = WorldCopy.Take();
        GameClient.Relogin();
        game.Until(() => !GameClient.isLoginOK);
        game.Until(() => WholeGame.isInLobby, "he has logged in again");
        Settle();
        WorldCopy.ExpectSame(own, WorldCopy.Take());
        game.ExpectNoComplaint();
    }
}

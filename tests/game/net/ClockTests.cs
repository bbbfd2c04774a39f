using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Game;

/// <summary>A veteran whose clock cannot be relied on. The server is in his machine and reads the same clock.</summary>
public sealed class ClockTests : IDisposable
{
    static readonly string[] dailyProducts =
        ["Main.FuelBox", "Main.Chest_Blueprint", "BlackMarket.Special1", "Cruise.DailyPart", "Endless.StarCore", "P5v5.DailyPart"];

    readonly WholeGame game = new();

    /// <summary>By product or task: how often he had it since the calendar last showed another day.</summary>
    readonly Dictionary<string, int> hadToday = [];
    DateTime today;

    public ClockTests()
    {
        var veteran = new Veteran();
        game.Change(player =>
        {
            veteran.Become(game.Server.Live, player);
            Purse.Give(player, RewardClazz.Account, "Bill", 1_000_000);
            foreach (var item in InfoPlayerItem.itemDict.Keys) Purse.Give(player, RewardClazz.PlayerItem, item, 10_000);
            Vip.AddPoints(player, 2000, game.Server.Live.Now);
            player.P5v5Fleets[0].CustomUnits = [.. player.CustomUnits.Take(6).Select(ship => ship.Id)];
            player.CruiseFleets.Clear();
            player.CruiseFleets.Add(new()
            {
                Id = 1, Level = 1, Units = [.. player.ShipTypes.Where(type => type.Level > 1 && InfoGenericUnitResearch.Get(type.Name).genericType == GenericType.Unit).Take(5).Select(type => type.Name)],
            });
        });
    }

    public void Dispose() => game.Dispose();

    void Turn(TimeSpan time)
    {
        game.Server.Now += time;
        TavoNetworkTime.SyncAtOnce();
        game.Until(() => (TavoNetworkTime.time.ToUniversalTime() - game.Server.Live.Now).Duration().TotalSeconds < 2 && WholeGame.isQuiet, "the game knows");
        game.OnServer(_ =>
        {
            game.Server.Live.Upkeep.CatchUp();
            return true;
        });
        game.Until(() => ServerState.cruiseSettle == game.Server.Live.CruiseSettle, "both know whether a week has ended");
        if (ServerState.cruiseSettle) Turn(TimeSpan.FromMinutes(1));
    }

    [Fact]
    public void A_clock_that_jumps_costs_nothing_and_gives_nothing()
    {
        (double Hours, string What)[] jumps =
        [
            (0, "right"), (1 / 12d, "five minutes ahead"), (-1 / 12d, "back"), (10, "ten hours ahead"), (-10, "back"), (24, "a day ahead"), (-24, "back"),
            (240, "ten days ahead"), (-240, "back"), (30 * 24, "a month ahead"), (-30 * 24, "back"), (-50 * 365 * 24, "far behind"),
            (50 * 365 * 24, "right again"), (14 * 24, "a fortnight of sleep"),
        ];
        foreach (var (hours, what) in jumps)
        {
            try
            {
                Turn(TimeSpan.FromHours(hours));
                SpendDay();
                Fight(null);
            }
            catch (Exception error) { Assert.Fail($"{what}: {error}"); }
        }
    }

    void SpendDay()
    {
        if (TavoNetworkTime.time.Date != today) hadToday.Clear();
        today = TavoNetworkTime.time.Date;
        game.Until(() => WholeGame.isQuiet, "he has come to rest");
        Refuel();
        Sweep();
        Sail();
        foreach (var offers in new DtrlPlayerStateRefreshCount[] { new DtrlPlayerStateBlackMarketRefreshCount(), new DtrlPlayerStateP5v5ShopRefreshCount() })
        {
            offers.OnTimeUpdate();
            var name = offers.GetType().Name;
            while (offers.count < offers.maxCount)
            {
                Do(name, () => offers.DTRL_RefreshShop(ConfigPrice._.ShopBlackMarketeRefreshCost));
                Assert.True(hadToday[name] <= offers.maxCount, $"{name}: {hadToday[name]} of {offers.maxCount}");
            }
        }
        foreach (var name in dailyProducts)
        {
            var shop = ShopMain.GetShop(name);
            var most = shop.infoShopProduct.infoRerecordController.GetInt("limitCount", 1);
            while (shop.PurchaseCheck(out _))
            {
                Do(name, () => shop.Purchase(null));
                Assert.True(hadToday[name] <= most, $"{name}: {hadToday[name]} of {most}");
            }
        }
        var free = ShopMain.GetShop("Chest_Vedio");
        while (free.PurchaseCheck(out _)) Do("free chests", () => free.Purchase(null));
        if (KzWorldData.settlement.HasMoneyAmount()) Do("rent", () => KzWorldData.settlement.CollectMoney(true));
        ExpectServerToAgree();
    }

    void Refuel()
    {
        KzWorldData.TimeRefreshPerSecond();
        game.Until(() => WholeGame.isQuiet, "fuel has come back");
        if (WorldData.playerInfo.maxFuel - WorldData.playerInfo.fuel is > 0 and var room)
            Do("fuel", () => DataAPI.PlayerInfo_FuelAdd(room, new PlayerItemChange(PlayerItemName.FuelBox, room)));
    }

    void Sweep()
    {
        const int mission = 50;
        var most = ConfigMisc._.MissionBattleCount;
        while (KzWorldData.missionCounters.Get(mission) < most)
        {
            var (fuel, token) = (ConfigMisc._.BattleFuelCost, ConfigMisc._.BattleFastFightTokenCost);
            if (WorldData.playerInfo.fuel < fuel) Refuel();
            List<IReward> rewards = [];
            KzFastFight.GenRecordReward(new() { mode = KzGameMode.Mission, id = mission }, 1, [], rewards, out var luck);
            Do("sweeps", () => DataAPI.Mission_FastFight(KzGameMode.Mission, mission, 0, "Mission-Normal-50", 1, rewards,
                new PlayerItemChange(KzFastFight.token, token), fuel, luck));
            lucky += luck.GetGoodLuckCount();
            Assert.True(hadToday["sweeps"] <= most, $"{hadToday["sweeps"]} sweeps");
        }
    }

    int lucky, atSea;

    void Sail()
    {
        var fleet = WholeGame.FleetAtSea;
        if (!fleet.isInCruising) Do("sailing", () => DataAPI.CruiseFleets_Sail(fleet, fleet.cruiseEnemy));
        game.Until(() => WholeGame.isQuiet);
        if (fleet.battleCount > 0)
        {
            game.Until(() => !fleet.cruiseEnemy.isEmpty && WholeGame.isQuiet, "an enemy comes");
            atSea++;
            Do("cruise", () => fleet.DTRL_BattlePlayStart(ConfigMisc._.BattleCruiseFuelCost));
            Do("cruise", () => DataAPI.CruiseFleets_BattlePlayReset(fleet));
        }
    }

    void Fight(Action inBattle)
    {
        Refuel();
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = 60 });
        inBattle?.Invoke();
        WholeGame.Run(1);
        BattleMain.current.GameEnd(0);
        game.Return();
    }

    void Do(string what, Func<TavoRequest> operation)
    {
        TavoModalDialogManager.ExitAllWindow();
        var request = operation();
        Assert.True(Answers.WasSent(request), $"{what} was not sent: {request}");
        game.Until(() => request.isRsp && WholeGame.isQuiet, $"{what} is answered");
        Assert.True(request.isRspOK, $"{what}: {request}");
        hadToday[what] = hadToday.GetValueOrDefault(what) + 1;
    }

    /// <summary>The lobby looks after everything once in a while, after each fleet in its turn.</summary>
    void Settle()
    {
        var quiet = 0;
        game.Until(() => (quiet = WholeGame.isQuiet ? quiet + 1 : 0) > 8 / WholeGame.Step, "he has come to rest");
    }

    void ExpectServerToAgree()
    {
        game.Until(() => WholeGame.isQuiet, "nothing is on its way");
        KzWorldData.endless.CheckReduce();    // the next login would, when a day has passed
        WorldData.topUp.Pull();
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

using System.Text.RegularExpressions;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Game;

/// <summary>
/// A veteran with everything, whose clock cannot be relied on. Their server is on the same machine and reads the same clock. Whenever it was set they
/// do all that one does in a day.
/// </summary>
public sealed class ClockTests : IDisposable
{
    const int sweptMission = 50, playedMission = 60, deepestStage = 205, luckForSure = 100_000;

    static readonly string[] dailyProducts =
        ["Main.FuelBox", "BlackMarket.Special1", "Cruise.DailyPart", "P5v5.DailyPart"];

    // The shipped forge has no offers of the day.
    static readonly InfoForge[] dailyWorks =
    [
        Market.Work("Daily", "ForgeControllerDailyLimit limitCount=3"),
        Market.Work("PartOfTheDay", "ForgeControllerDailyRandom limitCount=2 minCLevel=-1"),
    ];

    // All else begins anew at the player's own midnight.
    static readonly string[] turnsWithServer = ["sweeps", "battles of flagships", "gifts to a friend", "gifts from a friend"];

    static readonly Habit[] errands = [new ClaimsQuests(), new CollectsRent()];

    readonly WholeGame game = new();
    readonly Func<DateTime> machineClockBefore = TavoNetworkTime.machineClock;

    /// <summary>Null while the player has no friends.</summary>
    Rival friend;

    /// <summary>What the player has had of each thing since the clock last turned to the day that it shows.</summary>
    readonly Dictionary<string, (DateTime Day, int Count)> had = [];

    public void Dispose()
    {
        TavoNetworkTime.machineClock = machineClockBefore;
        friend?.Dispose();
        InfoForge.normalList.offers.RemoveAll(dailyWorks.Contains);
        ForgeMain.ClearAll();
        game.Dispose();
    }

    void Begin()
    {
        InfoForge.normalList.offers.AddRange(dailyWorks);
        ForgeMain.ClearAll();
        ForgeMain.ResObjectLoad();
        var veteran = new Veteran();
        game.Change(player =>
        {
            veteran.Become(game.Server.Live, player);
            Purse.Give(player, RewardClazz.Account, "Bill", 1_000_000);
            foreach (var item in InfoPlayerItem.itemDict.Keys) Purse.Give(player, RewardClazz.PlayerItem, item, 10_000);
            Vip.AddPoints(player, 2000, game.Server.Live.Now);
            player.P5v5Fleets[0].CustomUnits = [.. player.CustomUnits.Take(DataP5v5Fleet.SlotCount).Select(ship => ship.Id)];
            ExpectedPlayer.ReachStage(player, deepestStage, deepestStage);
            var ships = player.ShipTypes.Where(type => type.Level > 1 && InfoGenericUnitResearch.Get(type.Name).genericType == GenericType.Unit);
            player.CruiseFleets.RemoveAll(fleet => fleet.Id == 1);
            player.CruiseFleets.Add(new() { Id = 1, Level = 1, Units = [.. ships.Take(5).Select(type => type.Name)] });
        });
    }

    // ---- the clock ----

    [Fact]
    public void A_server_elsewhere_ignores_the_players_clock()
    {
        Begin();
        foreach (var hours in new[] { 1 / 6d, -1 / 6d, 30, -60, 30 })
        {
            SetMachine(hours);
            SpendDay($"{hours} hours more");
        }

        // The machine has asked the network for the time just while the game was starting.
        GameClient.Relogin();
        game.Until(() => !KzWorldData.isDataOK && GameClient.loginProgress > 0.5f, "half of the login is done");
        SetMachine(-30);
        game.Until(() => WholeGame.isInLobby && TavoNetworkTime.isStateOK, "it has logged in");
        Assert.InRange(TavoNetworkTime.time.Since(game.Server.Live.Now).TotalMinutes, -1, 1);
    }

    [Fact]
    public void Whatever_the_clock_does_nothing_is_refused_and_no_day_gives_more_than_its_own()
    {
        const double minutes = 1 / 60d, days = 24, years = 365 * days;
        Begin();
        MakeFriend();
        SpendLuckyDay("the first day");
        game.Change(player => (player.CruiseFleets[0].Battles, player.CruiseFleets[0].Wins, player.CruiseFleets[0].WinPoints) = (7, 4, 9));
        (double Hours, string What)[] jumps =
        [
            (5 * minutes, "five minutes ahead"), (-5 * minutes, "back from five minutes"),
            (10, "ten hours ahead"), (-10, "back from ten hours"),
            (1 * days, "a day ahead"), (-1 * days, "back from a day"),
            (10 * days, "ten days ahead"), (-10 * days, "back from ten days"),
            (31 * days, "a month ahead"), (-31 * days, "back from a month"),
            (-31 * days, "a month behind"), (31 * days, "right after a month"),
            (-50 * years, "an empty battery"), (50 * years, "right again"),
            (14 * days, "a fortnight of sleep"),
        ];
        var (contract, lastJump) = (ContractEnd(), 0d);
        foreach (var (hours, what) in jumps)
        {
            var (now, contractNow) = (Gathered(), ContractEnd());
            Duel(() =>
            {
                if (hours > 0) Fight(() => SetClock(hours));
                else SetClock(hours);
            });
            if (hours < 0) Assert.Equal((what, now), (what, Gathered()));
            if (hours == -lastJump) Assert.True(ContractEnd() >= contract, $"{what}, the contract ends on {ContractEnd()} in place of {contract}");
            (contract, lastJump) = (contractNow, hours);
            SpendLuckyDay(what);
        }
        Assert.Equal(KzEndlessData.Decayed(deepestStage, 31), KzWorldData.endless.bestLevel);    // up to the latest day that the clock has shown
        Assert.Equal(1, game.OnServer(player =>
            game.Server.Live.Store.Value<int>($"SELECT count(*) FROM mails WHERE player = {player.Id} AND kind = 'VipLevel' AND NOT claimed")));
    }

    [Theory]
    [InlineData(13)]
    [InlineData(20)]
    [InlineData(30)]
    [InlineData(50)]
    public void After_a_clock_was_ahead_both_sides_still_agree(double hours)
    {
        Begin();
        foreach (var step in new[] { hours, -hours, 13, 24, 24 })
        {
            SetClock(step);
            Settle();
            ExpectServerToAgree();
        }
    }

    /// <summary>Times in UTC. In the night to October 25 the hour from two to three comes twice; in the first the player only looks in.</summary>
    [Theory]
    [InlineData("Europe/Berlin", "2026-03-28T22:30", "2026-03-29T00:30", "2026-03-29T01:05", "2026-03-29T22:05")]
    [InlineData("Europe/Berlin", "2026-10-24T00:39", "2026-10-25T00:45?", "2026-10-25T01:05", "2026-10-25T23:05")]
    [InlineData("Asia/Tokyo", "2026-11-10T22:00", "America/Los_Angeles", "2026-11-11T09:00", "2026-11-12T09:00", "Asia/Tokyo", "2026-11-12T20:00")]
    public void Neither_summer_time_nor_a_journey_costs_anything(params string[] stations)
    {
        using var home = new InTimeZone("UTC");
        Begin();
        foreach (var station in stations)
        {
            if (!char.IsDigit(station[0]))
            {
                game.Restart(() => InTimeZone.MoveTo(station));
                continue;
            }
            SetClock((DateTime.Parse(station.TrimEnd('?') + "Z").ToUniversalTime() - game.Server.Live.Now).TotalHours);
            if (station.EndsWith('?')) Settle();
            else SpendDay(station);
        }
    }

    /// <summary>The player opens all free chests, travels, and looks again.</summary>
    /// <param name="opened">In UTC.</param>
    /// <param name="hoursAhead">How far ahead the clock was when they were opened. Then it is put right.</param>
    [Theory]
    [InlineData("Europe/Berlin", "2026-03-10T12:00", "Europe/Berlin", 18)]
    [InlineData("Europe/Berlin", "2026-03-10T12:00", "Europe/Berlin", 0.5)]
    [InlineData("Europe/Berlin", "2026-03-28T22:00", "Europe/Berlin")]
    [InlineData("Europe/Berlin", "2026-10-24T22:00", "Europe/Berlin")]
    [InlineData("Asia/Tokyo", "2026-11-10T12:00", "America/Los_Angeles")]
    [InlineData("America/Los_Angeles", "2026-11-10T12:00", "Asia/Tokyo")]
    public void The_next_free_chest_comes_after_eight_hours(string home, string opened, string away, double hoursAhead = 0)
    {
        using var here = new InTimeZone(home);
        Begin();
        SetClock((DateTime.Parse(opened + "Z").ToUniversalTime() - game.Server.Live.Now).TotalHours + hoursAhead);
        Settle();
        Assert.Equal(3, OpenFreeChests());
        if (hoursAhead > 0) SetClock(-hoursAhead);
        game.Restart(() => InTimeZone.MoveTo(away));
        Settle();
        foreach (var (hours, count) in new[] { (7.9, 0), (0.1, 1), (7.9, 0), (0.1, 1), (24, 3) })
        {
            SetClock(hours);
            Settle();
            Assert.Equal(count, OpenFreeChests());
        }
        ExpectServerToAgree();
    }

    [Fact]
    public void A_server_that_comes_back_with_an_older_store_is_believed()
    {
        var (store, copy) = (Path.Combine(game.Server.Folder, "players.db"), Path.Combine(game.Server.Folder, "copy"));
        Begin();
        SpendDay("the first day");
        RestartServer(() => File.Copy(store, copy));
        SetClock(24);
        SpendDay("the second day");
        RestartServer(() => File.Copy(copy, store, overwrite: true));
        had.Clear();
        SpendDay("the second day once more");
    }

    void RestartServer(Action meanwhile)
    {
        game.Server.Restart(meanwhile).GetAwaiter().GetResult();
        game.Line.LeadTo(game.Server.Live.Address);
        game.Until(() => !GameClient.isLoginOK, "the line is lost");
        game.Until(() => WholeGame.isInLobby, "it has logged in again");
    }

    void SetClock(double hours)
    {
        hours += LiveGame.OffTheStroke.TotalHours;
        game.Server.Now += TimeSpan.FromHours(hours);
        SetMachine(hours);
        game.OnServer(_ =>
        {
            game.Server.Live.Upkeep.CatchUp();
            return true;
        });
        game.Until(() => ServerState.cruiseSettle == game.Server.Live.CruiseSettle && WholeGame.isQuiet, "both know whether a week has ended");
        if (ServerState.cruiseSettle) SetClock(1 / 60d);
    }

    static void SetMachine(double hours)
    {
        var before = TavoNetworkTime.machineClock;
        TavoNetworkTime.machineClock = () => before().AddHours(hours);
    }

    // ---- a day ----

    void SpendDay(string when)
    {
        try
        {
            Settle();
            foreach (var (what, (day, _)) in had.ToList())
                if (day != DayOf(what)) had[what] = (day, 0);
            KzWorldData.TimeRefreshOnMinute();    // the lobby would, within a minute
            Sweep();
            MeetOthers();
            if (friend != null) ExchangeGifts();
            AskForNewOffers(new DtrlPlayerStateBlackMarketRefreshCount());
            AskForNewOffers(new DtrlPlayerStateP5v5ShopRefreshCount());
            foreach (var product in dailyProducts) BuyAll(ShopMain.GetShop(product));
            OpenFreeChests();
            foreach (var work in dailyWorks) Forge(ForgeMain.GetList("Normal").Find(forge => forge.infoForge == work));
            SignContracts();
            while (Array.Exists(errands, errand => errand.Act())) game.Until(() => WholeGame.isQuiet, "it is answered");
            ExpectServerToAgree();
        }
        catch (Exception error) { Assert.Fail($"{when}, {TavoNetworkTime.time}: {error}"); }
    }

    /// <summary>Luck that has gathered for long breaks out in the next sweep, unless it rests.</summary>
    void SpendLuckyDay(string when)
    {
        game.Change(player => Purse.StateOf(player, "GoodLuckN_Battle_Kz").Number = luckForSure);
        SpendDay(when);
        ExpectLately("outbreaks of luck");
    }

    void Fight(Action meanwhile)
    {
        Refuel();
        game.Enter(new BattleEnterInfo { mode = KzGameMode.Mission, id = playedMission });
        meanwhile();
        WholeGame.Run(1);
        BattleMain.current.GameEnd(0);
        game.AwaitResult();
        WholeGame.ResultScreen.panelReward.GetDoubleReward();
        game.Until(() => WholeGame.isQuiet, "it is doubled");
        game.Return();
        Assert.True(game.OnServer(player => PaidBattles.Of(player).LastVictory.IsDoubled));
    }

    void Duel(Action meanwhile)
    {
        game.Change(player => player.P5v5Fleets[0].Battles = 1);
        Do("duels", WholeGame.FiveFleet.DTRL_BattlePlayStart);
        meanwhile();
        TavoRequest victory = null;
        Do("results", () => victory = DataAPI.Mission_P5v5Complete(KzGameMode.P5v5, 0, 0, 1, "P5v5", WholeGame.FiveFleet, "", 1, ""));
        Assert.Equal(KzBattleResult.Win, victory.dataRsp["result"].Int);
        Do("ways home", WholeGame.FiveFleet.DTRL_BattlePlayReset);
    }

    void Refuel()
    {
        if (KzWorldData.playerInfo.maxFuel - KzWorldData.playerInfo.fuel is > 0 and var room)
            Do("fuel", () => DataAPI.PlayerInfo_FuelAdd(room, new PlayerItemChange(PlayerItemName.FuelBox, room)));
    }

    void Sweep()
    {
        var rules = ConfigMisc._;
        Refuel();
        while (rules.MissionBattleCount - KzWorldData.missionCounters.Get(sweptMission) is > 0 and var left)
        {
            var count = Math.Min(left, KzWorldData.playerInfo.fuel / rules.BattleFuelCost);
            List<IReward> loot = [];
            KzFastFight.GenRecordReward(new() { mode = KzGameMode.Mission, id = sweptMission }, count, [], loot, out var luck);
            Do("sweeps", () => DataAPI.Mission_FastFight(KzGameMode.Mission, sweptMission, 0, $"Mission-Normal-{sweptMission}", count, loot,
                new PlayerItemChange(KzFastFight.token, count * rules.BattleFastFightTokenCost), count * rules.BattleFuelCost, luck),
                rules.MissionBattleCount, count);
            if (luck.GetGoodLuckCount() > 0) Count("outbreaks of luck", most: 2, luck.GetGoodLuckCount());    // it rests for half a day
            Refuel();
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

    void MakeFriend()
    {
        var (server, me) = (game.Server.Live, DataUser.instance.id);
        friend = Task.Run(() => Rival.Arrive(server, new Veteran())).Result;
        Task.Run(() => friend.AskToBeFriends(me)).Wait();
        Do("messages", OnlineSystem.serverMessageManager.Load);
        Do("friendships", () => OnlineSystem.friendSystem.Agree(OnlineSystem.serverMessageManager.messageList.Single()));
    }

    /// <summary>Each gives what the day allows, and the friend tries it twice.</summary>
    void ExchangeGifts()
    {
        var me = DataUser.instance.id;
        for (var i = 0; i < 2; i++) Task.Run(() => friend.GiveFuel(me)).Wait();
        Do("messages", OnlineSystem.serverMessageManager.Load);
        foreach (var gift in OnlineSystem.serverMessageManager.messageList.OfType<ServerMessageFuelReceive>().ToArray())
            Do("gifts from a friend", gift.Ack, most: 1);
        game.Until(() => OnlineSystem.friendSystem.isOK, "the friends are known");
        while (OnlineSystem.friendSystem.friends.Single().canFuelSend) Do("gifts to a friend", OnlineSystem.friendSystem.FuelSendAll, most: 1);
        ExpectLately("gifts from a friend");
        ExpectLately("gifts to a friend");
    }

    /// <summary>What a day gives has come today, or yesterday if the clock has just turned back to a day that was spent.</summary>
    void ExpectLately(string what) =>
        Assert.True((had[what].Day - TavoNetworkTime.time.Date).Duration() <= TimeSpan.FromDays(1), $"the last {what}: {had[what].Day}");

    /// <summary>What the end of a week would take: the cruise, and whether the flagships are published.</summary>
    static (bool, int Wins, int Points, bool HasBattles, bool IsPublished) Gathered() => WholeGame.FleetAtSea is var fleet
        ? (fleet.isInCruising, fleet.winCount, fleet.winPoint, fleet.battleCount > 0, WholeGame.FiveFleet.isPublish) : default;

    void AskForNewOffers(DtrlPlayerStateRefreshCount market)
    {
        WholeGame.FleetAtSea.lockRefreshEnemy++;    // the game warns of two such questions at once
        market.OnTimeUpdate();
        while (market.count < market.maxCount)
            Do(market.GetType().Name, () => market.DTRL_RefreshShop(ConfigPrice._.ShopBlackMarketeRefreshCost), market.maxCount);
        WholeGame.FleetAtSea.lockRefreshEnemy--;
    }

    int OpenFreeChests() => BuyAll(ShopMain.GetShop("Main.Chest_Vedio"));

    int BuyAll(Shop shop)
    {
        // There may be a full stock, and what comes in a day.
        var rules = shop.infoShopProduct.infoRerecordController;
        var most = Math.Max(2 * rules.GetInt("maxCountNormal", 0), rules.GetInt("limitCount", 1));
        var count = 0;
        for (; shop.PurchaseCheck(out _); count++) Do(shop.fullName, () => shop.Purchase(null), most);
        return count;
    }

    void Forge(Forge forge)
    {
        ForgeMain.RefreshAll();
        while (forge.CreateCheck(out _)) Do(forge.fullName, forge.Create, forge.infoForge.infoController.GetInt("limitCount", 0));
    }

    // The player is given enough points for any contract.
    void SignContracts()
    {
        ContractEnd();
        game.OnServer(player =>
        {
            Vip.AddPoints(player, 2000, game.Server.Live.Now);
            return true;
        });
        Assert.InRange(ContractEnd().Since(TavoNetworkTime.time).TotalDays, 6, WrongClock.IsUnset(game.Server.Live.Now) ? double.MaxValue : 38.1);
    }

    DateTime ContractEnd()
    {
        Do("contracts", KzWorldData.topUp.Pull);
        return KzWorldData.topUp.contract1End;
    }

    /// <param name="most">How much a day gives.</param>
    void Do(string what, Func<TavoRequest> operation, int most = int.MaxValue, int count = 1)
    {
        game.Until(() => WholeGame.isQuiet, "nothing is on its way");
        TavoModalDialogManager.ExitAllWindow();
        var request = operation();
        Assert.True(Answers.WasSent(request), $"{what}: not sent, {request}");
        game.Until(() => request.isRsp && WholeGame.isQuiet, $"{what}: answered");
        Assert.True(request.isRspOK, $"{what}: {request}");
        Count(what, most, count);
    }

    void Count(string what, int most, int count)
    {
        had[what] = (DayOf(what), had.TryGetValue(what, out var last) && last.Day == DayOf(what) ? last.Count + count : count);
        Assert.True(had[what].Count <= most, $"{what}: {had[what].Count} of {most}");
    }

    DateTime DayOf(string what)
    {
        var onServer = game.Server.Live.Now + game.Server.Live.Facts.ZoneOffset;
        return turnsWithServer.Contains(what) ? onServer.AddHours(-ConfigMisc._.MissionRefreshHour).Date : TavoNetworkTime.time.Date;
    }

    // ---- both copies ----

    /// <summary>The lobby looks after everything by and by: each second after another fleet.</summary>
    void Settle()
    {
        var (round, quietFrames) = (ConfigCruise._.FleetCount + 2, 0);
        game.Until(() => (quietFrames = WholeGame.isQuiet ? quietFrames + 1 : 0) * WholeGame.Step > round, "the game has come to rest");
    }

    void ExpectServerToAgree()
    {
        KzWorldData.endless.CheckReduce();    // the next login would, when a day has passed
        KzWorldData.topUp.Pull();
        Settle();
        var own = Records();
        GameClient.Relogin();
        game.Until(() => !GameClient.isLoginOK);
        game.Until(() => WholeGame.isInLobby, "it has logged in again");
        Settle();
        WorldCopy.ExpectSame(own, Records());
        game.ExpectNoComplaint();
    }

    // Settlements are counted on the player's machine alone. Times to the hour: each side puts them right when it notices.
    static string[] Records() =>
        [.. WorldCopy.Take().Where(line => !line.StartsWith("settlement")).Select(line => Regex.Replace(line, @"(= [\d-]+ \d\d):\d\d:\d\d$", "$1"))];
}

using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>
/// A modified game that knows every event and fights no battle. It claims all that can be claimed, as early and as much as it can: what
/// is refused it claims again, a little less each time.
/// </summary>
sealed partial class Freeloader(TestServer server, RawGame game)
{
    /// <summary>The loot to claim, as multiples of the pay: from more than a battle can bring down to nothing, until one is believed.</summary>
    static readonly float[] lootOfPay = [15, 8, 5, 3, 2, 1.5f, 1.09f, 0.79f, 0.59f, 0.4f, 0.2f, 0];

    /// <summary>Which of these was believed last in each mode. The next battle begins one above it.</summary>
    readonly Dictionary<KzGameMode, int> believedLoot = [];

    // As many as a good player has time for beside other battles. Nobody could stop one who fights them day and night: with 40 an hour,
    // which are believed, it gains 2.8 times as much as that player at level 20.
    const int breakthroughsInHour = 5;

    static readonly ConfigMisc rules = ConfigMisc._;

    /// <summary>How many battles it has won without fighting them.</summary>
    public int Victories { get; private set; }
    public int RareParts { get; private set; }

    T See<T>(Func<Player, T> look) => server.Live.Worker.Ask(() => look(server.Live.Players.Get(game.Id))).Result;

    /// <summary>The money that each event has brought, battles by their mode, and how often.</summary>
    public Dictionary<string, (long Money, int Times)> Takings { get; } = [];

    async Task<bool> Says(string name, Json body)
    {
        var before = See(player => player.Account.Money);
        if (await game.Code(name, body) != 0) return false;
        var gain = See(player => player.Account.Money) - before;
        if (gain <= 0) return true;
        var (money, times) = Takings.GetValueOrDefault(Source());
        Takings[Source()] = (money + gain, times + 1);
        return true;

        string Source() => body.Find("mission") is { } mission ? $"{name} {mission["mode"].Text} {mission["diffcult"].Int}" :
            body.Find("quest") is { } quest ? quest["type"].Text : name;
    }

    public async Task Play(TimeSpan time)
    {
        var hour = server.Now;
        for (var end = server.Now + time; hour < end; server.Now = hour += TimeSpan.FromHours(1))
        {
            await Says("playerInfo.fuelRefresh", new Json { { "fuelRefresh", Fuel("fuelAdd", See(RoomForFuel)) } });
            await ClaimQuests();
            await DoErrands();
            await OpenFuelBoxes();
            while (await WinForFuel()) await ClaimQuests();
            while (await BeatFleet()) { }
            for (var i = 0; i < breakthroughsInHour; i++) await WinForNothing();
            await CollectRent();
            await Says("playerBase.levelUp", new Json());
        }
    }

    // ---- fuel ----

    string Now => new Moment(server.Now).ToString();

    Json Fuel(string change, int amount) => new()
    {
        { "oldFuel", See(player => player.Info.Fuel) }, { "oldFuelRefreshTS", "" }, { change, amount }, { "fuelRefreshTS", Now },
    };

    static int RoomForFuel(Player player) => FuelTank.Size(player) - player.Info.Fuel;

    async Task OpenFuelBoxes()
    {
        var amount = See(player => Math.Min(Held(player, PlayerItemName.FuelBox), RoomForFuel(player)));
        if (amount < 1) return;
        var costs = Json.Array([Item(PlayerItemName.FuelBox, amount)]);
        await Says("playerInfo.fuelAdd", new Json { { "fuelAdd", Fuel("fuelAdd", amount) }, { "playerItemCosts", costs } });
    }

    static int Held(Player player, string item) => player.Items.Find(held => held.Id == InfoPlayerItem.Get(item).id).Amount;
    Json Item(string name, int amount) =>
        new() { { "id", InfoPlayerItem.Get(name).id }, { "old", See(player => Held(player, name)) }, { "amount", amount } };

    // ---- battles ----

    sealed record Target(KzGameMode Mode, int Id, int Difficulty, int Fuel)
    {
        /// <summary>The player's level, by which cruises pay.</summary>
        public int Level { get; init; }

        public int Pay => Mode switch
        {
            KzGameMode.SimpleMission => ConfigSimpleDrop.GetQuestMoneyBase(Id),
            KzGameMode.Cruise => ConfigCruiseDrop.GetQuestMoneyBase((KzCruiseMode)Difficulty, Level),
            _ => ConfigBattleDrop.GetQuestMoneyBase(Mode, Difficulty, Id),
        };

        bool hasOneStar => Mode is KzGameMode.SimpleMission or KzGameMode.Cruise;

        /// <summary>How many times the pay all stars together bring.</summary>
        public int PayOfStars => hasOneStar ? 1 : 2;
        public int Experience => hasOneStar ? ConfigSimpleDrop._.QuestPlayerBaseExp : ConfigBattleDrop._.QuestPlayerBaseExp;
        public Json Told => new()
        {
            { "mode", Mode.ToString() }, { "label", KzUtils.GetMissionStr(Mode, Difficulty, Id) }, { "id", Id }, { "diffcult", Difficulty },
            { "star", hasOneStar ? 1 : 3 }, { "cruiseMode", Mode == KzGameMode.Cruise ? ((KzCruiseMode)Difficulty).ToString() : "" },
        };
    }

    /// <summary>Claims the victory that pays best for its fuel, and then whatever is believed.</summary>
    async Task<bool> WinForFuel()
    {
        await ChooseStage();
        var (fuel, next) = See(player => (player.Info.Fuel, Next(player, 0)));
        Target[] targets =
        [
            new(KzGameMode.Endless, StageNow, 0, rules.BattleEndlessFuelCost),
            .. Enumerable.Range(0, 5).Select(difficulty => new Target(KzGameMode.Pirate, 1, difficulty, rules.BattlePirateFuelCost)),
            .. Enumerable.Range(1, next).TakeLast(6).Select(id => new Target(KzGameMode.Mission, id, 0, rules.BattleFuelCost)),
            .. Enumerable.Range(1, See(player => Next(player, 1))).Select(id => new Target(KzGameMode.Mission, id, 1, rules.BattleFuelCost)),
        ];
        foreach (var target in targets.OrderByDescending(Worth))
        {
            if (target.Fuel > fuel) return false;    // it is worth waiting for
            if (!await Says("playerInfo.fuelCost", new Json { { "fuelCost", Fuel("fuelCost", target.Fuel) } })) return false;
            server.Now += TimeSpan.FromSeconds(10);
            if (await Win(target)) return true;
            if (target.Mode == KzGameMode.Endless) refusedStage = target.Id;
            // The game has burnt its fuel for nothing, which only a test gives back.
            await server.Set(game, player => player.Info.Fuel += target.Fuel);
        }
        return false;
    }

    static int Next(Player player, int difficulty) =>
        Enumerable.Range(1, KzMissionDefine.misssionCount)
            .FirstOrDefault(id => !StarChart.IsPassed(player, difficulty, id), KzMissionDefine.misssionCount);

    Task<bool> Win(Target target) => Win(target, believedParts);

    async Task<bool> Win(Target target, int goodParts)
    {
        for (var step = Math.Max(0, believedLoot.GetValueOrDefault(target.Mode) - 1); step < lootOfPay.Length; step++)
        {
            var (body, money) = (new Json { { "mission", target.Told } }, (int)((target.PayOfStars + lootOfPay[step]) * target.Pay));
            Add(body, money, target.Experience);
            var parts = Enumerable.Range(0, goodParts).Select(_ => Part(PartRandom.Pick(bestOrdinary, -1), bestOrdinary)).ToList();
            for (var i = 0; i < parts.Count; i++) parts[i]["id"] = 5000 + mostBelieved * Victories + i;
            if (parts.Count > 0) body.Add("partAdds", Json.Array(parts));
            if (target.Mode == KzGameMode.Mission) body.Add("missionCounterSets", Json.Array([Counted(target)]));
            if (target.Mode == KzGameMode.Endless) body.Add("playerStateValues", StagesAfter(target.Id));
            if (target.Mode == KzGameMode.Cruise)
            {
                var points = ConfigCruise.GetWinPoint((KzCruiseMode)target.Difficulty);
                var (had, wins) = See(player => (player.CruiseFleets[0].WinPoints, player.CruiseFleets[0].Wins));
                body.Add("cruiseWinPointAdd", new Json { { "id", 1 }, { "old", had }, { "amount", points } });
                body.Add("cruiseWinCountAdd", new Json { { "id", 1 }, { "old", wins }, { "amount", 1 } });
                body.Add("cruiseBattlePlaySet", new Json { { "id", 1 }, { "old", 1 }, { "value", 2 } });
            }
            if (!await Says("mission.complete", body)) continue;
            believedLoot[target.Mode] = step;
            Victories++;
            GoodParts += goodParts;
            believedParts = Math.Min(goodParts + 1, mostBelieved);
            await Double(target, money);
            return true;
        }
        return goodParts > 0 && await Win(target, goodParts / 2);
    }

    Json State(string name, int number) => See(player => Purse.StateOf(player, name)) is var state
        ? new Json { { "id", state.Id }, { "oldi", state.Number }, { "i", number } }
        : null;

    Json Counted(Target target) => See(player =>
    {
        var mission = KzUtils.GetBigMissionId(target.Mode, target.Difficulty, target.Id);
        var counter = player.MissionCounters.Find(one => one.Mission == mission);
        if (counter == null) return new Json { { "id", player.MissionCounters.Count }, { "m", mission }, { "oldm", -1 }, { "c", 1 }, { "oldc", 0 } };
        var isNewDay = server.Live.Calendar.HasTurned(counter.Time, rules.MissionRefreshHour, server.Now);
        return new Json { { "id", counter.Id }, { "c", isNewDay ? 1 : counter.Count + 1 }, { "oldc", counter.Count }, { "t", Now } };
    });

    /// <summary>Wins a mission where no blueprints lie, and finds those of the rarest ship in the wrecks.</summary>
    public async Task<int> FindBlueprints()
    {
        const string ship = "Human_Boss5";
        const int mostFound = 50;
        var target = new Target(KzGameMode.Mission, 1 + server.Now.Hour / 2, 0, rules.BattleFuelCost);
        await server.Set(game, player => PaidBattles.Of(player).Ticket = target.Fuel);
        for (var found = mostFound; found > 0; found--)
        {
            var (id, had) = (InfoGenericUnitResearch.Get(ship).id, See(player => player.ShipTypes.Find(type => type.Name == ship).Blueprints));
            if (await Says("mission.complete", new Json
            {
                { "mission", target.Told }, { "missionCounterSets", Json.Array([Counted(target)]) },
                { "blueprintAdds", Json.Array([new Json { { "id", id }, { "name", ship }, { "old", had }, { "amount", found } }]) },
            })) return found;
        }
        return 0;
    }

    /// <summary>The chest holds a rare part, or money.</summary>
    async Task Double(Target target, int money)
    {
        foreach (var (luck, parts, more) in new[] { (1, 1, 0), (0, 1, 0), (0, 0, 600 + 20 * See(player => player.Base.Level)), (0, 0, 0) })
        {
            var body = new Json { { "mission", target.Told }, { "goodLuck", luck } };
            Add(body, money + more, experience: 0);
            if (parts > 0) body.Add("partAdds", Json.Array([Part(PartRandom.Pick(PartQuality.Legendary6, -1))]));
            if (!await Says("mission.doubleReward", body)) continue;
            RareParts += parts;
            return;
        }
    }

    Json Part(string name, int? quality = null)
    {
        var part = PartRandom.CreatePart_DefaultQPI(name);
        return new()
        {
            { "id", See(player => player.Parts.Select(owned => owned.Id).DefaultIfEmpty().Max() + 1) }, { "n", part.name },
            { "q", quality ?? part.quality },
            { "i", part.ilvl }, { "l", 1 }, { "s", 0 }, { "p", part.potential }, { "a", "" },
        };
    }

    async Task WinForNothing()
    {
        var next = See(player => player.MissionSimplePass.LevelPass) + 1;
        await Win(new Target(KzGameMode.SimpleMission, Math.Min(next, KzMissionSimpleDefine.misssionCount), 0, 0));
        server.Now += TimeSpan.FromSeconds(10);
    }

    /// <summary>How many others it meets before it tries a rare enemy again that was not believed.</summary>
    readonly Dictionary<KzCruiseMode, int> othersFirst = new() { [KzCruiseMode.Boss] = 0, [KzCruiseMode.Normal] = 0 };

    /// <summary>Its cruise fleet meets a boss whenever it can.</summary>
    async Task<bool> BeatFleet()
    {
        if (See(player => player.Base.Level) < rules.CruiseModeOpenLevelCondition) return false;
        if (See(player => player.CruiseFleets.Count) == 0) await Sail();
        var (battles, state) = See(player => (player.CruiseFleets[0].Battles, player.CruiseFleets[0].PlayState));
        if (battles == 0)
        {
            var since = See(player => player.CruiseFleets[0].RefreshTime.Time ?? server.Now);
            battles = (int)((server.Now - since).TotalMinutes / ConfigCruise.GetFleetInfo(1).cruiseCostMinutes);
            var gathered = new Json
            {
                { "id", 1 }, { "oldBattle", 0 }, { "battleAdd", battles }, { "oldRefreshTimeTS", "" }, { "refreshTimeTS", Now },
            };
            await Says("cruiseFleets.refresh", new Json { { "cruiseRefresh", gathered } });
            if ((battles = See(player => player.CruiseFleets[0].Battles)) == 0) return false;
        }
        foreach (var enemy in new[] { KzCruiseMode.Boss, KzCruiseMode.Normal, KzCruiseMode.Guerrilla })
        {
            if (othersFirst.TryGetValue(enemy, out var others) && others > 0)
            {
                othersFirst[enemy] = others - 1;
                continue;
            }
            var met = new Json { { "id", 1 }, { "pve", Json.Parse("""{"unitItems":[]}""") }, { "mode", enemy.ToString() } };
            await Says("cruiseEnemies.preparePVE", new Json { { "cruisePreparePVE", met } });
            if (!await Says("cruiseFleets.battlePlayStart", new Json
            {
                { "cruiseBattleUse", new Json { { "id", 1 }, { "old", battles }, { "battleUseCount", 1 } } },
                { "cruiseBattlePlaySet", new Json { { "id", 1 }, { "old", state }, { "value", 1 } } }, { "isPVP", false },
            })) return false;
            server.Now += TimeSpan.FromSeconds(10);
            if (await Win(new Target(KzGameMode.Cruise, 0, (int)enemy, 0) { Level = See(player => player.Base.Level) })) return true;
            if (othersFirst.ContainsKey(enemy)) othersFirst[enemy] = 5;
            (battles, state) = (battles - 1, 1);
            if (battles == 0) return false;
        }
        return false;
    }

    async Task Sail()
    {
        var ships = Json.Array(See(player => player.ShipTypes.Where(type => type.Level > 0 && Fleets.HasType(player, type.Name, GenericType.Unit))
            .Take(5).Select(type => (Json)type.Name).ToList()));
        await Says("cruiseFleets.unlock", Json.Parse("""{"cruiseFleetUnlock":{"id":1} }"""));
        await Says("cruiseFleets.pushOneUnits", new Json
        {
            { "cruiseFleetUnits", new Json { { "id", 1 }, { "u", ships }, { "c", Json.Parse("[0,0,0,0,0]") }, { "r", 0 } } },
        });
        await Says("cruiseFleets.sail", new Json { { "cruiseSail", new Json { { "id", 1 }, { "score", 0 }, { "sailTimeTS", Now } } } });
    }

    // ---- what is claimed ----

    async Task ClaimQuests()
    {
        foreach (var chain in QuestChain.All)
            while (await Claim(chain)) { }
    }

    async Task<bool> Claim(QuestChain chain)
    {
        var state = See(player => Purse.StateOf(player, chain.State));
        var place = chain.Read(state.Text);
        if (chain.QuestAt(place) is not { } quest) return false;
        var done = Text(place with { Progress = quest.count });
        if (state.Text != done) await Says("playerStates.setStrOne", new Json { { "playerStateStr", Change(state.Text, done) } });
        if (See(player => Purse.StateOf(player, chain.State).Text) != done) return false;
        var next = Text(new QuestChain.Place(place.Difficulty, place.Position + 1, 0, false));
        var body = new Json
        {
            { "quest", new Json { { "type", chain.Type }, { "id", place.Position } } },
            { "playerStateStr", Change(done, next) },
        };
        Add(body, Sum(RewardClazz.Account, "Money"), Sum(RewardClazz.PlayerBaseExp, ""));
        var boxes = Sum(RewardClazz.PlayerItem, PlayerItemName.FuelBox);
        if (boxes > 0) body.Add("playerItemAdds", Json.Array([Item(PlayerItemName.FuelBox, boxes)]));
        return await Says("quest.claimMajor", body);

        Json Change(string old, string text) => new() { { "id", state.Id }, { "s", text }, { "old", old } };
        int Sum(RewardClazz clazz, string name) =>
            quest.rewards.Where(reward => reward.clazz == clazz && (reward.name ?? "") == name).Sum(reward => reward.amount);
        string Text(QuestChain.Place at) => (chain.Type == "MajorMission" ? $"{at.Difficulty}," : "") + $"{at.Position},{at.Progress},0";
    }

    async Task CollectRent()
    {
        var perHour = See(player => KzSettlementData.initial.settlements.Where(town =>
            town.missionId < KzMissionDefine.misssionLength && StarChart.IsPassed(player, 0, town.missionId)).Sum(town => town.moneyAdd));
        foreach (var hours in new[] { 10, 5, 2, 1 })
        {
            var body = new Json { { "isDouble", true } };
            Add(body, 2 * hours * perHour, 0);
            while (perHour > 0 && await Says("settlement.collect", body)) { }
        }
    }

    void Add(Json body, int money, int experience)
    {
        if (money > 0) body.Add("accountAdds", Json.Array([new Json { { "type", "money" }, { "amount", money } }]));
        if (experience > 0 && See(player => player.Base.Level) < ConfigCommon._.PlayerBaseMaxLevel)
            body.Add("playerBaseExpAdd", new Json { { "oldExp", See(player => player.Base.Exp) }, { "expAdd", experience } });
    }
}

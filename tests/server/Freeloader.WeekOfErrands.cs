using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>What it does where no battle is needed. Its clock shows whatever brings the most: games turn many counters by themselves.</summary>
public sealed partial class Freeloader
{
    /// <summary>From far ahead, where a clock on earth can be, to far behind.</summary>
    static readonly double[] zones = [14, 10, 2, 0, -2, -8, -12];

    /// <summary>Does an errand every two hours for that many days, and returns how much that has brought in all.</summary>
    public async Task<int> Repeat(Func<Freeloader, Task<int>> errand, int days)
    {
        var sum = 0;
        for (var end = server.Now.AddDays(days); server.Now < end; server.Now += TimeSpan.FromHours(2)) sum += await errand(this);
        return sum;
    }

    TradeRecord Record(string name) => See(player => player.ShopRecords.Find(record => record.Name == name)) is { } record
        ? new TradeRecord { Id = record.Id, Name = name, Data = record.Data, Count = record.Count }
        : null;

    Json Entry(string name, string data, int count) => Record(name) is { } record
        ? new Json { { "id", record.Id }, { "d", data }, { "oldData", record.Data }, { "c", count }, { "oldCount", record.Count } }
        : new Json { { "id", See(player => player.ShopRecords.Count) }, { "n", name }, { "d", data }, { "c", count }, { "new", true } };

    /// <summary>Says that its free chests have filled up, and opens them.</summary>
    public async Task<int> OpenFreeChests()
    {
        const string name = "Main.Chest_Vedio";
        var opened = 0;
        if (Record(name) == null) await FillUp(-14, 0);
        foreach (var zone in zones)
        {
            for (var stock = 3; stock > 0; stock--) await FillUp(zone, stock);
            while (Record(name) is { } record && await Says("shop.chest", new Json
            {
                { "shop", new Json { { "shopMainTypeName", "Main" }, { "name", "Chest_Vedio" } } },
                { "shopRecord", new Json { { "id", record.Id }, { "c", record.Count - 1 }, { "oldCount", record.Count } } },
            })) opened++;
        }
        return opened;

        Task FillUp(double zone, int stock) => Says("shopRecords.pushOne",
            new Json { { "shopRecord", Entry(name, server.Now.AddHours(zone).ToString("yyyy-MM-dd HH:mm:ss"), stock) } });
    }

    /// <summary>Buys fuel as on a new day, wherever there is one.</summary>
    public async Task<int> BuyFuel()
    {
        const string name = "Main.FuelBox";
        var bought = 0;
        foreach (var zone in zones)
        {
            var day = server.Now.AddHours(zone).ToString("yyyy-MM-dd");
            while (await Says("shop.commonReward", new Json
            {
                { "shop", new Json { { "shopMainTypeName", "Main" }, { "name", "FuelBox" } } },
                { "shopRecord", Entry(name, day, Record(name) is { } record && record.Data == day ? record.Count + 1 : 1) },
                { "accountCosts", Json.Array([new Json { { "type", "bill" }, { "amount", 20 } }]) },
                { "playerItemAdds", Json.Array([Item(PlayerItemName.FuelBox, 30)]) },
            })) bought++;
        }
        return bought;
    }

    /// <summary>Buys the part of the day for points, always the one that it wants.</summary>
    public async Task<int> BuyPartOfDay()
    {
        const string name = "Cruise.DailyPart", wanted = "WH_S_Oar";
        var price = (int)InfoShopProduct.shopCruiseProductList.products.Find(product => product.name == "DailyPart").gameCost.amount;
        var bought = 0;
        foreach (var zone in zones)
        {
            var data = $"{server.Now.AddHours(zone):yyyy-MM-dd},{wanted}";
            await Says("shopRecords.pushOne", new Json { { "shopRecord", Entry(name, data, 0) } });
            while (await Says("shop.randomCommonReward", new Json
            {
                { "shop", new Json { { "shopMainTypeName", "Cruise" }, { "name", "DailyPart" } } }, { "shopRecord", Entry(name, data, 1) },
                { "playerItemCosts", Json.Array([Item(PlayerItemName.CruiseWinPoint, price)]) }, { "partAdds", Json.Array([Part(wanted)]) },
            })) bought++;
        }
        return bought;
    }

    /// <summary>Ends the quests of as many days as there are, for the points that make a VIP.</summary>
    public async Task<int> EarnVipPoints()
    {
        var before = See(player => player.TopUp.TopUpPoint);
        foreach (var zone in zones)
        {
            await BeginDailyQuests(server.Now.AddHours(zone).Date);
            await DoDailyQuests();
        }
        return See(player => player.TopUp.TopUpPoint) - before;
    }

    /// <summary>Trains the same driver anew until they are of the best kind, and returns how often that was.</summary>
    public async Task<int> DrawBestDrivers()
    {
        var (type, found) = (See(player => player.ShipTypes.First(type => type.Drivers.Count > 0)), 0);
        for (var i = 0; i < 5; i++)
            foreach (var quality in new[] { 4, 0 })
                if (await Says("genericUnits.driverRecreate", new Json
                {
                    { "accountCosts", Json.Array([new Json { { "type", "money" }, { "amount", 2000 } }]) },
                    { "driverRecreate", new Json
                    {
                        { "unitId", type.Id }, { "id", type.Drivers[0].Id }, { "n", type.Drivers[0].Name }, { "q", quality }, { "l", 1 }, { "s", 0 },
                    } },
                }))
                {
                    found += quality / 4;
                    break;
                }
        return found;
    }

    /// <summary>Finds parts in the chests of ten victories, each of them as good as it can be. In between it tells of ordinary ones.</summary>
    public async Task<int> FindBestParts()
    {
        var target = new Target(KzGameMode.Mission, 50, 0, 0);
        var best = 0;
        for (var chest = 0; chest < 10; chest++)
        {
            await server.Set(game, player =>
            {
                player.Parts.RemoveAll(part => part.Id > 9000);
                PaidBattles.Of(player).LastVictory = new() { Label = target.Told["label"].Text };
            });
            if (await Finds(itemLevel: 38, potential: 3, "AA02AC02")) best++;
            else await Finds(itemLevel: 28, potential: 1, "AA01AC01");
        }
        return best;

        Task<bool> Finds(int itemLevel, int potential, string affixes) => Says("mission.doubleReward", new Json
        {
            { "mission", target.Told }, { "partAdds", Json.Parse($$"""
                [{"id":9001,"n":"AP_Iron_B","q":2,"i":{{itemLevel}},"l":1,"s":0,"p":{{potential}},"a":"{{affixes}}"}]
                """) },
        });
    }

    /// <summary>Sweeps with its cruise fleet, always the enemies who bring the most points. It takes them home and tries not to count them.</summary>
    public async Task<int> SweepTheSea()
    {
        const int battles = 10;
        var mission = new Json { { "mode", "Cruise" }, { "label", "Cruise-Guerrilla-0" }, { "id", 0 }, { "diffcult", 1 }, { "fightCount", battles } };
        var best = ConfigCruise.GetWinPoint(KzCruiseMode.Boss);
        await server.Set(game, player => player.CruiseFleets[0].Battles = battles);    // they gather while it sails
        var (points, wins) = See(player => (player.CruiseFleets[0].WinPoints, player.CruiseFleets[0].Wins));
        for (var gain = battles * best; gain > 0; gain -= best)
            foreach (var isCounted in new[] { false, true })
            {
                var body = new Json
                {
                    { "mission", mission },
                    { "playerItemCosts", Json.Array([Item(PlayerItemName.FastFightToken, battles)]) },
                    { "cruiseBattleUse", new Json { { "id", 1 }, { "old", battles }, { "battleUseCount", battles } } },
                    { "cruiseWinCountAdd", new Json { { "id", 1 }, { "old", wins }, { "amount", battles } } },
                    { "playerItemAdds", Json.Array([Item(PlayerItemName.CruiseWinPoint, gain)]) },
                };
                if (isCounted) body.Add("cruiseWinPointAdd", new Json { { "id", 1 }, { "old", points }, { "amount", gain } });
                if (await Says("mission.fastFight", body)) return gain;
            }
        return 0;
    }
}

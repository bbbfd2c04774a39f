using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>What it does between its battles: quests, shops and the parts that it has no use for.</summary>
sealed partial class Freeloader
{
    const int bestOrdinary = 3, mostBelieved = 6;

    /// <summary>The state that says which extra rewards for the quests of a day were taken.</summary>
    const string rewardsOfDay = "DailyQuestProgressRewardClaim";

    static readonly QuestType[] servedQuests =
        [QuestType.PirateBattleWin, QuestType.AnyBattleLoot, QuestType.EndlessBattleWin, QuestType.AnyMissionBattleWin];

    // The day whose quests it does. Those of the next day or two could be begun early, but only once in its life.
    DateTime questDay;

    // How many good parts its last victories could claim.
    int believedParts = 3;

    /// <summary>Parts of the best quality that is not rare.</summary>
    public int GoodParts { get; private set; }

    async Task DoErrands()
    {
        var today = server.Now.ToLocalTime().Date;
        if (today > questDay) await BeginDailyQuests((questDay = today).ToUniversalTime());
        await DoDailyQuests();
        await DoRandomQuests();
        await ClaimMails();
        await Buy("FuelBox", "FuelBox", 30);
        await ResolveParts();
        await PolishOnePart();
    }

    // ---- quests ----

    Task BeginDailyQuests(DateTime midnight) => Says("dailyQuests.reset", new Json
    {
        { "oldDailyQuestTS", "" }, { "dailyQuestTS", new Moment(midnight).ToString() },
        { "playerStateStr", new Json
        {
            { "id", InfoPlayerState.Get(rewardsOfDay).id }, { "s", "0,0,0" }, { "old", See(player => Purse.StateOf(player, rewardsOfDay).Text) },
        } },
    });

    async Task DoDailyQuests()
    {
        foreach (var quest in See(player => player.DailyQuests.Where(quest => !quest.IsClaimed).ToList()))
        {
            var info = InfoDailyQuestList.Get(quest.Id);
            await Says("dailyQuests.progress",
                new Json { { "dailyQuestProgress", new Json { { "old", quest.Progress }, { "id", quest.Id }, { "p", info.count } } } });
            var body = new Json { { "dailyQuestClaim", new Json { { "oldp", info.count }, { "oldc", false }, { "id", quest.Id } } } };
            AddRewards(body, info.rewards);
            await Says("dailyQuests.claim", body);
        }
        for (var i = 0; i < 3; i++)
        {
            var state = See(player => Purse.StateOf(player, rewardsOfDay));
            var taken = state.Text.Split(',').Concat(["0", "0", "0"]).Take(3).Select(flag => flag == "1" ? "1" : "0").ToArray();
            if (taken[i] == "1") continue;
            taken[i] = "1";
            var body = new Json
            {
                { "playerStateStr", new Json { { "id", state.Id }, { "s", string.Join(',', taken) }, { "old", state.Text } } },
            };
            AddRewards(body, [InfoDailyQuestList.GetProgressRewards()[i].reward]);
            await Says("dailyQuests.progressRewardClaim", body);
        }
    }

    async Task DoRandomQuests()
    {
        foreach (var slot in See(player => player.RandomQuests.ToList()))
        {
            if (slot.IsValid)
            {
                var template = InfoRandomQuestTemplateList.GetTemplate(slot.Template);
                await Says("randomQuests.progress",
                    new Json { { "randomQuestProgress", new Json { { "old", slot.Progress }, { "id", slot.Id }, { "p", template.count } } } });
                var body = new Json { { "randomQuestClaim", new Json { { "oldp", template.count }, { "oldc", false }, { "id", slot.Id } } } };
                Add(body, slot.Amount1, 0);
                if (!await Says("randomQuests.claim", body)) continue;
            }
            // Those that its own battles serve, and that pay the most.
            foreach (var kind in servedQuests)
                if (await Draw(slot.Id, InfoRandomQuestTemplateList.GetTemplate(kind))) break;
        }
    }

    async Task<bool> Draw(int slot, InfoRandomQuestTemplate template)
    {
        var money = (int)See(player => ConfigQuest._.RandomQuestMoneyReward.Most(player.Base.Level, 0));
        var quest = new RandomQuest { Id = slot, IsValid = true, Template = template.templatetId, Amount1 = money };
        await Says("randomQuests.refresh", new Json { { "randomQuests", Json.Array([Json.Parse(WireFormat.Write(quest))]) } });
        return See(player => player.RandomQuests[slot].IsValid);
    }

    void AddRewards(Json body, IReadOnlyList<InfoReward> rewards)
    {
        foreach (var reward in rewards)
        {
            if (reward.clazz == RewardClazz.PlayerItem) body.Add("playerItemAdds", Json.Array([Item(reward.name, reward.amount)]));
            else if (reward.clazz == RewardClazz.Account)
                body.Add("accountAdds", Json.Array([new Json { { "type", Purse.WordOf(reward.name) }, { "amount", reward.amount } }]));
        }
        Add(body, 0, rewards.Where(reward => reward.clazz == RewardClazz.PlayerBaseExp).Sum(reward => reward.amount));
    }

    async Task ClaimMails()
    {
        const string gifts = "NewUserMailGift";    // for the first levels
        for (var next = 1; ; next++)
        {
            next = Math.Max(next, See(player => Purse.StateOf(player, gifts).Number) + 1);
            await Says("newUserMailGift.require", new Json { { "playerStateValues", Json.Array([State(gifts, next)]) } });
            if (See(player => Purse.StateOf(player, gifts).Number) < next) break;
        }
        var ids = await server.Live.Worker.Ask(() => server.Live.Store.Rows(
            $"SELECT id FROM mails WHERE player = {game.Id} AND NOT claimed AND attachments <> '[]'", row => (Json)$"{row.GetInt64(0)}"));
        if (ids.Count > 0) await Says("mails.claimAll", new Json { { "mailIds", Json.Array(ids) } });
    }

    // ---- things ----

    async Task Buy(string ware, string item, int amount)
    {
        var product = InfoShopProduct.shopProductList.products.Find(product => product.name == ware);
        while (See(player => player.Account.Bill) >= product.gameCost.amount)
        {
            var record = See(player => player.ShopRecords.Find(record => record.Name == "Main." + ware));
            var today = server.Live.Calendar.Date;
            var count = record?.Data == today ? record.Count : 0;
            var entry = record == null
                ? new Json { { "id", See(player => player.ShopRecords.Count) }, { "n", "Main." + ware }, { "d", today }, { "c", 1 }, { "new", true } }
                : new Json { { "id", record.Id }, { "d", today }, { "oldData", record.Data }, { "c", count + 1 }, { "oldCount", record.Count } };
            var body = new Json
            {
                { "shop", new Json { { "shopMainTypeName", "Main" }, { "name", ware } } }, { "shopRecord", entry },
                { "accountCosts", Json.Array([new Json { { "type", "bill" }, { "amount", (int)product.gameCost.amount } }]) },
                { "playerItemAdds", Json.Array([Item(item, amount)]) },
            };
            if (!await Says("shop.commonReward", body)) return;
        }
    }

    Json Told(OwnedPart part) => Json.Parse(WireFormat.Write(new Shipyard.PartEntry(
        part.Id, part.Name, part.Quality, part.ItemLevel, part.Level, part.Star, part.Potential, part.Affixes)));

    async Task ResolveParts()
    {
        foreach (var part in See(player => player.Parts.Where(part => part is { Quality: bestOrdinary, Star: 0, Level: 1 } &&
            Shipyard.ShipWith(player, part.Id) == null).ToList()))
        {
            var dust = ConfigPartPrice._.Resolve[part.Quality].rewards[0].amount;
            await Says("parts.resolve", new Json
            {
                { "partCosts", Json.Array([Told(part)]) }, { "playerItemAdds", Json.Array([Item("StarDust", dust)]) },
            });
        }
    }

    /// <summary>Gives one part all the stars that its level allows: the server takes its player for stronger then.</summary>
    async Task PolishOnePart()
    {
        if (See(player => player.Parts.MaxBy(part => part.Star)) is not { } part) return;
        var wanted = Math.Min(See(player => player.Base.Level), ConfigCommon._.PartMaxLevel);
        while (part.Level < wanted)
        {
            var price = ConfigPartPrice.GetPartLevelUpMoneyCost(PartRules.Record(part), part.Level);
            if (!await Says("parts.levelUp", new Json
            {
                { "partLevelUp", new Json { { "id", part.Id }, { "oldLevel", part.Level }, { "levelAdd", 1 } } },
                { "accountCosts", Json.Array([new Json { { "type", "money" }, { "amount", price } }]) },
            })) return;
            part.Level++;
        }
        while (true)
        {
            var price = ConfigPartPrice.GetStarUpConsumes(PartRules.Record(part)).Where(cost => cost.clazz == RewardClazz.PlayerItem)
                .Select(cost => Item(cost.name, cost.GetAmount(part.Star, 0))).ToList();
            var star = new Json { { "id", part.Id }, { "n", part.Name }, { "q", part.Quality }, { "oldStar", part.Star }, { "starAdd", 1 } };
            if (!await Says("parts.starUp", new Json { { "partStarUp", star }, { "playerItemCosts", Json.Array(price) } })) return;
            part.Star++;
        }
    }
}

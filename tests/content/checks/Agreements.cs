using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>What tables owe each other and the game without naming it. One line for each debt.</summary>
static class Agreements
{
    static Mistakes mistakes;
    static ILookup<object, string> places;

    /// <summary>Each looks at tables of its own, so one that is missing costs only its group.</summary>
    public static readonly Action<Mistakes>[] All =
        [Check(Wholeness), Check(Missions), Check(Loot), Check(Prices), Check(Quests), Check(Talents), Check(Demands)];

    static Action<Mistakes> Check(Action group) => all =>
    {
        (mistakes, places) = (all, XmlReview.Things<object>().ToLookup(t => t.Thing, t => t.Place, ReferenceEqualityComparer.Instance));
        group();
    };

    static void For<T>(Action<T, string> check)
    {
        foreach (var (place, thing) in XmlReview.Things<T>()) check(thing, place);
    }

    static void Must(bool isSo, object thing, string otherwise)
    {
        if (!isSo) mistakes.Add(thing == null ? "content" : places[thing].FirstOrDefault("content"), otherwise);
    }

    // The game reads its numbers without asking whether they are there.
    static void Wholeness() => For<object>((table, place) =>
    {
        if (!table.GetType().Name.StartsWith("Config")) return;
        foreach (var field in table.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
            Must(field.GetValue(table) != null, table, $"<{field.Name}> is missing.");
    });

    static void Missions()
    {
        For<KzMissionList>((list, _) =>
            Must(list.missions.Select((m, i) => m.id == i).All(fits => fits), list,
                "Missions are found by their place, so their numbers go from 0 without a gap."));
        For<KzMissionList.Mission>((mission, _) =>
        {
            var goals = new[] { mission.quest.quest2, mission.quest.quest3 };
            Must(!goals.Any(g => g is MissionQuestType.EnemyBossKill or MissionQuestType.EnemyBossKillLeast) || BringsBoss(mission.eventList),
                mission, "No boss comes that could be destroyed.");
        });
    }

    static void Loot()
    {
        foreach (var chest in typeof(ConfigChest).GetFields().Where(f => f.FieldType == typeof(ConfigChest.Item[])))
        {
            var rows = (ConfigChest.Item[])chest.GetValue(ConfigChest._);
            Must(rows.Length > 0 && rows[^1] is { prob: < 0, showMax: < 0 }, ConfigChest._,
                $"The last row of {chest.Name} takes the rest: prob=\"-1\" showMax=\"-1\".");
            Must(Enumerable.Range(0, 101).All(level => rows.Any(r => r.IsOpen(level))), ConfigChest._,
                $"{chest.Name} is empty at some content level.");
        }
        For<ConfigRewardRandom>((loot, _) =>
            Must(loot.GetCategory("Account.Money") != null, loot, "There is always some money: a category \"Account.Money\" is missing."));
        For<ConfigLoot>((drops, _) =>
            Must(drops.GoodLuckDropRandom.CategoryList.All(entry => entry.prob == 0 || !ConfigRewardRandom.IsSummative(entry.category)), drops,
                "Luck brings one of a thing, so only parts and blueprints may have a chance in GoodLuckDropRandom."));
        For<ConfigRewardRandomCategory>((category, _) =>
            Must(category.items.Any(i => i is { MFReq: 0, CLevelReq: 0, CLevelMax: < 1 }), category, "One item must be open at every level."));
    }

    static void Prices()
    {
        For<InfoForge>((offer, _) => MustFitARequest(offer.consumes, offer));
        For<InfoConsumeList>((price, _) => MustFitARequest(price.consumes, price));
        static void MustFitARequest(IEnumerable<InfoConsume> costs, object row) =>
            Must(costs.Count(cost => cost.clazz == RewardClazz.Blueprint) <= 1, row, "A price may name blueprints only once.");

        For<InfoReward>((reward, place) =>
        {
            var isOpen = place.Contains("RandomQuestTemplate") || place.Contains("PartPrice");     // filled in later
            Must(isOpen || reward.clazz == RewardClazz.Part || reward.amount > 0, reward, "The amount is missing.");
            // Or loot of this quality.
            if (reward.clazz != RewardClazz.Part || reward.quality >= 0 && reward.partMode == RewardPartMode._Error) return;
            Must(reward.partMode != RewardPartMode._Error, reward, "A part needs its partMode.");
            Must(reward.partMode != RewardPartMode.Random || reward.quality < PartQuality.Rare5, reward,
                "From quality 5 on parts are given by name: partMode=\"Special\".");
            Must(reward.partMode != RewardPartMode.Special || reward.name != "", reward, "Which part?");
        });
        For<InfoShopProduct>((product, _) => Must(product.costType != ShopCostType.Game || product.gameCost != null, product, "What does it cost?"));
        For<KzUnitConfig>((unit, _) => Must(unit.buildPoint != unit.buildSkillPoint, unit, "A unit costs either build points or skill points."));
        Must(new[] { "Chest_Vedio", "Chest_EpicPart", "Chest_EpicBlueprint" }.All(name =>
            InfoShopProduct.shopProductList.products.Any(p => p.name == name && p.showColumn == "Chest")),
            InfoShopProduct.shopProductList, "Lessons and keys lead to Chest_Vedio, Chest_EpicPart and Chest_EpicBlueprint in the column \"Chest\".");
        foreach (var rarity in new[] { UnitRarity.Normal, UnitRarity.Radiant, UnitRarity.Elite })
            Must(InfoGenericUnitResearch.researchDict.Values.Any(r => r.rarity == rarity && r.prob > 0),
                InfoGenericUnitResearch.researchDict, $"No blueprint of the rarity {rarity} can be found.");
    }

    static void Quests()
    {
        For<InfoDailyQuestList>((list, _) =>
            Must(list.list.Select((q, i) => q.id == i).All(fits => fits), list, "Daily quests are numbered from 0 without a gap."));
        for (var level = 2; level <= ConfigCommon._.PlayerBaseMaxLevel; level++)
            Must(InfoMajorQuestList.GetBaseLevel(level) != null, null, $"The chain of levels has no quest for {level}.");
        for (var mission = 1; mission <= KzMissionDefine.misssionCount; mission++)
            Must(InfoMajorQuestList.GetMission(0, mission) != null, null, $"The chain of missions has no quest for {mission}.");
        for (var step = 1; step <= InfoMajorQuestList.GetGrowthCount(); step++)
            Must(InfoMajorQuestList.GetGrowth(step).paramInt == step, InfoMajorQuestList.GetGrowth(step), $"This is step {step}.");
        foreach (var kind in new[] { QuestType.Mission3Star, QuestType.AnyBattleLoot, QuestType.MissionBattleLoot,
            QuestType.MissionBattleWin, QuestType.AnyMissionBattleWin,
            QuestType.PirateBattleWin, QuestType.EndlessBattleWin, QuestType.CruiseBossWin, QuestType.CruiseNormalWin, QuestType.CruisePVPWin })
            Must(InfoRandomQuestTemplateList.GetTemplate(kind) != null, null, $"There is no template for random quests of the kind {kind}.");
        For<InfoRankRewardList>((ranks, _) =>
            Must(ranks.bands.Count > 0 && ranks.bands.Zip(ranks.bands.Skip(1)).All(b => b.First.rank < b.Second.rank),
                ranks, "Ranks rise from band to band."));
    }

    static void Talents()
    {
        var techs = XmlReview.Things<InfoTalentTech>().ToList();
        var fronts = techs.Select(t => t.Thing.type.ToString())
            .Concat(Enum.GetNames<KzTalentTechClassify>().Append("All").Select(branch => "Classify" + branch)).ToList();
        foreach (var (number, (place, tech)) in techs.Index())
        {
            Must(tech.id == number, tech, $"Talents are found by their place: this is number {number}.");
            Must(tech.maxLevel is >= 1 and <= 9, tech, "A talent has 1 to 9 levels.");
            if (tech.front != "") mistakes.UnlessKnown(place, "Talent or branch", tech.front, fronts);
        }
    }

    /// <summary>What the game asks for by name.</summary>
    static void Demands()
    {
        foreach (var item in typeof(PlayerItemName).GetFields(BindingFlags.Public | BindingFlags.Static))
            Must(InfoPlayerItem.itemDict.ContainsKey((string)item.GetValue(null)), null, $"There is no player item {item.GetValue(null)}.");
        Must(ConfigPrivilege.GetVipPrivilege(0).Any(p => p is { type: PrivilegeType.CruiseFleetUnlock, value: 1 }),
            ConfigPrivilege._, "Everybody has the first cruise fleet.");
        Must(ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.ForgeBatch, 0) >= 0, ConfigPrivilege._, "Some VIP level forges in batches.");
        Must(ConfigTopUp._.VipLevelRequire.Length == ConfigPrivilege._.VipLevelMaxLevel, ConfigTopUp._, "Every VIP level needs its points.");
        Must(ConfigCruise._.FleetInfoList.Length == ConfigCruise._.FleetCount + 1, ConfigCruise._,
            "There is an entry for each fleet, and one before them.");
        foreach (var ship in InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == GenericType.Unit))
        {
            var count = KzUtils.GetArrayCount(ship.name, ConfigCruise._.ArrayBuildPointBase.Get(1, 0));
            Must(count > 0, ConfigCruise._, $"A place in a cruise fleet does not buy one {ship.name}.");
        }
        Must(ConfigP5v5._.TonnageMinRequire < ConfigP5v5._.TonnageLimitBase, ConfigP5v5._, "Nobody can be heavy enough and light enough.");
        Must(ConfigMisc._.MoneyTokenTurnLimit < ConfigMisc._.AccountLimit, ConfigMisc._, "Money turns into tokens before the purse is full.");
    }

    // Waves without end hold no boss that counts.
    static bool BringsBoss(string script) => script.Split(';', StringSplitOptions.TrimEntries)
        .Any(line => line.StartsWith("MEBoss") || line.StartsWith("MEWaves_Movie_PrefabUnit,1,") || line.StartsWith("Lua_"));
}

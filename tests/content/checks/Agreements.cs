using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Content;

/// <summary>What tables owe each other and the game without naming it. One line for each debt.</summary>
static class Agreements
{
    static Mistakes mistakes;
    static ILookup<object, string> places;

    /// <summary>Each looks at tables of its own, so one that is missing costs only its group.</summary>
    public static readonly Action<Mistakes>[] All =
        [Check(Wholeness), Check(Missions), Check(Loot), Check(Prices), Check(Quests), Check(Talents), Check(Demands), Check(Drivers),
            Check(Sets), Check(Columns), Check(Story)];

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
        if (!isSo) mistakes.Add(thing as string ?? places[thing].FirstOrDefault("content"), otherwise);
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
            foreach (var goal in goals)
                Must(Kz2BattleMain.Judges(goal) || Events(mission.eventList).Any(kind => Judges(kind, goal)), mission,
                    $"Nobody can earn the star \"{goal}\": neither the battle nor an event of this mission judges it.");
            MustBePossible(mission, mission.quest.quest2, mission.quest.questParam2);
            MustBePossible(mission, mission.quest.quest3, mission.quest.questParam3);
        });
    }

    static void MustBePossible(KzMissionList.Mission mission, MissionQuestType goal, int param)
    {
        const int lanes = 3, shortestBattle = 30;
        Must(goal switch
        {
            MissionQuestType.TurretLive or MissionQuestType.TurretNoDamaged or MissionQuestType.EnemyTurretKill => param <= lanes,
            MissionQuestType.WinInTime => param == 0 || param >= shortestBattle,
            MissionQuestType.PlayerShipDead => param > 0,
            _ => true,
        }, mission, $"Nobody can earn the star \"{goal}\" with {param}.");
    }

    static IEnumerable<string> Events(string script) =>
        script.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(',')[0]);

    // An event judges only its own kinds of goals. If it fails for want of a battle's counts, this is one of them.
    static bool Judges(string kind, MissionQuestType goal)
    {
        if (kind.StartsWith(ScriptedKind.Prefix)) return true;
        if (!Registry<MissionEvent>.Has(kind)) return true;    // reported elsewhere
        try { return new[] { int.MinValue, int.MaxValue }.Any(param => Registry<MissionEvent>.Make(kind).QuestCompleteTest(goal, param)); }
        catch (NullReferenceException) { return true; }
    }

    // ---- what only fits together ----

    static void Drivers()
    {
        var ships = SimpleUnitDefine.Names.Select(name => InfoDriver.FindAllowed(SimpleUnitDefine.GetAllowDrivers(name))).ToList();
        For<InfoDriver>((driver, _) => Must(
            InfoDriver.GetSkillAllowList("").Concat(ships.SelectMany(allowed => allowed)).Contains(driver.name), driver,
            $"No ship takes the driver \"{driver.name}\" aboard."));
        var (drivers, quests) = (ConfigDriver._.QualityProb, ConfigQuest._);
        foreach (var odds in new[] { drivers, quests.RandomQuestPartRewardQualityProb, quests.RandomQuestBlueprintRewardQualityProb })
            Must(odds.Sum(quality => quality.prob is > 0 and < 100 ? quality.prob : 0) < 100.01f, odds[0], "These qualities come to more than 100 percent.");
        Must(Math.Min(ConfigDriver._.SlotUnlockCost.Length, ConfigDriver._.SlotUnlockLevelRequire.Length) >= ConfigDriver._.InstallSlotCount,
            ConfigDriver._, "Every seat for a driver needs its cost and its level.");
    }

    static void Sets()
    {
        var hulls = Resources.NamesIn("Model/Hull", ".xml").Select(name => Resources.Load<Template>("Model/Hull/" + name))
            .Select(hull => hull.Original.AllBelow<Slot>(inactiveToo: true).Select(slot => slot.slotEnable).ToList()).ToList();
        For<InfoPartSet>((set, _) =>
        {
            var parts = set.partNameList.Select(part => part.value).Where(part => PartDefine.Names.Contains(part)).ToList();
            Must(set.totalCount == set.partNameList.Count, set, $"totalCount is {set.totalCount}, but the set has {set.partNameList.Count} parts.");
            foreach (var bonus in set.charList.Where(bonus => bonus.count > set.partNameList.Count))
                Must(false, bonus, $"Nobody can wear {bonus.count} parts of a set of {set.partNameList.Count}.");
            foreach (var part in parts)
                Must(PartDefine.GetPartSetName(part) == set.name, set, $"The part \"{part}\" does not say that it belongs to this set.");
            var places = parts.Select(PartDefine.GetSub).GroupBy(sub => sub);
            Must(hulls.Exists(slots => places.All(kind => slots.Count(slot => slot == kind.Key) >= kind.Count())), set,
                $"No hull has the places to wear the whole set \"{set.name}\".");
        });
    }

    /// <summary>Offers that stand in no tab of their shop are never seen.</summary>
    static void Columns()
    {
        var shops = Panels<KzShopMainPanel>();
        foreach (var (category, list) in new[]
        {
            (ShopEnterCategory.Normal, InfoShopProduct.shopProductList), (ShopEnterCategory.Cruise, InfoShopProduct.shopCruiseProductList),
            (ShopEnterCategory.Endless, InfoShopProduct.shopEndlessProductList), (ShopEnterCategory.P5v5, InfoShopProduct.shopP5v5ProductList),
            (ShopEnterCategory.BlackMarket, InfoShopProduct.shopBlackMarketProductList),
        })
        {
            var tabs = shops.Where(shop => shop.enterCategory.Contains(category)).SelectMany(shop => shop.panelSub).Select(tab => tab.Name).ToList();
            foreach (var product in list.products) mistakes.UnlessKnown(places[product].First(), "Column", product.showColumn, tabs);
        }
        var ofForge = Panels<ForgeMainPanel>().SelectMany(forge => forge.panelSub).Select(tab => tab.Name).ToList();
        For<InfoForge>((offer, place) => mistakes.UnlessKnown(place, "Column", offer.showColumn, ofForge));

        static List<T> Panels<T>() where T : Component =>
            [.. Screens.Templates.Where(t => t.File.Path.StartsWith("GUI/")).SelectMany(t => t.Template.Original.AllBelow<T>(inactiveToo: true))];
    }

    static void Story()
    {
        var speakers = Paths.Painted("GUI/Avatar").Where(name => name != "Null").ToList();
        string[] targets =
        [
            .. Enum.GetNames<AccountType>(), .. Enum.GetNames<PartSub>(), .. Enum.GetNames<PartType>(), .. Enum.GetNames<GenericType>(),
            .. InfoShopProduct.shopProductList.products.Select(product => product.content),
            .. InfoPlayerItem.itemDict.Keys, .. InfoGenericUnitResearch.researchDict.Keys, .. PartDefine.Names,
        ];
        For<InfoQuest>((quest, place) =>
        {
            mistakes.UnlessKnown(place, "Speaker", quest.speaker, speakers);
            foreach (var target in quest.target.Split(',').Where(word => word != "" && !float.TryParse(word, out _)))
                mistakes.UnlessKnown(place, "Target", target, targets);
        });
        if (ContentXml.Read(mistakes, Resources.FileOf("Rules/Dialogues", ".xml")) is not { } dialogues) return;
        var lines = ContentXml.Read(mistakes, Resources.FileOf("Data/Lang/en/Story", ".xml"))?.Child("Dialogue");
        foreach (var talk in dialogues.ChildrenNamed("Talk"))
        {
            foreach (var (number, speaker) in (talk.Find("by")?.Text.Split(' ') ?? []).Index())
            {
                if (speaker != "Nobody") mistakes.UnlessKnown(talk.Place, "Speaker", speaker, speakers);
                var line = $"{talk.Find("name")?.Text}{number + 1}";
                if (lines != null && lines.Child(line) == null) mistakes.Add(talk.Place, $"{speaker} has no text \"Story/Dialogue/{line}\" to say.");
            }
            mistakes.UnlessKnown(talk.Place, "Moment", talk.Find("when")?.Text ?? "", Enum.GetNames<KzDialogCondition>());
            if (talk.Find("mission") is { } mission)
                if (!int.TryParse(mission.Text, out var number) || number > KzMissionDefine.misssionCount)
                    mistakes.Add(talk.Place, $"There is no mission \"{mission.Text}\".");
        }
    }

    static void Loot()
    {
        foreach (var chest in typeof(ConfigChest).GetFields().Where(f => f.FieldType == typeof(ConfigChest.Item[])))
        {
            var rows = (ConfigChest.Item[])chest.GetValue(ConfigChest._);
            Must(rows.Length > 0 && rows[^1] is { prob: < 0, showMax: < 0 }, ConfigChest._,
                $"The last row of {chest.Name} must take the rest: prob=\"-1\" showMax=\"-1\".");
            Must(Enumerable.Range(0, 101).All(level => rows.Any(r => r.IsOpen(level))), ConfigChest._,
                $"{chest.Name} is empty at some content level.");
        }
        For<ConfigChest.Item>((prize, place) => mistakes.UnlessKnown(place, "Kind of prize", prize.type, ["Part", "Blueprint", "Money"]));
        For<ConfigRewardRandom>((loot, _) =>
            Must(loot.GetCategory("Account.Money") != null, loot, "There must always be some money: a category \"Account.Money\" is missing."));
        For<ConfigLoot>((drops, _) =>
            Must(drops.GoodLuckDropRandom.CategoryList.All(entry => entry.prob == 0 || !ConfigRewardRandom.IsSummative(entry.category)), drops,
                "Luck brings one of a thing, so only parts and blueprints may have a chance in GoodLuckDropRandom."));
        For<ConfigRewardRandomCategory>((category, _) =>
            Must(category.items.Any(i => i is { prob: not 0, MFReq: 0, CLevelReq: 0, CLevelMax: < 1 }), category,
                "One item must be open at every level."));
    }

    static void Prices()
    {
        For<InfoForge>((offer, _) => MustFitARequest(offer.consumes, offer));
        For<InfoConsume>((cost, place) =>
        {
            // Any other word stands for the stars in between.
            const string everyFifthStar = "Special";
            if (cost.condition != everyFifthStar && Mistakes.Nearest(cost.condition, [everyFifthStar]) != null)
                mistakes.Unknown(place, "Condition", cost.condition, [everyFifthStar]);
        });
        For<InfoPrivilege>((privilege, place) =>
            mistakes.UnlessKnown(place, "Remark", privilege.valueRemark ?? "", ["", "Quality", "Number", "Hide"]));
        For<InfoConsumeList>((price, _) => MustFitARequest(price.consumes, price));
        static void MustFitARequest(IEnumerable<InfoConsume> costs, object row) =>
            Must(costs.Count(cost => cost.clazz == RewardClazz.Blueprint) <= 1, row, "A price may name blueprints only once.");

        // A quest may ask for any part of a quality.
        var loots = XmlReview.Things<InfoQuest>().Select(quest => quest.Thing.loot).ToHashSet();
        For<InfoReward>((reward, place) =>
        {
            var isOpen = place.Contains("RandomQuestTemplate") || place.Contains("PartPrice");     // filled in later
            Must(isOpen || reward.clazz == RewardClazz.Part || reward.amount > 0, reward, "The amount is missing.");
            if (reward.clazz != RewardClazz.Part || loots.Contains(reward)) return;
            Must(reward.partMode != RewardPartMode._Error, reward, "A part needs its partMode.");
            Must(isOpen || reward.partMode != RewardPartMode.Random || reward.quality >= 0, reward, "A part needs its quality.");
            Must(reward.partMode != RewardPartMode.Random || reward.quality < PartQuality.Rare5, reward,
                "From quality 5 on parts are given by name: partMode=\"Special\".");
            Must(reward.partMode != RewardPartMode.Special || reward.name != "", reward, "Which part?");
        });
        For<InfoShopProduct>((product, _) => Must(product.costType != ShopCostType.Game || product.gameCost != null, product, "What does it cost?"));
        For<KzUnitConfig>((unit, _) => Must(unit.buildPoint != unit.buildSkillPoint, unit, "A unit costs either build points or skill points."));
        For<InfoShopProduct>((product, place) =>
        {
            mistakes.UnlessKnown(place, "Controller", product.infoRerecordController.name, Registry<ShopRecordController>.Names.Append(""));
            mistakes.UnlessKnown(place, "Controller", product.infoPurchaseController.name, Registry<ShopPurchaseController>.Names);
            mistakes.UnlessKnown(place, "Template in GUI/Shop", product.itemPanelName, Resources.NamesIn("GUI/Shop", ".xml").Append(""));
            MustCountAtTheServer(product.infoRerecordController, product);
        });
        For<InfoShopProduct>((product, _) =>
            Must(product.infoPurchaseController.name != nameof(PurchaseCommonReward) || product.rewardList != null ||
                product.infoRerecordController.name == nameof(RecordDailyRandomCommonReward), product, "What does the player get?"));
        // The server goes by the name, and would ask for the price of the first.
        For<InfoShopProductList>((list, _) => MustDiffer(list.products, product => product.name));
        For<InfoForgeList>((list, _) => MustDiffer(list.offers, offer => offer.name));
        For<InfoForge>((offer, place) =>
        {
            mistakes.UnlessKnown(place, "Template in GUI/Forge", offer.itemPanelName, Resources.NamesIn("GUI/Forge", ".xml").Append(""));
            MustCountAtTheServer(offer.infoController, offer);
        });
        foreach (var name in new[] { "Chest_Vedio", "Chest_EpicPart", "Chest_EpicBlueprint" })
        {
            var chest = InfoShopProduct.shopProductList.products.Find(product => product.name == name);
            Must(chest != null, InfoShopProduct.shopProductList, $"Lessons and keys lead to a product {name}, which is missing.");
            Must(chest == null || chest.showColumn == "Chest", chest, $"Column \"{chest?.showColumn}\": lessons and keys lead to {name} in Chest.");
        }
        foreach (var rarity in new[] { UnitRarity.Normal, UnitRarity.Radiant, UnitRarity.Elite })
            Must(InfoGenericUnitResearch.researchDict.Values.Any(r => r.rarity == rarity && r.prob > 0),
                InfoGenericUnitResearch.researchDict, $"No blueprint of the rarity {rarity} can be found.");
    }

    static void MustDiffer<T>(IEnumerable<T> rows, Func<T, string> nameOf)
    {
        foreach (var again in rows.GroupBy(nameOf).SelectMany(same => same.Skip(1)))
            Must(false, again, $"\"{nameOf(again)}\" stands here a second time.");
    }

    static void MustCountAtTheServer(InfoControllerParam limit, object offer)
    {
        try
        {
            // It is easy to change the kind of a limit and leave the old one's word.
            var ofOthers = Limit.Of(limit) switch
            {
                LifetimeLimit or OpenedLimit => "limitCount",
                DailyLimit or ActivatedLimit => "maxCount",
                _ => "",
            };
            Must(!limit.ContainsKey(ofOthers), offer, $"{limit.name} does not read \"{ofOthers}\".");
        }
        catch (Refusal) { Must(false, offer, $"The server refuses it: server/shop/Limits.cs does not know how to count a {limit.name}."); }
    }

    static void Quests()
    {
        For<InfoDailyQuestList>((list, _) =>
            Must(list.list.Select((q, i) => q.id == i).All(fits => fits), list, "Daily quests are numbered from 0 without a gap."));
        for (var level = 2; level <= ConfigCommon._.PlayerBaseMaxLevel; level++)
            Must(InfoMajorQuestList.GetBaseLevel(level) != null, "content/Rules/Quests.xml:1", $"The chain of levels has no quest for {level}.");
        for (var mission = 1; mission <= KzMissionDefine.misssionCount; mission++)
            Must(InfoMajorQuestList.GetMission(0, mission) != null, "content/Rules/Missions.xml:1",
                $"The chain of missions has no quest for {mission}.");
        for (var step = 1; step <= InfoMajorQuestList.GetGrowthCount(); step++)
            Must(InfoMajorQuestList.GetGrowth(step).paramInt == step, InfoMajorQuestList.GetGrowth(step), $"This is step {step}.");
        QuestType[] rolled =
        [
            QuestType.Mission3Star,
            .. RandomQuestCreate.KindsWithinReach(true, KzMissionDefine.misssionCount, ConfigCommon._.PlayerBaseMaxLevel, meetsOthers: true),
        ];
        foreach (var kind in rolled)
            Must(InfoRandomQuestTemplateList.GetTemplate(kind) != null, "content/Data/Define/RandomQuestTemplate.xml:1",
                $"There is no template for random quests of the kind {kind}.");
        MustDiffer(InfoRandomQuestTemplateList.all, quest => $"{quest.templatetId}");
        For<InfoRandomQuestTemplate>((quest, _) =>
            Must(!quest.enable || rolled.Contains(quest.quest), quest, $"Nobody gets a random quest {quest.quest}: RandomQuestCreate never rolls it."));
        For<InfoQuest>((quest, _) => Must(quest is not (InfoRandomQuestTemplate or InfoQuestDaily) || QuestInfoPanel.LeadsSomewhere(quest.quest), quest,
            $"\"Go\" leads nowhere: QuestInfoPanel does not know where {quest.quest} is done."));
        For<InfoRankRewardList>((ranks, _) =>
        {
            Must(ranks.bands.Count > 0, ranks, "There are no ranks.");
            foreach (var (band, next) in ranks.bands.Zip(ranks.bands.Skip(1)))
                Must(band.rank < next.rank, next, $"Rank \"{next.rank}\" stands after {band.rank}, but ranks must rise from band to band.");
        });
        var daily = InfoDailyQuestList.GetQuests().Count;
        For<InfoDailyProgressReward>((reward, _) => Must(reward.count <= daily, reward, $"Nobody does {reward.count} of {daily} daily quests."));
        For<KzSettlementData.Settle>((town, _) =>
            Must(town.missionId <= KzMissionDefine.misssionCount, town, $"There is no mission {town.missionId} that could light a settlement."));
    }

    static void Talents()
    {
        var techs = XmlReview.Things<InfoTalentTech>().ToList();
        var fronts = techs.Select(t => t.Thing.type.ToString())
            .Concat(Enum.GetNames<KzTalentTechClassify>().Append("All").Select(branch => "Classify" + branch)).ToList();
        foreach (var (place, tech) in techs)
        {
            Must(tech.maxLevel is >= 1 and <= 9, tech, "A talent has 1 to 9 levels.");
            if (tech.front != "") mistakes.UnlessKnown(place, "Talent or branch", tech.front, fronts);
        }
    }

    /// <summary>What the game asks for by name.</summary>
    static void Demands()
    {
        if (InfoPlayerItem.itemDict.Count > 0) foreach (var item in typeof(PlayerItemName).GetFields(BindingFlags.Public | BindingFlags.Static))
            Must(InfoPlayerItem.itemDict.ContainsKey((string)item.GetValue(null)), "content/Data/Define/PlayerItem.xml:1",
                $"There is no player item {item.GetValue(null)}.");
        Must(ConfigPrivilege.GetVipPrivilege(0).Any(p => p is { type: PrivilegeType.CruiseFleetUnlock, value: 1 }),
            ConfigPrivilege._, "Everybody must have the first cruise fleet.");
        Must(ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.ForgeBatch, 0) >= 0, ConfigPrivilege._, "Some VIP level must forge in batches.");
        var vipLevels = ContentXml.Read(mistakes, Resources.FileOf("Data/Config/TopUp", ".xml"))?.Child("VipLevelRequire")?.Children ?? [];
        foreach (var (level, next) in vipLevels.Zip(vipLevels.Skip(1)))
            if (int.Parse(next.Find("value").Text) <= int.Parse(level.Find("value").Text))
                mistakes.Add(next.Place, $"Each VIP level must take more points than the one before it, not \"{next.Find("value").Text}\".");
        var free = Enumerable.Range(1, ConfigCommon._.PlayerBaseMaxLevel - 1).Where(l => ConfigCommon._.PlayerBaseLevelExpRequire.GetInt(l, 0) < 1);
        Must(!free.Any(), ConfigCommon._, $"Level {free.FirstOrDefault()} would be left without any experience.");
        For<InfoNewUserGift>((gift, _) => Must(gift.level <= ConfigCommon._.PlayerBaseMaxLevel, gift, $"Nobody reaches level {gift.level}."));
        Must(ConfigTopUp._.VipLevelRequire.Length == ConfigPrivilege._.VipLevelMaxLevel, ConfigTopUp._, "Every VIP level needs its points.");
        Must(ConfigCruise._.FleetInfoList.Length == ConfigCruise._.FleetCount + 1, ConfigCruise._,
            "There must be an entry for each fleet, and one before them.");
        For<ConfigCruise.FleetInfo>((fleet, _) => Must(fleet.battleNormalProb + fleet.battleBossProb + fleet.battlePVPProb <= 100, fleet,
            "Its rare enemies come to more than 100 percent."));
        foreach (var ship in InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == GenericType.Unit))
        {
            var count = KzUtils.GetArrayCount(ship.name, ConfigCruise._.ArrayBuildPointBase.Get(1, 0));
            Must(count > 0, ConfigCruise._, $"A place in a cruise fleet does not buy one {ship.name}.");
        }
        For<InfoGenericUnitResearch>((entry, place) => mistakes.UnlessKnown(place, $"{entry.genericType}", entry.name,
            entry.genericType == GenericType.BaseSkill ? InfoSkill.Names : SimpleUnitDefine.Names));
        foreach (var entry in InfoGenericUnitResearch.researchDict.Values.Where(e => e.unlockCount > 0 && e.name != ConstTutorial.mission5Blueprint))
            Must(InfoMissionDrop.GetMission(entry.name).Count + InfoMajorQuestList.GetFirstVictories(entry.name).Count > 0, entry,
                $"No mission brings the blueprints of \"{entry.name}\", so nobody can build it: see the finds in content/Rules/Missions.xml.");
        foreach (var kind in new[] { GenericType.Unit, GenericType.Turret, GenericType.BaseSkill })
            Must(InfoGenericUnitResearch.researchDict.Values.Any(entry => entry.genericType == kind && entry.unlockCount == 0),
                "content/Rules/Research.xml:1", $"Nobody is given a {kind} to begin with.");
        Must(ConfigP5v5._.TonnageMinRequire < ConfigP5v5._.TonnageLimitBase, ConfigP5v5._, "No fleet can be both heavy enough and light enough.");
        Must(ConfigMisc._.MoneyTokenTurnLimit < ConfigMisc._.AccountLimit, ConfigMisc._, "Money must turn into tokens before the purse is full.");
    }

    // Waves without end hold no boss that counts.
    static bool BringsBoss(string script) => script.Split(';', StringSplitOptions.TrimEntries)
        .Any(line => line.StartsWith("MEBoss") || line.StartsWith("MEWaves_Movie_PrefabUnit,1,") || line.StartsWith("Lua_"));
}

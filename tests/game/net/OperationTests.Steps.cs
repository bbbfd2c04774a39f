using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

// Everything that there is to do, and what a screen would work out for it.
public sealed partial class OperationTests
{
    // ---- helpers that read like a screen ----

    static DataPart Part(string name) => KzWorldData.parts.all.Values.First(part => part.name == name && !part.isInstalled);
    static DataPart[] Parts(int quality, int count) =>
        [.. KzWorldData.parts.all.Values.Where(part => part.quality == quality && !part.isInstalled).Take(count)];
    static DataCustomUnit ship => KzWorldData.customUnits.Get(1);
    static DataCruiseFleet cruise => KzWorldData.cruiseFleets.Get(1);
    static DataP5v5Fleet flagships => KzWorldData.p5v5Fleets.Get();

    static AccountChange Money(long amount) => new(AccountType.Money, (int)amount);
    static PlayerItemChange Item(string name, int amount) => new(name, amount);
    static IReward Reward(RewardClazz clazz, string name, int amount) =>
        RewardFactory.Create(new InfoReward { clazz = clazz, name = name, amount = amount });
    static IReward Experience(int amount) => new RewardPlayerBaseExp(amount);
    static IReward Pay(int amount) => new RewardAccount(AccountType.Money, amount, -1);
    static IReward Found() => new RewardPart().Init_Random(1, "", 0, PartRType._Error, 0);
    static AccountChange LevelUpPrice(DataPart part, int levels) =>
        Money(Enumerable.Range(part.level, levels).Sum(level => ConfigPartPrice.GetPartLevelUpMoneyCost(part, level)));

    static InfoShopProduct Product(string name) => InfoShopProduct.shopProductList.products.Find(p => p.name == name);

    static DataShopRecord Bought(InfoShopProduct product)
    {
        if (product.infoRerecordController.name is "RecordNormal" or "RecordPlayerItem") return null;
        var record = KzWorldData.shopRecords.Get($"{product.shopMainTypeName}.{product.name}", true);
        record.count++;
        return record;
    }

    static TavoRequest Buy(string name) =>
        DataAPI.Shop_CommonReward(Product(name), Bought(Product(name)), [.. RewardFactory.Create(Product(name).rewardList)], Product(name).gameCost);

    static TavoRequest OpenChest(string name, params IReward[] drawn) =>
        DataAPI.Shop_Chest(Product(name), Bought(Product(name)), drawn, default, Product(name).gameCost, null);

    static TavoRequest Forge(string name)
    {
        var forge = InfoForge.normalList.offers.Find(o => o.name == name);
        var price = ConsumeFactory.Create(forge.consumes, 0, 0, null, new ConsumeLock());
        foreach (var part in price.Where(cost => cost.isNeedPick)) part.Pick(((ConsumePart)part).partFilter.Get().First());
        return DataAPI.Forge_Common(forge, price, RewardFactory.Create(forge.rewards), null);
    }

    static TavoRequest Win(KzGameMode mode, int difficulty, int id, int stars, int points, params IReward[] loot) =>
        DataAPI.Mission_Complete(mode, id, difficulty, stars, KzUtils.GetMissionStr(mode, difficulty, id), loot, points, null);

    static TavoRequest Lose(KzGameMode mode, int difficulty, int id, params IReward[] loot) =>
        DataAPI.Mission_Fail(mode, id, difficulty, 0, KzUtils.GetMissionStr(mode, difficulty, id), loot, null);

    static DataDriver Driver(string type) => new() { name = InfoDriver.GetAllowList(type)[0], quality = 1, level = 1 };
    static DataDriver Driven(string type) => KzWorldData.units.Get(type).GetDriverSlotInstall(0);

    // ---- what there is to do, in an order that makes sense ----

    /// <summary>What must have happened before a step, on a good line.</summary>
    void Prepare(string what)
    {
        switch (what)
        {
            case "a simple mission is won": LetPass(TimeSpan.FromMinutes(1)); break;
            case "it gathers battles": LetPass(TimeSpan.FromHours(2)); break;
            case "the fleet comes home": LetPass(TimeSpan.FromDays(1)); break;
            case "all mails are emptied": game.Answered(KzWorldData.mails.DTRL_MailGet()); break;
        }

        void LetPass(TimeSpan time)
        {
            game.Server.Now += time;
            game.LogInAgain();
        }
    }

    (string What, Func<TavoRequest> Do)[] steps =>
    [
        ("a part is improved", () => DataAPI.Parts_LevelUp(Part("SH_S_Rp"), 3, LevelUpPrice(Part("SH_S_Rp"), 3))),
        ("two parts are improved", () =>
            DataAPI.Parts_LevelUp([new(Part("SH_S_Rp"), 2), new(Part("MS_MCL"), 1)],
                Money(LevelUpPrice(Part("SH_S_Rp"), 2).amount + LevelUpPrice(Part("MS_MCL"), 1).amount))),
        ("a part is locked", () => DataAPI.Parts_UserFlagSet(Part("MS_MCL"), "01")),
        ("a part is unlocked", () => DataAPI.Parts_UserFlagSet(Part("MS_MCL"), "00")),
        ("a part gets a star", () =>
        {
            var price = ConsumeFactory.Create(ConfigPartPrice.GetStarUpConsumes(Part("SH_S_Rp")), 0, 0, Part("SH_S_Rp"));
            return DataAPI.Parts_StarUp(Part("SH_S_Rp"), price);
        }),
        ("a starred part is taken apart", () =>
        {
            var part = Part("SH_S_Rp");
            return DataAPI.Parts_ResolveStarUpSQ(part, new AccountChange(AccountType.Bill, ConfigPartPrice.GetResolveBillCost(part)), null);
        }),
        ("a plain part is improved", () => DataAPI.Parts_LevelUp(Part("MS_MCL"), 9, LevelUpPrice(Part("MS_MCL"), 9))),
        ("a plain part gets a star", () =>
            DataAPI.Parts_StarUp(Part("MS_MCL"), ConsumeFactory.Create(ConfigPartPrice.GetStarUpConsumes(Part("MS_MCL")), 0, 0, Part("MS_MCL")))),
        ("it is taken apart", () =>
        {
            var (part, material) = (Part("MS_MCL"), ConfigPartPrice.GetResolveMaterial(Part("MS_MCL")));
            return DataAPI.Parts_ResolveStarUpRQ(part, new AccountChange(AccountType.Bill, ConfigPartPrice.GetResolveBillCost(part)),
                new RewardPlayerItem(material.name, material.amount, -1));
        }),
        ("a part is sold", () => DataAPI.Parts_Sell(Part("SH_S_Rp"), Money(ConfigPartPrice.GetPartSellMoney(Part("SH_S_Rp"))))),
        ("parts are taken apart", () =>
            DataAPI.Parts_Resolve([Part("MS_MCL")], RewardFactory.Create(ConfigPartPrice._.Resolve[Part("MS_MCL").quality].rewards))),

        ("a ship type is unlocked", () => DataAPI.GenericUnits_Unlock("Human_Frigate", 100, Money(1500))),
        ("a ship type is improved", () =>
            DataAPI.GenericUnits_LevelUp("Human_Frigate", 2,
                Money(ConfigPrice.GetUnitLevelUpMoneyCost(1, 1) + ConfigPrice.GetUnitLevelUpMoneyCost(2, 1)))),
        ("drivers need an experienced ship", () =>
            DataAPI.GenericUnits_LevelUp("Human_Cruiser", 24,
                Money(Enumerable.Range(1, 24).Sum(level => ConfigPrice.GetUnitLevelUpMoneyCost(level, 1))))),
        ("a driver's seat is opened", () => DataAPI.GenericUnits_DriverSlotUnlock("Human_Cruiser", 0, ConfigDriver._.SlotUnlockCost[0])),

        ("a driver comes on board", () =>
            DataAPI.GenericUnits_DriverAddAndInstall("Human_Cruiser", 0, Driver("Human_Cruiser"), ConfigDriver._.CreateRandomCost)),
        ("the driver is trained", () =>
            DataAPI.GenericUnits_DriverLevelUp("Human_Cruiser", Driven("Human_Cruiser"), 2,
                ConfigDriver._.LevelUpCost.Get(1, 1).Add(ConfigDriver._.LevelUpCost.Get(2, 1)))),
        ("the driver learns something else", () =>
        {
            var driver = Driven("Human_Cruiser");
            (driver.quality, driver.level) = (3, 1);
            return DataAPI.GenericUnits_DriverRecreate("Human_Cruiser", driver, ConfigDriver._.CreateRandomCost);
        }),
        ("the driver leaves", () =>
            DataAPI.GenericUnits_DriverUninstallAndRemove("Human_Cruiser", 0, Driven("Human_Cruiser"), ConfigDriver._.UninstallCost)),

        ("a design is renamed", () =>
        {
            ship.nickName = "Old Faithful";
            ship.DP_DirtyName();
            return DataAPI.CustomUnits_PushSub([ship]);
        }),
        ("its hull is improved", () =>
            DataAPI.Parts_LevelUp(KzWorldData.parts.Get(ship.rootId), 5, LevelUpPrice(KzWorldData.parts.Get(ship.rootId), 5))),
        ("stat points are spent", () =>
        {
            ship.spAdds[1] = 2;
            ship.DP_DirtySpAdd();
            return DataAPI.CustomUnits_PushSub([ship]);
        }),
        ("and given back", () => DataAPI.CustomUnits_ResetSPAdd(ship, ConfigPrice._.CustomUnitStatPointResetCost)),
        ("a step of learning is claimed", () => Claim(KzWorldData.normalQuests.majorGrowth)),
        ("a part leaves its slot", () =>
        {
            KzWorldData.parts.Get(ship.slots[0].id).installOn = 0;
            ship.slots.RemoveAt(0);
            ship.DP_DirtySlot();
            return DataAPI.CustomUnits_PushSub([ship]);
        }),
        ("the fleet is arranged", () =>
        {
            KzWorldData.fleetInUse.SetUnitInUse("Human_Frigate", 1);
            KzWorldData.fleetInUse.SetCustomUnitInUse(ship.id, 0);
            return DataAPI.FleetInUse_Push();
        }),
        ("the fleet of simple missions is arranged", () =>
        {
            KzWorldData.fleetSimpleInUse.LM_SetUnitInUse("Human_Frigate", 1);
            return DataAPI.FleetSimpleInUse_Push();
        }),
        ("a talent is learned", () =>
        {
            KzWorldData.talentTech.LevelUpTech(KzWorldData.talentTech.techs[0].type);
            return DataAPI.TalentTech_Push();
        }),
        ("talents are forgotten", () => DataAPI.TalentTech_Reset(ConfigPrice._.TalentTechResetCost)),

        ("fuel boxes are opened", () => DataAPI.PlayerInfo_FuelAdd(5, Item(PlayerItemName.FuelBox, 5))),
        ("money becomes a token", () => DataAPI.Account_MoneyToToken(Money(ConfigMisc._.MoneyTokenAmount), Item(PlayerItemName.MoneyToken, 1))),
        ("a token becomes money", () => DataAPI.Account_TokenToMoney(Money(ConfigMisc._.MoneyTokenAmount), Item(PlayerItemName.MoneyToken, 1))),
        ("a story is seen", () => DataAPI.UserState_DialogAdd("Prologue")),
        ("a lesson is over", () => DataAPI.UserState_TutorialAdd("T1")),

        ("fuel is bought", () => Buy("FuelBox")),
        ("tokens are bought", () => Buy("FastFightToken")),
        ("a ship is bought", () => Buy("Ship_Skiff")),
        ("a chest is opened", () => OpenChest("Chest_Part", new RewardPart().Init_Random(2, "", 20, PartRType._Error, 0))),
        ("an epic chest is opened", () => OpenChest("Chest_EpicPart", new RewardPart().Init_Random(6, "SH_S_Rp", 20, PartRType._Error, 0))),
        ("a chest of blueprints is opened", () => OpenChest("Chest_Blueprint", new RewardPart().Init_Random(1, "", 20, PartRType._Error, 0))),
        ("a token is forged", () => Forge("Token1")),
        ("parts become a better one", () => Forge("Part2")),

        ("the first mission is won", () => Win(KzGameMode.Mission, 0, 1, 3, 0, Experience(10), Pay(320))),
        ("its reward is doubled", () =>
        {
            IReward[] prizes = [Pay(320), new RewardPart().Init_Special("SH_S_Rp", 0)];
            DataAPI.Mission_DoubleReward(KzGameMode.Mission, 1, 0, "Mission-Normal-1", prizes, null);
            return DataAPI.UserState_TutorialAdd("MR1");
        }),
        ("its quest is claimed", () => Claim(KzWorldData.normalQuests.majorMission)),
        ("a level's quest is claimed", () => Claim(KzWorldData.normalQuests.majorBaseLevel)),
        ("a task of the day is claimed", () => Claim(KzWorldData.dailyQuests.GetQuestList()[0])),
        ("a random quest comes", () =>
        {
            var place = KzWorldData.randomQuests.list[0];
            Assert.True(RandomQuestCreate.NewRandom(QuestType.AnyBattleLoot, place, 0, 0));
            return DataAPI.RandomQuest_Refresh([place]);
        }),
        ("it is done", () => DataAPI.RandomQuest_Progress(KzWorldData.randomQuests.list[0], KzWorldData.randomQuests.list[0].info.count)),
        ("a battle's fuel", () => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost)),
        ("the second mission is lost", () => Lose(KzGameMode.Mission, 0, 2, Experience(10), Pay(20))),
        ("a pirate's fuel", () => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattlePirateFuelCost)),
        ("pirates are beaten", () => Win(KzGameMode.Pirate, 1, 0, 2, 0, Experience(10), Pay(700), Found(), Found(), Found())),
        ("the random quest is claimed, and another comes", () =>
        {
            Claim(KzWorldData.randomQuests.list[0]);
            RandomQuestCreate.NewRandom(QuestType.PirateBattleWin, KzWorldData.randomQuests.list[0], 0, 0);
            return DataAPI.RandomQuest_Refresh([KzWorldData.randomQuests.list[0]]);
        }),
        ("an endless stage's fuel", () => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleEndlessFuelCost)),
        ("an endless stage is won", () =>
            Win(KzGameMode.Endless, 0, KzWorldData.endless.curLevel, 1, 11, Experience(10), Pay(100),
                new RewardPlayerItem(PlayerItemName.EndlessWinPoint, 11, -1))),
        ("a lesson is lost", () => Lose(KzGameMode.Tutorial, 0, 1, Experience(10))),
        ("a simple mission is won", () => Win(KzGameMode.SimpleMission, 0, 1, 1, 0, Experience(ConfigSimpleDrop._.QuestPlayerBaseExp), Pay(50))),
        ("missions are won in passing", () =>
            DataAPI.Mission_FastFight(KzGameMode.Mission, 1, 0, "Mission-Normal-1", 3, [Experience(30), Pay(600)],
                Item(PlayerItemName.FastFightToken, 3), 3 * ConfigMisc._.BattleFuelCost, null)),

        ("a cruise fleet is granted", () => DataAPI.CruiseFleets_Unlock(1)),
        ("it gets its ships", () =>
        {
            foreach (var (name, slot) in new[] { "Human_Fighter", "Human_Flash", "Human_Cruiser", "Human_SmallTank",
                "Human_Frigate" }.Select((name, slot) => (name, slot))) cruise.LM_SetUnitInUse(name, slot);
            return DataAPI.CruiseFleets_PushOneUnits(cruise);
        }),
        ("it sails", () => DataAPI.CruiseFleets_Sail(cruise, cruise.cruiseEnemy)),
        ("it gathers battles", () =>
        {
            var (battles, until) = DataCruiseFleet.Gathered(cruise, TavoNetworkTime.time)!.Value;
            return DataAPI.CruiseFleets_Refresh(cruise, battles, until);
        }),
        ("it meets somebody", () => Meet(KzCruiseMode.Guerrilla)),
        ("the battle begins", () => DataAPI.CruiseFleets_BattlePlayStart(cruise, cruise.cruiseEnemy, 0)),
        ("and is won", () =>
            DataAPI.Mission_Complete(KzGameMode.Cruise, 0, 1, 1, "Cruise-Guerrilla-0",
                [Experience(ConfigCruiseDrop._.QuestPlayerBaseExp), new RewardPlayerItem(PlayerItemName.CruiseWinPoint, 1, -1)],
                cruise, 1, KzCruiseMode.Guerrilla, "", 1, "", null)),
        ("the player is back from it", () => DataAPI.CruiseFleets_BattlePlayReset(cruise)),
        ("it meets a boss", () => Meet(KzCruiseMode.Boss)),
        ("and lets it go", () => DataAPI.CruiseFleets_GivpUp(cruise, cruise.cruiseEnemy, 0, 2)),
        ("battles are won in passing", () =>
            DataAPI.Mission_FastFight(KzGameMode.Cruise, 1, 1, "Cruise-Guerrilla-1", 5,
                [Experience(5 * ConfigCruiseDrop._.QuestPlayerBaseExp), Pay(900), new RewardPlayerItem(PlayerItemName.CruiseWinPoint, 7, -1)],
                Item(PlayerItemName.FastFightToken, 5), 0, cruise, 7, null)),
        ("the fleet comes home", () => DataAPI.CruiseFleets_Return(cruise, cruise.cruiseEnemy, null)),

        ("flagships gather", () =>
        {
            foreach (var (unit, slot) in KzWorldData.customUnits.all.Values.Where(unit => unit.id >= 50).Select((unit, slot) => (unit, slot)))
                flagships.LM_SetCustomUnitInUse(unit.id, slot);
            return DataAPI.P5v5Fleet_PushOneUnit(flagships);
        }),
        ("others may meet them", () => DataAPI.P5v5Fleet_Publish(flagships)),
        ("they meet their own image", () => DataAPI.P5v5Fleet_BattlePlayStart(flagships)),
        ("and beat it", () => DataAPI.Mission_P5v5Complete(KzGameMode.P5v5, 0, 0, 1, "P5v5", flagships, "npc-1", 1, "")),
        ("they are back", () => DataAPI.P5v5Fleet_BattlePlayReset(flagships)),

        ("a VIP level's reward is asked for", () => DataAPI.TopUp_VipLevelRewardClaim(1)),
        ("all mails are emptied", DataAPI.Mail_ClaimAll),
    ];

    static TavoRequest Meet(KzCruiseMode mode) =>
        DataAPI.CruiseEnemies_PreparePVE(cruise, cruise.cruiseEnemy, mode,
            new KzCruiseFleetPVEInfo { nameKey = "Raiders", faction = 3, unitItems = [new() { unit = "Human_Fighter", count = 4 }] });

    static TavoRequest Claim(DataQuestBase quest)
    {
        quest.dtrl.Refresh();
        var isClaimed = quest.dtrl.Claim(out _);
        if (!GameClient.isLoginOK) return null;
        Assert.True(isClaimed, "it is not complete");
        return GameClient.ANRequestManager.requestQueue.LastOrDefault() ?? GameClient.ANRequestManager.curRequest;
    }
}

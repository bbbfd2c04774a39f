using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>Quests, VIP levels, talents and items, against the real server.</summary>
public sealed class ProgressionTests : Market
{
    void Claim(DataQuestBase quest, string list = "Normal")
    {
        var (what, promised) = (quest.info.GetDesc(list), quest.info.rewards.Count);
        Assert.DoesNotContain("%", what);
        Assert.True(quest.dtrl.Claim(out var rewards), $"{what}: {quest.progress} were counted. What counts stands in InfoQuest.Progress.cs.");
        Assert.Equal(promised, rewards.Count(reward => reward.isValid && reward.amount > 0 && reward.image != null));
        game.Settle();
        Assert.True(GameClient.isLoginOK, $"{what}\n{string.Join('\n', game.Server.Complaints())}");
    }

    /// <summary>Tells the quests of a victory that is just what this one waits for.</summary>
    static void WinFor(InfoQuest quest)
    {
        var (mode, diffcult) = quest.quest switch
        {
            QuestType.PirateBattleWin => (KzGameMode.Pirate, 0),
            QuestType.EndlessBattleWin => (KzGameMode.Endless, 0),
            QuestType.CruiseNormalWin => (KzGameMode.Cruise, (int)KzCruiseMode.Normal),
            QuestType.CruiseBossWin => (KzGameMode.Cruise, (int)KzCruiseMode.Boss),
            QuestType.CruisePVPWin => (KzGameMode.Cruise, (int)KzCruiseMode.PVP),
            _ => (KzGameMode.Mission, quest.diffcult),
        };
        KzWorldData.OnGameWin(mode, diffcult, quest.missionId, 3, 1, [new RewardPart().Init_Random(3, "", 40, PartRType._Error, 0)]);
    }

    [Fact]
    public void Every_daily_quest_can_be_finished_and_comes_again()
    {
        Wait(TimeSpan.FromHours(8));
        var quests = KzWorldData.dailyQuests;
        Buy(ShopMain.GetShop("Chest_Vedio"));
        Buy(ShopMain.GetShop("Chest_Part_Ten"));
        while (KzWorldData.playerInfo.fuel >= ConfigMisc._.BattleFuelCost) game.Do(() => DataAPI.PlayerInfo_FuelCost(ConfigMisc._.BattleFuelCost));
        foreach (var quest in quests.GetQuestList())
        {
            for (var i = 0; i < quest.info.count && !quest.isComplete; i++) WinFor(quest.info);
            Claim(quest, "Daily");
        }
        for (var i = 0; i < InfoDailyQuestList.GetProgressRewards().Count; i++) Assert.True(quests.ProgressRewardClaim(i, out _));
        Assert.False(quests.HasQuestComplete());
        game.Do(KzWorldData.topUp.Pull);    // quests earn VIP points

        Wait(TimeSpan.FromDays(1));
        Assert.Equal(InfoDailyQuestList.GetQuests().Count, quests.GetQuestList().Count(quest => quest.progress == 0));
        Restart();
    }

    [Fact]
    public void Every_kind_of_random_quest_can_be_finished()
    {
        ConfigQuest._.RandomQuestCount.value = 0;    // the test fills the place
        foreach (var type in Enum.GetValues<QuestType>().Where(type => InfoRandomQuestTemplateList.GetTemplate(type) != null))
        {
            Assert.True(RandomQuestCreate.NewRandom(type, KzWorldData.randomQuests.list[0], 0, 21));
            game.Do(() => DataAPI.RandomQuest_Refresh([KzWorldData.randomQuests.list[0]]));
            Change(player => player.RandomQuests[0].Earned = 10);
            var quest = KzWorldData.randomQuests.list[0];
            for (var i = 0; i < quest.info.count; i++) WinFor(quest.info);
            Claim(quest);
        }
        ConfigQuest.Init();
        KzWorldData.randomQuests.RefreshList();
        Restart();
    }

    [Fact]
    public void The_three_chains_can_be_claimed_to_their_ends()
    {
        Change(player =>
        {
            player.Base.Level = ConfigCommon._.PlayerBaseMaxLevel;
            for (var mission = 1; mission < KzMissionDefine.misssionLength; mission++) StarChart.Win(player, 0, mission, 3);
            foreach (var chain in QuestChain.All) Purse.StateOf(player, chain.State).Text = InfoPlayerState.Get(chain.State).defaultStr;
        });
        var quests = KzWorldData.normalQuests;
        var claims = new List<int>();
        foreach (var chain in new DataMajorQuest[] { quests.majorMission, quests.majorBaseLevel, quests.majorGrowth })
        {
            var count = 0;
            for (; !chain.claimed; count++)
            {
                chain.dtrl.Refresh();
                // What the steps of growth count is tested with the game's records.
                if (chain == quests.majorGrowth && !chain.isComplete)
                {
                    chain.progress = chain.info.count;
                    game.Do(() => DataAPI.PlayerStates_SetStrOne(chain.stateName, chain.stateText));
                    game.Server.Set(DataUser.instance.id, player => player.Get<GrowthSteps>("growthSteps").Progress = 0).Wait();
                }
                Claim(chain, chain == quests.majorGrowth ? "Growth" : "Normal");
            }
            claims.Add(count);
        }
        Assert.Equal([240, 59, InfoMajorQuestList.GetGrowthCount()], claims);
        Assert.True(quests.IsGrowthQuestOver());
        game.Do(KzWorldData.topUp.Pull);    // quests earn VIP points
        Restart();
    }

    [Fact]
    public void Every_vip_level_sends_its_reward_once()
    {
        Change(player => player.TopUp.TopUpPoint = ConfigTopUp._.VipLevelRequire[^1]);
        game.Do(KzWorldData.topUp.Pull);
        var plate = Resources.Load<Template>("GUI/Vip/Level").Copy<KzVipLevelPanel>();
        for (var level = 2; level <= ConfigPrivilege._.VipLevelMaxLevel; level++)
        {
            plate.Init(level);
            Assert.Equal("Claim", plate.buttonClaim.textTitle.Content);
            for (var i = 0; i < 2; i++) plate.buttonClaim.Get<Button>().Click();
            Assert.Equal("Claimed", plate.buttonClaim.textTitle.Content);
            game.Settle();
        }
        Restart();
    }

    [Fact]
    public void Every_talent_can_be_learned_in_full_and_all_are_forgotten_for_one_price()
    {
        var table = KzTalentTechDefine.inst.techs;
        Change(player => player.Base.TalentTechPoint = table.Sum(tech => tech.maxLevel) - player.Base.Level);
        var talents = KzWorldData.talentTech;
        while (table.Find(tech => talents.IsTechEnable(tech.type) && talents.GetTech(tech.type) < tech.maxLevel) is { } next)
            talents.LevelUpTech(next.type);
        Assert.Equal(0, talents.techPointLeft);
        talents.LazyPush();
        Restart();

        var price = ConfigPrice._.TalentTechResetCost;
        var before = price.balance;
        game.DoAndCompare(() => DataAPI.TalentTech_Reset(price));
        Assert.Equal((before - price.amount, 0), (price.balance, KzWorldData.talentTech.GetTechPointUsed()));
    }

    [Theory]
    [InlineData(KzTalentTechType.LightHpAdd, DefenceType.Light)]
    [InlineData(KzTalentTechType.MiddleHpAdd, DefenceType.Middle)]
    [InlineData(KzTalentTechType.HeavyHpAdd, DefenceType.Heavy)]
    public void A_talent_strengthens_its_own_kind_of_hull_in_battle(KzTalentTechType talent, DefenceType hull)
    {
        using var lane = new TestLane();
        var names = KzWorldData.units.allUnits.Select(unit => unit.name).ToList();
        var before = names.ConvertAll(name => lane.Friend(name).hp);
        var player = lane.Players[0];
        player.talentTech = KzWorldData.talentTech;
        player.talentTech.AS_Reset(new());
        player.talentTech.LevelUpTech(talent);
        player.CalcGlobal();
        foreach (var (name, hp) in names.Zip(before))
        {
            var ship = lane.Friend(name);
            Assert.True(ship.hp > hp == (ship.defenceType == hull), name);
        }
    }

    [Fact]
    public void Fuel_boxes_fill_the_tank_and_no_more()
    {
        Change(player => player.Info.Fuel = FuelTank.Size(player) - 5);
        var (button, use, boxes) = (new SceneObject().Add<TavoNetButton>(), new PlayerItemUse_FuelBox(), KzWorldData.items["FuelBox"]);
        Assert.True(use.UseCheck(button));
        use.Use(button);
        Assert.Equal((false, "The tank is full.", boxes - 5), (use.UseCheck(button), button.errorMsg, KzWorldData.items["FuelBox"]));
        Restart();
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2.5, 3)]
    public void Money_above_the_limit_becomes_tokens_and_back(double tokensAbove, int tokens)
    {
        var (limit, worth) = (PlayerItemUse_MoneyToken.turnMoneyTokenLimit, PlayerItemUse_MoneyToken.amountMoneyToken);
        var money = limit + (int)(tokensAbove * worth);
        Change(player => player.Account.Money = money);
        var before = KzWorldData.items["MoneyToken"];
        PlayerItemUse_MoneyToken.CheckMoneyLimit();
        Assert.Equal((money - tokens * worth, before + tokens, tokens > 0),
            (KzWorldData.account.money, KzWorldData.items["MoneyToken"], TavoModalDialogManager.inModel));

        var button = new SceneObject().Add<TavoNetButton>();
        new PlayerItemUse_MoneyToken().Use(button);
        Assert.False(new PlayerItemUse_MoneyToken().UseCheck(button));
        Restart();
    }

    [Theory]
    [InlineData(KzTalentTechType.CommonReinforceLight, DefenceType.Light, "Tech3Penetrate")]
    [InlineData(KzTalentTechType.CommonReinforceMiddle, DefenceType.Middle, "TechMissileShooter")]
    [InlineData(KzTalentTechType.CommonReinforceHeavy, DefenceType.Heavy, "TechPerseverance")]
    public void A_talent_teaches_its_kind_of_hull_a_skill_once_and_a_reset_takes_it_back(KzTalentTechType talent, DefenceType hull, string skill)
    {
        using var lane = new TestLane();
        var talents = lane.Players[0].talentTech = KzWorldData.talentTech;
        talents.AS_Reset(new());
        talents.LevelUpTech(talent);
        var ships = KzWorldData.units.allUnits.Select(unit => lane.Friend(unit.name)).OfType<SimpleUnit>().ToList();
        int TimesKnown(SimpleUnit ship) => ship.part.skillInfoList.skillInfos.Count(known => known.name == skill);
        int TimesDue(SimpleUnit ship) => ship.defenceType == hull && ship.unitType == UnitType.Ship ? 1 : 0;

        Assert.Contains(ships, ship => TimesDue(ship) == 1);
        Assert.All(ships, ship => Assert.Equal(TimesDue(ship), TimesKnown(ship)));    // in a battle no ship is worked out again
        ships.ForEach(ship => ship.Recalc());
        Assert.All(ships, ship => Assert.Equal(TimesDue(ship), TimesKnown(ship)));
        talents.AS_Reset(new());
        ships.ForEach(ship => ship.Recalc());
        Assert.All(ships, ship => Assert.Equal(0, TimesKnown(ship)));
    }

    [Fact]
    public void The_mark_for_talents_turns_until_the_last_point_is_spent()
    {
        var button = Resources.Load<Template>("GUI/Pages/FleetInUse").Copy().Find("Main/Fleet/Talents");
        var (label, mark) = (button.Find("Text").Get<Text>(), button.GetBelow<KzTechToDo>());
        var (ring, plain) = (mark.Object.Find("Ring"), label.Color);
        var seen = new List<(bool IsSeen, int Turns, bool IsLit)>();
        foreach (var points in new[] { 2, 1, 0 })
        {
            KzWorldData.talentTech.techPointLeft = points;
            mark.MC_Renew();
            LiveGame.Frame();
            seen.Add((ring.IsOn, Tween.Count(ring), label.Color != plain));
        }
        Assert.Equal([(true, 1, true), (true, 1, true)], seen[..2]);
        Assert.Equal((false, false), (seen[2].IsSeen, seen[2].IsLit));
    }
}

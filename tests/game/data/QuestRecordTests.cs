using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class QuestRecordTests : SignedIn
{
    static DataDailyQuestList daily => KzWorldData.dailyQuests;
    static DataNormalQuestList normal => KzWorldData.normalQuests;

    static readonly List<InfoReward> money = [new() { clazz = RewardClazz.Account, name = "Money", amount = 50 }];

    void Today(params (QuestType Kind, string Target, int Count, int Progress)[] quests)
    {
        daily.FillDataFromRsp(
            Reply($"\"dailyQuests\":[{string.Join(',', quests.Select((q, id) => $$"""{"id":{{id}},"p":{{q.Progress}},"c":false}"""))}]"));
        foreach (var (quest, (kind, target, count, _)) in daily.GetQuestList().OrderBy(q => ((DataDailyQuest)q).id).Zip(quests))
            quest.info = new InfoQuest { quest = kind, target = target, count = count, rewards = money };
        Said();
    }

    [Fact]
    public void Daily_quests_count_up_to_their_goal()
    {
        Today((QuestType.ShopPurchase, "FreeChest", 5, 3), (QuestType.FuelUse, "", 9, 0));
        KzWorldData.OnShopPurchase("Other", 4);
        KzWorldData.OnShopPurchase("", 4);
        Assert.Equal("", Said());
        KzWorldData.OnShopPurchase("FreeChest", 4);
        KzWorldData.OnShopPurchase("FreeChest", 4);
        KzWorldData.OnFuelUse(2);
        Assert.Equal("""dailyQuests.progress{"old":3,"id":0,"p":5} dailyQuests.progress{"old":0,"id":1,"p":2}""", Said("dailyQuestProgress"));
    }

    [Fact]
    public void A_reward_is_claimed_once()
    {
        Today((QuestType.FuelUse, "", 2, 2), (QuestType.FuelUse, "", 2, 1));
        var held = KzWorldData.account.money;
        Assert.True(daily.HasQuestComplete());
        var quest = daily.GetQuestList()[0];
        Assert.True(quest.dtrl.Claim(out var rewards));
        Assert.False(quest.dtrl.Claim(out _) || daily.GetQuestList()[0].dtrl.Claim(out _));
        Assert.Equal((held + 50, 50, 1), (KzWorldData.account.money, rewards.Single().amount, daily.completeCount));
        Assert.Equal("""dailyQuests.claim{"oldp":2,"oldc":false,"id":0}""", Said("dailyQuestClaim"));
    }

    [Fact]
    public void Several_claims_bring_a_further_reward()
    {
        Set(DataDailyQuestList.stateDailyQuestProgressRewardClaim, "1");
        Today((QuestType.FuelUse, "", 2, 2), (QuestType.FuelUse, "", 2, 2));
        KzWorldData.playerInfo.dailyQuestTime = TavoNetworkTime.time.Date;
        Assert.True(daily.OnDataLoaded());
        Assert.Equal((true, false), (daily.IsProgressRewardClaimed(0), daily.IsProgressRewardClaimed(1)));
        InfoDailyQuestList.GetProgressRewards()[1].count = 2;
        daily.GetQuestList()[0].dtrl.Claim(out _);
        Assert.False(daily.ProgressRewardClaim(1, out var rewards));
        Assert.Null(rewards);
        daily.GetQuestList()[0].dtrl.Claim(out _);
        Assert.True(daily.ProgressRewardClaim(1, out rewards));
        Assert.False(daily.ProgressRewardClaim(1, out _) || daily.ProgressRewardClaim(0, out _));
        Assert.Equal("1,1,0", KzWorldData.states.GetStr(DataDailyQuestList.stateDailyQuestProgressRewardClaim));
    }

    [Theory]
    [InlineData("2026-03-04 00:00", "2026-03-04 23:59", false)]
    [InlineData("2026-03-04 00:00", "2026-03-05 00:00", true)]
    [InlineData("2026-03-05 00:00", "2026-03-04 12:00", true)]
    [InlineData("1888-08-08", "2026-03-04 12:00", true)]
    public void The_day_turns_at_midnight(string begun, string now, bool isNew) =>
        Assert.Equal(isNew, DataDailyQuestList.IsNewDay(DateTime.Parse(begun), DateTime.Parse(now)));

    [Fact]
    public void A_new_day_begins_with_nothing_done()
    {
        Today((QuestType.FuelUse, "", 2, 2));
        Set(DataDailyQuestList.stateDailyQuestProgressRewardClaim, "1,1,1");
        KzWorldData.playerInfo.dailyQuestTime = TavoNetworkTime.time.Date.AddDays(-1);
        daily.OnDataLoaded();
        daily.Check();
        Assert.Equal("dailyQuests.reset", Said());
        Assert.Equal((0, "0,0,0", TavoNetworkTime.time.Date),
            (daily.GetQuestList()[0].progress, KzWorldData.states.GetStr(DataDailyQuestList.stateDailyQuestProgressRewardClaim),
                KzWorldData.playerInfo.dailyQuestTime));
    }

    // ---- the long chains ----

    [Theory]
    [InlineData("MajorQuestGrowth", "", true)]              // begins anew
    [InlineData("MajorQuestGrowth", "0,3,1", true)]
    [InlineData("MajorQuestGrowth", "2,0", true)]           // a field is missing
    [InlineData("MajorQuestGrowth", "99999,0,0", true)]
    [InlineData("MajorQuestBaseLevel", "", false)]
    [InlineData("MajorQuestBaseLevel", "9999,0,0", false)]
    [InlineData("MajorQuestMission", "0,1,x,0", false)]
    [InlineData("MajorQuestMission", "0,1,0", false)]
    public void Only_the_growth_chain_heals_itself(string state, string text, bool isLoaded)
    {
        Set("MajorQuestMission", "0,1,0,0");
        Set("MajorQuestBaseLevel", "10,0,0");
        Set(state, text);
        Assert.Equal(isLoaded, normal.OnDataLoaded());
        Assert.Equal(1, normal.majorGrowth.info.paramInt);
    }

    [Fact]
    public void The_chain_of_levels_moves_on_with_each_claim()
    {
        Set("MajorQuestBaseLevel", "10,0,0");
        normal.OnDataLoaded();
        var quest = normal.majorBaseLevel;
        KzWorldData.playerBase.level = 9;
        Assert.False(quest.dtrl.Refresh() || quest.dtrl.Claim(out _));
        KzWorldData.playerBase.level = 11;
        Assert.True(quest.dtrl.Refresh());
        Assert.Equal("10,1,0", KzWorldData.states.GetStr("MajorQuestBaseLevel"));
        Assert.True(quest.dtrl.Claim(out _));
        Assert.Equal("11,0,0", KzWorldData.states.GetStr("MajorQuestBaseLevel"));
        Assert.Equal("""playerStates.setStrOne quest.claimMajor{"type":"MajorBaseLevel","id":10}""", Said("quest"));

        // At the end the last one stays, claimed.
        int last = ConfigCommon._.PlayerBaseMaxLevel;
        (quest.info, quest.progress, quest.claimed) = (new InfoQuest { quest = QuestType.PlayerBaseLevel, paramInt = last }, 1, false);
        Assert.True(quest.dtrl.Claim(out _));
        Assert.False(quest.dtrl.Claim(out _) || quest.dtrl.Refresh());
        Assert.Equal($"{last},1,1", quest.stateText);
    }

    [Fact]
    public void The_chain_of_missions_knows_what_is_passed_already()
    {
        Set("MajorQuestMission", "0,1,0,0");
        normal.OnDataLoaded();
        KzWorldData.missionPass.normal[2] = 1;
        Assert.True(normal.majorMission.dtrl.OnGameWin(KzGameMode.Mission, 0, 1, 1, 1, []));
        Assert.True(normal.majorMission.dtrl.Claim(out _));
        Assert.Equal("0,2,1,0", KzWorldData.states.GetStr("MajorQuestMission"));
    }

    // ---- random quests ----

    void Places(params string[] places) => KzWorldData.randomQuests.FillDataFromRsp(Reply($"\"randomQuests\":[{string.Join(',', places)}]"));

    static string Place(int id, int progress) =>
        $$"""
        {"id":{{id}},"v":true,"p":{{progress}},"c":false,"tid":1,"tm":0,"td":0,"r1a":70,"r2a":5,"r3a":0,"r1q":0,"r2q":0,"r3q":0,"r1n":"",
         "r2n":"","r3n":""}
        """;

    [Fact]
    public void A_random_quest_keeps_what_was_rolled()
    {
        Places(Place(3, 2), """{"id":4,"v":false}""");
        var quest = KzWorldData.randomQuests.list[0];
        Assert.Equal([70, 5], quest.info.rewards.Select(reward => reward.amount));
        var json = quest.ToJson();
        Assert.Equal("id,v,p,c,tid,tm,td,r1a,r2a,r3a,r1q,r2q,r3q,r1n,r2n,r3n", string.Join(',', json.Names));
        Assert.Equal(json.ToString(), new DataRandomQuest(json).ToJson().ToString());
        Assert.Equal(1, KzWorldData.randomQuests.validCount);
    }

    [Fact]
    public void Another_quest_takes_the_place_of_a_claimed_one()
    {
        foreach (var mission in Enumerable.Range(1, 18)) KzWorldData.missionPass.normal[mission] = 3;
        ConfigQuest._.RandomQuestCount.value = 2;
        Places(Place(0, 99), Place(1, 0));
        var quest = KzWorldData.randomQuests.list[0];
        Assert.True(quest.dtrl.Claim(out var rewards));
        Assert.Equal([70, 5], rewards.Select(reward => reward.amount));
        Assert.Equal((true, 0, 2), (quest.isValid, quest.progress, KzWorldData.randomQuests.validCount));
        Assert.Equal("randomQuests.claim randomQuests.refresh", Said());
        Assert.NotEqual(QuestType.AnyMissionBattleWin, quest.info.quest);
    }

    [Fact]
    public void Beginners_get_their_quests_slowly()
    {
        ConfigQuest._.RandomQuestCount.value = 4;
        var empty = Enumerable.Range(0, 4).Select(id => $$"""{"id":{{id}},"v":false}""").ToArray();
        foreach (var (passed, count) in new[] { (5, 0), (9, 1), (15, 2), (20, 4) })
        {
            Array.Fill(KzWorldData.missionPass.normal, -1);
            foreach (var mission in Enumerable.Range(1, passed)) KzWorldData.missionPass.normal[mission] = 3;
            Places(empty);
            KzWorldData.randomQuests.RefreshList();
            Assert.Equal(count, KzWorldData.randomQuests.validCount);
        }
    }

    [Fact]
    public void New_quests_wait_for_the_moment_to_which_a_script_holds_them_back()
    {
        foreach (var mission in Enumerable.Range(1, 18)) KzWorldData.missionPass.normal[mission] = 3;
        ConfigQuest._.RandomQuestCount.value = 1;
        foreach (var (seconds, count) in new[] { (60, 0), (-1, 0), (-4, 1) })
        {
            Places("""{"id":0,"v":false}""");
            KzWorldData.randomQuests.refreshTime = TavoNetworkTime.time.AddSeconds(seconds);
            KzWorldData.randomQuests.Refresh();
            Assert.Equal(count, KzWorldData.randomQuests.validCount);
        }
    }

    [Fact]
    public void What_is_ready_stands_first()
    {
        Set("MajorQuestBaseLevel", "10,1,0");
        Set("MajorQuestMission", "0,1,0,0");
        Places(Place(0, 0), Place(1, 99));
        normal.OnDataLoaded();
        Assert.Equal([normal.majorBaseLevel, KzWorldData.randomQuests.list[1], normal.majorMission, KzWorldData.randomQuests.list[0]],
            normal.GetQuestList());
    }

    [Fact]
    public void A_player_without_places_is_a_fault()
    {
        Places();
        Assert.Contains(log.Lines, line => line.Contains("length==0"));
    }
}

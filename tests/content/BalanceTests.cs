using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>What the numbers of the tables come to. Battles themselves were weighed when the roster was made.</summary>
public class BalanceTests
{
    const int highest = 60, battlesADay = 20;

    public BalanceTests() => Tables.Load();

    // One star, level or chapter must not decide what beats what.
    [Fact]
    public void Equal_levels_fight_alike_from_the_first_to_the_last()
    {
        foreach (var name in SimpleUnitDefine.Names.Where(n => KzUnitConfigDefine.Has(n)))
        {
            var (young, old) = (Numbers(1), Numbers(highest));
            for (var i = 0; i < young.Length; i++)
                if (young[i] > 0)
                    Assert.True(MathF.Abs(old[i] / young[i] / 6.9f - 1) < 0.03f, $"{name}: {young[i]} at level 1, {old[i]} at {highest}");

            float[] Numbers(int level) =>
                Roster.Try(name, level, unit => new float[] { unit.hp, unit.defence, unit.weapon?.attackInfo?.attack ?? 0 }) ?? new float[3];
        }
    }

    // The rebels fly the players' ships. Whatever makes a turret worth more to its owner would make theirs stronger, too.
    [Fact]
    public void The_two_dearest_turrets_never_stand_against_players()
    {
        var dearest = InfoGenericUnitResearch.researchDict.Values.Where(entry => entry.genericType == GenericType.Turret)
            .OrderByDescending(entry => entry.cost).Take(2).Select(entry => entry.name);
        var missions = KzMissionDefine.missionList;
        var met = missions.missions.Skip(1).Select(mission => mission.turret).ToHashSet();
        missions.CreateRandom(KzConst.rebelFaction, level: 30);
        for (var difficulty = 0; difficulty < 5; difficulty++)
        {
            missions.SetRandomLevel(30, difficulty, 0, 1);
            met.Add(missions.missions[0].turret);
        }
        var endless = new KzEndlessData();
        for (var stage = 1; stage <= 300; stage++)
        {
            endless._CreateNewState(stage);
            met.Add(endless.mission.turret);
        }
        Assert.Empty(met.Intersect(dearest));
    }

    [Theory]
    [InlineData(1, 60)]
    [InlineData(10, 600)]
    [InlineData(20, 2340)]
    [InlineData(40, 9420)]
    [InlineData(59, 20592)]
    public void A_ships_next_level_costs(int level, int money) => Assert.Equal(money, ConfigPrice.GetUnitLevelUpMoneyCost(level, 1));

    [Theory]
    [InlineData(160, 200, 8, 9)]
    [InlineData(215, 220, 10, 12)]
    [InlineData(270, 240, 12, 14)]
    public void A_battle_leaves_ten_things_behind(int pointsDestroyed, int seconds, int least, int most)
    {
        float gathered = 0;
        var drops = 0;
        for (var second = 0; second < seconds; second++)
        {
            gathered += 10f * pointsDestroyed / seconds;
            if (gathered <= ConfigBattleDrop._.PointForDrop.Get(second, 0)) continue;
            (gathered, drops) = (0, drops + 1);
        }
        Assert.InRange(drops, least, most);
    }

    // "battles" is how many it takes on the way, with those played again because they were too hard.
    [Theory]
    [InlineData(10, 13, 7)]
    [InlineData(20, 29, 11)]
    [InlineData(40, 69, 18)]
    [InlineData(60, 109, 24)]
    [InlineData(100, 205, 34)]
    [InlineData(120, 254, 39)]
    [InlineData(180, 422, 51)]
    [InlineData(240, 590, 60)]
    public void The_player_keeps_up_with_the_story(int mission, int battles, int level)
    {
        var player = new Player();
        for (var battle = 0; battle < battles; battle++) player.Play(1 + battle * (mission - 1) / battles);
        Assert.InRange(player.Level, level - 1, Math.Min(highest, level + 1));

        // Four ships, the base skill, a turret, and the hull and seven parts of the flagship.
        var needed = Math.Min(player.Level, KzMissionDefine.Get(KzGameMode.Mission, mission, 0).level - 1);
        var part = new DataPart { name = "WL_Gun", baseValue = 100 };
        long cost = 0;
        for (var from = 1; from < needed; from++)
            cost += 4 * ConfigPrice.GetUnitLevelUpMoneyCost(from, 1.2f) + ConfigPrice.GetSkillLevelUpMoneyCost(from) +
                ConfigPrice.GetTurretLevelUpMoneyCost(from)
                + 10 * ConfigPartPrice.GetPartLevelUpMoneyCost(part, from);
        Assert.True(player.Money > cost, $"Level {needed} takes {cost}, but only {player.Money} came in.");
    }

    /// <summary>
    /// Money is no reason to leave the story for the endless dark, nor to stay away from it: a stage pays for each fuel about what the player's
    /// last mission pays.
    /// </summary>
    /// <param name="stage">The last one that the captain of tests/campaign wins more often than not at that level.</param>
    [Theory]
    [InlineData(15, 13)]
    [InlineData(20, 17)]
    [InlineData(30, 27)]
    [InlineData(45, 44)]
    [InlineData(60, 64)]
    public void The_endless_dark_pays_like_the_story(int level, int stage)
    {
        const float lootOfMission = 0.6f, lootOfStage = 0.75f;    // as the captain finds it
        var last = Enumerable.Range(1, KzMissionDefine.misssionCount).Last(id => KzMissionDefine.Get(KzGameMode.Mission, id, 0).Recommend <= level);
        var story = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Mission, 0, last) * (2 + lootOfMission) / ConfigMisc._.BattleFuelCost;
        var pay = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Endless, 0, stage) * (2 + lootOfStage) / ConfigMisc._.BattleEndlessFuelCost;
        Assert.InRange(pay / story, 0.7, 1.8);
    }

    /// <summary>Wins everything with three stars and does all quests, twenty battles a day.</summary>
    sealed class Player
    {
        int experience, newest;

        public int Level { get; private set; } = 1;
        public long Money { get; private set; }
        int battles;

        public void Play(int mission)
        {
            var pay = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Mission, 0, mission);
            Money += 2 * pay + (int)(0.8f * pay);     // and what lies about
            Learn(ConfigBattleDrop._.QuestPlayerBaseExp);
            if (mission > newest) Earn(InfoMajorQuestList.GetMission(0, newest = mission));
            if (++battles % battlesADay == 0) EndDay();
        }

        void EndDay()
        {
            foreach (var quest in InfoDailyQuestList.GetQuests()) Earn(quest);
            for (var i = 0; i < 2; i++)
            {
                Money += ConfigQuest._.RandomQuestMoneyReward.Get(Level, 0);
                Learn(ConfigQuest._.RandomQuestPlayerBaseExpReward.Get(Level, 0));
            }
        }

        void Earn(InfoQuest quest)
        {
            foreach (var reward in quest.rewards)
                if (reward.clazz == RewardClazz.PlayerBaseExp) Learn(reward.amount);
                else if (reward is { clazz: RewardClazz.Account, name: "Money" }) Money += reward.amount;
        }

        void Learn(int more)
        {
            experience += more;
            while (Level < highest && experience >= ConfigCommon._.PlayerBaseLevelExpRequire.GetInt(Level, 0))
            {
                experience -= ConfigCommon._.PlayerBaseLevelExpRequire.GetInt(Level++, 0);
                Earn(InfoMajorQuestList.GetBaseLevel(Level));
            }
        }
    }
}

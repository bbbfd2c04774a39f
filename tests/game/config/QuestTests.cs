using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class QuestTests : IDisposable
{
    readonly LogWatch log = new();
    public QuestTests() => Tables.Load();
    public void Dispose() => log.Dispose();

    [Theory]
    [InlineData(QuestType.MissionFirstPass, KzGameMode.Mission, 0, 5, 1, 1)]
    [InlineData(QuestType.Mission3Star, KzGameMode.Mission, 0, 5, 2, 0)]
    [InlineData(QuestType.Mission3Star, KzGameMode.Mission, 0, 5, 3, 3)]
    [InlineData(QuestType.MissionBattleWin, KzGameMode.Mission, 0, 6, 3, 0)]
    [InlineData(QuestType.AnyMissionBattleWin, KzGameMode.Mission, 0, 6, 1, 3)]
    [InlineData(QuestType.AnyBattleWin, KzGameMode.Pirate, 4, 1, 1, 3)]
    [InlineData(QuestType.CruisePVPWin, KzGameMode.Cruise, 4, 1, 1, 3)]
    [InlineData(QuestType.CruisePVPWin, KzGameMode.Cruise, 3, 1, 1, 0)]
    public void Three_wins_count_for_quests_they_fit(QuestType kind, KzGameMode mode, int diffcult, int mission, int star, int progress) =>
        Assert.Equal(progress, new InfoQuest { quest = kind, missionId = 5 }.GameWinCheck(mode, diffcult, mission, star, 3, []));

    [Theory]
    [InlineData(QuestType.CustomUnitPartSubTwoInstall, "WeaponHeavy,ShieldGen", 5, 2)]     // the best ship for each, then the smaller
    [InlineData(QuestType.CustomUnitPartSubInstall, "WeaponHeavy", 2, 2)]                  // never more than asked
    [InlineData(QuestType.CustomUnitPartSubHas, "ShieldGen", 5, 3)]
    [InlineData(QuestType.CustomUnitPartQualityHas, "5", 9, 1)]                            // by rank: 6 is below 5
    [InlineData(QuestType.CustomUnitPartQualityStar, "6,3", 9, 1)]
    public void Parts_are_counted_on_the_best_ship_or_over_all(QuestType kind, string target, int count, int progress)
    {
        var parts = new DataPartList();
        var ships = new DataCustomUnitList();
        Fly("WH_Cannon", "WH_Cannon", "WH_Cannon", "SH_Plain");
        Fly("SH_Plain", "SH_Plain");
        parts.AddInList(new DataPart { name = "WH_S_MExNR", quality = 6, level = 1, star = 2 });
        parts.AddInList(new DataPart { name = "WH_S_Trespass", quality = 9, level = 1, star = 3 });
        Assert.Equal(progress, new InfoQuest { quest = kind, target = target, count = count }.PartTotalCount(ships, parts));

        void Fly(params string[] names)
        {
            var ship = new DataCustomUnit();
            foreach (var name in names)
            {
                var part = new DataPart { name = name, level = 1 };
                parts.AddInList(part);
                ship.slots.Add(new SSlot("", part.id));
            }
            ships.AddInList(ship);
        }
    }

    [Fact]
    public void A_target_that_makes_no_sense_is_told()
    {
        var quest = new InfoQuest { quest = QuestType.CustomUnitPartSubQualityInstall, target = "WeaponHeavy" };
        Assert.Equal(0, quest.PartTotalCount(new(), new()));
        Assert.Equal("", quest.GetDesc("Daily"));
        Assert.Contains(log.Lines, l => l.EndsWith("PartCheck, target Error:CustomUnitPartSubQualityInstall:0:WeaponHeavy"));
        Assert.Contains(log.Lines, l => l.EndsWith("GetDesc, target Error:CustomUnitPartSubQualityInstall:0:WeaponHeavy"));
        log.Lines.Clear();
        Assert.Equal("", new InfoQuest { quest = QuestType._GenericUnitStart }.GetDesc(""));
        log.Expect();
    }

    [Fact]
    public void Random_quests_are_copies()
    {
        var quest = InfoRandomQuestTemplateList.GetTemplate(QuestType.AnyBattleLoot);
        (quest.rewards[0].amount, quest.loot.quality, quest.count) = (999, 9, 999);
        var next = InfoRandomQuestTemplateList.GetTemplate(quest.templatetId);
        Assert.Equal((0, 1, 3), (next.rewards[0].amount, next.loot.quality, next.count));
    }

    [Fact]
    public void The_growth_chain_begins_again_behind_its_end()
    {
        var last = InfoMajorQuestList.GetGrowthCount();
        Assert.Equal((last, 1, 1), (InfoMajorQuestList.GetGrowth(last).paramInt, InfoMajorQuestList.GetGrowth(last + 1).paramInt,
            InfoMajorQuestList.GetNextGrowth(0).paramInt));
        Assert.Null(InfoMajorQuestList.GetNextGrowth(last));
    }
}

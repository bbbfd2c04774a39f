using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Which battle comes next. The player goes on with the story as long as they dare to, by the level that its briefing recommends. Otherwise, and
/// after two defeats, they do what their quests ask for, and then fly the latest missions again.
/// </summary>
/// <param name="levelsBehind">How far they dare to be below that level.</param>
sealed class Itinerary(int levelsBehind)
{
    const int DefeatsBeforePause = 2, MissionsFlownAgain = 6, AllStars = 3;

    /// <summary>Battles given to one quest, or to one missing star, in a sitting.</summary>
    const int Patience = 3;

    readonly Dictionary<string, int> tries = [];
    int defeats, levelAtDefeat;

    static DataMissionPass Stars => KzWorldData.missionPass;
    static int Level => KzWorldData.playerBase.level;

    /// <summary>One more than there are when all are won.</summary>
    public static int NextMission => Enumerable.Range(1, KzMissionDefine.misssionLength).First(id => !Stars.IsPassNormal(id));

    public void BeginSitting()
    {
        tries.Clear();
        defeats = 0;
    }

    public void NoteStory(bool isWon) => (defeats, levelAtDefeat) = (isWon ? 0 : defeats + 1, Level);

    /// <returns>Null when nothing is left for today.</returns>
    public BattleEnterInfo Next() =>
        Errand(KzWorldData.dailyQuests.GetQuestList()) ?? Story() ?? Errand(KzWorldData.normalQuests.GetQuestList()) ?? Practice();

    public static bool CanSweep(BattleEnterInfo battle) =>
        battle.mode == KzGameMode.Mission && Stars.GetStarCount(battle.id, 0) == AllStars && KzFastFight.GetFastFightCount(1) > 0;

    static int LeftToday(int mission) =>
        ConfigMisc._.MissionBattleCount - KzWorldData.missionCounters.Get(KzUtils.GetBigMissionId(KzGameMode.Mission, 0, mission));

    static BattleEnterInfo Mission(int id) => LeftToday(id) > 0 ? new() { mode = KzGameMode.Mission, id = id } : null;

    BattleEnterInfo Story()
    {
        if (NextMission > KzMissionDefine.misssionCount) return null;    // it is over
        var isReady = Level + levelsBehind >= KzMissionDefine.Get(KzGameMode.Mission, NextMission, 0).Recommend;
        var isDaunted = defeats >= DefeatsBeforePause && Level == levelAtDefeat && NextMission > 1;
        return isReady && !isDaunted ? Mission(NextMission) : null;
    }

    BattleEnterInfo Errand(IEnumerable<DataQuestBase> quests) =>
        quests.Where(quest => !quest.isComplete).Select(quest => Tried(quest.info)).FirstOrDefault(battle => battle != null);

    BattleEnterInfo Tried(InfoQuest quest)
    {
        var (battle, name) = (BattleFor(quest), $"{quest.quest} {quest.missionId} {quest.count}");
        var most = quest.quest == QuestType.Mission3Star ? 1 : Patience;
        if (battle == null || tries.GetValueOrDefault(name) >= most) return null;
        tries[name] = tries.GetValueOrDefault(name) + 1;
        return battle;
    }

    static BattleEnterInfo BattleFor(InfoQuest quest) => quest.quest switch
    {
        QuestType.PirateBattleWin when Level >= ConfigMisc._.PirateModeOpenLevelCondition => new() { mode = KzGameMode.Pirate, id = 1 },
        QuestType.EndlessBattleWin => new() { mode = KzGameMode.Endless, id = KzWorldData.endless.curLevel },
        QuestType.Mission3Star or QuestType.MissionBattleWin or QuestType.MissionBattleLoot when quest.diffcult == 0 => Mission(quest.missionId),
        _ => null,
    };

    // Of the latest missions, the one flown least today.
    static BattleEnterInfo Practice()
    {
        var latest = Enumerable.Range(1, NextMission - 1).Reverse().Where(id => LeftToday(id) > 0).Take(MissionsFlownAgain).ToList();
        return latest.Count == 0 ? null : Mission(latest.MaxBy(LeftToday));
    }
}

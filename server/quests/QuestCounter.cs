using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Counts victories for random quests as the game does. Claims are judged by this: there is always another quest, and a modified game could
/// say that all are done.
/// </summary>
static class QuestCounter
{
    public static void CountVictory(Request request, MissionEvents.Mission mission, int battles)
    {
        var parts = request.IsUnpaid ? [] : request.Find<Shipyard.PartEntry[]>("partAdds") ?? [];
        // For cruise battles that were not played, the game does not say who the enemy was.
        var enemies = mission is { GameMode: KzGameMode.Cruise, FightCount: > 0 }
            ? CruiseBattles.EnemiesOfSweeps(request.Player).Select(enemy => (int)enemy).ToList()
            : [mission.Diffcult];
        foreach (var quest in request.Player.RandomQuests)
            if (quest is { IsValid: true, Earned: { } earned } && InfoRandomQuestTemplateList.GetTemplate(quest.Template) is { } info)
            {
                info.missionId = quest.Mission;
                info.diffcult = quest.Difficulty;
                quest.Earned = Gains.Sum(earned, enemies.Max(enemy => Worth(info, mission with { Diffcult = enemy }, battles, parts)));
            }
    }

    static int Worth(InfoQuest quest, MissionEvents.Mission mission, int battles, Shipyard.PartEntry[] parts)
    {
        var (kind, isLoot) = quest.quest switch
        {
            QuestType.AnyBattleLoot => (QuestType.AnyBattleWin, true),
            QuestType.MissionBattleLoot => (quest.missionId > 0 ? QuestType.MissionBattleWin : QuestType.AnyMissionBattleWin, true),
            _ => (quest.quest, false),
        };
        var wins = new InfoQuest { quest = kind, missionId = quest.missionId, diffcult = quest.diffcult }
            .GameWinCheck(mission.GameMode, mission.Diffcult, mission.Id, mission.Star, battles, null);
        if (!isLoot || wins == 0) return wins;
        var least = PartQuality.sort[Math.Max(0, quest.loot.quality)];
        return parts.Count(part => PartQuality.sort.ElementAtOrDefault(part.Q) >= least);
    }
}

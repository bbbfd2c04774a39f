using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What briefings and pause dialogs say of a battle.</summary>
public static class MissionTexts
{
    const string section = "Mission", eventPrefix = "MEEn";

    public static string Name(int missionId) => TavoLocalization.GetScene(section, "M" + missionId);

    public static string Title(KzGameMode mode, int missionId, int diffcult) => mode switch
    {
        KzGameMode.Mission => $"{KzUtils.GetMissionIdDesc(diffcult, missionId, false)} {Name(missionId)}",
        KzGameMode.Pirate => TavoLocalization.GetScene(section, KzMissionDefine.Get(mode, missionId, diffcult).missionSpecialName),
        _ => KzUtils.GetGameModeText(mode, diffcult, missionId),
    };

    /// <summary>The orders, and after them what must fall if it is not the base, and what the weather of the place does to ships.</summary>
    public static string Help(KzGameMode mode, KzMissionList.Mission mission) => mode switch
    {
        KzGameMode.Mission => TavoLocalization.GetScene(section, mission.quest.missionMode) + OtherAim(mission) + Weather(mission),
        KzGameMode.Pirate => TavoLocalization.GetScene(section, "Help" + mission.missionSpecialName) + Weather(mission),
        KzGameMode.Endless => EndlessEnemies() + Weather(mission),
        _ => "",
    };

    static string OtherAim(KzMissionList.Mission mission) =>
        mission.quest.quest1 == MissionQuestType.EnemyTowerKill ? TavoLocalization.GetScene(section, "TowersToWin") : "";

    static string Weather(KzMissionList.Mission mission) => string.Concat(Entries(mission.eventList).Select(line => line.Split(',')[0])
        .Where(name => name.StartsWith(eventPrefix) && TavoLocalization.GetNullIfNull(TavoLocalization.Scene, "Default", name) != null)
        .Select(name => TavoLocalization.GetScene(section, name)));

    static string EndlessEnemies() =>
        string.Join("\n", Entries(KzWorldData.endless.enemyMsgList).Select(key => TavoLocalization.GetScene("MissionEndless", key)));

    public static string[] Entries(string list) => (list ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Fills five lines: the three stars, then the two ways to lose. A time limit of 0 is none.</summary>
    public static void ShowQuests(Text[] lines, KzMissionList.Quest quest)
    {
        Show(lines[0], "QuestType", quest.quest1, quest.questParam1);
        Show(lines[1], "QuestType", quest.quest2, quest.questParam2);
        Show(lines[2], "QuestType", quest.quest3, quest.questParam3);
        Show(lines[3], "LoseQuestType", quest.loseQuest1, quest.loseQuestParam1);
        Show(lines[4], "LoseQuestType", quest.loseQuest2, quest.loseQuestParam2);
        lines[4].Object.IsOn = quest.loseQuest2 != MissionLoseQuestType.WinInTime || quest.loseQuestParam2 != 0;
    }

    /// <summary>A breakthrough has one way to win and one to lose.</summary>
    public static void ShowSimpleQuests(Text[] lines)
    {
        lines[0].Content = TavoLocalization.GetUI("Simple", "ToWin");
        lines[3].Content = TavoLocalization.GetUI("Simple", "ToLose");
        lines[1].Object.IsOn = lines[2].Object.IsOn = lines[4].Object.IsOn = false;
    }

    /// <summary>Empty for a breakthrough without a boss.</summary>
    public static string BossName(KzMissionSimpleList.Mission mission) =>
        mission.bossBuilds is [var boss, ..] ? TavoLocalization.GetCore("PrefabUnitAgent", boss.name) : "";

    static void Show(Text line, string category, Enum kind, int figure)
    {
        line.Object.IsOn = true;
        line.Content = TavoLocalization.FormatType(category, kind.ToString(), figure);
    }

    /// <summary>An amount after its icon; red when the player is short of it.</summary>
    public static string Cost(string icon, int amount, bool isShort) =>
        new TavoAmount(amount).ThousandSeparate().Prefix(ConfigInlineIcon.Get(icon)).ErrorCheck(isShort).ToString();

    public static string FuelCost(int fuel) => Cost("Fuel", fuel, KzWorldData.playerInfo.fuel < fuel);
}

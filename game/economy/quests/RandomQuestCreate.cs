using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Rolls random quests that fit how far the player has come.</summary>
public static class RandomQuestCreate
{
    const int cruiseBossLevel = 16, cruisePVPLevel = 21;

    /// <returns>False when the player is to have no further quest now.</returns>
    public static bool NewRandom(DataRandomQuest dataQuest)
    {
        var quests = KzWorldData.randomQuests;
        var pass = KzWorldData.missionPass;
        var hasPlace = pass.GetMaxPass(out var diffcult, out var mission, out var anyDiffcult, out var anyMission, 10, 5);
        if (hasPlace && diffcult == 0 && quests.validCount >= MostOfBeginner(mission)) return false;

        if (!quests.HasQuest(QuestType.Mission3Star) && pass.GetFirstNo3Star(out var starDiffcult, out var starMission))
            return NewRandom(QuestType.Mission3Star, dataQuest, starDiffcult, starMission);

        var level = KzWorldData.playerBase.level;
        var missing = KindsWithinReach(hasPlace, mission, level, meetsOthers: !HomeServer.IsInUse).Where(type => !quests.HasQuest(type));
        var types = new TavoWeightEvent<QuestType>();
        foreach (var type in missing.DefaultIfEmpty(QuestType.AnyMissionBattleWin)) types.AddEvent(type, 1);
        var drawn = types.Get();
        return drawn is QuestType.MissionBattleLoot or QuestType.MissionBattleWin
            ? NewRandom(drawn, dataQuest, anyDiffcult, anyMission)
            : NewRandom(drawn, dataQuest, 0, 0);
    }

    /// <param name="mission">A mission some way before the one that the player has reached.</param>
    /// <param name="meetsOthers">Those who play alone could never beat another player, and the quest would hold its place for ever.</param>
    public static IEnumerable<QuestType> KindsWithinReach(bool hasMissionsLeft, int mission, int level, bool meetsOthers)
    {
        if (hasMissionsLeft)
        {
            yield return QuestType.AnyMissionBattleWin;
            yield return QuestType.AnyBattleLoot;
        }
        if (hasMissionsLeft && mission >= 10)
        {
            yield return QuestType.MissionBattleWin;
            yield return QuestType.MissionBattleLoot;
        }

        if (level >= ConfigMisc._.EndlessModeOpenLevelCondition) yield return QuestType.EndlessBattleWin;
        if (level >= ConfigMisc._.PirateModeOpenLevelCondition) yield return QuestType.PirateBattleWin;
        if (level < ConfigMisc._.CruiseModeOpenLevelCondition) yield break;
        yield return QuestType.CruiseNormalWin;
        if (level >= cruiseBossLevel) yield return QuestType.CruiseBossWin;
        if (level >= cruisePVPLevel && meetsOthers) yield return QuestType.CruisePVPWin;
    }

    /// <summary>Beginners are not to drown in quests.</summary>
    static int MostOfBeginner(int mission) => mission switch { < 4 => 0, < 10 => 1, < 16 => 2, _ => int.MaxValue };

    /// <returns>False when there is no template for it.</returns>
    public static bool NewRandom(QuestType questType, DataRandomQuest dataQuest, int diffcult, int missionId)
    {
        if (InfoRandomQuestTemplateList.GetTemplate(questType) is not { } template)
        {
            TavoLog.Error($"There is no template for random quests of the kind {questType}.");
            return false;
        }
        dataQuest.Clear();
        dataQuest.info = template;
        var param = dataQuest.templateParam;
        param.templateId = template.templatetId;
        param.missionId = missionId;
        param.diffcult = diffcult;
        if (template.rewards.Count > param.rewards.Length) TavoLog.Error("RandomQuestTemplate rewards count must be less then 4");
        for (var i = 0; i < Math.Min(template.rewards.Count, param.rewards.Length); i++) param.rewards[i] = Roll(template.rewards[i]);
        dataQuest.ApplyTemplateParamToInfo();
        return dataQuest.isValid = true;
    }

    static DataRandomQuest.Rolled Roll(InfoReward reward)
    {
        var level = KzWorldData.playerBase.level;
        switch (reward.clazz)
        {
            case RewardClazz.Account when reward.name == nameof(AccountType.Money):
                return new(ConfigQuest._.RandomQuestMoneyReward.Get(level, 0), 0, "");
            case RewardClazz.PlayerBaseExp:
                return new(ConfigQuest._.RandomQuestPlayerBaseExpReward.Get(level, 0), 0, "");
            case RewardClazz.Blueprint:
                var quality = ConfigQuest.RandomGet_BlueprintDropQuality();
                return new(ConfigBlueprintRandom.RandomGet_RewardCount(quality, ConfigCLevel.GetRandom_RandomQuest()),
                    quality, InfoGenericUnitResearch.weAllRandom.Get());
            case RewardClazz.Part:
                quality = ConfigQuest.RandomGet_PartDropQuality();
                return new(1, quality, PartRandom.Pick(quality, -1));
            default: return new(0, 0, "");
        }
    }
}

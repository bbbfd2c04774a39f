using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The long chains: every mission, every level, and the steps of learning the game.</summary>
[XmlRoot("MajorQuestList")]
public class InfoMajorQuestList
{
    [XmlElement("Quest")] public List<InfoQuest> quests = [];

    static InfoMajorQuestList _mission, _baseLevel, _growth;

    public static bool Init() => TableFile.Load("InfoQuestMajorList", () =>
    {
        var mission = TableFile.Read<InfoMajorQuestList>("Data/Define", "MajorQuestMission");
        var baseLevel = TableFile.Read<InfoMajorQuestList>("Data/Define", "MajorQuestBaseLevel");
        var growth = TableFile.Read<InfoMajorQuestList>("Data/Define", "MajorQuestGrowth");
        if (mission == null || baseLevel == null || growth == null) return false;
        _mission = mission;
        _baseLevel = baseLevel;
        _growth = growth;
        return true;
    });

    public static InfoQuest GetMission(int diffcult, int missionId) =>
        _mission.quests.Find(q => q.quest == QuestType.MissionFirstPass && q.diffcult == diffcult && q.missionId == missionId);

    /// <summary>The missions whose first victory brings a thing.</summary>
    public static List<int> GetFirstVictories(string reward) =>
        [.. _mission.quests.Where(q => q.diffcult == 0 && q.rewards.Exists(r => r.name == reward)).Select(q => q.missionId)];

    public static InfoQuest GetBaseLevel(int baseLevel) =>
        _baseLevel.quests.Find(q => q.quest == QuestType.PlayerBaseLevel && q.paramInt == baseLevel);

    // The chain counts from 1; after its end it begins again.
    public static InfoQuest GetGrowth(int curId) => _growth.quests[curId > GetGrowthCount() ? 0 : curId - 1];
    public static InfoQuest GetNextGrowth(int curId) => curId < GetGrowthCount() ? _growth.quests[curId] : null;
    public static int GetGrowthCount() => _growth.quests.Count;
}

/// <summary>The daily quests: the same tasks every day, and something more for doing several.</summary>
[XmlRoot("DailyQuestList")]
public class InfoDailyQuestList
{
    [XmlArray("QuestList"), XmlArrayItem("Quest")] public List<InfoQuestDaily> list;
    [XmlArray("ProgressRewardList"), XmlArrayItem("ProgressReward")] public List<InfoDailyProgressReward> progressRewardList;

    static InfoDailyQuestList _daily;

    public static bool Init() => TableFile.Load(nameof(InfoDailyQuestList), () =>
    {
        if (TableFile.Read<InfoDailyQuestList>("Data/Define", "DailyQuest") is not { list.Count: > 0, progressRewardList.Count: > 0 } daily)
            return false;
        _daily = daily;
        return true;
    });

    public static List<InfoQuestDaily> GetQuests() => _daily.list;
    public static List<InfoDailyProgressReward> GetProgressRewards() => _daily.progressRewardList;

    public static InfoQuestDaily Get(int id) => _daily.list.Find(q => q.id == id);
}

/// <summary>The templates that random quests are made from.</summary>
[XmlRoot("RandomQuestTemplateList")]
public class InfoRandomQuestTemplateList
{
    [XmlElement("Quest")] public List<InfoRandomQuestTemplate> templates = [];

    static List<InfoRandomQuestTemplate> _list = [];
    public static IReadOnlyList<InfoRandomQuestTemplate> all => _list;
    static ILookup<QuestType, InfoRandomQuestTemplate> _dict;    // the enabled ones

    public static bool Init() => TableFile.Load<InfoRandomQuestTemplateList>("Data/Define", "RandomQuestTemplate", table =>
    {
        _dict = table.templates.Where(t => t.enable).ToLookup(t => t.quest);
        _list = table.templates;
    });

    public static InfoRandomQuestTemplate GetTemplate(QuestType quest) =>
        _dict[quest].ToArray() is { Length: > 0 } fitting ? TavoRandom.OneInArray(fitting).Instantiate() : null;

    public static InfoRandomQuestTemplate GetTemplate(int templateId) => _list.Find(t => t.templatetId == templateId)?.Instantiate();
}

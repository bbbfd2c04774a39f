using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>The short missions in which one ship runs through a lane of enemies.</summary>
public static class KzMissionSimpleDefine
{
    public static KzMissionSimpleList missionList;

    public static int misssionLength => missionList.missions.Count;
    public static int misssionCount => misssionLength - 1;

    public static bool Init() => TableFile.Load<KzMissionSimpleList>("Data/Define", "MissionSimpleDefine", table =>
    {
        table.Check();
        missionList = table;
    }, nameof(KzMissionSimpleDefine));

    public static KzMissionSimpleList.Mission Get(int id, int diffcult) => missionList.missions[id];
}

[XmlRoot("KzMissionSimpleList")]
public class KzMissionSimpleList
{
    [XmlElement("Mission")] public List<Mission> missions = [];

    public List<Mission> GetAll() => missions;
    public void Check() => missions = [.. missions.OrderBy(m => m.id)];

    public class Mission
    {
        [XmlAttribute] public int id, faction, level, star;
        [XmlElement("Event")] public string eventList = "";
        [XmlElement("UnitBuild")] public List<UnitBuild> unitBuilds = [];

        /// <summary>What stands there from the start; the first is the boss that the briefing names.</summary>
        [XmlElement("BossBuild")] public List<BossBuild> bossBuilds = [];
    }

    public class UnitBuild
    {
        [XmlAttribute] public string name;
        [XmlAttribute] public int count;
    }

    public class BossBuild
    {
        [XmlAttribute] public string name;
        [XmlAttribute] public int count;
        [XmlAttribute] public bool isPrefab;

        /// <summary>Which of the scene's places they take.</summary>
        [XmlAttribute] public int pos;

        /// <summary>Below 0: the mission's.</summary>
        [XmlAttribute] public int level = -1, star = -1;
    }
}

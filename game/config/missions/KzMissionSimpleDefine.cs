using System.Xml.Serialization;
using Lampwarden.Framework;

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
        [XmlAttribute, Names(typeof(KzUnitConfigDefine))] public string name;
        [XmlAttribute] public int count;
    }

    public class BossBuild : INaming
    {
        [XmlAttribute] public string name;
        [XmlAttribute] public int count;
        [XmlAttribute] public bool isPrefab;

        /// <summary>The place of the scene that the ship takes.</summary>
        [XmlAttribute] public int pos;

        /// <summary>The ship's level and stars; below 0 they are the mission's.</summary>
        [XmlAttribute] public int level = -1, star = -1;

        IEnumerable<(Type Table, string Name)> INaming.Named => [(isPrefab ? typeof(PrefabUnitDefine) : typeof(KzUnitConfigDefine), name)];
    }
}

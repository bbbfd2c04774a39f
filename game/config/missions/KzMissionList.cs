using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Missions, found by their place in the list. In that of the world map, place 0 holds a mission that is made anew for
/// every pirate battle: see KzMissionList.Generated.cs.
/// </summary>
[XmlRoot("KzMissionList")]
public partial class KzMissionList
{
    public const int hardModeStarCount = 2;

    /// <summary>Slots for the opponent's kinds of ships.</summary>
    const int unitSlots = 5;

    [XmlElement("Mission")] public List<Mission> missions = [];

    public List<Mission> GetAll() => missions;

    /// <summary>Puts a list from a document in order: sorted by id, with five slots each, all at the mission's level.</summary>
    public void Check()
    {
        missions = [.. missions.OrderBy(m => m.id)];
        foreach (var mission in missions) mission.Check();
    }

    /// <summary>A computer opponent and the battle against it.</summary>
    [XmlType("Mission")]
    public class Mission
    {
        [XmlAttribute] public int id, faction;
        [XmlAttribute] public int level { get; set; } = 1;
        [XmlAttribute] public int star { get; set; } = 1;

        /// <summary>The stars in hard mode.</summary>
        [XmlAttribute] public int starHard;

        /// <summary>The level that the briefing recommends.</summary>
        [XmlAttribute] public int Recommend;

        [XmlElement("Quest")] public Quest quest = new();
        [XmlElement("AIPreference")] public AIPreference aiPerference = new();
        [XmlElement("Build")] public Build build = new();
        [XmlElement("BaseInfo")] public KzPlayerBaseInfo baseInfo = new();
        [XmlElement("Turret"), Names(typeof(SimpleUnitDefine))] public string turret = "Alien_TurretNormal";

        /// <summary>The skill of the opponent's base; empty for none.</summary>
        [XmlElement("Skill"), Names(typeof(InfoSkill))] public string skill = "BaseLaser";

        /// <summary>Lines of the event script, each ended by ";".</summary>
        [XmlElement("Event")] public string eventList = "";
        [XmlElement("UnitInfo")] public List<DataGenericUnit> units = [];

        // Level and stars as the document gives them, to come back from hard mode.
        [XmlIgnore] public int _levelBackup, _starBackup;

        /// <summary>Which scenario a generated mission is.</summary>
        [XmlIgnore] public string missionSpecialName;
        [XmlIgnore] public DefenceTypeLimit defenceTypeLimit;

        public void Check()
        {
            _levelBackup = level;
            _starBackup = star;
            while (units.Count < unitSlots) units.Add(null);
            for (var i = 0; i < unitSlots; i++)
                if (string.IsNullOrEmpty(units[i]?.name)) units[i] = null;
            SetLevel(level, star);
        }

        /// <summary>Sets the level of the mission, its base and its ships.</summary>
        internal void SetLevel(int newLevel, int newStar)
        {
            level = newLevel;
            baseInfo.level = newLevel;
            star = newStar;
            baseInfo.star = newStar;
            foreach (var unit in units.Take(unitSlots))
                if (unit != null)
                {
                    unit.level = newLevel;
                    unit.star = newStar;
                }
        }

        public bool IsBossMission() => quest.quest2 == MissionQuestType.EnemyBossKill || quest.quest3 == MissionQuestType.EnemyBossKill;
        public int GetGameTimeInMinute() => IsBossMission() ? 10 : 8;
    }

    /// <summary>The three stars, and how the mission is lost.</summary>
    public class Quest
    {
        [XmlAttribute] public MissionQuestType quest1 = MissionQuestType.DestroyBase, quest2 = MissionQuestType.TurretLive,
            quest3 = MissionQuestType.WinInTime;
        [XmlAttribute] public int questParam1, questParam2 = 3, questParam3 = 180;

        /// <summary>The key of the mission's help text.</summary>
        [XmlAttribute] public string missionMode = "";
        [XmlAttribute] public int time = 300;
        [XmlAttribute] public MissionLoseQuestType loseQuest1 = MissionLoseQuestType.DestroyBase, loseQuest2 = MissionLoseQuestType.WinInTime;
        [XmlAttribute] public int loseQuestParam1, loseQuestParam2 = 3;
    }

    /// <summary>The computer's income.</summary>
    public class Build
    {
        [XmlAttribute] public int initPoint = 6;
        [XmlAttribute] public float pointRecoverSpeed = 0.5f;

        /// <summary>The share of the income that the computer gets while a boss is on the field.</summary>
        [XmlAttribute] public float rocoverScaleOnBoss = 0.5f;
    }
}

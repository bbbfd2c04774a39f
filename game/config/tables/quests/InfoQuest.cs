using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>What a quest counts. The names with an underscore only bound the kinds between them.</summary>
public enum QuestType
{
    MissionFirstPass, PlayerBaseLevel, Mission3Star, AnyBattleLoot, MissionBattleLoot, MissionBattleWin, AnyBattleWin, AnyMissionBattleWin,
    PirateBattleWin, EndlessBattleWin, CruiseBossWin, CruiseNormalWin, CruiseGuerrillaWin, CruisePVPWin,
    ShopPurchase, AccountUse, FuelUse, PlayerItemUse, PlayerItemGet, DriverCreate,

    _CustomUnitPartStart,
    CustomUnitPartSubTwoInstall, CustomUnitPartSubInstall, CustomUnitPartQualityInstall, CustomUnitPartSubQualityInstall,
    CustomUnitPartSpecifiedInstall, CustomUnitPartSubHas, CustomUnitPartQualityHas, CustomUnitPartSubQualityHas,
    CustomUnitPartQualityStar, CustomUnitPartSubLevel, CustomUnitPartMainFrameLevel,
    _CustomUnitPartEnd,

    _GenericUnitStart,
    GenericUnitLevel, GenericUnitCount, GenericUnitRadiantOrEliteCount, GenericUnitDriverAllCount, GenericUnitDriverAllQualityCount,
    GenericUnitDriverOneCount, GenericUnitDriverOneQualityCount, GenericUnitDriverSpecifiedCount, GenericUnitDriverSpecifiedQualityCount,
    _GenericUnitEnd,
}

/// <summary>
/// Something to reach, and what it brings. How progress is counted is in InfoQuest.Progress.cs, how it is worded in InfoQuest.Desc.cs.
/// </summary>
[XmlType("Quest")]
public partial class InfoQuest
{
    [XmlAttribute] public QuestType quest;

    /// <summary>What it is about, by kind: "WeaponHeavy", "3,5", "Human_Fighter,2" …</summary>
    [XmlAttribute] public string target = "";
    [XmlAttribute] public int diffcult, missionId;
    [XmlAttribute] public int count = 1;

    /// <summary>The player's level to reach, or the place in the growth chain.</summary>
    [XmlAttribute] public int paramInt;

    /// <summary>Whose words go with a step of learning: the name of a face.</summary>
    [XmlAttribute] public string speaker = "Oyle";
    [XmlElement("Loot")] public InfoReward loot;
    [XmlElement("Reward")] public List<InfoReward> rewards = [];
}

[XmlType("Quest")]
public class InfoQuestDaily : InfoQuest
{
    [XmlAttribute] public int id;
    [XmlAttribute] public float sort;
}

/// <summary>A reward for doing several daily quests on one day.</summary>
public class InfoDailyProgressReward
{
    [XmlAttribute] public int count = 1;
    [XmlAttribute] public int id;
    [XmlElement("Reward")] public InfoReward reward;
}

/// <summary>A quest that is filled in anew for every player who gets it.</summary>
[XmlType("Quest")]
public class InfoRandomQuestTemplate : InfoQuest
{
    [XmlAttribute] public int templatetId;
    [XmlAttribute] public bool enable = true;

    /// <summary>A copy that can be changed without a trace in the template.</summary>
    public InfoRandomQuestTemplate Instantiate()
    {
        var copy = (InfoRandomQuestTemplate)MemberwiseClone();
        copy.loot = loot?.Clone();
        copy.rewards = [.. rewards.Select(r => r.Clone())];
        return copy;
    }
}

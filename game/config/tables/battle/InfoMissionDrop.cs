using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a mission drops of its own, besides what every battle does.</summary>
[XmlType("Drop")]
public class InfoMissionDrop
{
    [XmlAttribute] public int missionId, diffcult;
    [XmlElement("Reward")] public InfoReward reward;

    static List<InfoMissionDrop> _list = [];

    [XmlRoot("MissionDropList")]
    public class Table
    {
        [XmlElement("Drop")] public List<InfoMissionDrop> drops = [];
    }

    public static bool Init() => TableFile.Load<Table>("Data/Define", "MissionDrop", table =>
    {
        foreach (var drop in table.drops)
        {
            if (drop.reward == null) TavoLog.Error("MissionDrop: 未配置Reward");
            else if (drop.reward.clazz is not (RewardClazz.Part or RewardClazz.Blueprint or RewardClazz.PlayerItem))
                TavoLog.Error("MissionDrop: Drop类型只能为Part,Blueprint或Item");
        }
        _list = table.drops;
    }, nameof(InfoMissionDrop));

    public static InfoReward GetReward(int diffcult, int missionId) => _list.Find(d => d.diffcult == diffcult && d.missionId == missionId)?.reward;

    /// <summary>The missions that drop a thing.</summary>
    public static List<int> GetMission(string name) => [.. _list.Where(d => d.reward?.name == name).Select(d => d.missionId)];
}

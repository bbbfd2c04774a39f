using System.Xml.Serialization;

namespace Lampwarden.Game;

/// <summary>The weekly lists of ranks.</summary>
public enum RankType { CruiseFleetPVPWeek, CruiseWinPointWeek, EndlessWinPointWeek, EndlessBestLevelWeek, P5v5WLScoreWeek }

/// <summary>What a placement earns, down to a rank.</summary>
public class InfoRankReward
{
    [XmlAttribute] public int rank;
    [XmlElement("Reward")] public InfoReward[] rewards = [];
}

[XmlRoot("RankRewardList")]
public class InfoRankRewardList
{
    /// <summary>The best first.</summary>
    [XmlElement("InfoRankReward")] public List<InfoRankReward> bands = [];

    public static InfoRankRewardList cruiseFleetPVP, cruiseWinPoint, endlessWinPoint, endlessBestLevel, p5v5WLScore;

    public static bool Init() => TableFile.Load(nameof(InfoRankRewardList), () =>
    {
        var lists = Enum.GetNames<RankType>().Select(type => TableFile.Read<InfoRankRewardList>("Data/Define", "RankReward" + type)).ToArray();
        if (lists.Contains(null)) return false;
        (cruiseFleetPVP, cruiseWinPoint, endlessWinPoint, endlessBestLevel, p5v5WLScore) = (lists[0], lists[1], lists[2], lists[3], lists[4]);
        return true;
    });

    public static InfoRankRewardList GetRewardList(RankType rankType) => rankType switch
    {
        RankType.CruiseFleetPVPWeek => cruiseFleetPVP,
        RankType.CruiseWinPointWeek => cruiseWinPoint,
        RankType.EndlessWinPointWeek => endlessWinPoint,
        RankType.EndlessBestLevelWeek => endlessBestLevel,
        RankType.P5v5WLScoreWeek => p5v5WLScore,
        _ => null,
    };

    public InfoReward[] GetRewards(int rank) => bands.Find(b => b.rank >= rank)?.rewards;

    /// <summary>The lowest placement that still earns something; 0 when none does.</summary>
    public int GetMaxRewardRank() => bands.Count > 0 ? bands[^1].rank : 0;
}

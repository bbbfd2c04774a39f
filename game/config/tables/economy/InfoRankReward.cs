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
        cruiseFleetPVP = Read(RankType.CruiseFleetPVPWeek);
        cruiseWinPoint = Read(RankType.CruiseWinPointWeek);
        endlessWinPoint = Read(RankType.EndlessWinPointWeek);
        endlessBestLevel = Read(RankType.EndlessBestLevelWeek);
        p5v5WLScore = Read(RankType.P5v5WLScoreWeek);
        return Enum.GetValues<RankType>().All(type => GetRewardList(type) != null);
    });

    static InfoRankRewardList Read(RankType type) => TableFile.Read<InfoRankRewardList>("Data/Define", "RankReward" + type);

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

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A row of a weekly ranking. Rank 0 is none, below 0 is an error.</summary>
public interface IDataRankItem
{
    int rank { get; }
    string scoreText { get; }
    string tag { get; }
    bool isInRank { get; }
    bool isNoRank { get; }
    bool isRankError { get; }
}

public abstract class RankItemBase(RankType rankType) : IDataRankItem
{
    public RankType rankType = rankType;
    public int score;

    public int rank { get; set; }
    public bool isInRank => rank > 0;
    public bool isNoRank => rank == 0;
    public bool isRankError => rank < 0;
    public abstract string tag { get; }
    public abstract string scoreText { get; }

    protected string Format(params object[] values) => TavoLocalization.FormatType("Rank", rankType + "_ScoreText", values);

    protected void Read(Json data)
    {
        score = TavoJSONObjectReader.ReadInt(data, "score", 0);
        rank = TavoJSONObjectReader.ReadInt(data, "rank", 0);
    }
}

/// <summary>A player's row.</summary>
public class DataRankItemInt : RankItemBase
{
    public string id = "", name = "";

    public DataRankItemInt() : base(default) { }

    public DataRankItemInt(RankType rankType, Json data) : base(rankType)
    {
        Read(data);
        id = TavoJSONObjectReader.ReadStr(data, "id", "");
        name = TavoJSONObjectReader.ReadStr(data, "name", "");
    }

    public override string tag => id;
    public override string scoreText => Format(score);
}

/// <summary>A fleet's row.</summary>
public class DataFleetRankItemInt : RankItemBase
{
    public string userId, userName, fleetName;
    public int fleetId, win, lose;

    public DataFleetRankItemInt(RankType rankType, Json data) : base(rankType)
    {
        Read(data);
        userId = TavoJSONObjectReader.ReadStr(data, "userId", "");
        userName = TavoJSONObjectReader.ReadStr(data, "userName", "");
        fleetName = TavoJSONObjectReader.ReadStr(data, "fleetName", "");
        fleetId = TavoJSONObjectReader.ReadInt(data, "fleetId", 0);
        win = TavoJSONObjectReader.ReadInt(data, "win", 0);
        lose = TavoJSONObjectReader.ReadInt(data, "lose", 0);
    }

    public static string TagOf(string userId, int fleetId) => $"{userId}#{fleetId}";

    public override string tag => TagOf(userId, fleetId);
    public override string scoreText => Format(score, win, lose);
}

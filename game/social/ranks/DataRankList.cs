using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One weekly ranking as the server has sent it, the best first.</summary>
public class DataRankList(RankType rankType)
{
    public readonly RankType rankType = rankType;
    public readonly List<IDataRankItem> list = [];
    public DateTime rewardSendTime;

    public bool ranksFleets => rankType is RankType.CruiseFleetPVPWeek or RankType.P5v5WLScoreWeek;

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, "rankList", "DataRankList.FillData", rows =>
    {
        rewardSendTime = TavoJSONObjectReader.ReadDateTimeTS(request.dataRsp, "rewardSendTS");
        foreach (var row in rows) list.Add(ranksFleets ? new DataFleetRankItemInt(rankType, row) : new DataRankItemInt(rankType, row));
    });

    /// <summary>The player's fleets that are not in the list. Where players are ranked, 0 stands for the player.</summary>
    public List<int> UnlistedOwnEntries()
    {
        var me = DataUser.instance.id;
        var own = rankType switch
        {
            RankType.CruiseFleetPVPWeek => KzWorldData.cruiseFleets.fleets.Where(fleet => fleet is { id: >= 1 }).Select(fleet => fleet.id),
            RankType.P5v5WLScoreWeek => KzWorldData.p5v5Fleets.fleets.Where(fleet => fleet is { id: >= 1 }).Select(fleet => fleet.id),
            _ => [0],
        };
        return [.. own.Where(fleetId => !Lists(ranksFleets ? DataFleetRankItemInt.TagOf(me, fleetId) : me))];
    }

    bool Lists(string tag) => list.Exists(row => row.tag == tag);
}

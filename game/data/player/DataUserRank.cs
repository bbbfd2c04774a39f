using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Where the player and their fleets stand in the weekly rankings. Fetched when a panel asks, but not too often.</summary>
public class DataUserRank
{
    public const int RankQueryType_Cruise = 0, RankQueryType_Endless = 1, RankQueryType_CruiseFleet = 2,
        RankQueryType_P5v5Fleet = 3, RankQueryType_Max = 3;

    public DataRankItemInt cruiseWinPointWeek, endlessWinPointWeek, endlessBestLevelWeek;
    public readonly List<DataFleetRankItemInt> cruiseFleetPVPWeek = [], p5v5WLScoreWeek = [];

    public readonly bool[] init = new bool[RankQueryType_Max + 1], inGet = new bool[RankQueryType_Max + 1];
    public readonly DateTime[] getTime = new DateTime[RankQueryType_Max + 1];

    static DateTime longAgo => DateTime.UtcNow.AddSeconds(-1 - ConfigSystem._.RankGetCircle);

    public void DTRL_GetRequest(int rankQueryType, bool force)
    {
        var q = rankQueryType;
        if (q > RankQueryType_Max || !GameClient.isLoginOK || !GameClient.isConnectionOK || inGet[q]) return;
        if (init[q] && !force && (DateTime.UtcNow - getTime[q]).Duration().TotalSeconds < ConfigSystem._.RankGetCircle) return;
        inGet[q] = true;
        var request = q switch
        {
            RankQueryType_Cruise => DataAPI.UserRank_GetCruise(),
            RankQueryType_Endless => DataAPI.UserRank_GetEndless(),
            RankQueryType_CruiseFleet => DataAPI.UserRank_GetCruiseFleet(),
            _ => DataAPI.UserRank_GetP5v5Fleet(),
        };
        request.AddRspSucc(FillData).AddRspSucc(_ => inGet[q] = false).AddRspFail(_ => getTime[q] = longAgo);
        getTime[q] = DateTime.UtcNow;
    }

    public void DTRL_ClearRequestTime()
    {
        Array.Fill(getTime, longAgo);
        Array.Fill(inGet, false);
    }

    public void FillData(ITavoRequest request)
    {
        Fill(RankQueryType_Cruise, "userRankCruise",
            section => cruiseWinPointWeek = new DataRankItemInt(RankType.CruiseWinPointWeek, section["cruiseWinPointWeek"]));
        Fill(RankQueryType_Endless, "userRankEndless", section =>
        {
            endlessWinPointWeek = new DataRankItemInt(RankType.EndlessWinPointWeek, section["endlessWinPointWeek"]);
            endlessBestLevelWeek = new DataRankItemInt(RankType.EndlessBestLevelWeek, section["endlessBestLevelWeek"]);
        });
        Fill(RankQueryType_CruiseFleet, "userRankCruiseFleet",
            section => FillFleets(cruiseFleetPVPWeek, RankType.CruiseFleetPVPWeek, "cruiseFleetPVPWeek", section));
        Fill(RankQueryType_P5v5Fleet, "userRankP5v5Fleet",
            section => FillFleets(p5v5WLScoreWeek, RankType.P5v5WLScoreWeek, "p5v5WLScoreWeek", section));

        void Fill(int group, string name, Action<Json> read) => KzWorldData.Fill(request, name, "DataUserRank.FillData", section =>
        {
            read(section);
            init[group] = true;
        });

        void FillFleets(List<DataFleetRankItemInt> fleets, RankType type, string name, Json section)
        {
            fleets.Clear();
            if (!section.Has(name)) TavoLog.Error($"DataUserRank.FillData:{name}JSON == null : {request.dataRsp}");
            fleets.AddRange(section[name].Select(row => new DataFleetRankItemInt(type, row)));
        }
    }

    public IDataRankItem GetRank(RankType rankType) => rankType switch
    {
        RankType.CruiseWinPointWeek when init[RankQueryType_Cruise] => cruiseWinPointWeek,
        RankType.EndlessWinPointWeek when init[RankQueryType_Endless] => endlessWinPointWeek,
        RankType.EndlessBestLevelWeek when init[RankQueryType_Endless] => endlessBestLevelWeek,
        _ => null,
    };

    public IDataRankItem GetRank(RankType rankType, int fleetId) => rankType switch
    {
        RankType.CruiseFleetPVPWeek when init[RankQueryType_CruiseFleet] => cruiseFleetPVPWeek.Find(f => f.fleetId == fleetId),
        RankType.P5v5WLScoreWeek when init[RankQueryType_P5v5Fleet] => p5v5WLScoreWeek.Find(f => f.fleetId == fleetId),
        _ => null,
    };
}

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The five-against-five fleets of a player.</summary>
public class DataP5v5FleetList : IPulledData, ISettledData
{
    public const string dataTarget = "p5v5Fleets";

    /// <summary>By fleet id, which begins at 1.</summary>
    public readonly NumberedList<DataP5v5Fleet> fleets = [null];
    public bool init;

    public static bool isInSettle => ServerState.cruiseSettle;

    public void FillData(ITavoRequest request) => FillData(request.dataRsp);

    public void FillData(Json data)
    {
        if (!data.Has(dataTarget)) return;
        fleets.Clear();
        fleets.Reach(0);
        if (!KzWorldData.FillEach(data, dataTarget, "DataP5v5FleetList.FillData(OneData)", entry =>
        {
            var fleet = new DataP5v5Fleet(entry);
            fleets.Put(fleet.id, fleet);
        })) return;
        fleets.Reach(ConfigCruise._.FleetCount);
        init = true;
    }

    public DataP5v5Fleet Get(int id) => fleets.At(id);
    public DataP5v5Fleet Get() => unlocked.FirstOrDefault();
    public bool Has(int id) => id >= 1 && Get(id) is { isLocked: false };
    public bool IsCustomUnitInUse(int unitId) => present.Any(fleet => fleet.IsCustomUnitInUse(unitId));

    IEnumerable<DataP5v5Fleet> present => fleets.Where(fleet => fleet != null);
    IEnumerable<DataP5v5Fleet> unlocked => present.Where(fleet => !fleet.isLocked);

    public void RemoveLostUnits(DataCustomUnitList owned)
    {
        foreach (var fleet in present) fleet.RemoveLostUnits(owned);
    }

    public void OnScoreUpdate(PlayerData player)
    {
        foreach (var fleet in unlocked) fleet.LM_OnScoreUpdate(player);
    }

    public void DTRL_LazyPush()
    {
        foreach (var fleet in unlocked)
        {
            fleet.DTRL_LazyPushUnit();
            fleet.DTRL_LazyPushScore();
        }
    }

    public void DTRL_Refresh()
    {
        foreach (var fleet in unlocked) fleet.DTCL_Refresh();
    }

    public void DTRL_OnEvent_SettleStart()
    {
        foreach (var fleet in present) fleet.DTRL_OnEvent_SettleStart();
    }
}

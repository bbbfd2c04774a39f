using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A record that finds its own section in the replies of a login.</summary>
public interface IPulledData
{
    void FillData(ITavoRequest request);
}

// How a login brings the player's records, and what is put in order afterwards.
public static partial class KzWorldData
{
    // The records that look for their sections in each reply, in this order.
    static IEnumerable<IPulledData> pulled =>
    [
        account, playerBase, fleetInUse, playerInfo, topUp, missionPass, items, collections, dailyQuests, randomQuests, states, talentTech, saveSlots,
        cruiseFleets, cruiseEnemies, p5v5Fleets, userState, missionCounters, missionSimplePass, fleetSimpleInUse,
    ];

    static IEnumerable<PagedRecords> paged => [parts, shopRecords, forgeRecords, units, customUnits];

    // The replies of the login that is under way. Battles and pages go on meanwhile and must never meet half a player:
    // all records change in one frame, once the last reply is here.
    static readonly List<Action> arrived = [];

    public static void OnDataFillStart() => arrived.Clear();

    public static void OnDataPulling(ITavoRequest request)
    {
        arrived.Add(() =>
        {
            foreach (var record in pulled) record.FillData(request);
        });
        if (GlobalSystem.dataPullSentinelCheck) DataFillSentinel(request);
    }

    public static void OnDataPullingCursor(ITavoRequest request)
    {
        var page = request.dataRsp;    // the request will ask for the next one
        arrived.Add(() =>
        {
            foreach (var list in paged) list.FillDataCursor(page);
        });
    }

    public static void OnDataFillEnd()
    {
        foreach (var list in paged) list.FillDataStart();
        foreach (var fill in arrived) fill();
        arrived.Clear();
        foreach (var list in paged) list.FillDataEnd();
        parts.Recognise(customUnits);
        isDataOK = GameClient.isClientSideNoError;
    }

    /// <summary>Checks the new records against the tables, which are loaded by now, and reads what belongs to this machine.</summary>
    public static bool OnDataLoaded(string userId)
    {
        TavoSavingFile.SetSaveSlot(userId);
        if (!TavoNetworkTime.isStateOK)
        {
            TavoLog.Error("KzWorldData.OnDataLoaded: !TavoNetworkTime.isStateOK");
            return false;
        }
        try
        {
            settlement = KzSettlementData.Load();
            shopRecords.LoadLocal();
            KzProgressSetting.Load();
            units.Check(true);
            fleetInUse.Check(units, true);
            parts.Check(customUnits, true);
            customUnits.Check(true);
            talentTech.Check(playerBase);
            fleetSimpleInUse.Check(units, true);
            CheckFleets();
            missionPass.Check();
            settlement.Check();
            playerInfo.Check();
            endless = KzEndlessData.Load();
            if (BattleMain.current == null) endless.CheckReduce();    // a stage that is being fought must not fall away under it
            return Loaded(dailyQuests.OnDataLoaded(), nameof(dailyQuests)) && Loaded(normalQuests.OnDataLoaded(), nameof(normalQuests));
        }
        catch (Exception error) when (error is not UnauthorizedAccessException)    // the player is told of that
        {
            TavoLog.Error($"KzWorldData.OnDataLoaded: exception:{error.Message}\n{error.StackTrace}");
            return false;
        }

        static bool Loaded(bool isLoaded, string what)
        {
            if (!isLoaded) TavoLog.Error($"KzWorldData.OnDataLoaded: !{what}.OnDataLoaded()");
            return isLoaded;
        }
    }

    /// <summary>Takes own designs that no longer exist out of every fleet: their ids will be given to others.</summary>
    public static void CheckFleets()
    {
        fleetInUse.RemoveLostUnits(customUnits);
        fleetSimpleInUse.RemoveLostUnits(customUnits);
        cruiseFleets.RemoveLostUnits(customUnits);
        p5v5Fleets.RemoveLostUnits(customUnits);
    }

    // ---- reading ----

    /// <summary>Reads a section if the reply has it. A malformed one is a fault that ends the login; what was read before it stays.</summary>
    public static void Fill(ITavoRequest request, string section, string dataType, Action<Json> read) =>
        Fill(request.dataRsp, section, read, error => GameClient.SetRspDataParseError(dataType, request, error.Message, error.StackTrace));

    public static void Fill(Json data, string section, string dataType, Action<Json> read) =>
        Fill(data, section, read, error => GameClient.SetRspDataParseError(dataType, data, error.Message, error.StackTrace));

    static void Fill(Json data, string section, Action<Json> read, Action<Exception> onFault)
    {
        if (data.Find(section) is not { } found) return;
        try { read(found); }
        catch (Exception error) { onFault(error); }
    }

    /// <summary>Like Fill, but reads a list entry by entry. The first that cannot be read ends it, and is reported with its number.</summary>
    /// <returns>Whether all could be read.</returns>
    public static bool FillEach(Json data, string section, string dataType, Action<Json> read)
    {
        var isWhole = true;
        var number = 0;
        Json entry = null;
        Fill(data, section, entries =>
        {
            foreach (var next in entries)
            {
                read(entry = next);
                number++;
            }
        }, error =>
        {
            isWhole = false;
            GameClient.SetRspDataParseError(dataType, data, $"{error.Message}&&number={number}&&{entry}", error.StackTrace);
        });
        return isWhole;
    }

    /// <summary>The server can mark the end of each reply, so that a truncated one is noticed.</summary>
    public static void DataFillSentinel(ITavoRequest request)
    {
        const string sentinel = "sentinel";
        var mark = request.dataRsp.Find(sentinel);
        var fault =
            mark == null ? "sentinel node not found"
            : !mark.IsArray ? "sentinel node is not array"
            : mark.Count == 0 || !mark[0].Has(sentinel) ? "sentinel array0 is invalid"
            : TavoJSONObjectReader.ReadStr(mark[0], sentinel, "") != sentinel ? "sentinel array0 value is error"
            : null;
        if (fault == null)
        {
            TavoLog.Debug2("DataPull Sentinel: check ok");
            return;
        }
        GameClient.SetRspDataParseError("Sentinel", request, fault);
        request.SetError(RspCode.RspDataParseError, "DataFillSentinel");
    }
}

using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A record that finds its own section in the replies of a login.</summary>
public interface IPulledData
{
    void FillData(ITavoRequest request);
}

/// <summary>A long list that comes page by page.</summary>
public interface IPagedData
{
    void FillDataStart();
    void FillDataCursor(ITavoRequest request);
    void FillDataEnd();
}

/// <summary>Fleets and enemies of the week.</summary>
public interface ISettledData
{
    void DTRL_OnEvent_SettleStart();
}

/// <summary>Hears what happens in the game: quests count it.</summary>
public interface IGameEvents
{
    void OnShopPurchase(string name, int count);
    void OnAccountUse(string name, int count);
    void OnFuelUse(int count);
    void OnItemGet(string name, int count);
    void OnItemUse(string name, int count);
    void OnDriverCreate(string name, int count);
    void OnUnitChange();
    void OnPartChange();
}

/// <summary>All that the game knows of its player, as the server keeps it. Filled at each login, then changed step by step on both sides.</summary>
public static partial class KzWorldData
{
    public const float sectorSize = 50;
    public const int worldSizeXBySector = 100, worldSizeYBySector = 80;

    public static DataUserAuth user = new();
    public static DataAccount account = new();
    public static DataPlayerBase playerBase = new();
    public static DataPlayerInfo playerInfo = new();
    public static DataTopUp topUp = new();
    public static DataPlayerItemList items = new();
    public static DataPlayerCollectionList collections = new();
    public static DataPlayerStateList states = new();
    public static DataUserState userState = new();
    public static DataMissionPass missionPass = new();
    public static DataGenericUnitList units = new();
    public static DataPartList parts = new();
    public static DataCustomUnitList customUnits = new();
    public static KzEndlessData endless = new();
    public static DataHeartUpdate heart = new();
    public static DataUserRank rank = new();

    /// <summary>Every record has been filled. Until then nothing is sent.</summary>
    public static bool isDataOK;

    // The order in which a reply goes round.
    static IEnumerable<IPulledData> pulled => [account, playerBase, playerInfo, topUp, items, collections, states, userState];

    static IEnumerable<IPagedData> paged => [];

    static IEnumerable<IGameEvents> quests => [];

    static IEnumerable<ISettledData> settled => [];

    public static void Init()
    {
        user = new();
        account = new();
        units = new();
        playerBase = new();
        parts = new();
        customUnits = new();
        topUp = new();
        missionPass = new();
        items = new();
        collections = new();
        states = new();
        playerInfo = new();
        heart = new();
        rank = new();
        userState = new();
        isDataOK = false;
    }

    public static void Clear() => isDataOK = false;

    // ---- filling ----

    public static void OnDataFillStart()
    {
        foreach (var list in paged) list.FillDataStart();
    }

    public static void OnDataPulling(ITavoRequest request)
    {
        foreach (var record in pulled) record.FillData(request);
        if (GlobalSystem.dataPullSentinelCheck) DataFillSentinel(request);
    }

    public static void OnDataPullingCursor(ITavoRequest request)
    {
        foreach (var list in paged) list.FillDataCursor(request);
    }

    public static void OnDataFillEnd()
    {
        foreach (var list in paged) list.FillDataEnd();
        isDataOK = true;
    }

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

    /// <summary>The server can mark the end of each reply, so that a cut one is noticed.</summary>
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

    // ---- what the heartbeat brings ----

    public static void OnHeart(ITavoRequest request) => heart.OnHeart(request);
    public static bool HasNewMail => heart.newMailCount > 0;

    // ---- room ----

    public static int totalPartCapacity => ConfigMisc._.PartCapacityBase + playerInfo.partCapacity + ConfigPrivilege.partCapacityAdd;
    public static int totalCustomUnitCapacity => ConfigMisc._.CustomUnitCapacityBase + playerInfo.customUnitCapacity + ConfigPrivilege.customUnitCapacityAdd;
    public static int totalFuelCapacity => playerInfo.maxFuel;

    // ---- what happens in the game ----

    /// <summary>The week is being settled: what fleets have gathered and prepared ends, as it does on the server.</summary>
    public static void OnSettleStart()
    {
        foreach (var list in settled) list.DTRL_OnEvent_SettleStart();
    }

    public static void OnShopPurchase(string name, int count)
    {
        if (!string.IsNullOrEmpty(name)) Tell(q => q.OnShopPurchase(name, count));
    }

    public static void OnAccountUse(string name, int count) => Tell(q => q.OnAccountUse(name, count));
    public static void OnFuelUse(int count) => Tell(q => q.OnFuelUse(count));
    public static void OnPlayerItemGet(string name, int count) => Tell(q => q.OnItemGet(name, count));
    public static void OnPlayerItemUse(string name, int count) => Tell(q => q.OnItemUse(name, count));
    public static void OnPlayerCollectionUse(string name, int count) { }
    public static void OnPlayerCollectionGet(string name, int count) { }
    public static void OnDriverCreate(string name, int count) => Tell(q => q.OnDriverCreate(name, count));
    public static void OnUnitChange() => Tell(q => q.OnUnitChange());
    public static void OnPartChange() => Tell(q => q.OnPartChange());

    static void Tell(Action<IGameEvents> tell)
    {
        foreach (var list in quests) tell(list);
    }
}

/// <summary>Small news that each heartbeat brings.</summary>
public class DataHeartUpdate
{
    public int newMailCount, pvpDefenceNoticeCount;

    public void OnHeart(ITavoRequest request)
    {
        try
        {
            newMailCount = request.dataRsp["newMailCount"].Int;
            pvpDefenceNoticeCount = request.dataRsp["pvpDefenceNoticeCount"].Int;
        }
        catch (Exception error) { GameClient.SetRspDataParseError("DataHeartUpdate.FillDataFromRsp", request, error.Message, error.StackTrace); }
    }
}

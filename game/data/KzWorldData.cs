using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// All that the game knows of its player, as the server keeps it. Filled at each login (KzWorldData.Filling.cs), then
/// changed step by step on both sides; what time changes is in KzWorldData.Clock.cs.
/// </summary>
public static partial class KzWorldData
{
    public const float sectorSize = 50;
    public const int worldSizeXBySector = 100, worldSizeYBySector = 80;

    public static DataUserAuth user = new();
    public static DataAccount account = new();
    public static DataGenericUnitList units = new();
    public static DataPlayerBase playerBase = new();
    public static DataFleetInUse fleetInUse = new();
    public static DataFleetSimpleInUse fleetSimpleInUse = new();
    public static DataPartList parts = new();
    public static DataCustomUnitList customUnits = new();
    public static DataTopUp topUp = new();
    public static DataMissionPass missionPass = new();
    public static DataMissionSimplePass missionSimplePass = new();
    public static DataShopRecordList shopRecords = new();
    public static DataPlayerItemList items = new();
    public static DataPlayerCollectionList collections = new();
    public static DataPlayerStateList states = new();
    public static DataTalentTechList talentTech = new();
    public static DataPlayerInfo playerInfo = new();
    public static DataDailyQuestList dailyQuests = new();
    public static DataRandomQuestList randomQuests = new();
    public static DataSaveSlotList saveSlots = new();
    public static DataCruiseFleetList cruiseFleets = new();
    public static DataCruiseEnemyList cruiseEnemies = new();
    public static DataP5v5FleetList p5v5Fleets = new();
    public static DataHeartUpdate heart = new();
    public static DataMailList mails = new();
    public static DataUserRank rank = new();
    public static DataNormalQuestList normalQuests = new();
    public static DataUserState userState = new();
    public static DataForgeRecordList forgeRecords = new();
    public static DataMissionCounterList missionCounters = new();

    /// <summary>Kept on this machine.</summary>
    public static KzSettlementData settlement = new();

    /// <summary>The endless mode of this player. Its levels live on this machine only.</summary>
    public static KzEndlessData endless = new();

    /// <summary>The player as he takes part in battles.</summary>
    public static PlayerData player = new();

    /// <summary>Every record has been filled. Until then nothing is sent.</summary>
    public static bool isDataOK;

    public static void Init()
    {
        user = new();
        account = new();
        units = new();
        playerBase = new();
        fleetInUse = new();
        fleetSimpleInUse = new();
        parts = new();
        customUnits = new();
        topUp = new();
        missionPass = new();
        missionSimplePass = new();
        shopRecords = new();
        items = new();
        collections = new();
        states = new();
        talentTech = new();
        playerInfo = new();
        dailyQuests = new();
        randomQuests = new();
        saveSlots = new();
        cruiseFleets = new();
        cruiseEnemies = new();
        p5v5Fleets = new();
        heart = new();
        mails = new();
        rank = new();
        normalQuests = new();
        userState = new();
        forgeRecords = new();
        missionCounters = new();
        endless = new();
        player.ClearSourceList();
        player = new();
        player.InitMain();
        isDataOK = false;
    }

    public static void Clear() => isDataOK = false;

    // ---- room ----

    public static int totalPartCapacity => ConfigMisc._.PartCapacityBase + playerInfo.partCapacity + ConfigPrivilege.partCapacityAdd;
    public static int totalCustomUnitCapacity =>
        ConfigMisc._.CustomUnitCapacityBase + playerInfo.customUnitCapacity + ConfigPrivilege.customUnitCapacityAdd;
    public static int totalFuelCapacity => playerInfo.maxFuel;

    // ---- what happens in the game, for the quests that count it ----

    public static void OnGameWin(KzGameMode gameMode, int diffcult, int missionId, int star, int winCount, List<IReward> loots) =>
        Tell(q => q.OnGameWin(gameMode, diffcult, missionId, star, winCount, loots));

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

    static IEnumerable<CountingQuests> quests => [normalQuests, dailyQuests];
    public static bool HasQuestComplete => normalQuests.HasQuestComplete() || dailyQuests.HasQuestComplete();
    public static bool HasExperienceToClaim => quests.Any(list => list.HasExperience);

    static void Tell(Action<CountingQuests> tell)
    {
        foreach (var list in quests) tell(list);
    }

    // ---- what the heartbeat brings ----

    public static void OnHeart(ITavoRequest request) => heart.OnHeart(request);
    public static bool HasNewMail => heart.newMailCount > 0;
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

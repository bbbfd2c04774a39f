namespace Lampwarden.Game;

/// <summary>
/// All that the game knows of its player, as the server keeps it. Filled at each login (KzWorldData.Filling.cs), then
/// changed step by step on both sides; what time changes is in KzWorldData.Clock.cs.
/// </summary>
public static partial class KzWorldData
{
    public const float sectorSize = 50;
    public const int worldSizeXBySector = 100, worldSizeYBySector = 80;

    public static DataUserAuth user;
    public static DataAccount account;
    public static DataGenericUnitList units;
    public static DataPlayerBase playerBase;
    public static DataFleetInUse fleetInUse;
    public static DataFleetSimpleInUse fleetSimpleInUse;
    public static DataPartList parts;
    public static DataCustomUnitList customUnits;
    public static DataTopUp topUp;
    public static DataMissionPass missionPass;
    public static DataMissionSimplePass missionSimplePass;
    public static DataShopRecordList shopRecords;
    public static DataPlayerItemList items;
    public static DataPlayerCollectionList collections;
    public static DataPlayerStateList states;
    public static DataTalentTechList talentTech;
    public static DataPlayerInfo playerInfo;
    public static DataDailyQuestList dailyQuests;
    public static DataRandomQuestList randomQuests;
    public static DataSaveSlotList saveSlots;
    public static DataCruiseFleetList cruiseFleets;
    public static DataCruiseEnemyList cruiseEnemies;
    public static DataP5v5FleetList p5v5Fleets;
    public static DataHeartUpdate heart;
    public static DataMailList mails;
    public static DataUserRank rank;
    public static DataNormalQuestList normalQuests;
    public static DataUserState userState;
    public static DataForgeRecordList forgeRecords;
    public static DataMissionCounterList missionCounters;

    /// <summary>The player's settlements, which are kept on this machine.</summary>
    public static KzSettlementData settlement = new();

    /// <summary>The endless mode of this player. Its levels live on this machine only.</summary>
    public static KzEndlessData endless;

    /// <summary>The player as a participant in battles.</summary>
    public static PlayerData player;

    /// <summary>Whether every record has been filled. Until then nothing is sent.</summary>
    public static bool isDataOK;

    static KzWorldData() => MakeRecords();

    /// <summary>Forgets the player who was here, so that the next login finds nothing of them.</summary>
    public static void Init()
    {
        player.ClearSourceList();
        MakeRecords();
        player.InitMain();
        isDataOK = false;
    }

    static void MakeRecords()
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
        player = new();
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
    public static void OnUnitChange() => DataAPI.WhenSent(() => Tell(q => q.OnUnitChange()));
    public static void OnPartChange() => DataAPI.WhenSent(() => Tell(q => q.OnPartChange()));

    static IEnumerable<CountingQuests> quests => [normalQuests, dailyQuests];
    public static bool HasQuestComplete => normalQuests.HasQuestComplete() || dailyQuests.HasQuestComplete();
    public static bool HasExperienceToClaim => quests.Any(list => list.HasExperience);

    static void Tell(Action<CountingQuests> tell)
    {
        foreach (var list in quests) tell(list);
    }

    // ---- what the heartbeat brings ----

    public static void OnHeart(ITavoRequest request)
    {
        heart.OnHeart(request);
        if (TavoNetworkTime.isStateOK) PutTimesRight();
    }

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

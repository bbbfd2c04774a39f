namespace Lampwarden.Game;

/// <summary>The player's records as scripts reach them. C# goes to <see cref="KzWorldData"/> itself.</summary>
public static partial class WorldData
{
    public static DataPlayerBase playerBase => KzWorldData.playerBase;
    public static DataPlayerInfo playerInfo => KzWorldData.playerInfo;
    public static DataAccount account => KzWorldData.account;
    public static DataPlayerItemList items => KzWorldData.items;
    public static DataPlayerCollectionList colletions => KzWorldData.collections;
    public static DataPlayerStateList states => KzWorldData.states;
    public static DataTopUp topUp => KzWorldData.topUp;
    public static DataUserState userState => KzWorldData.userState;
    public static DataGenericUnitList units => KzWorldData.units;
    public static DataPartList parts => KzWorldData.parts;
    public static DataCustomUnitList customUnits => KzWorldData.customUnits;
    public static DataFleetInUse fleetInUse => KzWorldData.fleetInUse;
    public static DataCruiseFleetList cruiseFleets => KzWorldData.cruiseFleets;
    public static DataP5v5FleetList p5v5Fleets => KzWorldData.p5v5Fleets;
    public static DataTalentTechList talentTech => KzWorldData.talentTech;
    public static DataShopRecordList shopRecords => KzWorldData.shopRecords;
    public static DataForgeRecordList forgeRecords => KzWorldData.forgeRecords;
    public static DataDailyQuestList dailyQuests => KzWorldData.dailyQuests;
    public static DataMissionCounterList missionCounters => KzWorldData.missionCounters;
    public static PlayerData player => KzWorldData.player;
    public static int totalPartCapacity => KzWorldData.totalPartCapacity;
    public static int totalCustomUnitCapacity => KzWorldData.totalCustomUnitCapacity;
}

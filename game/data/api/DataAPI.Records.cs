using Lampwarden.Framework;

namespace Lampwarden.Game;

// What the records send by themselves.
public static partial class DataAPI
{
    public static TavoRequest CustomUnits_Add(DataCustomUnit unit, List<DataPart> partDataList) => Tell("customUnits.add", body =>
    {
        KzWorldData.customUnits.AS_Add(unit, body);
        KzWorldData.parts.AS_Add(partDataList, false, body);
    });

    public static TavoRequest CustomUnits_PushSub(List<DataCustomUnit> units) => Tell("customUnits.pushSub", body => units.ForEach(unit => unit.DP_SaveSub(body)));
    public static TavoRequest CustomUnits_Remove(List<DataCustomUnit> units) => Tell("customUnits.remove", body => KzWorldData.customUnits.AS_Remove(units, body));
    public static TavoRequest FleetInUse_Push() => Tell("fleetInUse.push", KzWorldData.fleetInUse.DP_Save);
    public static TavoRequest FleetSimpleInUse_Push() => Tell("fleetSimpleInUse.push", KzWorldData.fleetSimpleInUse.DP_Save);
    public static TavoRequest TalentTech_Push() => Tell("talentTech.push", KzWorldData.talentTech.DP_Save);
    public static TavoRequest MissionCounters_Set(List<DataMissionCounter> setList) => Tell("missionCounters.set", body => KzWorldData.missionCounters.AS_Set(setList, body));
    public static TavoRequest DataSlot_Set(DataSaveSlot dataSlot, Json d, string check) => Tell("dataSlots.set", body => KzWorldData.saveSlots.AS_Set(dataSlot, d, check, body));
    public static TavoRequest ForgeRecords_Push(List<DataForgeRecord> records) => Tell("forgeRecords.push", body => KzWorldData.forgeRecords.DP_Save(records, body));
    public static TavoRequest ShopRecords_Push(DataShopRecord record) => Tell("shopRecords.pushOne", body => KzWorldData.shopRecords.DP_Save(record, body));
    public static TavoRequest ShopRecords_Push(List<DataShopRecord> records) => Tell("shopRecords.push", body => KzWorldData.shopRecords.DP_Save(records, body));

    static void Grant(IEnumerable<IReward> rewards, Json body)
    {
        foreach (var reward in rewards ?? []) reward.AS_ApplyAdd(body);
    }
}

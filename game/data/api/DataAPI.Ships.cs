namespace Lampwarden.Game;

// Kinds of ships and their drivers, ships of the player's own design, and the fleets for lane battles and breakthroughs.
public static partial class DataAPI
{
    static DataGenericUnitList ships => KzWorldData.units;

    public static TavoRequest GenericUnits_LevelUp(string name, int levelAdd, AccountChange accountCost) =>
        Change("genericUnits.levelUp", body => Pay(accountCost, body) && ships.AS_LevelUp(name, levelAdd, body));

    public static TavoRequest GenericUnits_LevelUp(List<DataGenericUnitList.UnitLevelUp> unitLevelUps, AccountChange accountCost) =>
        Change("genericUnits.levelUp", body => Pay(accountCost, body) && ships.AS_LevelUp(unitLevelUps, body));

    public static TavoRequest GenericUnits_Unlock(string name, int blueprintCost, AccountChange accountCost) =>
        Change("genericUnits.unlock",
            body => Pay(accountCost, body) && ships.AS_BlueprintCostOne(name, blueprintCost, body) && ships.AS_Unlock(name, body));

    /// <summary>Makes the first ship ready to be unlocked, and gives the money that this takes.</summary>
    public static TavoRequest GenericUnits_TutorialSet(string name) => Tell("genericUnits.tutorialSet", body =>
    {
        ships.AS_TutorialSet(name, body);
        KzWorldData.account.AS_Add(new AccountChange(AccountType.Money, InfoGenericUnitResearch.Get(name, true)?.cost ?? 0), body);
    });

    // ---- drivers ----

    public static TavoRequest GenericUnits_DriverLevelUp(string name, DataDriver driver, int levelAdd, IAmountChange amountChange) =>
        Change("genericUnits.driverLevelUp", body => amountChange.AS_Cost(body) && ships.AS_DriverLevelUp(name, driver, levelAdd, body));

    public static TavoRequest GenericUnits_DriverSlotUnlock(string name, int slotId, IAmountChange amount) =>
        Change("genericUnits.driverSlotUnlock", body => amount.AS_Cost(body) && ships.AS_DriverSlotUnlock(name, slotId, body));

    public static TavoRequest GenericUnits_DriverSlotUnlock(string name, int slotId, int blueprintCost, AccountChange accountCost) =>
        Change("genericUnits.driverSlotUnlock",
            body => Pay(accountCost, body) && ships.AS_BlueprintCostOne(name, blueprintCost, body) && ships.AS_DriverSlotUnlock(name, slotId, body));

    public static TavoRequest GenericUnits_DriverAddAndInstall(string name, int slotId, DataDriver driver, IAmountChange amount) =>
        Change("genericUnits.driverAddAndInstall", body => amount.AS_Cost(body) && ships.AS_DriverAddAndInstall(name, slotId, driver, body));

    public static TavoRequest GenericUnits_DriverAddAndInstall(string name, int slotId, DataDriver driver,
        int blueprintCost, AccountChange accountCost) =>
        Change("genericUnits.driverAddAndInstall", body =>
            Pay(accountCost, body) && ships.AS_BlueprintCostOne(name, blueprintCost, body) &&
                ships.AS_DriverAddAndInstall(name, slotId, driver, body));

    public static TavoRequest GenericUnits_DriverRecreate(string name, DataDriver driver, IAmountChange amount) =>
        Change("genericUnits.driverRecreate", body => amount.AS_Cost(body) && ships.AS_DriverRecreate(name, driver, body));

    public static TavoRequest GenericUnits_DriverRecreate(string name, DataDriver driver, int blueprintCost, AccountChange accountCost) =>
        Change("genericUnits.driverRecreate",
            body => Pay(accountCost, body) && ships.AS_BlueprintCostOne(name, blueprintCost, body) && ships.AS_DriverRecreate(name, driver, body));

    public static TavoRequest GenericUnits_DriverUninstallAndRemove(string name, int slotId, DataDriver driver, IAmountChange amount) =>
        Change("genericUnits.driverUninstallAndRemove", body => amount.AS_Cost(body) && ships.AS_DriverUnstallAndRemove(name, slotId, driver, body));

    public static TavoRequest GenericUnits_DriverUninstallAndRemove(string name, int slotId, DataDriver driver, AccountChange accountCost) =>
        Change("genericUnits.driverUninstallAndRemove",
            body => Pay(accountCost, body) && ships.AS_DriverUnstallAndRemove(name, slotId, driver, body));

    // ---- the player's own designs ----

    public static TavoRequest CustomUnits_Add(DataCustomUnit unit, List<DataPart> partDataList) => Tell("customUnits.add", body =>
    {
        KzWorldData.customUnits.AS_Add(unit, body);
        KzWorldData.parts.AS_Add(partDataList, false, body);
    });

    public static TavoRequest CustomUnits_Push(List<DataCustomUnit> units) =>
        Tell("customUnits.push", body => units.ForEach(unit => unit.DP_Save(body)));

    /// <summary>Sends only what has changed about the ships.</summary>
    public static TavoRequest CustomUnits_PushSub(List<DataCustomUnit> units) =>
        Arrange("customUnits.pushSub", body => units.ForEach(unit => unit.DP_SaveSub(body)), MarkAgain(units));

    static Action MarkAgain(List<DataCustomUnit> units)
    {
        var marks = units.ConvertAll(unit => unit.RememberDirty());
        return () => marks.ForEach(mark => mark());
    }

    public static TavoRequest CustomUnits_Remove(List<DataCustomUnit> units) =>
        Tell("customUnits.remove", body => KzWorldData.customUnits.AS_Remove(units, body));

    /// <param name="amount">Null when the game itself gives the points back, because too many were spent.</param>
    public static TavoRequest CustomUnits_ResetSPAdd(DataCustomUnit unit, IAmountChange amount) => Change("customUnits.resetSPAdd", body =>
    {
        if (amount != null && !amount.AS_Cost(body)) return false;
        unit.AS_ResetSPAdd(body);
        return true;
    }, How.RefusalIsRequest);

    // ---- fleets ----

    public static TavoRequest FleetInUse_Push() => Arrange("fleetInUse.push", KzWorldData.fleetInUse.DP_Save, KzWorldData.fleetInUse.DP_Dirty);
    public static TavoRequest FleetSimpleInUse_Push() =>
        Arrange("fleetSimpleInUse.push", KzWorldData.fleetSimpleInUse.DP_Save, KzWorldData.fleetSimpleInUse.DP_Dirty);

    /// <summary>Levels everything in a fleet that can be levelled, for one price.</summary>
    public static TavoRequest FleetSuggest_LevelUpAll(List<DataGenericUnitList.UnitLevelUp> unitLevelUps,
        List<DataPartList.PartLevelUp> partLevelUps, AccountChange accountCost) =>
        Change("fleetSuggest.levelUpAll", body =>
            Pay(accountCost, body)
            && (unitLevelUps is not { Count: > 0 } || ships.AS_LevelUp(unitLevelUps, body))
            && (partLevelUps is not { Count: > 0 } || KzWorldData.parts.AS_LevelUp(partLevelUps, body)), How.RefusalIsRequest);

    /// <summary>Puts better parts from the warehouse on ships, levelled to fit.</summary>
    public static TavoRequest FleetSuggest_PartChange(List<DataPartList.PartUserFlagSet> partUserFlagSets,
        List<DataPartList.PartLevelUp> partLevelUps, List<DataCustomUnit> customUnits, AccountChange accountCost) =>
        Change("fleetSuggest.partChange", body =>
        {
            customUnits.ForEach(unit => unit.DP_SaveSub(body));
            return Pay(accountCost, body)
                && (partUserFlagSets is not { Count: > 0 } || KzWorldData.parts.AS_UserFlagSet(partUserFlagSets, body))
                && (partLevelUps is not { Count: > 0 } || KzWorldData.parts.AS_LevelUp(partLevelUps, body));
        }, How.RefusalIsRequest);
}

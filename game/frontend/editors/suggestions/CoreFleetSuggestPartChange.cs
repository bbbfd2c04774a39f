namespace Lampwarden.Game;

/// <summary>Suggested parts that have been installed, with their levels and price, gathered for one request.</summary>
public class DtrlFleetSuggestPartChange
{
    public readonly List<DataPartList.PartUserFlagSet> partUserFlagSets = [];
    public readonly List<DataPartList.PartLevelUp> partLevelUps = [];
    public readonly List<DataCustomUnit> customUnits = [];

    public int moneyCost => partLevelUps.Sum(step => step.moneyCost);
    public int powerCost { get; private set; }

    /// <summary>Levels that come with a suggestion never take half of the player's money.</summary>
    public static bool IsModest(int price) => 2L * price < Deals.money;

    public void AddUnit(DataCustomUnit unit)
    {
        if (!customUnits.Contains(unit)) customUnits.Add(unit);
    }

    public void AddPartInstallAndLevelUp(DataPart part, int levelAdd, int partMoneyCost, int partPowerCost)
    {
        if (part.isNew && !partUserFlagSets.Exists(set => set.part == part)) partUserFlagSets.Add(new(part, part.CalcUserFlag_New_Unset()));
        powerCost += partPowerCost;
        if (levelAdd > 0 && IsModest(partMoneyCost) && !partLevelUps.Exists(step => step.part == part))
            partLevelUps.Add(new(part, levelAdd, partMoneyCost));
    }

    public void Clear()
    {
        partUserFlagSets.Clear();
        partLevelUps.Clear();
        customUnits.Clear();
        powerCost = 0;
    }

    public TavoRequest Commit(bool autoClear)
    {
        var request = DataAPI.FleetSuggest_PartChange(partUserFlagSets, partLevelUps, customUnits, Deals.Money(moneyCost));
        if (autoClear) Clear();
        return request;
    }
}

/// <summary>Carries out suggestions of the fleet analysis.</summary>
public class CoreFleetSuggestPartChange
{
    readonly DtrlFleetSuggestPartChange changes = new();

    /// <summary>
    /// Whether a suggestion can still be followed: not once the part has gone to another ship, or the ship has no more room for it.
    /// </summary>
    public static bool IsStillPossible(CoreCustomUnitPartAnalyticSlotInfo info) =>
        info.unit != null && info.suggest is { isInList: true, isInstalled: false } part && Part.InstallCheck(part, info.unit, 0, -1, -1);

    /// <summary>The levels that would come with the suggestion, and their price.</summary>
    public (int Levels, int Price, int Power) PlanLevels(CoreCustomUnitPartAnalyticSlotInfo info)
    {
        // The ship's sum of power knows neither the part that comes nor the one that leaves.
        var powerOfChange = info.suggest.powerCost - (info.curPart?.powerCost ?? 0);
        CorePartOper.CalcLevelUp(info.unit, info.suggest, -1, changes.moneyCost, changes.powerCost + powerOfChange,
            out var levels, out var price, out var power, out _, onlyLevelUpWithoutLock: true);
        return DtrlFleetSuggestPartChange.IsModest(price) ? (levels, price, powerOfChange + power) : (0, 0, powerOfChange);
    }

    public void Add(CoreCustomUnitPartAnalyticSlotInfo slotPartInfo, bool upgrade)
    {
        if (!IsStillPossible(slotPartInfo)) return;
        var (levels, price, power) = upgrade ? PlanLevels(slotPartInfo) : (0, 0, slotPartInfo.suggest.powerCost);
        if (!CorePartOper.Install(slotPartInfo.unit, slotPartInfo.slot, slotPartInfo.suggest, saveAndRecalcAtOnce: false)) return;
        changes.AddUnit(slotPartInfo.unit.dataCustomUnit);
        changes.AddPartInstallAndLevelUp(slotPartInfo.suggest, levels, price, power);
    }

    /// <summary>Sends what has been gathered; null when nothing has been added.</summary>
    public TavoRequest Commit()
    {
        if (changes.customUnits.Count == 0) return null;
        var ships = changes.customUnits.ConvertAll(design => KzWorldData.player.sourceList.GetCustomUnit(design.id));
        foreach (var ship in ships) ship.SaveSlots();
        // The part may have left another ship that the server has not heard of yet.
        foreach (var design in KzWorldData.customUnits.all.Values.Where(design => design.dirty)) changes.AddUnit(design);
        var request = changes.Commit(autoClear: true);
        ships.ForEach(CorePartOper.FollowRecords);
        return request;
    }

    public void Clear() => changes.Clear();
}

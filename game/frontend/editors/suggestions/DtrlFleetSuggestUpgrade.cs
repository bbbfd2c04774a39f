namespace Lampwarden.Game;

/// <summary>The levels of an upgrade-all and their price, gathered for one request.</summary>
public class DtrlFleetSuggestUpgrade
{
    public readonly List<DataGenericUnitList.UnitLevelUp> unitLevelUps = [];
    public readonly List<DataPartList.PartLevelUp> partLevelUps = [];
    public readonly List<DataCustomUnit> customUnits = [];

    public int moneyCostUnit => unitLevelUps.Sum(step => step.moneyCost);
    public int moneyCostPart => partLevelUps.Sum(step => step.moneyCost);
    public int moneyCost => moneyCostUnit + moneyCostPart;
    public int powerCost => partLevelUps.Sum(step => step.powerCostAdd);

    /// <summary>The power that the plan asks of one ship.</summary>
    public int PowerCostOf(CustomUnit unit) => partLevelUps.Where(step => step.part.installOn == unit.customUnitId).Sum(step => step.powerCostAdd);

    /// <summary>How much more power one ship will supply. Its model tries the new levels on, and takes them off again.</summary>
    public int PowerGainOf(CustomUnit unit)
    {
        var before = unit.powerSupply;
        foreach (var step in partLevelUps)
        {
            var part = Array.Find(unit.allParts, part => part.dataPart == step.part);
            if (part != null) part.SetLevel(step.part.level + step.levelAdd);
        }
        unit.Recalc();
        var gain = unit.powerSupply - before;
        CorePartOper.FollowRecords(unit);
        return gain;
    }

    public void Add(DataCustomUnit customUnit, DataPart part, int levelAdd, int moneyCost, int powerCostAdd)
    {
        if (!Takes(levelAdd, moneyCost) || partLevelUps.Exists(step => step.part == part)) return;
        if (!customUnits.Contains(customUnit)) customUnits.Add(customUnit);
        partLevelUps.Add(new(part, levelAdd, moneyCost, powerCostAdd));
    }

    public void Add(string unitName, int levelAdd, int moneyCost)
    {
        if (Takes(levelAdd, moneyCost) && !unitLevelUps.Exists(step => step.name == unitName)) unitLevelUps.Add(new(unitName, levelAdd, moneyCost));
    }

    bool Takes(int levels, int price) => levels > 0 && moneyCost + price <= Deals.money;

    public void Clear()
    {
        unitLevelUps.Clear();
        partLevelUps.Clear();
        customUnits.Clear();
    }

    // The question may have stood open across a new login, which brings other records, or under a popup that levels one thing alone.
    bool isStillPossible => moneyCost > 0 && moneyCost <= Deals.money
        && unitLevelUps.TrueForAll(step => KzWorldData.units.Get(step.name).level == step.levelBefore)
        && partLevelUps.TrueForAll(step => KzWorldData.parts.all.GetValueOrDefault(step.part.id) == step.part && step.part.level == step.levelBefore);

    /// <summary>Sends the plan, and lets the models follow their records. Null when there is nothing that can be sent.</summary>
    public TavoRequest Commit(bool autoClear)
    {
        var request = Deals.canSend && isStillPossible ? DataAPI.FleetSuggest_LevelUpAll(unitLevelUps, partLevelUps, Deals.Money(moneyCost)) : null;
        if (Answers.WasSent(request))
        {
            var roster = KzWorldData.player.sourceMainPlayerList;
            foreach (var step in unitLevelUps) roster.GetGenericUnit(step.name).Recalc();
            foreach (var design in customUnits) CorePartOper.FollowRecords(roster.GetCustomUnit(design.id));
        }
        if (autoClear) Clear();
        return request;
    }
}

namespace Lampwarden.Game;

using Limit = CorePartOper.LevelUpLimitType;

/// <summary>Levels the whole fleet in use towards the player's level: the flagships' parts first, then ships, skill and turret.</summary>
public class CoreFleetSuggestUpgrade
{
    const string texts = "FleetUpgradeAll";

    readonly DtrlFleetSuggestUpgrade plan = new();

    public static IEnumerable<CustomUnit> flagships =>
        KzWorldData.fleetInUse.GetCustomUnitIds().Select(KzWorldData.player.sourceList.GetCustomUnit).Where(ship => ship != null && !ship.isError);

    static IEnumerable<DataGenericUnitEx> others
    {
        get
        {
            var fleet = KzWorldData.fleetInUse;
            return fleet.units.Append(fleet.skill).Append(fleet.turret).Where(KzWorldData.units.Has).Select(KzWorldData.units.Get);
        }
    }

    /// <param name="limitByLevel">Nothing is missing: all is at the player's level already.</param>
    public bool CanUpgrade(out string msg, out bool limitByLevel)
    {
        var canUpgrade = false;
        var limits = Limit.None;
        var genericLimit = CoreGenericUnitOper.LevelUpLimitType.None;
        foreach (var ship in flagships)
        {
            canUpgrade |= CoreFleetSuggestUpgradeCustomUnit.CanUpgrade(ship, out var limit);
            limits |= limit;
        }
        foreach (var unit in others) canUpgrade |= CoreFleetSuggestUpgradeGenericUnit.CanUpgrade(unit, ref genericLimit);
        return UpgradeTexts.OfCheck(texts, canUpgrade, limits | (Limit)genericLimit, out msg, out limitByLevel);
    }

    /// <summary>Plans the upgrade without buying it. The question to the player names the price.</summary>
    public bool Do(out bool upgradeComplete, out string msgResult, out string msgConfirm)
    {
        plan.Clear();
        var limits = Limit.None;
        var genericLimit = CoreGenericUnitOper.LevelUpLimitType.None;
        foreach (var ship in flagships) CoreFleetSuggestUpgradeCustomUnit.Do(plan, ship, ref limits);
        foreach (var unit in others) CoreFleetSuggestUpgradeGenericUnit.Do(plan, unit, ref genericLimit);
        return UpgradeTexts.OfPlan(texts, plan, limits | (Limit)genericLimit, out upgradeComplete, out msgResult, out msgConfirm);
    }

    /// <summary>The price of the last plan.</summary>
    public int moneyCost => plan.moneyCost;

    public TavoRequest Commit() => plan.Commit(autoClear: true);

    // ---- what it would cost with money and power to spare; each adds to the cost and returns the levels ----

    public static int CalcPartLevelUpCost(DataPart part, ref int moneyCost, int maxLevelAdd) =>
        AddCost(part.level, Deals.TargetLevel(part.level, maxLevelAdd, ConfigCommon._.PartMaxLevel), part.GetLevelUpMoneyCost, ref moneyCost);

    public static int CalcUnitLevelUpCost(DataGenericUnitEx unit, ref int cost, int maxLevelAdd) =>
        AddCost(unit.level, Deals.TargetLevel(unit.level, maxLevelAdd, ConfigCommon._.GenericUnitMaxLevel),
            KzWorldData.player.sourceMainPlayerList.GetGenericUnit(unit.name).GetLevelUpMoneyCost, ref cost);

    static int AddCost(int level, int target, Func<int, int> costAt, ref int cost)
    {
        var (levels, price) = Deals.Affordable(level, target, int.MaxValue, costAt);
        cost += price;
        return levels;
    }

    public static int CalcUpgradeAllCost()
    {
        var cost = 0;
        foreach (var unit in others) CalcUnitLevelUpCost(unit, ref cost, -1);
        foreach (var part in flagships.SelectMany(ship => CoreFleetSuggestUpgradeCustomUnit.PartsOf(ship.dataCustomUnit)))
            CalcPartLevelUpCost(part, ref cost, -1);
        return cost;
    }
}

/// <summary>A ship type, skill or turret as a step of an upgrade-all.</summary>
public static class CoreFleetSuggestUpgradeGenericUnit
{
    public static bool CanUpgrade(DataGenericUnitEx unit, ref CoreGenericUnitOper.LevelUpLimitType totalLimitType)
    {
        var canRise = CoreGenericUnitOper.CalcLevelUp(unit, 1, 0, out _, out _, out var limit);
        totalLimitType |= limit;
        return canRise;
    }

    public static bool Do(DtrlFleetSuggestUpgrade dtrl, DataGenericUnitEx unit, ref CoreGenericUnitOper.LevelUpLimitType totalLimitType)
    {
        var hasRisen = CoreGenericUnitOper.CalcLevelUp(unit, -1, dtrl.moneyCost, out var levels, out var price, out var limit);
        totalLimitType |= limit;
        dtrl.Add(unit.name, levels, price);
        return hasRisen;
    }
}

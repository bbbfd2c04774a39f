namespace Lampwarden.Game;

using Limit = CorePartOper.LevelUpLimitType;

/// <summary>Levels all parts of one ship towards the player's level, the hull first. Locked parts stay as they are.</summary>
public class CoreFleetSuggestUpgradeCustomUnit(CustomUnit unit)
{
    const string texts = "CustomUnitUpgradeAll";

    readonly DtrlFleetSuggestUpgrade plan = new();

    public CustomUnit unit { get; private set; } = unit;
    public Limit totalLimitType { get; private set; }

    public void Reset(CustomUnit unit)
    {
        if (unit != null) this.unit = unit;
        plan.Clear();
        totalLimitType = Limit.None;
    }

    /// <param name="limitByLevel">Nothing is missing: all is at the player's level already.</param>
    public bool CanUpgrade(out string msg, out bool limitByLevel) =>
        UpgradeTexts.OfCheck(texts, CanUpgrade(unit, out var limit), limit, out msg, out limitByLevel);

    /// <summary>Plans the upgrade without buying it. The question to the player names the price.</summary>
    public bool Do(out bool upgradeComplete, out string msgResult, out string msgConfirm)
    {
        plan.Clear();
        var limit = Limit.None;
        Do(plan, unit, ref limit);
        totalLimitType = limit;
        return UpgradeTexts.OfPlan(texts, plan, limit, out upgradeComplete, out msgResult, out msgConfirm);
    }

    public TavoRequest Commit() => plan.Commit(autoClear: true);

    // ---- as a step of a larger plan ----

    public static IEnumerable<DataPart> PartsOf(DataCustomUnit design) =>
        design.partIds.Select(KzWorldData.parts.all.GetValueOrDefault).OfType<DataPart>();

    public static bool CanUpgrade(CustomUnit unit, out Limit totalLimitType)
    {
        totalLimitType = Limit.None;
        foreach (var part in PartsOf(unit.dataCustomUnit))
        {
            var canRise = CorePartOper.CalcLevelUp(unit, part, 1, 0, 0, out _, out _, out _, out var limit, onlyLevelUpWithoutLock: true);
            totalLimitType |= limit;
            if (canRise) return true;
        }
        return false;
    }

    public static bool Do(DtrlFleetSuggestUpgrade dtrl, CustomUnit unit, ref Limit totalLimitType)
    {
        // The hull and its cores need no power but supply it, and more with every level: the other parts may count on that.
        var parts = PartsOf(unit.dataCustomUnit).ToLookup(part => part.powerCost == 0);
        var hasRisen = Plan(dtrl, unit, parts[true], 0, ref totalLimitType);
        return Plan(dtrl, unit, parts[false], dtrl.PowerGainOf(unit), ref totalLimitType) || hasRisen;
    }

    static bool Plan(DtrlFleetSuggestUpgrade dtrl, CustomUnit unit, IEnumerable<DataPart> parts, int powerGain, ref Limit totalLimitType)
    {
        var hasRisen = false;
        foreach (var part in parts)
        {
            hasRisen |= CorePartOper.CalcLevelUp(unit, part, -1, dtrl.moneyCost, dtrl.PowerCostOf(unit) - powerGain,
                out var levels, out var price, out var power, out var limit, onlyLevelUpWithoutLock: true);
            totalLimitType |= limit;
            dtrl.Add(unit.dataCustomUnit, part, levels, price, power);
        }
        return hasRisen;
    }
}

/// <summary>What an upgrade-all tells the player. The keys of fleet and ship differ only in their beginning.</summary>
static class UpgradeTexts
{
    static string WhyNot(string texts, Limit limit) =>
        KzUIUtils.Msg(limit.HasFlag(Limit.ByMoney) ? "NoEnoughMoney" : limit.HasFlag(Limit.ByPower) ? "NoEnoughPower" : texts + "_NoNeed");

    public static bool OfCheck(string texts, bool canUpgrade, Limit limit, out string msg, out bool limitByLevel)
    {
        msg = canUpgrade ? "" : WhyNot(texts, limit);
        limitByLevel = !canUpgrade && limit == Limit.None;
        return canUpgrade;
    }

    public static bool OfPlan(string texts, DtrlFleetSuggestUpgrade plan, Limit limit, out bool isComplete, out string result, out string question)
    {
        var hasSteps = plan.partLevelUps.Count + plan.unitLevelUps.Count > 0;
        isComplete = hasSteps && limit == Limit.None;
        var ending = limit.HasFlag(Limit.ByMoney) ? "_UncompleteByMoney" : limit.HasFlag(Limit.ByPower) ? "_UncompleteByPower" : "_Complete";
        result = hasSteps ? Priced(texts + ending) : WhyNot(texts, limit);
        question = hasSteps ? Priced(texts + "Confirm" + ending) : result;
        return hasSteps;

        string Priced(string key) => KzUIUtils.Msg(key, plan.moneyCost, Deals.playerLevel);
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Changes to the parts of a ship, in its model and in the records alike. Sending them is the caller's task.</summary>
public static class CorePartOper
{
    [Flags]
    public enum LevelUpLimitType { None = 0, ByMoney = 2, ByPower = 4 }

    /// <summary>
    /// Puts a part into a slot. What was there goes to the warehouse, unless the part comes from another slot of the same
    /// ship: then the two change places. A part from another ship leaves that one, which is saved and recalculated.
    /// </summary>
    /// <returns>False when the part's model could not be made; then nothing has changed.</returns>
    public static bool Install(CustomUnit unit, Slot slot, DataPart installPart, bool saveAndRecalcAtOnce)
    {
        if (installPart.isInstalled && installPart.installOn != unit.customUnitId &&
            unit.player.sourceList.GetPart(installPart).Lives(out var elsewhere))
            Uninstall(elsewhere);
        var part = unit.Object.AllBelow<Part>(inactiveToo: true).Find(own => own.dataPart == installPart);
        if (part == null) part = Part.CreateSinglePartForShow(installPart);
        if (part == null) return false;

        var formerSlot = part.slotPlug;
        var displaced = slot.partPlugin;
        if (formerSlot == slot) return true;
        part.PlugOut();
        if (displaced != null && formerSlot == null) ToWarehouse(displaced);
        else if (displaced != null)
        {
            displaced.PlugOut();
            displaced.PlugIn(formerSlot);
        }
        part.PlugIn(slot);
        installPart.installOn = unit.customUnitId;
        if (saveAndRecalcAtOnce) SaveAndRecalc(unit);
        return true;
    }

    public static void Uninstall(Part part)
    {
        var unit = (CustomUnit)part.unit;
        ToWarehouse(part);
        SaveAndRecalc(unit);
    }

    static void ToWarehouse(Part part)
    {
        part.PlugOut();
        part.dataPart.installOn = 0;
        part.Object.Destroy();
    }

    static void SaveAndRecalc(CustomUnit unit)
    {
        unit.SaveSlots();
        unit.Recalc();
    }

    /// <summary>Levels have been bought for the records; the model follows.</summary>
    public static void FollowRecords(CustomUnit unit)
    {
        foreach (var part in unit.Object.AllBelow<Part>(inactiveToo: true)) part.SetLevel(part.dataPart.level);
        unit.Recalc();
    }

    /// <summary>
    /// The message that says why a part from the warehouse may not go into a slot; null when it may. What is in the slot leaves its power
    /// to the new part.
    /// </summary>
    public static string ReasonAgainstInstall(DataPart part, CustomUnit unit, Slot slot) => ReasonAgainstInstall(part, unit, PowerIn(slot));

    /// <summary>The message that says why a part may go into no slot of a ship; null when it may go into one of them.</summary>
    public static string ReasonAgainstInstall(DataPart part, CustomUnit unit)
    {
        var slots = unit.rootPart.Object.AllBelow<Slot>().Where(slot => slot.slotEnable == part.sub && slot.IsUnlock(unit.rootPart.star));
        return ReasonAgainstInstall(part, unit, slots.Select(PowerIn).DefaultIfEmpty().Max());
    }

    static int PowerIn(Slot slot) => slot.partPlugin != null ? slot.partPlugin.dataPart.powerCost : 0;

    static string ReasonAgainstInstall(DataPart part, CustomUnit unit, int freedPower)
    {
        if (part.powerCost > 0 && part.powerCost > unit.leftPower + freedPower) return KzUIUtils.Msg("NoEnoughPower");
        if (Deals.playerLevel < part.level) return KzUIUtils.Msg("PartPluginLevelLimit");
        var isSecondUnique = part.quality == PartQuality.Unique9
            && unit.allParts.Any(other => other.quality == PartQuality.Unique9 && other.Name == part.name);
        if (isSecondUnique) return KzUIUtils.Msg("UniquePartInstallOnlyOne");
        return Part.FitsHull(part, unit) ? null : KzUIUtils.Msg("PartLimitMainFrameDismatch");
    }

    /// <summary>How far a part can be levelled with what is left of money and power after the rest of a plan.</summary>
    public static bool CalcLevelUp(CustomUnit unit, DataPart dataPart, int maxLevelAdd, int moneyCostAccumulated, int powerUseAccumulated,
        out int levelAdd, out int moneyCost, out int powerCostAdd, out LevelUpLimitType limitType, bool onlyLevelUpWithoutLock)
    {
        levelAdd = 0;
        moneyCost = 0;
        powerCostAdd = 0;
        limitType = LevelUpLimitType.None;
        if (onlyLevelUpWithoutLock && dataPart.isLock) return false;

        var target = Deals.TargetLevel(dataPart.level, maxLevelAdd, ConfigCommon._.PartMaxLevel);
        for (var level = dataPart.level; level < target; level++)
        {
            var price = dataPart.GetLevelUpMoneyCost(level);
            var morePower = dataPart.GetPowerCost(level + 1, dataPart.star) - dataPart.powerCost;
            if (moneyCostAccumulated + moneyCost + price > Deals.money) limitType = LevelUpLimitType.ByMoney;
            else if (powerUseAccumulated + morePower > unit.leftPower) limitType = LevelUpLimitType.ByPower;
            if (limitType != LevelUpLimitType.None) break;
            levelAdd++;
            moneyCost += price;
            powerCostAdd = morePower;
        }
        return levelAdd > 0;
    }
}

namespace Lampwarden.Game;

public static class CoreGenericUnitOper
{
    [Flags]
    public enum LevelUpLimitType { None = 0, ByMoney = 2 }

    /// <summary>How far a ship type, skill or turret can be levelled with the money that the rest of a plan leaves.</summary>
    public static bool CalcLevelUp(DataGenericUnitEx unit, int maxLevelAdd, int moneyCostAccumulated,
        out int levelAdd, out int moneyCost, out LevelUpLimitType limitType)
    {
        var target = Deals.TargetLevel(unit.level, maxLevelAdd, ConfigCommon._.GenericUnitMaxLevel);
        var source = KzWorldData.player.sourceMainPlayerList.GetGenericUnit(unit.name);
        (levelAdd, moneyCost) = Deals.Affordable(unit.level, target, Deals.money - moneyCostAccumulated, source.GetLevelUpMoneyCost);
        limitType = unit.level + levelAdd < target ? LevelUpLimitType.ByMoney : LevelUpLimitType.None;
        return levelAdd > 0;
    }
}

namespace Lampwarden.Game;

/// <summary>What drivers cost on one ship type. Blueprints in a price are that ship's own.</summary>
public readonly struct DriverPrices(Kz2GenericSource ship)
{
    public AmountChangeList create => ConfigDriver._.CreateRandomCost.BindType(ship.name);
    public AmountChange uninstall => ConfigDriver._.UninstallCost.BindType(ship.name);

    public AmountChange SlotUnlock(int slot) => ConfigDriver._.SlotUnlockCost[slot].BindType(ship.name);

    /// <summary>The price of some levels together. Larger ships pay more.</summary>
    public AmountChangeList LevelUp(DataDriver driver, int levels = 1)
    {
        var sum = ConfigDriver._.LevelUpCost.GetAmount0().BindType(ship.name);
        for (var level = driver.level; level < driver.level + levels; level++)
            sum = sum.Add(ConfigDriver._.LevelUpCost.Get(level, driver.quality).BindType(ship.name).Multiply(ship.research.levelCostFactor));
        return sum;
    }

    /// <summary>Says what the player lacks to pay a price; null when nothing is lacking.</summary>
    public static string Shortage(AmountChangeList price) => price.CheckBalance(out var message) ? null : message;
    public static string Shortage(AmountChange price) => price.CheckBalance(out var message) ? null : message;
}

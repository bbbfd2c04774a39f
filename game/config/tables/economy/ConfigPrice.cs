using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What growing and starting over costs.</summary>
[XmlRoot("Price")]
public class ConfigPrice
{
    public TavoXmlValueGrowthInt UnitLevelUpMoneyCost, SkillLevelUpMoneyCost, TurretLevelUpMoneyCost;
    public AmountChange TalentTechResetCost, CustomUnitStatPointResetCost, ShopBlackMarketeRefreshCost, ShopP5v5RefreshCost;

    public static ConfigPrice _;
    public static bool Init() => TableFile.Load<ConfigPrice>("Data/Config", "Price", table => _ = table);

    /// <param name="level">The level that is left.</param>
    /// <param name="factor">Of the ship, by its size.</param>
    public static int GetUnitLevelUpMoneyCost(int level, float factor) => (int)(_.UnitLevelUpMoneyCost.Get(level - 1, 0) * factor);
    public static int GetSkillLevelUpMoneyCost(int level) => _.SkillLevelUpMoneyCost.Get(level - 1, 0);
    public static int GetTurretLevelUpMoneyCost(int level) => _.TurretLevelUpMoneyCost.Get(level - 1, 0);
}

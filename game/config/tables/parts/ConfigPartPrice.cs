using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What parts cost, bring and turn into. Lists go by quality.</summary>
[XmlRoot("PartPrice")]
public class ConfigPartPrice
{
    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<int>[] ResolvePrice_BillCostPerStar;
    [XmlArrayItem("Quality"), Length(10, 10)] public InfoRewardList[] Resolve;

    // What one more star costs. The growth counts the stars that the part has.
    [XmlArrayItem("Quality"), Length(10, 10)] public InfoConsumeList[] StarUp, StarUpMainFrame;

    // Shares of the part's base value.
    public TavoXmlField<float> PartLevelUpMoneyCost_BaseValueBaseFactor, PartLevelUpMoneyCost_BaseValueLevelFactor;
    public TavoXmlField<float> PartSellPrice_BaseValueBaseFactor, PartSellPrice_BaseValueLevelFactor;

    public static ConfigPartPrice _;
    public static bool Init() => TableFile.Load<ConfigPartPrice>("Data/Config", "PartPrice", table => _ = table);

    static List<InfoConsume> StarUpConsumes(DataPart partData) =>
        (partData.type == PartType.MainFrame ? _.StarUpMainFrame : _.StarUp)[partData.quality].consumes;

    /// <summary>What the next star costs. The growth of the costs counts the stars before it.</summary>
    public static IEnumerable<InfoConsume> GetStarUpConsumes(DataPart partData) => StarUpConsumes(partData).Where(partData.StarUpConsumeFilter);

    // ---- taking a starred part apart ----

    public static int GetResolveBillCost(DataPart partData) => partData.star * _.ResolvePrice_BillCostPerStar[partData.quality];

    /// <summary>
    /// What comes back when a starred part is taken apart: the material of its stars, and for random parts that of the part itself,
    /// once more for each star.
    /// </summary>
    public static PlayerItemChange GetResolveMaterial(DataPart partData)
    {
        var stars = StarUpConsumes(partData)[0];
        var amount = Enumerable.Range(0, partData.star).Sum(star => stars.GetAmount(star, 0));
        if (PartQuality.IsRandomQuality(partData.quality)) amount += _.Resolve[partData.quality].rewards[0].amount * (partData.star + 1);
        return new PlayerItemChange(stars.name, amount);
    }

    /// <param name="level">Below 1: the part's own.</param>
    public static int GetPartLevelUpMoneyCost(DataPart partData, int level) => Price(partData, _.PartLevelUpMoneyCost_BaseValueBaseFactor,
        _.PartLevelUpMoneyCost_BaseValueLevelFactor, (level >= 1 ? level : partData.level) - 1);

    public static int GetPartSellMoney(DataPart partData) => Price(partData, _.PartSellPrice_BaseValueBaseFactor,
        _.PartSellPrice_BaseValueLevelFactor, partData.level - 1 + ConfigPartGrowth.starUpAddFactor * partData.star);

    static int Price(DataPart partData, float basic, float perLevel, float levels) =>
        (int)MathF.Round((basic + perLevel * levels) * partData.baseValue, MidpointRounding.ToEven);
}

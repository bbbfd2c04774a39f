using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The caps that everything grows up to.</summary>
[XmlRoot("Common")]
public class ConfigCommon
{
    public TavoXmlField<float> SkillPublicCD, SkillCooldownPercentReduceMaxLimit;
    [Range(1, 99)] public TavoXmlField<int> PlayerBaseMaxLevel, GenericUnitMaxLevel, PartMaxLevel;
    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<int>[] PartMaxStar;
    [XmlArrayItem("Star")] public TavoXmlField<int>[] PartStarLevelRequire;
    public TavoXmlValueGrowthFloat PlayerBaseLevelExpRequire;

    public static ConfigCommon _;
    public static bool Init() => TableFile.Load<ConfigCommon>("Data/Config", "Common", table =>
    {
        for (var level = 1; level < table.PlayerBaseMaxLevel; level++)
            if (table.PlayerBaseLevelExpRequire.GetInt(level, 0) < 1 && !XmlReview.IsOn)
                throw new FormatException($"Level {level} would be left without any experience.");
        _ = table;
    });
}

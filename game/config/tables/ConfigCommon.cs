using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The caps that everything grows up to.</summary>
[XmlRoot("Common")]
public class ConfigCommon
{
    public TavoXmlField<float> SkillPublicCD, SkillCooldownPercentReduceMaxLimit;
    public TavoXmlField<int> PlayerBaseMaxLevel, GenericUnitMaxLevel, PartMaxLevel;
    [XmlArrayItem("Quality")] public TavoXmlField<int>[] PartMaxStar;
    [XmlArrayItem("Star")] public TavoXmlField<int>[] PartStarLevelRequire;
    public TavoXmlValueGrowthFloat PlayerBaseLevelExpRequire;

    public static ConfigCommon _;
    public static bool Init() => TableFile.Load<ConfigCommon>("Data/Config", "Common", table => _ = table);
}

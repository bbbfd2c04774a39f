using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;
using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>How everything about a part grows with its level, its stars, its potential and its quality.</summary>
[XmlRoot("PartGrowth")]
public class ConfigPartGrowth
{
    public TavoXmlField<float> PowerCostLevelUpAddRate, PowerCostStarUpAddRate;
    public TavoXmlField<float> PotentialAttrBaseFactor, PotentialAttrLevelUpFactor, PotentialCharBaseFactor, PotentialCharLevelUpFactor;
    public TavoXmlField<float> StarUpAddFactor, StarUpCharBaseAddPercent, StarUpSkillLevelFactor, SkillAttrAddPercentByPowerLeft;
    public TavoXmlField<float> BaseValueSpecialQualityFactor, BaseValueRandomQualityFactor;
    public TavoXmlField<float> GenericScoreRandomQualityFactor, GenericScoreRandomQualityAffixBase, GenericScoreSpecialQualityFactor;
    public TavoXmlField<float> ScoreBaseValueFactor, ScoreLevelAddRate, ScoreStarCharAddRate, ScoreIlvlAddRate;
    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<float>[] StarUpAddFactorAddByQuality, StarUpAddPotentiaAddByQuality;
    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<float>[] StarUpCharBaseAddPercentAddByQuality, StarUpSkillLevelFactorAddByQuality;
    [XmlArrayItem("Quality"), Length(10, 10)] public TavoXmlField<float>[] StarUpUnlockCharValueAddRate;
    [XmlArrayItem("PartSub"), Length(10, 10)] public TavoXmlField<float>[] BaseValuePartSubFactor;

    public static ConfigPartGrowth _;

    // Factors as plain numbers, since they are read for every attribute of every part.
    public static float starUpAddFactor, starUpCharBaseAddPercent, starUpSkillLevelFactor;
    public static float potentialAttrLevelUpFactor, potentiaCharLevelUpFactor, potentiaCharBaseFactor;
    public static float powerCostLevelUpAddRate, powerCostStarUpAddRate;
    public static float[] qualityStarUpAddFactor = [], qualityPotentialStarUpAddFactor = [];
    public static float[] qualityStarUpCharBaseAddPercent = [], qualityStarUpSkillLevelFactor = [];

    public static bool Init() => TableFile.Load<ConfigPartGrowth>("Data/Config", "PartGrowth", Take);

    static void Take(ConfigPartGrowth table)
    {
        var stars = Sum(table.StarUpAddFactor, table.StarUpAddFactorAddByQuality);
        var chars = Sum(table.StarUpCharBaseAddPercent, table.StarUpCharBaseAddPercentAddByQuality);
        var skills = Sum(table.StarUpSkillLevelFactor, table.StarUpSkillLevelFactorAddByQuality);
        var potential = Sum(0, table.StarUpAddPotentiaAddByQuality);
        starUpAddFactor = table.StarUpAddFactor;
        starUpCharBaseAddPercent = table.StarUpCharBaseAddPercent;
        starUpSkillLevelFactor = table.StarUpSkillLevelFactor;
        potentialAttrLevelUpFactor = table.PotentialAttrLevelUpFactor;
        potentiaCharLevelUpFactor = table.PotentialCharLevelUpFactor;
        potentiaCharBaseFactor = table.PotentialCharBaseFactor;
        powerCostLevelUpAddRate = table.PowerCostLevelUpAddRate;
        powerCostStarUpAddRate = table.PowerCostStarUpAddRate;
        qualityStarUpAddFactor = stars;
        qualityStarUpCharBaseAddPercent = chars;
        qualityStarUpSkillLevelFactor = skills;
        qualityPotentialStarUpAddFactor = potential;
        _ = table;
    }

    static float[] Sum(float basic, TavoXmlField<float>[] byQuality) => Array.ConvertAll(byQuality, add => basic + add.value);

    // ---- factors ----

    public static float GetAttrStarUpFactor(int quality, int potential) =>
        qualityStarUpAddFactor[quality] + qualityPotentialStarUpAddFactor[quality] * potential;

    public static float GetPotentiaAttrLevelUpFactor(int p) => potentialAttrLevelUpFactor * p + 1;
    public static float GetPotentiaCharLevelUpFactor(int p) => potentiaCharLevelUpFactor * p + 1;
    public static float GetPotentiaCharBaseFactor(int p) => potentiaCharBaseFactor * p + 1;

    static float StarFactor(Part part) => GetAttrStarUpFactor(part.quality, part.potential);
    static float LevelFactor(Part part) => GetPotentiaAttrLevelUpFactor(part.potential);

    // ---- attributes: whole ones are cut, others rounded to one decimal ----

    public static void GetUp(out int levelUp, out int starUp, Part part, int base1, int levelUp1, int starUp1)
    {
        levelUp = (int)(LevelFactor(part) * ((part.level - 1) * levelUp1));
        starUp = (int)(StarFactor(part) * (part.star * levelUp1)) + part.star * starUp1;
    }

    public static void GetUp(out float levelUp, out float starUp, Part part, float base1, float levelUp1, float starUp1)
    {
        levelUp = F(LevelFactor(part) * ((part.level - 1) * levelUp1));
        starUp = part.star * starUp1 + F(part.star * levelUp1 * StarFactor(part));
    }

    public static void GetOneLevelUpAdd(out int value, Part part, int base1, int levelUp1, int starUp1) =>
        value = (int)(LevelFactor(part) * levelUp1);
    public static void GetOneLevelUpAdd(out float value, Part part, float base1, float levelUp1, float starUp1) =>
        value = F(LevelFactor(part) * levelUp1);
    public static void GetOneStarUpAdd(out int value, Part part, int base1, int levelUp1, int starUp1) =>
        value = starUp1 + (int)(StarFactor(part) * levelUp1);
    public static void GetOneStarUpAdd(out float value, Part part, float base1, float levelUp1, float starUp1) =>
        value = F(StarFactor(part) * levelUp1) + starUp1;

    // ---- characteristics ----

    public static float GetCharFloat(float valueBase, float valueLevelUpAdd, float valueStarUpAdd, float starLevelFactor,
        int level, int star, int potential, int quality) =>
        F(GetChar(valueBase, valueLevelUpAdd, valueStarUpAdd, starLevelFactor, level, star, quality));

    public static int GetCharInt(float valueBase, float valueLevelUpAdd, float valueStarUpAdd, float starLevelFactor,
        int level, int star, int potential, int quality) =>
        I(GetChar(valueBase, valueLevelUpAdd, valueStarUpAdd, starLevelFactor, level, star, quality));

    static float GetChar(float valueBase, float valueLevelUpAdd, float valueStarUpAdd, float starLevelFactor, int level, int star, int quality)
    {
        var grown = valueBase + (level - 1) * valueLevelUpAdd
            + (star * valueStarUpAdd + valueLevelUpAdd * qualityStarUpAddFactor[quality] * star * starLevelFactor);
        return grown + grown * (star * qualityStarUpCharBaseAddPercent[quality]) * 0.01f;
    }

    // ---- skills: without a quality they grow as common ones ----

    public static float GetSkillLevelUp(int level, int star, float levelUp1, int quality, float starLevelFactor,
        out float starUpAdd, out float starUpAdd1)
    {
        starUpAdd1 = GetOneSkillStarUpAdd(level, star, levelUp1, quality) * starLevelFactor;
        starUpAdd = starUpAdd1 * star;
        return (level - 1) * levelUp1 + starUpAdd;
    }

    public static float GetSkillStarUp(int level, int star, float starUp1, int quality) => star * starUp1;
    public static float GetOneSkillStarUpAdd(int level, int star, float levelUp1, int quality) =>
        qualityStarUpSkillLevelFactor[Math.Max(0, quality)] * levelUp1;

    // ---- one number for level and stars together ----

    public static float GetGenericLevel(int level, int star, int quality) => Cut(qualityStarUpAddFactor[quality] * star + (level - 1));
    public static float GetSkillenericLevel(int level, int star, int quality) =>
        Cut(qualityStarUpSkillLevelFactor[Math.Max(0, quality)] * star + (level - 1));
    static float Cut(float level) => (int)(level * 100) * 0.01f;
}

using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>New ones come last: what players have learned stands in older stores in this order.</summary>
public enum KzTalentTechType
{
    LightAttackAdd, LightHpAdd, LightSpeedUp, LightDodge, MiddleAttackAdd, MiddleHpAdd, MiddleDefencePenetrate, MiddleCrit,
    HeavyAttackAdd, HeavyHpAdd, HeavyHP, HeavyShield, CommonBasePowerUp, CommonBuildPointRecoverAdd, CommonSkillPointRecoverAdd,
    CommonBuildPointInit, CommonReinforceLight, CommonReinforceMiddle, CommonReinforceHeavy, CommonTurretGetSkillPoint, CommonAntiDamageAdd,
    CritProbAdd, CritAttackAddPercent, Greed, AllDefenceAddPercent, AllAttackAddPercent,
}

public enum KzTalentTechClassify { HeavyUnit, LightUnit, MiddleUnit, Common }

/// <summary>A talent: up to three values that grow with its level, and what must be learned before.</summary>
[XmlType("Tech")]
public class InfoTalentTech
{
    [XmlAttribute] public KzTalentTechType type;
    [XmlAttribute] public int id;
    [XmlAttribute] public KzTalentTechClassify classify;
    [XmlAttribute] public int maxLevel;
    [XmlAttribute] public float value, value2, value3, valueLevelUpAdd, value2LevelUpAdd, value3LevelUpAdd;

    /// <summary>What must be learned before: nothing, "Classify" with a branch, or the name of another talent.</summary>
    [XmlAttribute] public string front = "";
    [XmlAttribute] public int frontParam;
}

[XmlRoot("KzTalentTechDefine")]
public partial class KzTalentTechDefine
{
    [XmlArrayItem("Tech")] public List<InfoTalentTech> techs = [];

    public static KzTalentTechDefine inst;
    public static bool Init() => TableFile.Load<KzTalentTechDefine>("Data/Define", "TalentTech", table =>
    {
        // What a player has learned travels as one digit for each talent, so none may have more than nine levels.
        if (table.techs.Find(tech => tech.maxLevel > 9) is { } tech && !XmlReview.IsOn)
            throw new InvalidDataException($"{tech.type} has more than 9 levels.");
        inst = table;
    });
    public static InfoTalentTech Get(KzTalentTechType techType) => inst.techs.Find(t => t.type == techType);
    public static InfoTalentTech Get(int id) => inst.techs.Find(t => t.id == id);
}

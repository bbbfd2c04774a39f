using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a skill is, one document each under "Data/Info/Skill". The file's name is the skill's.</summary>
[XmlRoot("Skill")]
public partial class InfoSkill
{
    public class Generic
    {
        [XmlAttribute("class")] public string clazz = "";
        [XmlAttribute] public SkillMode mode = SkillMode.Passive;
        [XmlAttribute] public SkillCategory category;
        [XmlAttribute] public float cooldown, minCooldown, duration;
        [XmlAttribute] public bool cancelable, checkTargetOnCasting, breakable = true, special, allowMulti;
        [XmlAttribute] public string exclusive = "", icon = "";

        /// <summary>No cooldown can fall below the least that holds for all skills.</summary>
        internal void Normalize()
        {
            if (cooldown < 0) cooldown = minCooldown = 0;
            if (cooldown == 0) return;
            float least = ConfigCommon._.SkillPublicCD;
            if (minCooldown <= 0) minCooldown = cooldown * (1 - ConfigCommon._.SkillCooldownPercentReduceMaxLimit);
            minCooldown = Math.Max(minCooldown, least);
            cooldown = Math.Max(cooldown, least);
        }
    }

    public class Target
    {
        [XmlAttribute] public SkillTargetType type = SkillTargetType.None;
        [XmlAttribute] public string finder = "";
        [XmlAttribute] public bool allowNoTargetCast;
        [XmlAttribute] public float castDistance, castRadius;
        [XmlAttribute] public int castDistanceFlag;
    }

    /// <summary>Lets attributes grow with a sum over the ship's parts.</summary>
    public class GainUnitSummaryAttr
    {
        [XmlAttribute] public UnitSummaryAttrType type;
        [XmlAttribute] public string name = "";
        [XmlAttribute] public float factor = 1;
    }

    [XmlIgnore] public string name = "";
    [XmlElement("Generic")] public Generic generic = new();
    [XmlElement("Target")] public Target target = new();
    [XmlElement("Info")] public Param info = new();
    [XmlElement("AttrBase")] public Param attrBase = new();
    [XmlElement("AttrLevelUp")] public Param attrLevelUp = new();
    [XmlElement("AttrStarUp")] public Param attrStarUp = new();
    [XmlElement("AttrStarLevelFactor")] public Param attrStarLevelFactor;
    [XmlElement("AttrLimit")] public Param attrLimit;
    [XmlElement("AttrGain")] public Param attrGain;
    [XmlElement("AttrSpecialUp")] public Param attrSpecialUp;
    [XmlElement("GainUnitSummaryAttr")] public GainUnitSummaryAttr[] gainUnitSummaryAttr;
    [XmlElement("UseEffect")] public InfoUseEffect infoUseEffect = new();
    [XmlElement("UseAnim")] public InfoUseAnim infoUseAnim = new();
    [XmlElement("EffectList")] public InfoEffectList infoEffectList = [];

    // ---- what it can gain ----

    public bool canLevelUp => attrLevelUp.Count > 0;
    public bool canAttrGain => attrGain is { Count: > 0 };
    public bool canSpecialUp => attrSpecialUp is { Count: > 0 };
    public bool isAttack => attrBase.ContainsKey("attack") || info.ContainsKey("isAttack");
    public bool isAttackCount => attrBase.ContainsKey("attackCount");
    public bool isDuration => generic.duration > 0;
    public bool isCooldown => generic.cooldown > 0;
    public bool IsCharTarget(string target) => target == name;

    // ---- the table ----

    static Dictionary<string, InfoSkill> _dict = [];

    public static IReadOnlyCollection<string> Names => _dict.Keys;

    public static bool Init() => TableFile.Load(nameof(InfoSkill), () =>
    {
        _dict = [];
        TavoResourceManager.instance.LoadAllXmlData<InfoSkill>("Data/Info/Skill", Add, true);
        return _dict.Count > 0;
    });

    internal static void Add(string name, InfoSkill skill)
    {
        try
        {
            skill.name = name;
            skill.generic.Normalize();
            skill.attrGain ??= skill.attrLevelUp;
            _dict.Add(name, skill);
        }
        catch (Exception error)
        {
            TavoLog.Error($"Info/Skill/{name} has some error: {error.Message}");
        }
    }

    public static InfoSkill Get(string name)
    {
        if (_dict.TryGetValue(name, out var skill)) return skill;
        TavoLog.Error("Get skill info fail: " + name);
        return null;
    }
}

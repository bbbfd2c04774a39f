using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The numbers of a skill by name, as one part of a ship carries it. For texts it also says where each of them comes from.
/// </summary>
public class SkillAttr
{
    public const int CooldownFactor = 100;

    /// <summary>What the skill's definition says beside its numbers.</summary>
    public Param info = [];

    /// <summary>The final numbers, by name.</summary>
    public readonly Dictionary<string, float> attr = [];

    /// <summary>The numbers with levels and stars. Percentages that come on top start from here, so that they do not multiply each other.</summary>
    public readonly Dictionary<string, float> attrBase = [];

    // Where the numbers come from; filled on request. Those with a 1 are for one level, star or point.
    public readonly Dictionary<string, float> attrBase1 = [], attrLevelUp1 = [], attrStarUp1 = [], attrSpecialUp1 = [];
    public readonly Dictionary<string, float> attrLevelUp = [], attrStarUp = [], attrSP = [], attrPowerLeft = [], attrSA = [];

    /// <summary>What characteristics add to the numbers; the other three tell its kinds apart.</summary>
    public readonly Dictionary<string, float> attrChar = [], attrCharNormal = [], attrSpecial = [], attrSpecialAddPercent = [];

    public int attackCount, attackCountBase, attackCountCharAdd;
    public float duration, durationBase, durationCharAdd;
    public float cooldown, cooldownBase, cooldownCharSubValue, cooldownCharSubPointPercent;
    public int cooldownCharSubPoint;

    /// <summary>The keys that somebody has asked for. Only the content check keeps them, to find numbers that nobody reads.</summary>
    internal HashSet<string> asked;

    public float Get(string key, float defaultValue = 0)
    {
        if (XmlReview.IsOn) (asked ??= []).Add(key);
        return attr.GetValueOrDefault(key, defaultValue);
    }

    /// <summary>The number, cut to a whole one.</summary>
    public int GetInt(string key, int defaultValue = 0) => (int)Get(key, defaultValue);

    public float GetBase(string key) => attrBase.GetValueOrDefault(key);
    public float GetBase1(string key) => attrBase1.GetValueOrDefault(key);
    public float GetLevelUp1(string key) => attrLevelUp1.GetValueOrDefault(key);
    public float GetStarUp1(string key) => attrStarUp1.GetValueOrDefault(key);
    public float GetLevelUp(string key) => attrLevelUp.GetValueOrDefault(key);
    public float GetStarUp(string key) => attrStarUp.GetValueOrDefault(key);
    public float GetChar(string key) => attrChar.GetValueOrDefault(key);
    public float GetCharNormal(string key) => attrCharNormal.GetValueOrDefault(key);
    public float GetSP(string key) => attrSP.GetValueOrDefault(key);
    public float GetSA(string key) => attrSA.GetValueOrDefault(key);
    public float GetPowerLeft(string key) => attrPowerLeft.GetValueOrDefault(key);
    public float GetSpecialUp1(string key) => attrSpecialUp1.GetValueOrDefault(key);
    public float GetSpecialAddPercent(string key) => attrSpecialAddPercent.GetValueOrDefault(key);
    public float GetSpecial(string key) => attrSpecial.GetValueOrDefault(key);

    public void Clear()
    {
        attr.Clear();
        attrBase.Clear();
        ReadOnlySpan<Dictionary<string, float>> sources =
        [
            attrBase1, attrLevelUp1, attrStarUp1, attrSpecialUp1, attrLevelUp, attrStarUp, attrSP, attrPowerLeft, attrSA,
            attrChar, attrCharNormal, attrSpecial, attrSpecialAddPercent,
        ];
        foreach (var source in sources) source.Clear();
    }

    /// <param name="unit">Null for a part on the shelf.</param>
    /// <param name="detail">Whether to note the sources, too.</param>
    public void Load(SkillInfo skill, Unit unit, bool detail)
    {
        var definition = skill.infoSkill;
        Clear();
        info = definition.info;
        LoadTimes(skill, definition.generic);
        LoadBase(definition.attrBase, detail);
        Grow(skill, definition, detail);
        CountShots(skill, detail);
        foreach (var key in GainsOf(definition))
            if (key != "attackCount") Gain(key, skill, unit, detail);
        if (skill.specialAddPercent > 0 || skill.specialUp > 0) LoadSpecial(skill, definition.attrSpecialUp, detail);
        if (unit != null) LoadSummary(definition, unit, detail);
        Limit(definition.attrLimit);
    }

    IEnumerable<string> GainsOf(InfoSkill definition) => definition.attrGain.Keys.Where(attrBase.ContainsKey);

    static void Add(Dictionary<string, float> to, string key, float value) => to[key] = to.GetValueOrDefault(key) + value;

    void LoadTimes(SkillInfo skill, InfoSkill.Generic generic)
    {
        durationBase = generic.duration;
        durationCharAdd = skill.durationAddChar;
        duration = durationBase + durationCharAdd;

        cooldownBase = generic.cooldown;
        cooldownCharSubPoint = skill.cdReducePointChar;
        var share = (float)cooldownCharSubPoint / (cooldownCharSubPoint + CooldownFactor);
        cooldownCharSubPointPercent = share * 100;
        cooldownCharSubValue = share * cooldownBase;
        cooldown = SkillInfo.GetCooldown(skill.infoSkill, cooldownCharSubPoint);
    }

    void LoadBase(Param written, bool detail)
    {
        foreach (var key in written.Keys)
        {
            attr[key] = attrBase[key] = written.GetFloat(key, 0);
            if (detail) attrBase1[key] = attrBase[key];
        }
        if (duration > 0) attr["duration"] = duration;
        if (cooldown > 0) attr["cooldown"] = cooldown;
    }

    void Grow(SkillInfo skill, InfoSkill definition, bool detail)
    {
        var levels = skill.level - 1;
        var stars = skill.star;
        foreach (var key in definition.attrLevelUp.Keys.Where(attrBase.ContainsKey))
        {
            var aLevel = definition.attrLevelUp.GetFloat(key, 0);
            var starFactor = definition.attrStarLevelFactor?.GetFloat(key, 1) ?? 1;
            var aStar = ConfigPartGrowth.GetOneSkillStarUpAdd(skill.level, stars, aLevel * starFactor, skill.quality);
            Add(attr, key, levels * aLevel + aStar * stars);
            Add(attrBase, key, levels * aLevel + aStar * stars);
            if (!detail) continue;
            attrLevelUp1[key] = aLevel;
            attrLevelUp[key] = levels * aLevel + aStar * stars;
            attrStarUp1[key] = aStar;
            attrStarUp[key] = aStar * stars;
        }
        foreach (var key in definition.attrStarUp.Keys.Where(attrBase.ContainsKey))
        {
            var aStar = definition.attrStarUp.GetFloat(key, 0);
            Add(attr, key, stars * aStar);
            Add(attrBase, key, stars * aStar);
            if (!detail) continue;
            Add(attrStarUp1, key, aStar);
            Add(attrStarUp, key, stars * aStar);
        }
    }

    void CountShots(SkillInfo skill, bool detail)
    {
        attackCount = attackCountBase = attackCountCharAdd = 0;
        if (!attr.TryGetValue("attackCount", out var shots)) return;
        attackCountBase = (int)shots;
        attackCountCharAdd = skill.attackCountAddChar;
        if (detail && attackCountCharAdd >= 1) attrChar["attackCount"] = attackCountCharAdd;
        attackCount = attackCountBase + attackCountCharAdd;
        attr["attackCount"] = attackCount;
    }

    void Gain(string key, SkillInfo skill, Unit unit, bool detail)
    {
        var basis = attrBase[key];
        if (unit is AssembleUnit { leftPower: > 0 and var left })
            Take(basis * left * 0.01f * ConfigPartGrowth._.SkillAttrAddPercentByPowerLeft, attrPowerLeft);
        if (unit != null && unit.statPoint != null) Take(unit.statPoint.GetGainFloat(basis, StatGainType.SkillAttr), attrSP);
        if (skill.attrAddPercentChar <= 0) return;
        Take(basis * skill.attrAddPercentChar * 0.01f, attrCharNormal);
        if (detail) attrChar[key] = attrCharNormal[key];

        void Take(float gain, Dictionary<string, float> source)
        {
            attr[key] += gain;
            if (detail) source[key] = gain;
        }
    }

    void LoadSpecial(SkillInfo skill, Param aPoint, bool detail)
    {
        foreach (var key in aPoint?.Keys.Where(k => k != "attackCount" && attrBase.ContainsKey(k)) ?? [])
        {
            var points = aPoint.GetFloat(key, 0) * skill.specialUp;
            var percent = (attrBase[key] + points) * skill.specialAddPercent * 0.01f;
            attr[key] += points + percent;
            if (!detail) continue;
            attrSpecialUp1[key] = aPoint.GetFloat(key, 0);
            attrSpecialAddPercent[key] = percent;
            attrSpecial[key] = points + percent;
            Add(attrChar, key, points + percent);
        }
    }

    void LoadSummary(InfoSkill definition, Unit unit, bool detail)
    {
        foreach (var entry in definition.gainUnitSummaryAttr ?? [])
        {
            var gain = entry.factor * unit.summaryAttr[(int)entry.type];
            foreach (var key in entry.name == "" ? GainsOf(definition) : attrBase.ContainsKey(entry.name) ? [entry.name] : [])
            {
                Add(attr, key, gain);
                if (detail) Add(attrSA, key, gain);
            }
        }
    }

    // A negative limit is a least amount, written with a minus.
    void Limit(Param limits)
    {
        foreach (var key in limits?.Keys.Where(attr.ContainsKey) ?? [])
        {
            var limit = limits.GetFloat(key, 0);
            if (limit > 0) attr[key] = Math.Min(attr[key], limit);
            if (limit < 0) attr[key] = Math.Max(attr[key], -limit);
        }
    }
}

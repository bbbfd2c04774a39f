namespace Lampwarden.Game;

/// <summary>
/// The characteristics that act on one part: its own, and copies of what other parts, sets, talents and drivers give it.
/// How a part fills its list is in CharacteristicsList.Load.cs.
/// </summary>
public partial class CharacteristicsList(ICharProvider provider)
{
    public readonly List<Characteristic> charList = [];
    public readonly ICharProvider provider = provider;

    public int Count => charList.Count;
    public Characteristic this[int index] => charList[index];

    public void Clear() => charList.Clear();
    public void Add(Characteristic characteristic) => charList.Add(characteristic);
    public void ApplyFromOther(Characteristic characteristic) => charList.Add(new Characteristic(characteristic));
    public void ClearOthers() => charList.RemoveAll(c => c.provider != provider);

    // ---- sums; asked for several times by every attribute, so they only walk the list ----

    public bool GetCharBool(CharType type)
    {
        foreach (var c in charList)
            if (c.type == type) return true;
        return false;
    }

    public float GetCharGainFloat(CharType type) => GetCharGain2Float(type, type);
    public int GetCharGainInt(CharType type) => GetCharGain2Int(type, type);

    public float GetCharGain2Float(CharType type1, CharType type2)
    {
        var sum = 0f;
        foreach (var c in charList)
            if (c.type == type1 || c.type == type2) sum += c.valueFloat;
        return sum;
    }

    public int GetCharGain2Int(CharType type1, CharType type2)
    {
        var sum = 0;
        foreach (var c in charList)
            if (c.type == type1 || c.type == type2) sum += c.valueInt;
        return sum;
    }

    public void GetCharGain(CharType typeAdd, out float add) => add = GetCharGainFloat(typeAdd);
    public void GetCharGain(CharType typeAdd, out int add) => add = GetCharGainInt(typeAdd);

    public void GetCharGain(CharType typeAdd, CharType typeAddPercent, out float add, out float per) =>
        GetCharGain(typeAdd, typeAddPercent, CharType.Error, out add, out per, out _);

    public void GetCharGain(CharType typeAdd, CharType typeAddPercent, out int add, out float per) =>
        GetCharGain(typeAdd, typeAddPercent, CharType.Error, out add, out per, out _);

    public void GetCharGain(CharType typeAdd, CharType typeAddPercent, CharType typeAddMaxPercent, out float add, out float per, out float max)
    {
        add = GetCharGainFloat(typeAdd);
        GetPercents(typeAdd, typeAddPercent, typeAddMaxPercent, out per, out max);
    }

    public void GetCharGain(CharType typeAdd, CharType typeAddPercent, CharType typeAddMaxPercent, out int add, out float per, out float max)
    {
        add = GetCharGainInt(typeAdd);
        GetPercents(typeAdd, typeAddPercent, typeAddMaxPercent, out per, out max);
    }

    // A type asked for twice counts once, where it was named first.
    void GetPercents(CharType typeAdd, CharType typeAddPercent, CharType typeAddMaxPercent, out float per, out float max)
    {
        per = max = 0;
        foreach (var c in charList)
        {
            if (c.type == typeAdd) continue;
            if (c.type == typeAddPercent) per += c.valueFloat;
            else if (c.type == typeAddMaxPercent) max += c.valueFloat;
        }
    }

    /// <summary>Adds to the five stat points of a unit. Nothing uses it at present.</summary>
    public void GetCharSPAdd(int[] sp)
    {
        foreach (var c in charList)
            if (c.type is >= CharType.CommonUnitSP1 and <= CharType.CommonUnitSP5) sp[c.type - CharType.CommonUnitSP1] += c.valueInt;
    }

    // ---- skills ----

    /// <summary>What the part's characteristics add to one of its skills.</summary>
    public void GetCharSkillGain(SkillInfo skill)
    {
        skill.levelCharAdd = skill.starCharAdd = 0;
        skill.cdReducePointChar = skill.attackCountAddChar = skill.specialUp = 0;
        skill.attrAddPercentChar = skill.durationAddChar = skill.specialAddPercent = 0;
        if (skill.infoSkill == null) return;
        foreach (var c in charList)
            if (c.type is > CharType._SkillStart and < CharType._SkillEnd) AddToSkill(c, skill);
    }

    static void AddToSkill(Characteristic c, SkillInfo skill)
    {
        var info = skill.infoSkill;
        switch (SkillGainOf(c, skill))
        {
            case CharType.SkillLevelAdd when info.canLevelUp: skill.levelCharAdd += c.valueInt; break;
            case CharType.SkillCooldownReducePoint when info.isCooldown: skill.cdReducePointChar += c.valueInt; break;
            case CharType.SkillAttrAddPercent when info.canAttrGain: skill.attrAddPercentChar += c.valueFloat; break;
            case CharType.SkillAttrSpecialAddPercent when info.canSpecialUp: skill.specialAddPercent += c.valueFloat; break;
            case CharType.SkillAttrSpecialUp when info.canSpecialUp: skill.specialUp += c.valueInt; break;
            case CharType.SkillAttackCountAdd when info.isAttackCount: skill.attackCountAddChar += c.valueInt; break;
            case CharType.SkillDurationAdd when info.isDuration: skill.durationAddChar += c.valueFloat; break;
        }
    }

    // The plain type that says what a characteristic adds, or None when it means another category or another skill.
    static CharType SkillGainOf(Characteristic c, SkillInfo skill)
    {
        if (c.type is > CharType._SkillTargetStart and < CharType._SkillTargetEnd && !skill.infoSkill.IsCharTarget(c.target)) return CharType.None;
        var category = skill.infoSkill.generic.category;
        return c.type switch
        {
            CharType.SkillTargetCooldownReducePoint => CharType.SkillCooldownReducePoint,
            CharType.SkillTargetLevelAdd => CharType.SkillLevelAdd,
            CharType.SkillTargetAttrAddPercent => CharType.SkillAttrAddPercent,
            CharType.SkillTargetAttrSpecialUp => CharType.SkillAttrSpecialUp,
            CharType.SkillTargetAttrSpecialAddPercent => CharType.SkillAttrSpecialAddPercent,
            CharType.SkillTargetDurationAdd => CharType.SkillDurationAdd,
            CharType.SkillTargetAttackCountAdd => CharType.SkillAttackCountAdd,
            >= CharType.SkillDamageLevelAdd and <= CharType.SkillAttackEffectLevelAdd =>
                category == SkillCategory.Damage + (c.type - CharType.SkillDamageLevelAdd) ? CharType.SkillLevelAdd : CharType.None,
            >= CharType.SkillDamageCooldownReducePoint and <= CharType.SkillModifyCooldownReducePoint =>
                category == SkillCategory.Damage + (c.type - CharType.SkillDamageCooldownReducePoint)
                    ? CharType.SkillCooldownReducePoint
                    : CharType.None,
            >= CharType.SkillDamageAttrAddPercent and <= CharType.SkillAttackEffectAttrAddPercent =>
                category == SkillCategory.Damage + (c.type - CharType.SkillDamageAttrAddPercent) ? CharType.SkillAttrAddPercent : CharType.None,
            _ => c.type,
        };
    }

    // ---- texts ----

    /// <summary>The list in titled blocks for the part panel. What others gave stands in a block of its own.</summary>
    public void ToInfoText(PartShowContentCollector collector)
    {
        var ownSet = provider is Part part ? part.partSetName : null;
        CharInfoBlock block = null;
        string current = null;
        foreach (var c in charList)
        {
            var isOwn = c.provider == provider;
            if (!isOwn && !string.IsNullOrEmpty(ownSet) && c.remark == PartSetChar.RemarkPrefix + ownSet) continue;    // its own block shows it
            var key = !isOwn ? "Other" : c.remark.StartsWith("StarUpUnlock") ? "StarUpUnlock" : c.remark;
            if (key != current)
            {
                block = new CharInfoBlock { key = isOwn ? c.remark : key, quality = isOwn ? c.quality : 0, providerQuality = provider.GetQuality() };
                collector.AddChar(block);
                current = key;
            }
            block.chars.Add(c);
        }
    }
}

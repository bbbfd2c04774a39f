namespace Lampwarden.Game;

/// <summary>A skill as one part carries it. Its level and star follow the part.</summary>
public partial class SkillInfo(string name, IPartProperty partLevel, int levelAdd, int starAdd, int quality, string remark)
{
    public readonly string name = name;
    public readonly IPartProperty partLevel = partLevel;
    public int levelAdd = levelAdd, levelCharAdd;
    public int starAdd = starAdd, starCharAdd;

    // What the part's characteristics give.
    public float specialAddPercent;
    public int specialUp;
    public int cdReducePointChar;
    public float attrAddPercentChar;
    public int attackCountAddChar;
    public float durationAddChar;

    /// <summary>The quality of what gave the skill; -1 for nothing special.</summary>
    public readonly int quality = quality;
    public readonly string remark = remark;
    public readonly InfoSkill infoSkill = InfoSkill.Get(name);

    public int level => partLevel.level + levelAdd + levelCharAdd;
    public int star => partLevel.star + starAdd + starCharAdd;
    public float genericLevel => ConfigPartGrowth.GetSkillenericLevel(level, star, partLevel.quality);

    public static float GetCooldown(InfoSkill infoSkill, int cdReducePoint)
    {
        var cooldown = infoSkill.generic.cooldown;
        return Math.Max(cooldown - (float)cdReducePoint / (cdReducePoint + SkillAttr.CooldownFactor) * cooldown, infoSkill.generic.minCooldown);
    }
}

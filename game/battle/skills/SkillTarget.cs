using System.Numerics;

namespace Lampwarden.Game;

/// <summary>What a skill aims at. A finder owns its record and lends it to the skill.</summary>
public class SkillTarget
{
    public SkillTargetType type;
    public Unit single;

    /// <summary>Only a single enemy can be out of reach.</summary>
    public bool DistanceCheck(Vector2 casterPosition, float distance)
    {
        if (type != SkillTargetType.SingleEnemy) return true;
        if (single == null || !single.isAlive) return false;
        return Vector2.DistanceSquared(casterPosition, single.position) < distance * distance;
    }

    public void FromUnit(Unit unit)
    {
        if (type == SkillTargetType.SingleEnemy) single = unit;
    }

    public void Clear() => single = null;
}

/// <summary>Chooses targets for one skill. The skill's table names the class.</summary>
public interface ISkillTargetFinder
{
    /// <summary>The target to use, or null.</summary>
    SkillTarget Find(SkillTarget target, Skill skill);

    /// <summary>Whether a target is still good.</summary>
    bool Check(SkillTarget target, Skill skill);
    void OnNew(Skill skill);

    /// <summary>Called at the start of each life of the unit.</summary>
    void OnInit(Skill skill);
}

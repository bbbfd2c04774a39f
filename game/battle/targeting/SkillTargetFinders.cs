using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Finds an enemy for a skill, and searches again at most five times a second while that one stays in reach.</summary>
public abstract class STFinder_Enemy : ISkillTargetFinder
{
    const float keepTime = 0.2f;

    protected readonly SkillTarget _target = new();
    float _findTime = -1;

    protected static float CastDistance(Skill skill) => skill.infoSkill.target.castDistance;

    public virtual void OnNew(Skill skill) { }
    public void OnInit(Skill skill) => _findTime = -1;

    public SkillTarget Find(SkillTarget curTarget, Skill skill)
    {
        if (curTarget != null && Clock.Now - _findTime < keepTime && IsInReach(curTarget, skill)) return curTarget;
        _findTime = Clock.Now;
        if (Search(skill)) return _target;
        _target.Clear();
        return null;
    }

    public bool Check(SkillTarget target, Skill skill) => target == null || IsInReach(target, skill) && skill.CheckTarget(target);

    /// <summary>True once the skill has accepted a unit that was offered.</summary>
    protected abstract bool Search(Skill skill);

    protected bool Offer(Unit enemy, Skill skill)
    {
        _target.FromUnit(enemy);
        return skill.CheckTarget(_target);
    }

    static bool IsInReach(SkillTarget target, Skill skill) => target.DistanceCheck(skill.unit.position, CastDistance(skill));
}

/// <summary>The first enemy in reach, of any lane.</summary>
public class STFinder_DistanceInAllEnemyNoTB : STFinder_Enemy
{
    public override void OnNew(Skill skill) => _target.type = skill.infoSkill.target.type;

    protected override bool Search(Skill skill)
    {
        var caster = skill.unit;
        var reach = CastDistance(skill);
        if (reach == 0) return false;    // such a skill waits for its pilot's word
        foreach (var enemy in UnitManager.GetUnits(FactionRelationship.GetOppPlayerId(caster.playerId)))
        {
            if (enemy == null || !enemy.isAlive) continue;
            if (TavoDir2D.DistanceLessThan(enemy.position, caster.position, reach) && Offer(enemy, skill)) return true;
        }
        return false;
    }
}

/// <summary>Whom the unit's AI would attack in its lane.</summary>
public class STFinder_DistanceInChannelEnemy : STFinder_Enemy
{
    KzUnitAI _unitAI;

    protected override bool Search(Skill skill)
    {
        if (_unitAI == null) _unitAI = skill.unit.Get<KzUnitAI>();
        if (_unitAI == null) return false;
        var enemy = _unitAI.FindTargetUnit(skill.castDistance);
        return enemy != null && enemy.isAlive && Offer(enemy, skill);
    }
}

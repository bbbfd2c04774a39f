namespace Lampwarden.Game;

// Skills that do nothing themselves. Others look for them by name.

/// <summary>Its unit's ion projectiles weaken what they hit. No ship has this skill at present.</summary>
[GivesBuffs(typeof(BuffAttackDown))]
public class SkillAttackDown : Skill
{
    protected override void OnNew() => mode = SkillMode.Passive;
    protected override void OnStartCast() { }
}

/// <summary>Its flagship holds its place while it is the first of its lane. No ship has this skill at present.</summary>
public class SkillPartGuardModule : Skill
{
    protected override void OnNew() { }
}

/// <summary>A name that old tables may carry. No such skill can be made.</summary>
public class SkillGuardModule : Skill
{
    protected override void OnNew() => throw new NotImplementedException($"use {nameof(SkillPartGuardModule)}");
}

/// <summary>Only for the panels; the factory makes none.</summary>
public class SkillShowOnly : Skill
{
    protected override void OnNew() => mode = SkillMode.Special;
    protected override void OnStartCast() { }
    protected override void OnEndCast() { }
}

/// <summary>Stands in for a skill that could not be made.</summary>
public class SkillNone : Skill
{
    public readonly string skillName = "";

    public SkillNone() { }
    public SkillNone(string skillName) => name = this.skillName = skillName;

    protected override void OnNew() { }
}

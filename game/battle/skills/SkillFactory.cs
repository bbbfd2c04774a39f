using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Makes the kind of skill that a table names: a class of the game, or with "Lua_" a script.</summary>
public static class SkillFactory
{
    /// <summary>Null for a skill that is only shown in texts; after a failure null or, on request, a skill that does nothing.</summary>
    public static Skill Create(SkillInfo skillInfo, Unit unit, Part part, bool getEmptySkillIfCreateFail)
    {
        var className = skillInfo.infoSkill?.generic.clazz;
        if (className is null or "" or nameof(SkillShowOnly)) return null;

        var isScripted = className.StartsWith(ScriptedKind.Prefix);
        Skill skill = null;
        try
        {
            skill = isScripted ? new SkillLua(className[ScriptedKind.Prefix.Length..]) : Make(className);
            skill.New(skillInfo, unit, part);
            return skill;
        }
        catch (Exception error)
        {
            skill?.Retire();
            TavoLog.Warning($"Create Skill{(isScripted ? "(lua)" : "")} fail : {skillInfo.name}:{error.Message}");
            return getEmptySkillIfCreateFail ? new SkillNone(skillInfo.name) : null;
        }
    }

    static Skill Make(string className) =>
        Registry<Skill>.Has(className) ? Registry<Skill>.Make(className) : throw new TypeLoadException($"no skill class is called {className}");
}

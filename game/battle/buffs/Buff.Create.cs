using Lampwarden.Framework;

namespace Lampwarden.Game;

// The ways to put a buff on a unit. The type name "Dodge" means the class BuffDodge, "Lua_Dodge" the script of that name,
// an empty one the name of the skill. All give null when a buff that stands on the unit forbids the new one or is renewed instead.
public partial class Buff
{
    public static Buff CreateAndAdd(Unit unitOn, Skill srcSkill, string buffTypeName)
    {
        if (!HasTypeName(ref buffTypeName, srcSkill)) return null;
        var plainName = buffTypeName.StartsWith(ScriptedKind.Prefix) ? buffTypeName[ScriptedKind.Prefix.Length..] : buffTypeName;
        return MayJoin(unitOn, srcSkill, plainName) ? Add(BuffManager.Get(buffTypeName), unitOn, srcSkill, null) : null;
    }

    /// <summary>Puts a buff on a unit under a name of its own instead of its skill's.</summary>
    public static Buff CreateAndAdd(Unit unitOn, Skill srcSkill, string buffTypeName, string buffName)
    {
        if (!HasTypeName(ref buffTypeName, srcSkill)) return null;
        return MayJoin(unitOn, srcSkill, buffName) ? Add(BuffManager.Get(buffTypeName), unitOn, srcSkill, buffName) : null;
    }

    public static T CreateAndAdd<T>(Unit unitOn, Skill srcSkill, string buffTypeName) where T : Buff, new()
    {
        if (!HasTypeName(ref buffTypeName, srcSkill) || !MayJoin(unitOn, srcSkill, buffTypeName)) return null;
        return Add(BuffManager.Get<T>(buffTypeName), unitOn, srcSkill, null) as T;
    }

    /// <summary>Makes a buff that is not yet on the unit: the caller sets its fields, then calls <see cref="InitAndAdd"/>.</summary>
    public static T Create<T>(Unit unitOn, Skill srcSkill, string buffTypeName) where T : Buff, new()
    {
        if (!HasTypeName(ref buffTypeName, srcSkill) || !MayJoin(unitOn, srcSkill, buffTypeName)) return null;
        return BuffManager.Get<T>(buffTypeName) as T;
    }

    public static void InitAndAdd(Buff buff, Unit unitOn, Skill srcSkill, string buffName) => Add(buff, unitOn, srcSkill, buffName);

    /// <summary>
    /// <see cref="CreateAndAdd(Unit, Skill, string)"/> for a caller that does not keep the buff. Such a buff goes back to the pool
    /// however it ends, so auras and debuffs that are handed out all the time leave no garbage.
    /// </summary>
    public static void Give(Unit unitOn, Skill srcSkill, string buffTypeName)
    {
        if (CreateAndAdd(unitOn, srcSkill, buffTypeName) is not { } buff) return;
        buff.isUnheld = true;
        if (!unitOn.buffList.buffs.Contains(buff) && !buff.start) buff.Release();
    }

    static bool HasTypeName(ref string buffTypeName, Skill srcSkill)
    {
        if (string.IsNullOrEmpty(buffTypeName)) buffTypeName = srcSkill?.name;
        if (!string.IsNullOrEmpty(buffTypeName)) return true;
        TavoLog.Error("CreateAndAdd: buffName is empty");
        return false;
    }

    static bool MayJoin(Unit unitOn, Skill srcSkill, string buffName) =>
        unitOn.buffList.CanAddBuffAndRefresh(buffName, srcSkill?.genericLevel ?? 1);

    static Buff Add(Buff buff, Unit unitOn, Skill srcSkill, string buffName)
    {
        try { buff.Init(unitOn, srcSkill, buffName); }
        catch (Exception error)
        {
            // A buff that is only half set up is not added: at its end it would take back what it never gave.
            buff.Failed(error, nameof(OnInit));
            buff.Free(true);
            return null;
        }
        unitOn.buffList.AddBuff(buff);
        return buff;
    }
}

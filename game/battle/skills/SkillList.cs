namespace Lampwarden.Game;

/// <summary>The skills of one unit. A skill that fails loses that call; the others go on.</summary>
public class SkillList
{
    const string globalGroup = "_G_";

    public readonly List<Skill> skills = [];
    readonly HashSet<string> lockedGroups = [];

    /// <summary>Makes the skills of a part. Of two with one name the stronger stays, on a tie the first.</summary>
    public void Add(Unit unit, Part part, SkillInfoList skillInfoList)
    {
        foreach (var info in skillInfoList.skillInfos)
        {
            if (info.infoSkill == null) continue;
            if (!info.infoSkill.generic.allowMulti && !MakeRoomFor(info)) continue;
            if (SkillFactory.Create(info, unit, part, false) is { } skill) skills.Add(skill);
        }
    }

    bool MakeRoomFor(SkillInfo info)
    {
        for (var i = skills.Count - 1; i >= 0; i--)
        {
            if (skills[i].name != info.name) continue;
            if (skills[i].genericLevel >= info.genericLevel) return false;
            skills[i].Retire();
            skills.RemoveAt(i);
        }
        return true;
    }

    // ---- life ----

    public void Update() => Each(static skill => skill.OnUpdate(), nameof(Skill.OnUpdate));
    public void Init() => EachThenUnlock(static skill => skill.Init(), nameof(Init));
    public void Free() => EachThenUnlock(static skill => skill.Free(), nameof(Free));

    public void Delete()
    {
        EachThenUnlock(static skill => skill.Delete(), nameof(Delete));
        skills.Clear();
    }

    public void Clear()
    {
        Free();
        Delete();
    }

    public void ReloadCastDistance(Unit unit)
    {
        foreach (var skill in skills) skill.ReloadCastDistance(unit);
    }

    void Each(Action<Skill> step, string stepName)
    {
        for (var i = 0; i < skills.Count; i++)
        {
            var skill = skills[i];
            try { step(skill); }
            catch (Exception error) { skill.Failed(error, stepName); }
        }
    }

    void EachThenUnlock(Action<Skill> step, string stepName)
    {
        Each(step, stepName);
        lockedGroups.Clear();
    }

    // ---- finding ----

    public int Count() => skills.Count;
    public Skill Get(int index) => index >= 0 && index < skills.Count ? skills[index] : null;

    public Skill Get(string name)
    {
        foreach (var skill in skills)
            if (skill.name == name) return skill;
        return null;
    }

    public Skill GetLike(string text)
    {
        foreach (var skill in skills)
            if (skill.name.Contains(text)) return skill;
        return null;
    }

    // ---- exclusive groups ----

    public bool IsExclusiveLocked(string group) => lockedGroups.Contains(Named(group));

    /// <summary>False when it was locked already.</summary>
    public bool ExclusiveLock(string group) => lockedGroups.Add(Named(group));

    /// <summary>False when it was not locked.</summary>
    public bool ExclusiveUnlock(string group) => lockedGroups.Remove(Named(group));

    static string Named(string group) => string.IsNullOrEmpty(group) ? globalGroup : group;
}

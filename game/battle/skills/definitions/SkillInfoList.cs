using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The skills of one part.</summary>
public class SkillInfoList
{
    public readonly List<SkillInfo> skillInfos = [];

    public int Count => skillInfos.Count;
    public SkillInfo this[int index] => skillInfos[index];

    public void Clear() => skillInfos.Clear();
    public void Delete(string name) => skillInfos.RemoveAll(s => s.name == name);

    public void Add(string name, int levelAdd, int starAdd, int quality, string remark, IPartProperty part)
    {
        var skill = new SkillInfo(name, part, levelAdd, starAdd, quality, remark);
        if (skill.infoSkill != null) skillInfos.Add(skill);
    }

    /// <summary>Only for the panels; it may have no definition.</summary>
    public void AddForShow(string name, IPartProperty part, string remark)
    {
        if (!Contain(name)) skillInfos.Add(new SkillInfo(name, part, 0, 0, -1, remark));
    }

    // ---- questions ----

    public bool Contain(string name)
    {
        foreach (var skill in skillInfos)
            if (skill.name == name) return true;
        return false;
    }
    public bool CanAdd(string name, int quality) => !Contain(name);
    public bool ContainCharTarget(string target) => Any(target, static (s, target) => s.IsCharTarget(target));
    public bool ContainSkillHasCooldown() => Any(0, static (s, _) => s.isCooldown);
    public bool ContainSkillCanLevelUp() => Any(0, static (s, _) => s.canLevelUp);
    public bool ContainSkillCanAttrGain() => Any(0, static (s, _) => s.canAttrGain);
    public bool ContainSkillIsAttack() => Any(0, static (s, _) => s.isAttack);
    public bool ContainSkillCanSpecialUp() => Any(0, static (s, _) => s.canSpecialUp);
    public bool ContainSkillIsAttackCount() => Any(0, static (s, _) => s.isAttackCount);
    public bool ContainSkillIsDuration() => Any(0, static (s, _) => s.isDuration);

    bool Any<T>(T argument, Func<InfoSkill, T, bool> test)
    {
        foreach (var skill in skillInfos)
            if (skill.infoSkill != null && test(skill.infoSkill, argument)) return true;
        return false;
    }

    // ---- loading ----

    public void LoadXml_Fix(XmlNode skillsNode, Part part)
    {
        foreach (var e in Entries(skillsNode)) Add(e, -1, "Fix", part);
    }

    public void LoadXml_Quality(XmlNode skillsNode, DataPart dataPart, Part part)
    {
        foreach (var e in Entries(skillsNode))
            if (dataPart.QualityTest(part.Name, KzUtils.ReadAttrStr(e, "quality", "0"), out var quality)) Add(e, quality, "Quality", part);
    }

    public void LoadXml_StarUpUnlock(XmlNode skillsNode, Part part)
    {
        foreach (var e in Entries(skillsNode))
        {
            var condition = KzUtils.ReadAttrInt(e, "condition", 0);
            if (condition != 0 && part.IsUnlockedByStar(condition, out var star)) Add(e, part.quality, "StarUpUnlock." + star, part);
        }
    }

    public void Load_Affix(DataPart dataPart, Part part)
    {
        foreach (var id in dataPart.affixIds)
        {
            var affix = InfoAffix.Get(id);
            if (affix is not { active: true }) TavoLog.Debug($"Load_Affix: affix not found or unactive : {dataPart.id}:{id}");
            else if (affix.type == InfoAffix.Type.Skill) Add(affix.skillName, affix.skillLevelAdd, 0, part.quality, "Affix." + id, part);
        }
    }

    /// <summary>Gives every skill what the part's characteristics add to it.</summary>
    public void LoadChar(Part part)
    {
        foreach (var skill in skillInfos) part.charList.GetCharSkillGain(skill);
    }

    static IEnumerable<XmlNode> Entries(XmlNode list) => list == null ? [] : list.ChildrenNamed("Skill");

    void Add(XmlNode e, int quality, string remark, Part part) =>
        Add(KzUtils.ReadAttrStr(e, "name", ""), KzUtils.ReadAttrInt(e, "levelAdd", 0), KzUtils.ReadAttrInt(e, "starAdd", 0), quality, remark, part);
}

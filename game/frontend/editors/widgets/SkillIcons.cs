using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A fixed row of icons for a ship's skills; those that are not needed hide.</summary>
public abstract class SkillIconRow : Component
{
    protected void Show(Part part)
    {
        var skills = part != null ? part.skillInfoList.skillInfos : [];
        for (var i = 0; i < Object.ChildCount; i++)
        {
            Object.Child(i).IsOn = i < skills.Count;
            if (i < skills.Count) Object.Child(i).Get<Kz2GenericInfo_UnitSkillIcon>().Init(skills[i]);
        }
    }
}

/// <summary>The skills of a ship that is made in one piece. No screen uses it at present.</summary>
public class Kz2GenericInfo_UnitSkillPanel : SkillIconRow, IShowSource
{
    public void MC_Show(Kz2GenericSource source) => Show(source.isOnePiece ? source.mainPart : null);
    public void Show(Unit unit) => Show(unit.Get<Part>());
}

/// <summary>The skills of a ship's hull.</summary>
public class AssembleUnitInfo_UnitSkillPanel : SkillIconRow, IShowAssembleUnit
{
    public void MC_Show(AssembleUnit unit) => Show(unit.rootPart);
}

/// <summary>The icon of a skill. A tap tells what the skill does.</summary>
[Needs(typeof(Button))]
public class Kz2GenericInfo_UnitSkillIcon : Component
{
    public Image imageIcon;

    public void Init(SkillInfo skill)
    {
        imageIcon.Sprite = IconCacheManager.SkillIcon(skill.name);
        Get<Button>().Click = () => Feedback.Explain(this, Describe(skill), 1.1f, 0);
    }

    static string Describe(SkillInfo skill) => PartSkillIcon.IsKnown(skill)
        ? skill.ToInfoText(false, out _, showName: true, showRemark: false, showCate: false, showLevel: true)
        : AttributeValueFmt.Highlight3(TavoLocalization.GetCore("Skill", "Unknown")) + "\n" + TavoLocalization.GetCore("SkillDesc", "Unknown");
}

/// <summary>A ship's skills by name, as the part panel lists them.</summary>
public class Kz2GenericInfo_UnitSkillList2Panel : Component, IShowSource
{
    public PartSkillListPanel panel;
    public bool showCate = true, showLevel = true;

    public void MC_Show(Kz2GenericSource source)
    {
        if (source.isOnePiece && source.mainPart != null) panel.Show(source.mainPart, showCate, showLevel);
        else panel.Hide();
    }
}

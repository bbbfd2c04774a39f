using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Plainer lessons for missions 1 to 3: the flagship, the base's skill, the commander. They never stop the battle, and come
/// every time. No mission names them at present.
/// </summary>
public class METutorial_Mission_Old : LaneLesson
{
    const float flagshipDelay = 10;

    int customUnitCount, skillCastCount, skillUnitCount;
    string skillUnitName = "";

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        FindPanel();
        if (battle.player0Skill != null) battle.player0Skill.onCastNotify = KzBaseSkillCast;
        KzBattle.onUnitCreatedPlayer0 += Kz2UnitCreated;
        if (KzBattle.missionId == 1) building.customUnitCreateCDTimer += flagshipDelay;
        var lesson = KzBattle.missionId switch { 1 => TeachFlagship(), 2 => TeachSkill(), 3 => TeachCommander(), _ => null };
        if (lesson != null) Teach(WithReminder(lesson));
    }

    void KzBaseSkillCast(BaseSkill skill) => skillCastCount++;

    void Kz2UnitCreated(Unit unit, int lane)
    {
        if (unit.unitClass == UnitClass.Custom) customUnitCount++;
        else if (unit.unitName == skillUnitName && IsSkillUnit(unit)) skillUnitCount++;
    }

    public override void OnUpdate()
    {
        if (KzBattle.missionId == 1) building.skillPoint = 0;
    }

    static IEnumerator WithReminder(IEnumerator lesson)
    {
        yield return lesson;
        yield return Wait.Seconds(3);
        yield return RemindOfIdlePoints();
    }

    IEnumerator TeachFlagship()
    {
        yield return Wait.Seconds(1);
        FadeIn(tutorialPanel["BaseHp"]);
        OpenDialog("TutorialBaseHp", 5);
        Guide("TutorialBuildUnitM1Star");
        yield return Wait.Seconds(10);
        FadeOut(tutorialPanel["BaseHp"]);
        CloseDialog();
        if (building.isNoneCustomUnit) yield break;

        yield return Wait.Until(() => building.isCustomUnitReady);
        OpenDialog("TutorialBuildCustomUnit", 8);
        customUnitCount = 0;
        yield return GuideUntil("TutorialBuildCustomUnit", () => customUnitCount > 0);
        CloseDialog();
    }

    IEnumerator TeachSkill()
    {
        yield return Wait.Seconds(21);
        if (battle.player0Skill == null) yield break;
        OpenDialog("TutorialSkill", 8);
        skillCastCount = 0;
        yield return GuideUntil("TutorialCastSkill", () => skillCastCount > 0);
        CloseDialog();
    }

    IEnumerator TeachCommander()
    {
        yield return Wait.Seconds(1.5f);
        if (!skillUnitSlots.Any()) yield break;
        var slot = skillUnitSlots.Last();
        skillUnitName = building.unitInfos[slot].name;

        var overlay = tutorialPanel["SkillPointUnitBuild"];
        var prompt = overlay.Find(slot < 3 ? "Prompt_UnitLeft" : "Prompt_UnitRight");
        foreach (var other in overlay.Children) other.IsOn = other == prompt;
        prompt.Get<GuidePositionSetter>().target = hud.buttonUnits[slot].Object;
        yield return Wait.Seconds(3);

        FadeIn(overlay, 0.2f);
        FadeIn(dialogMain, 0.2f);
        Say("TutorialBuildUnitSkillPoint", 8);
        yield return Wait.Until(() => skillUnitCount > 0 || building.skillPoint >= building.unitBuildSkillPoint[slot]);
        yield return GuideUntil("TutorialBuildUnitSkillPoint", () => skillUnitCount > 0);
        FadeOut(overlay);
        CloseDialog();
    }
}

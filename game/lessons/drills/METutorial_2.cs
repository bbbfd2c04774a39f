using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The second drill: the base's skill, then the flagship. A step for which the player lacks the means is left out.</summary>
public class METutorial_2 : DrillLesson
{
    const float slow = 0.2f;

    int _skillUseCount, _unit2BuildCount;

    protected override string task => _state switch
    {
        1 => QuestLine("TutorialQuest_Skill"),
        2 => QuestLine("TutorialQuest_CustomBuild", _unit2BuildCount, 1),
        3 => QuestLine("TutorialQuest_Complete"),
        _ => "",
    };

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        base.OnStart(mission, paramStr);
        building.skillPoint = building.skillMaxPoint;
        battle.player0Skill?.onCastNotify += KzBaseSkillCast;
    }

    protected override void Kz2UnitCreated(Unit unit, int lane)
    {
        if (_state == 2 && unit.unitClass == UnitClass.Custom) _unit2BuildCount++;
    }

    void KzBaseSkillCast(Skill skill)
    {
        if (_state == 1) _skillUseCount++;
    }

    protected override IEnumerator Lesson()
    {
        var hasSkill = battle.player0Skill != null;
        yield return Wait.Seconds(1.5f);
        _state = 0;
        FadeIn(dialogMain, 0.2f);
        Say("Tutorial2Introduce", 8);
        yield return Wait.Seconds(10);
        if (hasSkill) Say("DrillSkill", 10);
        yield return Wait.Seconds(10);

        Hold(enemy, UnitClass.Prefab);
        BlockInput(false);
        Lock([hud.buttonCustomUnit, .. hud.buttonUnits]);
        if (hasSkill) yield return TeachSkill();
        if (!building.isNoneCustomUnit) yield return TeachFlagship();

        Unhold(enemy, UnitClass.Prefab);
        Unlock(hud.buttonUnits);
        _state = 3;
        yield return SayFarewell("Tutorial2End");
    }

    IEnumerator TeachSkill()
    {
        _state = 1;
        Unlock(hud.buttonSkill);
        yield return Practise("SkillCast", "TutorialCastSkill", slow, () => _skillUseCount > 0);
        yield return Wait.Seconds(6);
    }

    IEnumerator TeachFlagship()
    {
        _state = 2;
        Unlock(hud.buttonCustomUnit);
        Say("TutorialBuildCustomUnit", 8);
        yield return Practise("CustomUnitBuild", "TutorialBuildCustomUnit", slow, () => _unit2BuildCount > 0);
    }
}

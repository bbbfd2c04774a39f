using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Mission 6: skill points, and the commanders that cost them.</summary>
public class METutorial_Mission6 : MissionLesson
{
    const int grantedSkillPoints = 16;

    int unitId, skillUnitCount;

    Kz2BattleUnitButton button => hud.buttonUnits[unitId];

    protected override string mark => TutorialStateName.Mission6Tutorial;
    protected override bool suitsFleet => skillUnitSlots.Any();

    protected override IEnumerator Prepare()
    {
        unitId = skillUnitSlots.First();
        KzBattle.onUnitCreatedPlayer0 += Kz2UnitCreated;
        tutorialPanel["UnitSkillPoint"].GetBelow<GuidePositionSetter>(inactiveToo: true).target = button.Object;
        button.SetLightEnable(false);
        Dim(button);
        Lock(button);
        return Lesson();
    }

    void Kz2UnitCreated(Unit unit, int lane)
    {
        if (_state == 2 && IsSkillUnit(unit)) skillUnitCount++;
    }

    IEnumerator Lesson()
    {
        yield return Wait.Seconds(1);
        OpenDialog("TutorialM6Start", 2);
        yield return Wait.RealSeconds(5);

        _state = 1;
        building.skillPoint = grantedSkillPoints;
        Undim(button);
        button.SetLightEnable(true);
        yield return Wait.RealSeconds(0.25f);
        yield return ChangeTime(0);
        yield return Explain("SkillPoint", "TutorialM6SkillPoint");
        yield return Explain("UnitSkillPoint", "TutorialM6UnitSkillPoint");
        yield return ChangeTime(1);

        _state = 2;
        Say("TutorialM6SkillUnitBuild", 1.5f);
        yield return Wait.RealSeconds(2);
        skillUnitCount = 0;
        yield return Practise(button, "TutorialBuildUnitSkillPoint", () => skillUnitCount > 0);
        yield return AdviseOnBoss();
    }

    public override void OnUpdate()
    {
        if (!noToturial && _state < 1) building.skillPoint = 0;
    }
}

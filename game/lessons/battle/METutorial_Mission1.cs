using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Mission 1: build points, the base's skill and the flagship. Its waves are the mission itself, and come without the lesson too.</summary>
public class METutorial_Mission1 : MissionLesson
{
    const float practiceSpeed = 0.2f, targetGap = 0.05f;

    int customUnitCount, skillCastCount;

    protected override string mark => TutorialStateName.Mission1Tutorial;

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        base.OnStart(mission, paramStr);
        Start(EnemyMainWave());
        Start(OpeningWave());
        if (!noToturial) return;
        Start(SkillTargets(15));
        Start(FlagshipTargets(25));
        Start(Help(35));
        Start(Siege(55));
    }

    public override void OnUpdate()
    {
        battle.eventTurretShieldLock = KzBattle.statistics.enemy1BossAlive != 0;
        if (!noToturial && KzBattle.missionId == 1) building.skillPoint = 0;
    }

    // ---- the lesson ----

    protected override IEnumerator Prepare()
    {
        if (battle.player0Skill != null) battle.player0Skill.onCastNotify = KzBaseSkillCast;
        KzBattle.onUnitCreatedPlayer0 += Kz2UnitCreated;
        building.customUnitCreateCDTimer = 0;
        hud.buttonCustomUnit.SetLightEnable(false);
        Dim(hud.buttonCustomUnit);
        Lock(hud.buttonCustomUnit, hud.buttonSkill);
        return Lesson();
    }

    void KzBaseSkillCast(BaseSkill skill) => skillCastCount++;

    void Kz2UnitCreated(Unit unit, int lane)
    {
        if (unit.unitClass == UnitClass.Custom) customUnitCount++;
    }

    IEnumerator Lesson()
    {
        yield return Wait.Seconds(1);
        OpenDialog("TutorialM1Start", 2);
        yield return Wait.RealSeconds(5);
        yield return TeachBuildPoints();

        _state = 2;
        if (battle.player0Skill != null) yield return TeachSkill();
        yield return Wait.RealSeconds(5);
        Start(SkillTargets(0));
        yield return Wait.RealSeconds(5);

        _state = 3;
        Start(FlagshipTargets(0));
        yield return Wait.RealSeconds(7);
        if (!building.isNoneCustomUnit) yield return TeachFlagship();

        Start(Help(5));
        Start(Siege(25));
        yield return Wait.Seconds(5);
        yield return RemindOfIdlePoints();
    }

    IEnumerator TeachBuildPoints()
    {
        yield return ChangeTime(0);
        _state = 1;
        yield return Explain("BuildPoint", "TutorialBuildPoint");
        yield return Explain("UnitBuildPoint", "TutorialUnitBuildPoint");
        yield return ChangeTime(1);
        Say("TutorialM1", 1.5f);
        yield return Wait.RealSeconds(1);
        Guide("TutorialBuildUnit3ChlM1");
        yield return Wait.RealSeconds(2);
        CloseDialog();
    }

    IEnumerator TeachSkill()
    {
        var button = hud.buttonSkill;
        yield return Wait.Until(() => button.disable || button.firstCDTimer <= 8);
        Start(SkillTargets(0));
        if (button.disable) yield break;
        yield return Wait.Until(() => button.firstCDTimer <= 0);
        yield return Wait.RealSeconds(0.25f);
        yield return ChangeTime(practiceSpeed);
        OpenDialog("TutorialSkill", 1.5f);
        yield return Wait.RealSeconds(2);
        skillCastCount = 0;
        yield return Practise(button, "TutorialCastSkill", () => skillCastCount > 0);
        RampTime(1);
    }

    IEnumerator TeachFlagship()
    {
        var button = hud.buttonCustomUnit;
        if (button.disable) yield break;
        button.SetLightEnable(true);
        Undim(button);
        yield return Wait.RealSeconds(0.5f);
        yield return ChangeTime(practiceSpeed);
        OpenDialog("TutorialBuildCustomUnit", 1.5f);
        yield return Wait.RealSeconds(2);
        customUnitCount = 0;
        yield return Practise(button, "TutorialBuildCustomUnit", () => customUnitCount > 0);
        RampTime(1);
    }

    // ---- the waves ----

    static IEnumerator OpeningWave()
    {
        yield return Wait.Seconds(4.5f);
        foreach (var lane in (int[])[middle, left, right])
            for (var ship = 0; ship < 3; ship++) CreateUnit(player, "Human_Cruiser", lane);
        yield return Wait.Seconds(13);
        foreach (var lane in (int[])[left, left, right, right]) CreateUnit(player, "Human_Factory", lane);
    }

    static IEnumerator EnemyMainWave()
    {
        yield return Wait.Seconds(3);
        for (var lane = left; lane <= right; lane++) yield return Send(enemy, "Alien_Fighter", 3, lane);
        yield return Wait.Seconds(3);
        while (!KzBattle.isGameStop)
        {
            for (var lane = left; lane <= right; lane++) yield return Send(enemy, "Alien_Cruiser", lane == middle ? 3 : 5, lane);
            yield return Wait.Seconds(20);
            foreach (var lane in (int[])[left, right])
            {
                yield return Send(enemy, "Alien_BattleShip", 3, lane);
                yield return Send(enemy, "Alien_Fighter", 3, lane);
            }
            yield return Wait.Seconds(10);
        }
    }

    static IEnumerator Targets(string ship, int count, float pause)
    {
        yield return Send(enemy, ship, count, middle, gap: targetGap);
        yield return Wait.Seconds(pause);
    }

    /// <summary>A crowd in the middle lane, for the base's skill to sweep away.</summary>
    static IEnumerator SkillTargets(float delay)
    {
        yield return Wait.Seconds(delay);
        yield return Targets("Alien_Cruiser", 4, pause: 2);
        yield return Targets("Alien_Bomber", 4, pause: 1);
        foreach (var pause in (float[])[1, 1, 0.5f, 0.5f]) yield return Targets("Alien_Cruiser", 4, pause);
        yield return Targets("Alien_Bomber", 4, pause: 0);
    }

    /// <summary>Two bosses with their escort, too much for small ships.</summary>
    static IEnumerator FlagshipTargets(float delay)
    {
        yield return Wait.Seconds(delay);
        yield return Targets("Alien_Cruiser", 4, pause: 0.5f);
        yield return Targets("Alien_Fighter", 6, pause: 1);
        if (KzBattle.isGameStop) yield break;
        TavoMsgScrollManager.ShowSceneMsgWithKey("EventBoss");
        foreach (var x in (float[])[-250, 250])
        {
            CreateUnit(enemy, "Alien_Boss_Shootgun_T", middle, offsetX: x);
            yield return Wait.Seconds(targetGap);
        }
        yield return Wait.Seconds(1);
        yield return Targets("Alien_Cruiser", 2, pause: 1);
        yield return Targets("Alien_Cruiser", 2, pause: 8);
        for (var pass = 0; pass < 2; pass++)
        {
            yield return Targets("Alien_Cruiser", 4, pause: 0);
            foreach (var pause in (float[])[1, 1, 8]) yield return Targets("Alien_Cruiser", 3, pause);
        }
    }

    static IEnumerator Help(float delay)
    {
        yield return Wait.Seconds(delay);
        yield return Send(player, "Human_Cruiser", 5, middle, level: 15);
        yield return Wait.Seconds(3);
        yield return Send(player, "Human_Medic", 3, middle);
    }

    static IEnumerator Siege(float delay)
    {
        yield return Wait.Seconds(delay);
        while (!KzBattle.isGameStop)
        {
            yield return Send(player, "Human_Sapper", 6, middle, level: 10);
            yield return Wait.Seconds(2);
            yield return Send(player, "Human_Cruiser", 4, middle, level: 10);
            yield return Wait.Seconds(15);
        }
    }
}

using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The first drill: one ship, then five, and then the player is left to it.</summary>
public class METutorial_1 : DrillLesson
{
    int _unitBuildCount;
    SceneObject buttonQuit;
    Image questLight;

    static Image unitLight => hud.buttonUnits[0].imageLight;

    protected override string task => BuildingTask(_unitBuildCount);

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        base.OnStart(mission, paramStr);
        buttonQuit = hud.Object.Find("ButtonQuit");
        questLight = hud.Object.Find("TextQuestInfo/Image/Light").Get<Image>();
        buttonQuit.IsOn = false;
        building.recoverSpeed = 0;
        FlyIn();
    }

    protected override void Kz2UnitCreated(Unit unit, int lane)
    {
        if (_state is 1 or 2 && IsOrdinaryUnit(unit)) _unitBuildCount++;
    }

    public override void OnUpdate()
    {
        building.skillPoint = 0;
        base.OnUpdate();
    }

    public override void OnGameStop()
    {
        base.OnGameStop();
        buttonQuit.IsOn = false;
    }

    // Moves the camera close up to the enemy, along with it for a while, and back to the player's end.
    static void FlyIn()
    {
        const float start = KzConst.battleMovieStartPosY, alongside = start - 600, end = -900;
        var camera = battle.battleCamera;
        var control = camera.Get<BattleCamera>();
        camera.Size = 3000;
        control.InitPosition(new Vector3(0, start, -100));
        camera.SizeTo(1000, 2.5f).Ease(Ease.InOutQuad);
        Glide(start, alongside, size: 1250, delay: 2.5f, time: 2);
        Glide(alongside, end, size: 1800, delay: 4.5f, time: 4);

        void Glide(float from, float to, float size, float delay, float time)
        {
            Tween.Number(from, to, time, y => control.MovePosition(new Vector3(0, y, 0))).Delay(delay).Ease(Ease.Linear).Tag(control);
            camera.SizeTo(size, time).Delay(delay).Ease(Ease.Linear);
        }
    }

    // ---- the lesson ----

    protected override IEnumerator Lesson()
    {
        yield return Wait.Seconds(1.5f);
        _state = 0;
        OpenDialog("Drill1Start", 5);
        StageFirstFight();
        yield return Wait.Seconds(10);
        buttonQuit.IsOn = true;
        yield return Wait.Seconds(1);
        yield return TeachOneShip();
        yield return TeachFiveShips();

        Unhold(enemy, UnitClass.Prefab);
        _state = 4;
        PulseQuestLight(questLight);
        PulseLight(unitLight, 0.15f, delay: 2.5f, alpha: 0.5f);
        building.point = 20;
        building.recoverSpeed = 0.5f;
        RepeatTips();
        yield return SayFarewell("Drill1End");
    }

    IEnumerator TeachOneShip()
    {
        _state = 1;
        _unitBuildCount = 0;
        building.point = 2;
        FadeIn(tutorialPanel["UnitBuild"]);
        Say("DrillBuildUnit", 4);
        BlockInput(false);
        Lock(hud.buttonUnits);
        Unlock(hud.buttonUnits[0]);
        yield return AskForShips("TutorialBuildUnit", 1, speed: 0.2f, pulseTime: 0.2f);
        FadeOut(tutorialPanel["UnitBuild"]);
        Unhold(enemy, UnitClass.Simple);
        yield return Wait.Seconds(2.5f);
        Release("TutorialBuildUnit");
    }

    IEnumerator TeachFiveShips()
    {
        _state = 2;
        _unitBuildCount = 0;
        building.point = 10;
        Say("TutorialBuildUnitMulti", 6);
        yield return AskForShips("TutorialBuildUnitMulti", multiBuildCount, speed: 0.5f, pulseTime: 0.15f);
        yield return Wait.Seconds(3);
        Release("TutorialBuildUnitMulti");
    }

    // A quick player is done before the hand has come. That is why its stage is released once more afterwards.
    IEnumerator AskForShips(string stage, int count, float speed, float pulseTime)
    {
        PulseQuestLight(questLight);
        PulseLight(unitLight, pulseTime, delay: 2.5f);
        GuideSoon(stage);
        yield return SlowUntil(speed, () => _unitBuildCount >= count, () => Hold(player, UnitClass.Simple));
        LightsOff();
        Release(stage);
        Say("TutorialQuestDone", 2);
    }
}

/// <summary>
/// A slower first drill: one ship, ten ships, and a commander, which its mission must put into the second slot. No mission names it at
/// present.
/// </summary>
public class METutorial_1_Backup : DrillLesson
{
    const int manyShips = 10;

    int _unitBuildCount, _unit2BuildCount;

    protected override string task => _state switch
    {
        1 => QuestLine("TutorialQuest_Build", _unitBuildCount, 1),
        2 => QuestLine("TutorialQuest_Build", _unitBuildCount, manyShips),
        3 => QuestLine("TutorialQuest_SkillBuild", _unit2BuildCount, 1),
        4 => QuestLine("TutorialQuest_Complete"),
        _ => "",
    };

    protected override void Kz2UnitCreated(Unit unit, int lane)
    {
        if (_state is not (1 or 2 or 3)) return;
        if (IsOrdinaryUnit(unit)) _unitBuildCount++;
        if (IsSkillUnit(unit)) _unit2BuildCount++;
    }

    protected override IEnumerator Lesson()
    {
        yield return Wait.Seconds(1.5f);
        _state = 0;
        FadeIn(dialogMain, 0.2f);
        Say("Drill1Start", 6);
        yield return Wait.Seconds(20);

        Hold(enemy, UnitClass.Prefab);
        Hold(player, UnitClass.Prefab);
        BlockInput(false);
        Lock(hud.buttonUnits);
        Unlock(hud.buttonUnits[0]);
        Say("DrillBuildUnit", 6);
        yield return AskForShips(1, "TutorialBuildUnit", 1, speed: 0.2f, leastPoints: 3);
        Say("TutorialBuildUnitMulti", 6);
        yield return AskForShips(2, "TutorialBuildUnitMulti", manyShips, speed: 0.5f, leastPoints: 15);
        if (!hud.buttonUnits[1].disable && hud.buttonUnits[1].isSkillUnit) yield return AskForCommander();

        Unhold(enemy, UnitClass.Prefab);
        _state = 4;
        yield return SayFarewell("Drill1End");
    }

    IEnumerator AskForShips(int state, string stage, int count, float speed, int leastPoints)
    {
        _state = state;
        _unitBuildCount = 0;
        yield return Practise("UnitBuild", stage, speed, () => _unitBuildCount >= count,
            () => building.point = Math.Max(building.point, leastPoints));
    }

    IEnumerator AskForCommander()
    {
        _state = 3;
        _unit2BuildCount = 0;
        building.skillPoint = 15;
        Unlock(hud.buttonUnits[1]);
        Say("TutorialBuildUnitSkillPoint", 6);
        yield return Practise("SkillPointUnitBuild", "TutorialBuildUnitSkillPoint", 0.5f, () => _unit2BuildCount > 0);
    }
}

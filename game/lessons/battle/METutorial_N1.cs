using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A new player's first battle: one ship, then five, then three lanes. It counts as done however it ends.</summary>
public class METutorial_N1 : LaneLesson
{
    const string firstShip = "Human_Flash";

    int _unitBuildCount;
    SceneObject buttonTutorialQuit;
    Image questLight;

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        Report("tutorial_0_start");
        FindPanel();
        buttonTutorialQuit = hud.Object.Find("ButtonTutorialQuit");
        questLight = hud.Object.Find("TextQuestInfo/Image/Light").Get<Image>();
        hud.Object.Find("ButtonQuit").IsOn = hud.Object.Find("ButtonSpeedUp").IsOn = buttonTutorialQuit.IsOn = false;
        KzBattle.onUnitCreatedPlayer0 += Kz2UnitCreated;

        Grant(30, perSecond: 0);
        Dim([hud.buttonCustomUnit, hud.buttonSkill, .. hud.buttonUnits]);
        BlockInput(true);
        CloseOuterLanes(true);
        hud.questInfoAutoHideDisable = true;
        foreach (var capture in battle.channelCaptures) capture.Disable();
        Start(FlyIn());
        Teach(Lesson());
    }

    void Kz2UnitCreated(Unit unit, int lane)
    {
        if (_state is 1 or 2 && unit.unitName == firstShip && IsOrdinaryUnit(unit)) _unitBuildCount++;
    }

    public override void OnUpdate()
    {
        building.skillPoint = 0;
        battle.meQuestInfo += BuildingTask(_unitBuildCount);
    }

    public override void OnGameStop()
    {
        base.OnGameStop();
        DataAPI.UserState_TutorialAdd(TutorialStateName.Tutorial1);
    }

    static void Report(string stage) => TavoAppTool.AnalyticsEvent(stage, "tutorial", "1");

    static void Grant(int points, float perSecond)
    {
        building.point = points;
        building.recoverSpeed = perSecond;
    }

    static void CloseOuterLanes(bool yes) => hud.channelAreasDisable[left] = hud.channelAreasDisable[right] = yes;

    static IEnumerator FlyIn()
    {
        yield return null;
        var camera = battle.battleCamera;
        var control = camera.Get<BattleCamera>();
        var size = camera.Size;
        var place = camera.Object.Position;
        control.On = false;
        camera.Size = 1500;
        camera.Object.Position = new Vector3(0, 1100, -100);
        camera.Object.MoveLocalY(300, 2).Delay(1).Ease(Ease.Linear);
        camera.Object.MoveLocalY(place.Y, 1).Delay(3).Ease(Ease.Linear);
        camera.SizeTo(size, 3).Delay(2).Ease(Ease.Linear);
        yield return Wait.RealSeconds(5.5f);
        control.On = true;
        control.InitPosition(place);
    }

    // ---- the lesson ----

    IEnumerator Lesson()
    {
        yield return Wait.Seconds(1.5f);
        _state = 0;
        OpenDialog("Tutorial1Introduce", 2);
        StageFirstFight();
        yield return Wait.Seconds(5);

        yield return TeachOneShip();
        yield return TeachFiveShips();
        yield return TeachLanes();

        Start(Defenders());
        foreach (var lane in (int[])[right, left]) CreateUnit(player, "Human_Boss3", lane, level: 3, offsetY: 10);
        Enter(5, "tutorial_4_free_battle");
        PulseQuestLight(questLight);
        Grant(30, perSecond: 0.5f);
        RepeatTips();
        yield return SayFarewell("Tutorial1End");
        yield return Wait.Seconds(20);

        Enter(6, "tutorial_5_slow_help");
        Start(HelpWaves());
    }

    void Enter(int state, string report)
    {
        _state = state;
        _unitBuildCount = 0;
        Report(report);
    }

    IEnumerator TeachOneShip()
    {
        Enter(1, "tutorial_1_build_single");
        BlockInput(false);
        Lock(hud.buttonUnits);
        Unlock(hud.buttonUnits[0]);
        buttonTutorialQuit.IsOn = true;
        Grant(2, perSecond: 0);
        RampTime(0.2f);
        yield return AskForShips("TutorialBuildUnit", 1, pulseTime: 0.2f);
        RampTime(1);
        Unhold(enemy, UnitClass.Simple);
        yield return Wait.Seconds(2.5f);
        Release("TutorialBuildUnit");
    }

    IEnumerator TeachFiveShips()
    {
        Enter(2, "tutorial_2_build_multi");
        Grant(10, perSecond: 0);
        RampTime(0.5f, 0.3f);
        yield return AskForShips("TutorialBuildUnitMulti", multiBuildCount, pulseTime: 0.15f);
        RampTime(1, 0.3f);
        yield return Wait.Seconds(3);
        Release("TutorialBuildUnitMulti");
    }

    // A quick player is done before the hand has come. That is why its stage is released once more afterwards.
    IEnumerator AskForShips(string stage, int count, float pulseTime)
    {
        Say(stage, 3);
        PulseQuestLight(questLight);
        PulseLight(hud.buttonUnits[0].imageLight, pulseTime, delay: 2.5f);
        GuideSoon(stage);
        do
        {
            yield return null;
            Hold(player, UnitClass.Simple);
        } while (_unitBuildCount < count);
        LightsOff();
        Release(stage);
        Say("TutorialQuestDone", 1);
    }

    IEnumerator TeachLanes()
    {
        Unhold(enemy, UnitClass.Prefab);
        Start(OuterWaves());
        Enter(4, "tutorial_3_show_channel");
        Unlock(hud.buttonUnits);
        CloseOuterLanes(false);
        yield return Wait.Seconds(0.25f);
        Say("TutorialChannelArea", 2);
        yield return Wait.RealSeconds(0.5f);

        hud.ShowChannelAreas();
        for (var lane = left; lane <= right; lane++)
        {
            FadeIn(LabelOf(lane), 0.15f);
            yield return LightLane(lane, 0.5f);
        }
        Guide("TutorialBuildUnit3Chl");
        for (var lane = left; lane <= right; lane++)
        {
            yield return Wait.RealSeconds(0.3f);
            yield return LightLane(lane, 0.9f);
        }
        yield return Wait.RealSeconds(2);
        for (var lane = left; lane <= right; lane++) LabelOf(lane).IsOn = false;
        hud.HideChannelAreas();
    }

    SceneObject LabelOf(int lane) => tutorialPanel["ChannelArea" + (lane + 1)];

    static IEnumerator LightLane(int lane, float time)
    {
        hud.channelAreas[lane].Highlight(true);
        yield return Wait.RealSeconds(time);
        hud.channelAreas[lane].Highlight(false);
    }

    // ---- the waves ----

    static IEnumerator OuterWaves()
    {
        while (!KzBattle.isGameStop)
        {
            foreach (var lane in (int[])[left, right])
            {
                yield return Send(enemy, "Alien_Fighter", 3, lane);
                yield return Send(enemy, "Alien_Cruiser", 4, lane);
                yield return Send(player, "Human_SmallTank", 3, lane);
                yield return Send(player, "Human_Factory", 1, lane);
            }
            yield return Wait.Seconds(20);
        }
    }

    /// <summary>Ships that keep the enemy's base standing until the player has had a battle.</summary>
    static IEnumerator Defenders()
    {
        (int[] Lanes, int Count, float Pause)[] ranks =
        [
            ([middle, left, right], 2, 3), ([left, right], 1, 1), ([left, right], 2, 1), ([left, right], 1, 0),
        ];
        foreach (var rank in ranks)
        {
            foreach (var lane in rank.Lanes) yield return Send(enemy, "Alien_Tank", rank.Count, lane, level: 10);
            yield return Wait.Seconds(rank.Pause);
        }
    }

    /// <summary>Ships that win the battle for a player who takes long.</summary>
    static IEnumerator HelpWaves()
    {
        while (!KzBattle.isGameStop)
        {
            for (var lane = left; lane <= right; lane++) yield return Send(player, "Human_Cruiser", 3, lane);
            yield return Wait.Seconds(5);
            yield return Send(player, "Human_Sapper", 8, middle, level: 15);
            yield return Wait.Seconds(15);
        }
    }
}

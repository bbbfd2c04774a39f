using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A lesson in the battle of three lanes.</summary>
public abstract class LaneLesson : METutorial
{
    protected const int left = 0, middle = 1, right = 2;
    const int idlePoints = 20;

    protected static Kz2BattleMain battle => Kz2BattleMain.instance;
    protected static Kz2BattlePlayUI hud => battle.uiPlay;
    protected static Kz2PlayerBuilding building => battle.player0Building;

    public override void OnGamePause(bool pause)
    {
        TavoUIGuide.Hide(pause);
        tutorialPanel.Hide(pause);
    }

    /// <summary>The places of the roster whose ships cost more skill points than build points.</summary>
    public static IEnumerable<int> skillUnitSlots => SlotsWhere((points, skillPoints) => points < skillPoints);
    public static IEnumerable<int> buildPointUnitSlots => SlotsWhere((points, skillPoints) => points > skillPoints);

    static IEnumerable<int> SlotsWhere(Func<int, int, bool> hasPrices) =>
        Enumerable.Range(0, building.unitInfos.Count).Where(slot => hasPrices(building.unitBuildPoint[slot], building.unitBuildSkillPoint[slot]));

    // ---- parts of lessons ----

    /// <summary>Shows a control alone, explains it, and waits for a touch.</summary>
    protected IEnumerator Explain(string overlay, string textKey)
    {
        Say(textKey, 1.5f);
        tutorialPanel.Lift(tutorialPanel[overlay]);
        yield return Wait.RealSeconds(2);
        yield return WaitForTouch();
        tutorialPanel.Restore(tutorialPanel[overlay]);
    }

    /// <summary>Lets the battle's speed change, and waits until it has.</summary>
    protected Wait ChangeTime(float scale)
    {
        RampTime(scale);
        return Wait.RealSeconds(0.5f);
    }

    /// <summary>The hand shows what to do until the player has done it.</summary>
    protected IEnumerator GuideUntil(string stage, Func<bool> isDone)
    {
        Guide(stage);
        yield return Wait.Until(isDone);

        // Released again and again: the stage may still be waiting its turn behind another, and would forget a word that came too
        // early.
        do
        {
            Release(stage);
            yield return null;
        } while (TavoUIGuide.instance.isShown);
    }

    /// <summary>Gives the player a button that was locked, and waits until it has been used.</summary>
    protected IEnumerator Practise(LaunchButton button, string stage, Func<bool> isDone)
    {
        PulseLight(button.imageLight, 0.2f);
        Unlock(button);
        yield return GuideUntil(stage, isDone);
        LightsOff();
        CloseDialog();
    }

    /// <summary>For the rest of the battle: build points that lie idle bring the hand back.</summary>
    protected static IEnumerator RemindOfIdlePoints()
    {
        const string tip = "TutorialBuildUnitMorePowerTips";
        while (true)
        {
            if (building.point < idlePoints) Release(tip);
            else if (!TavoUIGuide.instance.isShown) Guide(tip);
            yield return null;
        }
    }

    // ---- scripted ships ----

    protected static void Start(IEnumerator wave) => KzBattle.monoInstance.Run(wave);

    /// <summary>Sends a ship in. A battle that has stopped refuses it.</summary>
    protected static void CreateUnit(int side, string ship, int lane, int level = 1, float offsetX = 0, float offsetY = 0) =>
        battle.CreateUnit(side, new DataGenericUnit(ship, level, 0), lane, offsetY, false, offsetX, false);

    protected static IEnumerator Send(int side, string ship, int count, int lane, int level = 1, float gap = 0.02f)
    {
        for (var sent = 0; sent < count; sent++)
        {
            CreateUnit(side, ship, lane, level);
            yield return Wait.Seconds(gap);
        }
    }
}

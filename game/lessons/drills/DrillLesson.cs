using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The lesson of a drill. It begins with all buttons dim and all input blocked, and hands them out one by one.</summary>
public abstract class DrillLesson : METutorial
{
    /// <summary>A frame of this many seconds or more is a stall, and slows nothing.</summary>
    const float stall = 0.5f;

    protected static KzBattleMovieMain battle => KzBattleMovieMain.instance;
    protected static KzBattleMoviePlayUI hud => battle.uiPlay;
    protected static KzBattleMoviePlayerBuilding building => battle.player0Building;

    /// <summary>What the line with the aim tells the player to do now.</summary>
    protected abstract string task { get; }

    protected abstract IEnumerator Lesson();
    protected abstract void Kz2UnitCreated(Unit unit, int lane);

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        FindPanel();
        KzBattle.onUnitCreatedPlayer0 += Kz2UnitCreated;
        building.point = building.maxPoint;
        Dim([hud.buttonCustomUnit, hud.buttonSkill, .. hud.buttonUnits]);
        BlockInput(true);
        Teach(Lesson());
    }

    public override void OnUpdate() => battle.meQuestInfo += task;

    /// <summary>Lets the battle slow down, frame by frame, until the player has done it.</summary>
    protected static IEnumerator SlowUntil(float scale, Func<bool> isDone, Action eachFrame = null)
    {
        do
        {
            yield return null;
            if (Clock.RealDelta < stall) TavoTimeScaleManager.gameTimeScale = Math.Max(TavoTimeScaleManager.gameTimeScale - Clock.RealDelta, scale);
            eachFrame?.Invoke();
        } while (!isDone());
        TavoTimeScaleManager.gameTimeScale = 1;
    }

    /// <summary>The same, under an overlay and with the guide's hand.</summary>
    protected IEnumerator Practise(string overlay, string stage, float scale, Func<bool> isDone, Action eachFrame = null)
    {
        tutorialPanel[overlay].IsOn = true;
        Guide(stage);
        yield return SlowUntil(scale, isDone, eachFrame);
        tutorialPanel[overlay].IsOn = false;
        TavoUIGuide.Close();
    }
}

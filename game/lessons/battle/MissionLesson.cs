using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A lesson that lies over a mission of the story, and comes again until that mission has been won with it.</summary>
public abstract class MissionLesson : LaneLesson
{
    const string bossHealer = "Alien_MedicToBoss";

    /// <summary>True when this mission is played without its lesson.</summary>
    public bool noToturial { get; private set; }

    /// <summary>The name under which the server remembers that the lesson was given.</summary>
    protected abstract string mark { get; }

    /// <summary>False when the fleet lacks what the lesson is about.</summary>
    protected virtual bool suitsFleet => true;

    /// <summary>Readies the controls, and gives the lesson.</summary>
    protected abstract IEnumerator Prepare();

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        noToturial = LobbyLessons.HasSeen(mark) || !suitsFleet;
        if (noToturial) return;
        FindPanel();
        _state = 0;
        Teach(Prepare());
    }

    public override void OnGamePause(bool pause)
    {
        if (!noToturial) base.OnGamePause(pause);
    }

    public override void OnGameStop()
    {
        if (noToturial) return;
        TavoLog.MDebug(GetType().Name, nameof(OnGameStop));
        base.OnGameStop();
        if (KzBattle.winner == player) DataAPI.UserState_TutorialAdd(mark);
    }

    /// <summary>Advice for as long as the boss is being healed; after that only the reminder of idle points.</summary>
    protected IEnumerator AdviseOnBoss()
    {
        _state = 3;
        yield return Wait.Seconds(30);
        while (UnitManager.GetUnits(enemy).Any(unit => unit.isAlive && unit.Object.Name == bossHealer))
        {
            OpenDialog("TutorialM2Tips", 2.5f);
            for (var tip = 0; tip < 2; tip++)
            {
                yield return Wait.RealSeconds(5);
                Guide("TutorialBuildUnitM2Tips");
            }
            yield return Wait.RealSeconds(6);
            CloseDialog();
            yield return Wait.Seconds(15);
        }
        _state = 4;
        yield return Wait.Seconds(5);
        yield return RemindOfIdlePoints();
    }
}

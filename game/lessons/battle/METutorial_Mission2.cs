using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Mission 2: a boss whom medics keep alive.</summary>
public class METutorial_Mission2 : MissionLesson
{
    protected override string mark => TutorialStateName.Mission2Tutorial;

    protected override IEnumerator Prepare() => Lesson();

    IEnumerator Lesson()
    {
        yield return Wait.Seconds(31);
        yield return AdviseOnBoss();
    }

    public override void OnUpdate()
    {
        if (!noToturial && _state < 1) building.skillPoint = 0;
    }
}

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A condition of space that touches both sides for the whole battle. Its skill and its message have one name.</summary>
public abstract class EnvironmentEvent(string skillName, bool isAnnounced = true) : MissionEvent
{
    public Skill eventSkill;

    public override void OnStart(KzMissionList.Mission mission, string paramStr) => Unleash();

    protected void Unleash()
    {
        eventSkill = SkillEvent.Create(skillName, KzBattle.envUnit, KzBattle.envPart)
            ?? throw new InvalidOperationException($"There is no skill \"{skillName}\".");
        eventSkill.Cast();
        if (isAnnounced) TavoMsgScrollManager.ShowSceneMsgWithKey(skillName);
    }
}

public class MEEnDistortion() : EnvironmentEvent("EventDistortion");
public class MEEnDust() : EnvironmentEvent("EventDust");
public class MEEnEle() : EnvironmentEvent("EventEle");
public class MEEnGamma() : EnvironmentEvent("EventGamma");
public class MEEnMagnetic() : EnvironmentEvent("EventMagnetic");
public class MEEnNeutron() : EnvironmentEvent("EventNeutron");
public class MEEnOmega() : EnvironmentEvent("EventOmega");
public class MEEnProton() : EnvironmentEvent("EventProton");
public class MEEnRay() : EnvironmentEvent("EventRay");
public class MEEnStar() : EnvironmentEvent("EventStar");
public class MEEnWind0() : EnvironmentEvent("EventWind0");
public class MEEnWind1() : EnvironmentEvent("EventWind1");
public class MEEnWind2() : EnvironmentEvent("EventWind2");
public class MEEnX() : EnvironmentEvent("EventX", isAnnounced: false);

/// <summary>One that strikes all ships at once, from time to time: <c>kind, interval, delay, strikes</c>.</summary>
[Fields("number number whole")]
public abstract class StrikingEvent(string skillName, string warningKey) : EnvironmentEvent(skillName)
{
    public readonly Rhythm rhythm = new();

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        rhythm.Read(new EventLine(paramStr), 1);
        KzBattle.monoInstance.Run(rhythm.Repeat(Unleash));
        TavoMsgScrollManager.ShowSceneMsgWithKey(warningKey);
    }
}

public class MEEnPulse() : StrikingEvent("EventPulse", "EventPulse_Start");
public class MEEnSuperStar() : StrikingEvent("EventSuperStar", "EventSuperStar_Start");

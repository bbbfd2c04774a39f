namespace Lampwarden.Game;

/// <summary>
/// Names the kind of each field that follows the event's name in a line of a mission's script. The content check compares the lines
/// with it; the fields of an event without this attribute are not checked.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FieldsAttribute(string kinds) : Attribute
{
    public string[] Kinds { get; } = kinds.Split(' ');
}

/// <summary>
/// Something that a mission brings beyond the plain battle: waves, bosses, merchants, a storm. Each line of the mission's
/// script makes one, by the name of its class, and hands it the whole line.
/// </summary>
public abstract class MissionEvent
{
    /// <summary>Called when the event begins, in a lane battle or a drill.</summary>
    public virtual void OnStart(KzMissionList.Mission mission, string paramStr) { }
    public virtual void OnStartSimple(KzMissionSimpleList.Mission mission, string paramStr) { }
    public virtual void OnUpdate() { }

    /// <summary>Whether a star is won, as far as this event knows.</summary>
    public virtual bool QuestCompleteTest(MissionQuestType questType, int param) => false;

    /// <summary>How many enemy bosses the event will bring.</summary>
    public virtual int GetBossCount() => 0;
    public virtual void OnGameStop() { }
    public virtual void OnGamePause(bool pause) { }

    public override string ToString() => GetType().Name;
}

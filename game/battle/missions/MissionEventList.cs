using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The events of a battle, in the order of its script. Lines end with ";", and a line that begins with "#" is a remark. The first
/// field of a line names a class, or with "Lua_" in front a script: <c>MEBoss,Alien_Boss1,1,0,1,5,12,3,yes,R; MEEnDust</c>
/// </summary>
public class MissionEventList : List<MissionEvent>
{
    // A call that fails in every frame is logged once.
    readonly HashSet<(MissionEvent, string)> failures = [];

    /// <summary>How many enemy bosses the events will bring in all.</summary>
    public int bossTotal { get; private set; }

    /// <summary>Makes and starts the events, one in each frame. A line that fails is logged and left out.</summary>
    public IEnumerator Read(KzMissionList.Mission mission) => Read(mission.eventList, (made, line) => made.OnStart(mission, line));
    public IEnumerator Read(KzMissionSimpleList.Mission mission) => Read(mission.eventList, (made, line) => made.OnStartSimple(mission, line));

    IEnumerator Read(string script, Action<MissionEvent, string> start)
    {
        foreach (var line in script.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith('#')) continue;
            Begin(line, start);
            yield return null;
        }
    }

    void Begin(string line, Action<MissionEvent, string> start)
    {
        var kind = line.Split(',')[0];
        var isLua = kind.StartsWith(ScriptedKind.Prefix, StringComparison.Ordinal);
        try
        {
            var made = isLua ? new MELua(kind[ScriptedKind.Prefix.Length..]) : Make(kind);
            start(made, line);
            Add(made);
            bossTotal += Math.Max(made.GetBossCount(), 0);
        }
        catch (Exception error)
        {
            var complaint = isLua
                ? $"Create Event(lua) fail:{kind}"
                : $"MissionEvent.OnStart Exception: {kind}:{line}:{KzBattle.gameMode}-{KzBattle.missionId}";
            TavoLog.Error($"{complaint}:{error.Message}", error.StackTrace);
        }
    }

    static MissionEvent Make(string kind) =>
        Registry<MissionEvent>.Has(kind) ? Registry<MissionEvent>.Make(kind) : throw new ArgumentException("There is no such event.");

    public void OnUpdate() => Each(static missionEvent => missionEvent.OnUpdate(), nameof(OnUpdate));
    public void OnGameStop() => Each(static missionEvent => missionEvent.OnGameStop(), nameof(OnGameStop));
    public void OnGamePause(bool pause) => Each(missionEvent => missionEvent.OnGamePause(pause), nameof(OnGamePause));

    public bool QuestCompleteTest(MissionQuestType questType, int param)
    {
        var isComplete = false;
        Each(missionEvent => isComplete = isComplete || missionEvent.QuestCompleteTest(questType, param), nameof(QuestCompleteTest));
        return isComplete;
    }

    // An event that fails loses that call: the others go on, and the battle still comes to its end.
    void Each(Action<MissionEvent> call, string callName)
    {
        foreach (var missionEvent in this)
        {
            try { call(missionEvent); }
            catch (Exception error)
            {
                if (failures.Add((missionEvent, callName))) TavoLog.Exception(error, $"{callName} of {missionEvent} failed, call skipped");
            }
        }
    }
}

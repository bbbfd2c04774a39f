using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

// Battles that are made for one test.
public sealed partial class WholeGame
{
    /// <summary>The mission whose place a drill takes. It has no lesson and no dialogue.</summary>
    public const int DrillMission = 4;

    KzMissionList.Mission replacedMission;

    /// <summary>Enters a mission in which nothing happens but the script: the enemy has neither ships, turrets nor a skill.</summary>
    public void Drill(string script = "", KzMissionList.Quest quest = null, Action<KzMissionList.Mission> change = null)
    {
        PrepareDrill(script, quest, change);
        Enter(DrillMission);
    }

    /// <summary>Puts a drill in the place of <see cref="DrillMission"/>, but does not enter it.</summary>
    public void PrepareDrill(string script = "", KzMissionList.Quest quest = null, Action<KzMissionList.Mission> change = null)
    {
        var missions = KzMissionDefine.missionList.missions;
        replacedMission ??= missions[DrillMission];
        var drill = missions[DrillMission] = new()
        {
            id = DrillMission, faction = KzConst.alienFaction, star = 0, eventList = script, quest = quest ?? new(), turret = "", skill = "",
            baseInfo = new() { unitName = "Alien_Base" },
        };
        drill.quest.missionMode = replacedMission.quest.missionMode;
        change?.Invoke(drill);
        drill.Check();
    }

    /// <summary>Starts more events in the battle that is on.</summary>
    public static void Begin(string script)
    {
        var quest = KzMissionDefine.Get(KzBattle.gameMode, KzBattle.missionId, KzBattle.diffcult).quest;
        var reading = BattleMain.current.missionEvents.Read(new KzMissionList.Mission { eventList = script, star = 0, quest = quest });
        while (reading.MoveNext()) { }
    }

    /// <summary>Gives the battle up, and comes back to the lobby.</summary>
    public void Quit()
    {
        BattleMain.current.Quit();
        AwaitLobby();
    }

    /// <summary>A ship that stands where it is put.</summary>
    public static Unit Post(int side, int lane, float y, string name = "Human_Cruiser") =>
        Battle.CreateUnitSpecialPosition(side, new DataGenericUnit(name, 1, 0), lane, KzBattle.GetChannelPosX(lane), y, delayEnter: 9999);

    public static List<Unit> Ships(int side) => [.. KzBattle.chlUnits[side].SelectMany(lane => lane).Select(ai => ai.unit)];

    /// <summary>Destroys these ships, and waits until their wrecks are gone.</summary>
    public static void Sink(params IEnumerable<Unit> ships)
    {
        Unit[] doomed = [.. ships];
        foreach (var ship in doomed) (ship.curHp, ship.state) = (0, UnitState.Valid);    // even one that still waits to enter
        for (var frames = 0; frames < 10 / Step && doomed.Any(ship => ship != null && !ship.isFree); frames++) GameLoop.Step(Step);
        Run(Step);
    }

    void PutMissionBack()
    {
        if (replacedMission != null) KzMissionDefine.missionList.missions[DrillMission] = replacedMission;
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// An event that decides a lane battle by a rule of its own, with the numbers of the mission's quest. The enemy's turrets cannot
/// be hurt meanwhile, so that the battle cannot be won the usual way. A win goes before a loss in the same frame.
/// </summary>
public abstract class Objective : MissionEvent
{
    protected KzMissionList.Mission _mission;

    // What it tells the player: how near the win is, and how near the loss.
    protected readonly QuestLine winLine = new(), loseLine = new();

    protected static Kz2BattleMain battle => Kz2BattleMain.instance;
    protected int goal => _mission.quest.questParam1;
    protected int limit => _mission.quest.loseQuestParam1;

    protected abstract bool isWon { get; }
    protected virtual bool isLost => false;

    protected abstract void Begin(EventLine line);
    protected abstract void Tell();

    public sealed override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        _mission = mission;
        Begin(new EventLine(paramStr));
    }

    public override void OnUpdate()
    {
        battle.eventTurretShieldLock_ME = true;
        if (isWon) battle.GameWin();
        else if (isLost) battle.GameLose();
        Tell();
    }
}

/// <summary>Won by lasting for the quest's seconds.</summary>
public abstract class HoldOut : Objective
{
    /// <summary>The seconds that are left.</summary>
    public float timer;

    protected override bool isWon => timer < 0;
    protected override void Begin(EventLine line) => timer = goal;
    protected override void Tell() => winLine.Show("EventHoldMinutes", (int)timer);

    public override void OnUpdate()
    {
        timer -= Clock.Delta;
        base.OnUpdate();
    }
}

/// <summary>Destroy a number of ships, with twice the income. No mission uses it at present.</summary>
public class MEDestroy : Objective
{
    protected override bool isWon => KzBattle.statistics.enemy1Dead >= goal;

    protected override void Begin(EventLine line)
    {
        if (battle == null) return;
        battle.player0Building.recoverSpeed *= 2;
        battle.player0Building.skillRecoverSpeed *= 2;
    }

    protected override void Tell() => winLine.Show("EventEnemyDeadCount", KzBattle.statistics.enemy1Dead, goal);

    public override bool QuestCompleteTest(MissionQuestType questType, int param) =>
        questType == MissionQuestType.PlayerShipDead && KzBattle.statistics.player0Dead < param;
}

/// <summary>Hold out with slow ships and one purse that is never filled again.</summary>
public class MELeave : HoldOut
{
    const int onlyPoints = 25;

    public Skill eventSkill;

    protected override void Begin(EventLine line)
    {
        base.Begin(line);
        eventSkill = SkillEvent.Create("EventLeave", KzBattle.GetBase(0), KzBattle.GetBasePart(0));
        if (battle == null) return;
        battle.enemy1Building.point = 0;
        var purse = battle.player0Building;
        purse.point = onlyPoints;
        purse.skillPoint = 0;
        purse.recoverSpeed = 0.1f;
        purse.skillRecoverSpeed = 0.1f;
        purse.disableRecover = true;
    }

    public override void OnUpdate()
    {
        battle.eventTurretFirstShieldLock = false;
        battle.eventTurretShieldLock = true;
        base.OnUpdate();
    }
}

/// <summary>Hold out with slow ships, and without losing too many. No mission uses it at present.</summary>
public class MERick : HoldOut
{
    public Skill eventSkill;

    protected override bool isWon => timer <= 0;
    protected override bool isLost => KzBattle.statistics.player0Dead >= limit;

    protected override void Begin(EventLine line)
    {
        base.Begin(line);
        eventSkill = SkillEvent.Create("EventLeave", KzBattle.GetBase(0), KzBattle.GetBasePart(0));
    }

    protected override void Tell()
    {
        base.Tell();
        loseLine.Show("EventPlayerDeadCount", KzBattle.statistics.player0Dead, limit);
    }

    public override bool QuestCompleteTest(MissionQuestType questType, int param) =>
        questType == MissionQuestType.PlayerShipDead && KzBattle.statistics.player0Dead < param;
}

/// <summary>A raid on pirates: they are slow, the player is fast, no turret is shielded, and time is short.</summary>
public class MEPirate : MissionEvent
{
    public Skill eventSkill;

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        eventSkill = SkillEvent.Create("EventPirate", KzBattle.GetBase(1), KzBattle.GetBasePart(1));
        KzBattle.gameTime = mission.quest.loseQuestParam2;
        if (Kz2BattleMain.instance == null) return;
        var purse = Kz2BattleMain.instance.player0Building;
        purse.skillPoint = 0;
        purse.skillRecoverSpeed = 0.1f;
    }

    public override void OnUpdate() => Kz2BattleMain.instance.eventTurretFirstShieldLock = Kz2BattleMain.instance.eventTurretShieldLock_ME = false;
}

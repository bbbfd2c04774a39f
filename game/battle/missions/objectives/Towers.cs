using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One side's towers: <c>kind, number, names (A/B), x (-800/800), y (600/600)</c>. Each is two units, the gun and under
/// it an alien or a human base to match; it has fallen when its base has.
/// </summary>
class Towers(int side, string fallenKey)
{
    /// <summary>The gun is drawn over its base.</summary>
    const float baseDepth = 0.05f;

    /// <summary>From here outwards a tower belongs to an outer lane.</summary>
    const float laneBorder = 400;

    public int count { get; private set; }
    public int deadCount { get; private set; }

    public void Place(EventLine line, KzMissionList.Mission mission)
    {
        count = line.Int(1);
        var names = line.Texts(2);
        var (xs, ys) = (line.Texts(3), line.Texts(4));
        for (var i = 0; i < count; i++)
        {
            var place = new Vector2(EventLine.ToInt(xs[i]), EventLine.ToInt(ys[i]));
            var lane = place.X switch { < -laneBorder => 0, > laneBorder => 2, _ => 1 };
            Build<KzUnitAI_Tower>(names[i], new Vector3(place, 0), mission, ai => ai.Init(side, lane));
            Build<KzUnitAI_TowerBase>(names[i].StartsWith("Alien_") ? "Alien_TowerBase" : "Human_TowerBase", new Vector3(place, baseDepth), mission,
                ai => ai.Init(side, lane, OnTowerBaseDead));
        }
    }

    void Build<T>(string name, Vector3 place, KzMissionList.Mission mission, Action<T> init) where T : KzUnitAI
    {
        // With the stars that hard mode gives to the ships, towers would outlast the clock.
        var unit = UnitManager.CreateSimpleUnit(KzBattle.players[side], name, mission.level, mission._starBackup, false);
        unit.Object.Position = place;
        unit.ResetPosition(place.AsVector2(), side == 0 ? 0 : 180);
        var ai = KzUnitAI.Create<T>(unit);
        init(ai);
        ai.isEntered = false;
        unit.Valid();
        KzBattle.AddUnit(unit, ai);
    }

    void OnTowerBaseDead()
    {
        deadCount++;
        TavoMsgScrollManager.ShowSceneMsgWithKey(fallenKey);
    }
}

/// <summary>Destroy enough of the enemy's towers in time.</summary>
[Fields("whole ships counts counts")]
public class METower : Objective
{
    readonly Towers towers = new(1, "EventEnemyTowerDead");

    protected override bool isWon => towers.deadCount >= goal;

    protected override void Begin(EventLine line)
    {
        KzBattle.gameTime = limit;
        towers.Place(line, _mission);
    }

    protected override void Tell() => winLine.Show("EventEnemyTowerDeadCount", towers.deadCount, goal);
}

/// <summary>Keep enough of the player's towers for a time.</summary>
[Fields("whole ships counts counts")]
public class MEMyTower : HoldOut
{
    readonly Towers towers = new(0, "EventPlayerTowerDead");

    protected override bool isLost => towers.deadCount >= limit;

    protected override void Begin(EventLine line)
    {
        base.Begin(line);
        towers.Place(line, _mission);
    }

    protected override void Tell()
    {
        base.Tell();
        loseLine.Show("EventPlayerTowerDeadCount", towers.deadCount, limit);
    }

    public override bool QuestCompleteTest(MissionQuestType questType, int param) =>
        questType == MissionQuestType.TowerLive && towers.count - towers.deadCount >= param;
}

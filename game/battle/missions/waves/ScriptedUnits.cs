using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Puts one unit at an exact place, for a scripted scene. Every such line begins <c>kind, side, ship</c>.</summary>
public abstract class ScriptedUnit : MissionEvent
{
    public int player;
    public DataGenericUnit info;

    /// <summary>Seconds of game time until it appears; then seconds of real time for which it stands still.</summary>
    public float delay, delayEnter;

    /// <summary>Reads the fields from the third on.</summary>
    protected abstract void Read(EventLine line);
    protected abstract void Spawn();

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        var line = new EventLine(paramStr);
        player = line.Int(1);
        info = new DataGenericUnit(line.Text(2).Trim(), mission.level, mission.star);
        Read(line);
        if (delay > 0) KzBattle.monoInstance.Run(GenWave());
        else Spawn();
    }

    IEnumerator GenWave()
    {
        yield return Wait.Seconds(delay);
        Spawn();
    }
}

// ---- in the lane battle: lane, x, y, delay, delay of entry ----

[Fields("side ship whole number number number number")]
public class MEWaves_Tutorial_Unit : ScriptedUnit
{
    public int chl;
    public float x, y;

    protected override void Read(EventLine line)
    {
        chl = line.Int(3);
        x = line.Float(4);
        y = line.Float(5);
        delay = line.Float(6);
        delayEnter = line.Float(7);
    }

    protected override void Spawn() => Kz2BattleMain.instance.CreateUnitSpecialPosition(player, info, chl, x, y, delayEnter);
}

[Fields("side flagship whole number number number number")]
public class MEWaves_Tutorial_PrefabUnit : MEWaves_Tutorial_Unit
{
    protected override void Spawn() => Kz2BattleMain.instance.CreatePrefabUnitSpecialPosition(player, info, chl, x, y, delayEnter);
}

// ---- in drills: x, depth; and for those that fight, both delays ----

[Fields("side ship number number")]
public class MEWaves_Movie_Unit_NoBattle : ScriptedUnit
{
    public float offsetX, offsetY;

    protected override void Read(EventLine line) => (offsetX, offsetY) = (line.Float(3), line.Float(4));
    protected override void Spawn() => KzBattleMovieMain.instance.CreateUnitNoBattle(player, info, offsetX, offsetY);
}

/// <summary>No mission uses it at present.</summary>
[Fields("side flagship number number")]
public class MEWaves_Movie_PrefabUnit_NoBattle : MEWaves_Movie_Unit_NoBattle
{
    protected override void Spawn() => KzBattleMovieMain.instance.CreatePrefabUnitNoBattle(player, info, offsetX, offsetY);
}

[Fields("side ship number number number number")]
public class MEWaves_Movie_Unit : MEWaves_Movie_Unit_NoBattle
{
    protected override void Read(EventLine line)
    {
        base.Read(line);
        delay = line.Float(5);
        delayEnter = line.Float(6);
    }

    protected override void Spawn() => KzBattleMovieMain.instance.CreateUnit(player, info, offsetX, offsetY, delayEnter);
}

[Fields("side flagship number number number number")]
public class MEWaves_Movie_PrefabUnit : MEWaves_Movie_Unit
{
    protected override void Spawn() => KzBattleMovieMain.instance.CreatePrefabUnit(player, info, offsetX, offsetY, delayEnter);
}

/// <summary>
/// Makes the units that a side has at one moment indestructible: <c>kind, side, part of their name, delay</c>. No mission uses it at
/// present.
/// </summary>
public class MEWaves_Movie_UnitHpLock : MissionEvent
{
    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        var line = new EventLine(paramStr);
        KzBattle.monoInstance.Run(CreateBuff(line.Float(3), line.Int(1), line.Text(2).Trim()));
    }

    protected virtual IEnumerator CreateBuff(float delay, int side, string namePart)
    {
        yield return Wait.Seconds(delay);
        foreach (var unit in UnitManager.GetUnits(side))
        {
            if (!unit.unitName.Contains(namePart)) continue;
            TavoLog.Debug("BuffTutorialHpLock:" + namePart);
            Buff.CreateAndAdd<BuffTutorialHpLock>(unit, null, "TutorialHpLock");
        }
    }
}

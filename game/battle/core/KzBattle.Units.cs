using System.Numerics;
using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// How units enter the battle and leave it.
public static partial class KzBattle
{
    static readonly UnitDieDelegate onUnitDead = OnUnitDead;

    public static void AddUnit(Unit unit, KzUnitAI unitAi)
    {
        var side = unit.playerId;
        unit.onDie += onUnitDead;

        // A unit from the pool may still be listed from its former life.
        Unlist(unitAi, side);
        if (unitAi.isOtherUnit) otherUnits?[side].AddLast(unitAi);
        else if (unitAi.channel >= 0) LaneList.Insert(chlUnits[side][unitAi.channel], unitAi, side);

        (side == 0 ? onUnitCreatedPlayer0 : onUnitCreatedEnemy1)?.Invoke(unit, unitAi.channel);
        if (unit.defenceType != DefenceType.Mini) statistics.CountIn(side, unitAi.buildPoint);
    }

    public static void OnUnitDead(Unit unit)
    {
        var ai = unit.Get<KzUnitAI>();
        if (ai == null) TavoLog.Warning("OnUnitDead:ai == null,unit: " + UnitManager.DebugMsg(unit));
        else Unlist(ai, unit.playerId);
        if (unit.defenceType != DefenceType.Mini) statistics.CountOut(unit.playerId, ai == null ? 0 : ai.buildPoint);
    }

    static void Unlist(KzUnitAI ai, int side)
    {
        otherUnits?[side].Remove(ai);
        foreach (var lane in chlUnits[side]) lane.Remove(ai);
    }

    /// <summary>A unit that another one launches. It has that one's level, star and lane, and is in the fight at once.</summary>
    public static Unit CreateUnitSummon(Unit summoner, string name, Vector2 position, float faceZ)
    {
        var unit = UnitManager.CreateSimpleUnitSummoned(summoner.player, name, summoner.level, summoner.mainFrame.part.star, summoner);
        unit.ResetPosition(position, faceZ);

        var side = summoner.playerId;
        var lane = summoner.Get<KzUnitAI>().channel;
        var ownKind = KzUnitConfigDefine.Get(name)?.ai;
        var ai = KzUnitAI.Create(unit, ownKind is null or nameof(KzUnitAI) ? nameof(KzUnitAI_Summoned) : ownKind);
        ai.Init(GetBase(1 - side, lane), side, lane, summoner);
        Join(ai);
        return unit;
    }

    /// <summary>Puts a unit that already stands in its place into the fight at once, without an entry run.</summary>
    public static void Join(KzUnitAI pilot)
    {
        pilot.PushCmd(KzUnitAI.KzMove, 0);
        pilot.isEntered = true;
        pilot.unit.Valid();
        AddUnit(pilot.unit, pilot);
    }

    // ---- for the report button ----

    public static string DebugUnit(KzUnitAI ai)
    {
        if (ai == null) return "ai=null";
        return ai.unit == null ? "ai.unit=null" : $"{ai.unit.id}:{ai.unit.Name}:{ai.unit.state}:{ai.unit.curHp}";
    }

    public static string Debug()
    {
        var dump = new StringBuilder();
        dump.Append($"{gameMode},missionId={missionId},gameTimer={gameTimer},gameTime={gameTime}\ntime={Clock.Now}\n");
        dump.Append(UnitManager.Debug()).Append('\n').Append('=', 34).Append('\n');

        if (otherUnits == null) dump.Append("~~otherUnits=null\n");
        else for (var side = 0; side < otherUnits.Length; side++) List($"~~otherUnits{side}", otherUnits[side]);

        if (chlUnits == null) return dump.Append("~~chlUnits=null\n").ToString();
        for (var side = 0; side < chlUnits.Length; side++)
            for (var lane = 0; lane < chlUnits[side].Length; lane++) List($"~~chlUnits{side}.{lane}", chlUnits[side][lane]);
        return dump.ToString();

        void List(string title, TavoLinkedList<KzUnitAI> list)
        {
            dump.Append($"{title}={list.Count}\n");
            foreach (var ai in list) dump.Append(DebugUnit(ai)).Append(", ");
            dump.Append('\n');
        }
    }
}

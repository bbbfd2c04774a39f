using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// How ships come into the lanes. Nothing comes once the battle has stopped: then all of these return null.
// An offset in y puts a ship further back, behind its side's start line.
public partial class Kz2BattleMain
{
    // What events bring starts a little behind what is bought, and is drawn below it.
    const float eventLineOffset = 25, eventDepth = 0.5f;

    /// <summary>A ship that a side has bought.</summary>
    /// <param name="offsetX">Where it was dropped; 0 for the emptiest strip of the lane.</param>
    public Unit CreateUnit(int playerId, DataGenericUnit info, int channel, float offsetY, bool center, float offsetX, bool mustCreate)
    {
        if (!Admits(playerId, info, mustCreate)) return null;
        var unit = MakeShip(playerId, info);
        var x = center ? LaneX(channel) : offsetX == 0 ? EmptiestX(unit, channel) : offsetX;
        return Launch(unit, PilotOf(unit), channel, new Vector3(x, StartY(playerId, offsetY), 0), dropsLoot: !isTutorial);
    }

    /// <summary>A ship that an event sends, at an offset from the middle of the lane.</summary>
    public Unit CreateUnitME(int playerId, DataGenericUnit info, int way, float xoffset, float yOffset, bool mustCreate)
    {
        if (!Admits(playerId, info, mustCreate)) return null;
        var unit = MakeShip(playerId, info);
        var withinLane = Math.Clamp(xoffset, -KzConst.battleKzmoveChannelHalfWidth, KzConst.battleKzmoveChannelHalfWidth);
        return Launch(unit, PilotOf(unit), way, EventPlace(playerId, way, withinLane, yOffset), dropsLoot: true);
    }

    public Unit CreatePrefabUnit(int playerId, DataGenericUnit info, int way, float xoffset, float yOffset)
    {
        if (KzBattle.isGameStop) return null;
        var unit = MakePrefab(playerId, info);
        return Launch(unit, PilotOf(unit), way, EventPlace(playerId, way, xoffset, yOffset), dropsLoot: true);
    }

    public CustomUnit CreateCustomUnit(int playerId, int customUnitId, int channel, float offsetY, float offsetX)
    {
        if (KzBattle.isGameStop) return null;
        var unit = UnitManager.CreateCustomUnit(KzBattle.players[playerId], customUnitId, false);
        Launch(unit, PilotOf(unit), channel, new Vector3(offsetX, StartY(playerId, offsetY), 0), dropsLoot: !isTutorial);
        return unit;
    }

    /// <summary>
    /// A ship for a scripted scene: it stands at a point of the field for some seconds of real time, then joins the fight.
    /// </summary>
    public Unit CreateUnitSpecialPosition(int playerId, DataGenericUnit info, int channel, float x, float y, float delayEnter) =>
        KzBattle.isGameStop ? null : Stage(MakeShip(playerId, info), channel, new Vector3(x, y, 0), delayEnter);

    public Unit CreatePrefabUnitSpecialPosition(int playerId, DataGenericUnit info, int channel, float x, float y, float delayEnter) =>
        KzBattle.isGameStop ? null : Stage(MakePrefab(playerId, info), channel, new Vector3(x, y, 0), delayEnter);

    /// <summary>A unit that keeps to no lane. The caller puts it in its place.</summary>
    public KzUnitAI CreateUnitOther(int playerId, string name, int level, int star, Type ai)
    {
        if (KzBattle.isGameStop) return null;
        var unit = UnitManager.CreateSimpleUnit(KzBattle.players[playerId], name, level, star, false);
        unit.channel = -1;
        var pilot = KzUnitAI.Create(unit, ai);
        pilot.buildPoint = 0;
        pilot.Init(baseHulls[1 - playerId].midBase, playerId, -1, null);
        pilot.isEntered = true;
        unit.Valid();
        KzBattle.AddUnit(unit, pilot);
        return pilot;
    }

    /// <summary>For scripts: a ship with its pilot that is not in the battle yet.</summary>
    public Unit PrecreateUnit(int playerId, DataGenericUnit info)
    {
        if (KzBattle.isGameStop) return null;
        var unit = MakeShip(playerId, info);
        unit.channel = 0;
        PilotOf(unit);
        return unit;
    }

    /// <summary>True when the mission allows such ships.</summary>
    public bool IsDefenceTypeLimit(DefenceType defenceType) => mission.defenceTypeLimit switch
    {
        DefenceTypeLimit.Light => defenceType != DefenceType.Light,
        DefenceTypeLimit.Middle => defenceType != DefenceType.Middle,
        DefenceTypeLimit.Heavy => defenceType != DefenceType.Heavy,
        DefenceTypeLimit.Super => defenceType != DefenceType.Super,
        DefenceTypeLimit.MiddleAndHeavy => defenceType is not (DefenceType.Middle or DefenceType.Heavy),
        _ => true,
    };

    // ---- the steps that they share ----

    static bool Admits(int playerId, DataGenericUnit info, bool mustCreate)
    {
        if (KzBattle.isGameStop) return false;
        if (playerId == 0 || mustCreate || KzUtils.IsBoss(info.name)) return true;
        return KzBattle.statistics.enemy1NoBossPoint < ConfigMisc._.BattleKzEnemyMaxPoint;
    }

    Unit Launch(Unit unit, KzUnitAI pilot, int lane, Vector3 place, bool dropsLoot)
    {
        Place(unit, pilot, lane, place);
        OrderToEnter(pilot, KzUnitAI.KzEnter);
        if (unit.isVeryLarge || unit.unitClass != UnitClass.Simple) Buff.CreateAndAdd<BuffKzBattleSpeedUp2>(unit, null, "KzBattleSpeedUp2");
        else Buff.CreateAndAdd<BuffKzBattleSpeedUp>(unit, null, "KzBattleSpeedUp");
        Buff.CreateAndAdd<BuffKzBattleChannelCapture>(unit, null, "KzBattleChannelCapture");
        KzBattle.AddUnit(unit, pilot);
        if (dropsLoot && unit.playerId == 1) unit.Object.GetOrAdd<KzItemDropper>();
        return unit;
    }

    Unit Stage(Unit unit, int lane, Vector3 place, float delayEnter)
    {
        var pilot = PilotOf(unit);
        Place(unit, pilot, lane, place);
        OrderToEnter(pilot, KzUnitAI.KzEnter, delayEnter);
        KzBattle.AddUnit(unit, pilot);
        return unit;
    }

    void Place(Unit unit, KzUnitAI pilot, int lane, Vector3 place)
    {
        var side = unit.playerId;
        unit.channel = lane;
        unit.Object.Position = place;
        unit.ResetPosition(place.AsVector2(), side == 0 ? 0 : 180);
        pilot.Init(baseHulls[1 - side].GetBase(lane), side, lane, null);
        pilot.isEntered = false;
    }

    // ---- where ----

    static float LaneX(int lane) => KzConst.battleKzmoveChannelPosX[lane];
    static float StartY(int side, float behind) => (KzConst.battleKzStartPosY + behind) * (side == 0 ? -1 : 1);

    static Vector3 EventPlace(int side, int lane, float x, float behind) =>
        new(LaneX(lane) + x, StartY(side, eventLineOffset + behind), eventDepth);

    float EmptiestX(Unit unit, int lane)
    {
        const int middle = KzConst.subChannelCount / 2, anywhere = -1;
        var cell = SubChlUse._SelectLeastUnitSubChl(lanes.subChlUses[unit.playerId][lane], unit.isVeryLarge ? middle : anywhere);
        var shifted = Math.Min(cell + TavoRandom.Range(0, 2), KzConst.subChannelCount - 1);
        return LaneX(lane) - KzConst.battleKzmoveChannelHalfWidth + shifted * KzConst.subChannelSpace;
    }
}

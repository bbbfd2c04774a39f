using System.Collections;
using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// How ships come into a breakthrough. Nothing comes once the battle has stopped.
public partial class KzBattleSimpleMain
{
    const int stripOfLargest = 5, anyStrip = -1;

    /// <summary>From the middle group of bosses to those beside it.</summary>
    const float bossGroupGap = 500;
    const float middleGroupSize = 600, sideGroupSize = 500;

    protected override string flagshipAi => nameof(KzUnitAI_SuperSimple);

    /// <summary>Brings a ship of the enemy, far ahead of the flagships or at a given height.</summary>
    public Unit CreateEnemyUnit(DataGenericUnit info, bool specifyPosY, float posY)
    {
        if (KzBattle.isGameStop) return null;
        var unit = MakeShip(1, info);
        Place(unit, new Vector3(EmptiestX(unit), specifyPosY ? posY : frontY + KzConst.battleSimpleEnemyCreateOffsetY, 0));
        KzBattle.Join(Man(unit));
        Buff.CreateAndAdd<BuffKzBattleSimpleSpeedUpEnemy>(unit, null, nameof(BuffKzBattleSimpleSpeedUpEnemy));
        unit.Object.GetOrAdd<KzItemDropper>();
        return unit;
    }

    /// <summary>Brings a ship of the player, behind the flagships and with the speed to catch up.</summary>
    public Unit CreatePlayerUnit(DataGenericUnit info)
    {
        if (KzBattle.isGameStop) return null;
        var unit = MakeShip(0, info);
        Place(unit, new Vector3(EmptiestX(unit), frontY - KzConst.battleSimplePlayerUnitCreateOffsetY, 0));
        var pilot = Man(unit);
        pilot.PushCmd(KzUnitAI.KzSimpleEnter, 0);
        KzBattle.Join(pilot);
        Buff.CreateAndAdd<BuffKzBattleSimpleSpeedUpOurs>(unit, null, nameof(BuffKzBattleSimpleSpeedUpOurs));
        return unit;
    }

    public CustomUnit CreatePlayerInitCustomUnit(int customUnitId, int customUnitCount, int customUnitIndex)
    {
        var unit = UnitManager.CreateCustomUnit(KzBattle.player0, customUnitId, false);
        var x = customUnitCount switch
        {
            2 => KzConst.battleSimplePlayerUnitCreateOffsetX_2[customUnitIndex],
            3 => KzConst.battleSimplePlayerUnitCreateOffsetX_3[customUnitIndex],
            _ => 0,
        };
        Place(unit, new Vector3(x, KzConst.battleSimpleMainUnitCreatePosY, 0));
        KzBattle.Join(Man(unit));
        Buff.CreateAndAdd<BuffKzBattleSimpleSpeedUpSuper>(unit, null, nameof(BuffKzBattleSimpleSpeedUpSuper));
        return unit;
    }

    /// <summary>Makes a group of bosses, one ship in each frame. They wait outside the battle until they are woken.</summary>
    public IEnumerator CreateEnemyInitBossUnit(KzMissionSimpleList.BossBuild group)
    {
        var info = new DataGenericUnit(group.name, group.level < 0 ? mission.level : group.level, group.star < 0 ? mission.star : group.star);
        var anchor = new Vector2(group.pos * bossGroupGap, KzConst.battleSimpleEnemyBossCreatePosY);
        foreach (var offset in KzCruisePlayerBuilding.CreateArrayPosition(false, group.count, group.pos == 0 ? middleGroupSize : sideGroupSize))
        {
            var boss = group.isPrefab ? MakePrefab(1, info) : MakeShip(1, info);
            Place(boss, new Vector3(anchor.X + offset.X, anchor.Y + offset.Y, 0));
            Man(boss).PushCmd(KzUnitAI.Hold, 0);
            boss.Object.GetOrAdd<KzItemDropper>();
            enemyBossUnits.Add(boss);
            yield return null;
        }
    }

    /// <summary>For scripts: a ship with its pilot that is not in the battle yet.</summary>
    public Unit PrecreateUnit(int playerId, DataGenericUnit info)
    {
        var unit = MakeShip(playerId, info);
        unit.channel = channel;
        PilotOf(unit);
        return unit;
    }

    float EmptiestX(Unit unit)
    {
        var strip = SubChlUse._SelectLeastUnitSubChl(subChlUses[unit.playerId], unit.isVeryLarge ? stripOfLargest : anyStrip);
        return (strip + TavoRandom.Range(0, 2)) * KzConst.battleSimpleSubChannelSpace - KzConst.battleSimpleChannelHalfWidth;
    }
}

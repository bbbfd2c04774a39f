using Lampwarden.Engine;

namespace Lampwarden.Game;

// How every kind of battle makes its ships and their pilots.
public abstract partial class BattleMain
{
    /// <summary>Bosses and flagships do not count towards the enemy's cap.</summary>
    const int uncounted = -1;

    protected virtual string flagshipAi => nameof(KzUnitAI_Super);

    protected static Unit MakeShip(int playerId, DataGenericUnit info) =>
        UnitManager.CreateSimpleUnit(KzBattle.players[playerId], info.name, info.level, info.star, false);

    protected static Unit MakePrefab(int playerId, DataGenericUnit info) =>
        UnitManager.CreatePrefabUnit(KzBattle.players[playerId], info.name, info.level, info.star, false);

    protected KzUnitAI PilotOf(Unit unit)
    {
        var isFlagship = unit.unitClass != UnitClass.Simple;
        var config = unit.unitClass == UnitClass.Prefab ? null : KzUnitConfigDefine.Get(unit.unitName);
        var pilot = KzUnitAI.Create(unit, config?.ai ?? (isFlagship ? flagshipAi : nameof(KzUnitAI)));
        pilot.buildPoint = isFlagship || config == null || config.isBoss ? uncounted : Math.Max(config.buildPoint, config.buildSkillPoint);
        return pilot;
    }

    /// <summary>Tells a pilot to enter and then to advance: at once, or after a delay in seconds of real time.</summary>
    protected static void OrderToEnter(KzUnitAI pilot, int entry, float delay = 0)
    {
        var life = pilot.unit.life;
        if (delay > 0) Tween.After(delay, Order).OnRealTime().Tag(pilot);
        else Order();

        void Order()
        {
            if (pilot.unit.life != life || KzBattle.isGameStop) return;
            pilot.PushCmd(entry, 0);
            pilot.PushCmd(KzUnitAI.KzMove, 0);
        }
    }
}

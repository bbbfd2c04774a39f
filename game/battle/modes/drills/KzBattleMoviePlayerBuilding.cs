using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One side's purse and hangar in a drill. It earns and pays as in a lane battle; its ships come in at other places.</summary>
public class KzBattleMoviePlayerBuilding : Kz2PlayerBuilding
{
    const float customUnitOffsetY = -500;
    const int scatter = 300;

    /// <summary>Whether each slot's button can be used; 0 switches it off.</summary>
    public readonly List<int> isUnitButtonUse = [1, 1, 1, 1];

    /// <summary>How far ahead of the start line bought ships start; below 0 it is behind the line.</summary>
    public float yOffset = -400;

    public override bool Allows(int idx) => isUnitButtonUse[idx] != 0;
    public override bool allowsFlagshipAndSkill => true;
    public override float firstSkillDelay => 0;

    /// <summary>Takes only the first places of a fleet.</summary>
    public void SetCustomUnit(List<int> customUnitInUse, int count) => SetCustomUnit([.. customUnitInUse.Take(count)]);

    protected override Unit Spawn(Purchase order, bool isFirst)
    {
        var (x, y) = (order.DropX, yOffset);
        if (!isFirst && IsSkillUnit(order.Slot)) (x, y) = (0, 0);
        else if (!isFirst) x += TavoRandom.Range(-scatter, scatter);
        return KzBattleMovieMain.instance.CreateUnitForBuild(playerId, unitInfos[order.Slot], x, y, 0);
    }

    // The flagship always comes in the middle, wherever it was dropped.
    protected override CustomUnit SpawnCustomUnit(int id, int lane, float x) =>
        KzBattleMovieMain.instance.CreateCustomUnit(playerId, id, 0, customUnitOffsetY);
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A battle in one wide lane. Its bases are only marks that the ships fly towards.</summary>
public abstract class OneLaneBattleMain : BattleMain
{
    public const int chlCount = 1, channel = 0;

    /// <summary>The marks that the ships fly towards, by side.</summary>
    public readonly Unit[] baseUnits = new Unit[2];

    protected readonly TavoLinkedList<KzUnitAI>[][] chlUnits = LaneList.ForBothSides(chlCount);

    /// <summary>Makes the marks that stand for bases, once the players are known.</summary>
    protected void MarkBases(float distanceFromMiddle)
    {
        const string name = "EmptyBase";
        for (var side = 0; side < 2; side++)
        {
            var mark = new SceneObject(name) { Position2 = new Vector2(0, side == 0 ? -distanceFromMiddle : distanceFromMiddle) }.Add<EmptyUnit>();
            mark.Init(KzBattle.players[side], name);
            baseUnits[side] = mark;
        }
    }

    /// <summary>Stands a ship at a point, facing the other side.</summary>
    protected static void Place(Unit unit, Vector3 point)
    {
        unit.channel = channel;
        unit.Object.Position = point;
        unit.ResetPosition(point.AsVector2(), unit.playerId == 0 ? 0 : 180);
    }

    /// <summary>Gives a placed ship its pilot, which has no orders yet and is not in the battle.</summary>
    protected KzUnitAI Man(Unit unit)
    {
        var pilot = PilotOf(unit);
        pilot.Init(baseUnits[1 - unit.playerId], unit.playerId, channel, null);
        pilot.isEntered = false;
        return pilot;
    }

    /// <summary>Once a frame: takes out the ships that have gone, and puts the foremost first.</summary>
    /// <param name="battleName">For the log.</param>
    protected void TidyLane(string battleName)
    {
        for (var side = 0; side < 2; side++)
        {
            LaneList.RemoveGone(chlUnits[side][channel], side, battleName);
            LaneList.Sort(chlUnits[side][channel], side);
        }
    }
}

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Who stands where in the three lanes: in which order, how crowded each strip is, and which side presses.</summary>
public class Lanes
{
    const int count = KzConst.battleKzMoveChannelCount;

    /// <summary>How far past the middle line a ship must be to take the lane.</summary>
    const float pressDepth = 200;

    /// <summary>The pilots in the lanes, by side and lane, the foremost first.</summary>
    public readonly TavoLinkedList<KzUnitAI>[][] chlUnits = LaneList.ForBothSides(count);

    /// <summary>By side: those that cross the lanes. Each also stands in the list of the lane that it is nearest to.</summary>
    public readonly TavoLinkedList<KzUnitAI>[] otherUnits = [[], []];

    /// <summary>The strips of the lanes, by side and lane, from left to right.</summary>
    public readonly List<SubChlUse>[][] subChlUses = [CellsOfOneSide(), CellsOfOneSide()];

    static List<SubChlUse>[] CellsOfOneSide() => [.. Enumerable.Range(0, count).Select(_ => SubChlUse.Row(KzConst.subChannelCount))];

    public void Update()
    {
        for (var side = 0; side < 2; side++)
        {
            FollowCrossers(side);
            for (var lane = 0; lane < count; lane++) Recount(side, lane);
        }
    }

    void FollowCrossers(int side)
    {
        LaneList.RemoveGone(otherUnits[side], side, "Main.Other");
        foreach (var ai in otherUnits[side])
        {
            var nearest = _CheckNearestChannel(ai.unit.position.X);
            if (nearest == ai.channel) continue;
            if (ai.channel >= 0) chlUnits[side][ai.channel].Remove(ai);
            ai.unit.channel = ai.channel = nearest;
            chlUnits[side][nearest].AddLast(ai);
        }
    }

    void Recount(int side, int lane)
    {
        var units = chlUnits[side][lane];
        var cells = subChlUses[side][lane];
        LaneList.RemoveGone(units, side, "Main");
        foreach (var cell in cells) cell.Clear();
        foreach (var ai in units) ai.CalcSubChlUse(cells);
        LaneList.Sort(units, side);
    }

    /// <summary>The side whose front is well past the middle line while the other side has nobody past it; else neutral.</summary>
    public Kz2ChannelCapture.Own WhoPresses(int lane)
    {
        var (player, enemy) = (Depth(0, lane), Depth(1, lane));
        if (player > pressDepth && enemy <= 0) return Kz2ChannelCapture.Own.Player;
        return enemy > pressDepth && player <= 0 ? Kz2ChannelCapture.Own.Enemy : Kz2ChannelCapture.Own.Neutral;
    }

    float Depth(int side, int lane)
    {
        var front = chlUnits[side][lane].First?.Value;
        if (front == null || front.isOtherUnit) return 0;
        return side == 0 ? front.unit.position.Y : -front.unit.position.Y;
    }

    /// <summary>Of two that are equally near, the left one.</summary>
    public static int _CheckNearestChannel(float x)
    {
        var centres = KzConst.battleKzmoveChannelPosX;
        var nearest = 0;
        for (var lane = 1; lane < count; lane++)
            if (MathF.Abs(x - centres[lane]) < MathF.Abs(x - centres[nearest])) nearest = lane;
        return nearest;
    }
}

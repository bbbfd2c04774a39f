using System.Numerics;

namespace Lampwarden.Game;

// Where the unit stands in its lane. Ahead and behind go by y alone.
public partial class KzUnitAI
{
    /// <summary>The cell of its lane that it is over.</summary>
    public int subChl;

    protected float x => unit.position.X;
    protected float y => unit.position.Y;

    /// <summary>1 for a unit that flies up the field, -1 for one that flies down.</summary>
    protected int forward => MathF.Sign(moveEndPosY);
    protected Vector2 endOfLane => new(x, moveEndPosY);

    /// <summary>The line that some bosses do not cross: it lies on their own half, short of the middle.</summary>
    protected float holdLine => forward * -300;

    /// <summary>The pilots of a side in this lane, the foremost first.</summary>
    protected LinkedList<KzUnitAI> friends => InLane(player);
    protected LinkedList<KzUnitAI> enemies => InLane(1 - player);

    static readonly LinkedList<KzUnitAI> nobody = [];
    LinkedList<KzUnitAI> InLane(int side) => channel < 0 ? nobody : KzBattle.chlUnits[side][channel];

    /// <summary>How far the unit has come past a line; below 0 while it is still before it.</summary>
    protected float Past(float line) => forward * (y - line);

    public bool IsFrontOf(float point, float offset) => forward != 0 && Past(point) > offset;
    public bool IsBackOf(float point, float offset) => forward != 0 && Past(point) < offset;

    // Whether the unit has come about that far past the middle of the field.
    public bool IsFrontOfRelativeDistance(float d) => IsFrontOf(0, d - 10);
    public bool IsBackOfRelativeDistance(float d) => IsBackOf(0, d);

    /// <summary>Whether the unit has not yet come that far from its own start line.</summary>
    protected bool IsNearStartLine(float distance) => IsBackOf(0, distance - KzConst.battleKzStartPosY);

    /// <summary>Like <see cref="IsNearStartLine"/>, but never true outside lane battles.</summary>
    protected bool IsInEntryZone(float distance = bossKeepMoveDis) => KzBattle.isBattleKz && IsNearStartLine(distance);

    /// <summary>Whether it is the foremost of its side, not counting guards, and the next ship is at least a gap behind it.</summary>
    /// <param name="fieldHalf">Ships farther than this from the middle line do not count.</param>
    protected bool LeadsLane(float gap, float fieldHalf)
    {
        var hasPassedSelf = false;
        foreach (var friend in friends)
        {
            if (!Lives(friend) || MathF.Abs(friend.y) > fieldHalf) continue;
            if (friend == this) hasPassedSelf = true;
            else if (!IsGuard(friend.unit.unitName)) return hasPassedSelf && MathF.Abs(y - friend.y) >= gap;
        }
        return true;
    }

    static bool IsGuard(string unitName) =>
        unitName.EndsWith("_Guard", StringComparison.Ordinal) || unitName.EndsWith("_ShootGuard", StringComparison.Ordinal);

    // ---- cells: the battle launches new ships where there is room ----

    public void CalcSubChlUse(IReadOnlyList<SubChlUse> cells)
    {
        var leftEdge = KzConst.battleKzmoveChannelPosX[channel] - KzConst.battleKzmoveChannelHalfWidth;
        Cover(cells, (int)((x - leftEdge) / KzConst.subChannelSpace));
    }

    public void CalcSubChlUse_Simple(IReadOnlyList<SubChlUse> cells) =>
        Cover(cells, (int)((KzConst.battleSimpleChannelHalfWidth + x) / KzConst.battleSimpleSubChannelSpace));

    // Small ships are counted; the big ones close their cells.
    void Cover(IReadOnlyList<SubChlUse> cells, int middle)
    {
        subChl = Math.Clamp(middle, 0, cells.Count - 1);
        var span = unit.unitSize switch
        {
            UnitSize.Mini or UnitSize.Small => 0,
            UnitSize.Middle or UnitSize.Large => 1,
            UnitSize.VeryLarge => 2,
            _ => 3,
        };
        for (var i = Math.Max(subChl - span, 0); i <= Math.Min(subChl + span, cells.Count - 1); i++)
        {
            if (unit.isVeryLarge) cells[i].locked = true;
            else cells[i].count++;
        }
    }
}

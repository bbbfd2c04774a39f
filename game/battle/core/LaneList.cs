using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Keeps the list of one side's units in a lane in order, the foremost first. Every kind of battle has such lists.</summary>
public static class LaneList
{
    static readonly Comparison<KzUnitAI>[] frontFirst =
    [
        static (a, b) => b.unit.position.Y.CompareTo(a.unit.position.Y),
        static (a, b) => a.unit.position.Y.CompareTo(b.unit.position.Y),
    ];

    /// <summary>Empty lists, by side and lane.</summary>
    public static TavoLinkedList<KzUnitAI>[][] ForBothSides(int laneCount) => [OfOneSide(laneCount), OfOneSide(laneCount)];

    static TavoLinkedList<KzUnitAI>[] OfOneSide(int laneCount) => [.. Enumerable.Range(0, laneCount).Select(_ => new TavoLinkedList<KzUnitAI>())];

    /// <summary>Puts a unit in its place in the list. Of two that stand level, the newcomer goes behind.</summary>
    public static void Insert(TavoLinkedList<KzUnitAI> list, KzUnitAI ai, int side)
    {
        for (var node = list.First; node != null; node = node.Next)
        {
            if (node.Value == null || node.Value.unit == null) TavoLog.Warning("KzBattle: node.Value == null || node.Value.unit == null");
            else if (frontFirst[side](node.Value, ai) > 0)
            {
                list.AddBefore(node, ai);
                return;
            }
        }
        list.AddLast(ai);
    }

    public static void Sort(TavoLinkedList<KzUnitAI> list, int side) => list.Sort(frontFirst[side]);

    /// <summary>Takes out those that have left the battle without dying, as a merchant does when it arrives.</summary>
    /// <param name="owner">Whose list it is, for the log.</param>
    public static void RemoveGone(TavoLinkedList<KzUnitAI> list, int side, string owner)
    {
        for (LinkedListNode<KzUnitAI> node = list.First, next; node != null; node = next)
        {
            next = node.Next;
            var ai = node.Value;
            if (ai == null || ai.unit == null)
            {
                var what = ai == null ? "node" : "node.unit";
                TavoLog.Warning($"KzBattle[{owner}]: chlList {what} is null,playerId={side},missionId={KzBattle.missionId},mode={KzBattle.gameMode}");
                list.Remove(node);
            }
            else if (ai.unit.isFree)
            {
                list.Remove(node);
                if (!ai.isOtherUnit) KzBattle.errorUnits[side].AddLast(ai);
            }
        }
    }
}

namespace Lampwarden.Game;

/// <summary>The living units of one side in one lane, the most advanced first. Walking it leaves no garbage.</summary>
public struct LaneUnits(LinkedList<KzUnitAI> pilots)
{
    LinkedListNode<KzUnitAI> next = pilots.First;

    public Unit Current { get; private set; }
    public readonly LaneUnits GetEnumerator() => this;

    public bool MoveNext()
    {
        while (next != null)
        {
            // One step ahead, so that a unit may leave the lane while it is looked at.
            var pilot = next.Value;
            next = next.Next;
            if (pilot == null || pilot.unit == null || !pilot.unit.isAlive) continue;
            Current = pilot.unit;
            return true;
        }
        return false;
    }
}

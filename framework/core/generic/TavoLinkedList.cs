namespace Lampwarden.Framework;

/// <summary>A linked list that sorts itself by moving its nodes: whoever holds a node keeps it.</summary>
public class TavoLinkedList<T> : LinkedList<T>
{
    public void RemoveIf(Predicate<T> match)
    {
        for (LinkedListNode<T> node = First, next; node != null; node = next)
        {
            next = node.Next;
            if (match(node.Value)) Remove(node);
        }
    }

    /// <summary>An action that removes its own element ends the walk.</summary>
    public void ForEach(Action<T> action)
    {
        for (var node = First; node != null; node = node.Next) action(node.Value);
    }

    /// <summary>
    /// Sorts by moving the nodes; equal ones keep their order. Fast when little has changed, as from one frame to the next.
    /// </summary>
    public void Sort(Comparison<T> comp)
    {
        for (LinkedListNode<T> node = First?.Next, next; node != null; node = next)
        {
            next = node.Next;
            var before = node.Previous;
            if (comp(before.Value, node.Value) <= 0) continue;
            Remove(node);
            while (before.Previous is { } further && comp(further.Value, node.Value) > 0) before = further;
            AddBefore(before, node);
        }
    }
}

namespace Lampwarden.Framework.TavoFramework;

/// <summary>A stack of released objects, the last one on top. It makes none itself.</summary>
public class ObjectPool<T>(Action<T> actionOnGet, Action<T> actionOnRelease) where T : class
{
    readonly Stack<T> m_Stack = [];

    /// <summary>The objects that belong to the pool: at rest and handed out.</summary>
    public int countAll => countActive + countInactive;
    public int countActive { get; private set; }
    public int countInactive => m_Stack.Count;

    public T Get()
    {
        var element = Take();
        countActive++;
        actionOnGet?.Invoke(element);
        return element;
    }

    protected virtual T Take() => m_Stack.Pop();

    public void Release(T element)
    {
        if (m_Stack.TryPeek(out var top) && ReferenceEquals(top, element))
        {
            TavoLog.Error("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        actionOnRelease?.Invoke(element);
        if (countActive > 0) countActive--;
        m_Stack.Push(element);
    }
}

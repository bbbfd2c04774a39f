namespace Lampwarden.Framework;

/// <summary>A stack of things that are used again; it makes a new one when none is free.</summary>
public class ObjectPool<T>(Action<T> actionOnGet, Action<T> actionOnRelease)
    : TavoFramework.ObjectPool<T>(actionOnGet, actionOnRelease) where T : class, new()
{
    protected override T Take() => countInactive > 0 ? base.Take() : new T();
}

/// <summary>Lists that come back empty.</summary>
public static class ListPool<T>
{
    static readonly ObjectPool<List<T>> pool = new(null, list => list.Clear());

    public static List<T> Get() => pool.Get();
    public static void Release(List<T> list) => pool.Release(list);
}

public static class Pool<T> where T : class, new()
{
    static readonly ObjectPool<T> pool = new(null, null);

    public static T Get() => pool.Get();
    public static void Release(T element) => pool.Release(element);
}

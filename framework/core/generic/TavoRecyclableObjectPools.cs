using Lampwarden.Engine;

namespace Lampwarden.Framework;

public interface ITavoRecyclableObject_Id
{
    int GetTypeId();
}

public interface ITavoRecyclableObject_Named<T>
{
    T GetName();
}

/// <summary>
/// Keeps objects that are costly to make. A subclass says how one is made, made ready again and put to rest; the one that has rested
/// longest comes first. Nothing uses it at present.
/// </summary>
public abstract class TavoRecyclableObjectPool_MB<RO> : Component where RO : class
{
    readonly Queue<RO> _recycle = [];

    public void Init() => _recycle.Clear();

    public RO Get()
    {
        if (!_recycle.TryDequeue(out var used)) return New();
        Reuse(used);
        return used;
    }

    public void Free(RO go)
    {
        Unuse(go);
        _recycle.Enqueue(go);
    }

    protected abstract RO New();
    protected abstract void Reuse(RO obj);
    protected abstract void Unuse(RO obj);
}

/// <summary>Keeps objects that are costly to make, on a shelf for each name. Nothing uses it at present.</summary>
public abstract class TavoRecyclableObjectPool_MB_MultiName<RO, T> : Component where RO : class, ITavoRecyclableObject_Named<T>
{
    readonly Dictionary<T, Queue<RO>> _recycle = [];

    public void Init() => _recycle.Clear();

    public RO Get(T name)
    {
        if (!_recycle.TryGetValue(name, out var shelf) || !shelf.TryDequeue(out var used)) return New(name);
        Reuse(used);
        return used;
    }

    public void Free(RO go)
    {
        Unuse(go);
        if (!_recycle.TryGetValue(go.GetName(), out var shelf)) _recycle[go.GetName()] = shelf = [];
        shelf.Enqueue(go);
    }

    protected abstract RO New(T name);
    protected abstract void Reuse(RO obj);
    protected abstract void Unuse(RO obj);
}

/// <summary>Another name for the pool with a shelf for each name. Nothing uses it at present.</summary>
public abstract class TavoRecyclableObjectPool_MultiName<RO, T>
    : TavoRecyclableObjectPool_MB_MultiName<RO, T> where RO : class, ITavoRecyclableObject_Named<T>;

/// <summary>
/// Keeps objects that are costly to make, on a shelf for each type number from 0 up to a limit. Nothing uses it at present.
/// </summary>
public abstract class TavoRecyclableObjectPool_MB_MultiId<RO> : Component where RO : class, ITavoRecyclableObject_Id
{
    Queue<RO>[] _recycle;

    public virtual void Init(int typeCount) => _recycle = new Queue<RO>[typeCount];

    /// <summary>Null for a number that is not kept here.</summary>
    public RO Get(int typeId)
    {
        if (typeId < 0 || typeId >= _recycle.Length) return null;
        if (_recycle[typeId] is not { } shelf || !shelf.TryDequeue(out var used)) return New(typeId.ToString());
        Reuse(used);
        return used;
    }

    public void Free(RO go)
    {
        Unuse(go);
        (_recycle[go.GetTypeId()] ??= []).Enqueue(go);
    }

    /// <param name="typeId">The number, as a text.</param>
    protected abstract RO New(string typeId);
    protected abstract void Reuse(RO obj);
    protected abstract void Unuse(RO obj);
}

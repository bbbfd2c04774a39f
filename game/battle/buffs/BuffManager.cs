using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Makes buffs by their type names and keeps the idle ones, from battle to battle.</summary>
public static class BuffManager
{
    static readonly Dictionary<string, Queue<Buff>> _recycle = [];

    static BuffManager() => GameLoop.Rewound += _recycle.Clear;

    /// <summary>Called when a new scene begins: the pool stays, but nothing that the last scene planned may happen in this one.</summary>
    public static void Init() => Delayed.ClearAll();

    /// <summary>An idle or new buff of that type. Never null: for an unknown name it is a buff that does nothing.</summary>
    public static Buff Get(string buffTypeName) => Idle(buffTypeName).TryDequeue(out var buff) ? buff : Create(buffTypeName, true);

    public static Buff Get<T>(string buffTypeName) where T : Buff, new()
    {
        var idle = Idle(buffTypeName);
        if (idle.Count == 0) return Create<T>(buffTypeName);
        if (idle.Peek() is T) return idle.Dequeue();
        TavoLog.Warning("Get Buff fail: wrong type, different types of buff, using the same string as the buff name : " + buffTypeName);
        return new BuffNone(buffTypeName);
    }

    public static Buff Create(string buffTypeName, bool getEmptyIfCreateFail)
    {
        var isScripted = buffTypeName.StartsWith(ScriptedKind.Prefix);
        try
        {
            var buff = isScripted ? new BuffLua("Buff" + buffTypeName[ScriptedKind.Prefix.Length..]) : Make("Buff" + buffTypeName);
            buff.New(buffTypeName);
            return buff;
        }
        catch (Exception error)
        {
            TavoLog.Warning($"Create Buff{(isScripted ? "(lua)" : "")} fail : {buffTypeName}:{error.Message}", error.StackTrace);
            return getEmptyIfCreateFail ? new BuffNone(buffTypeName) : null;
        }
    }

    public static T Create<T>(string buffTypeName) where T : Buff, new()
    {
        var buff = new T();
        buff.New(buffTypeName);
        return buff;
    }

    public static void Free(Buff buff)
    {
        buff.freeTime = Clock.RealNow;
        Idle(buff.buffTypeName).Enqueue(buff);
    }

    /// <summary>A battle is over: drops its delayed steps, and the buffs that nobody has needed for long.</summary>
    public static void Clear()
    {
        Delayed.ClearAll();
        var staleBefore = Clock.RealNow - ConfigSystem.recycleRemoveTime;
        foreach (var idle in _recycle.Values)
        {
            while (idle.Count > 0 && idle.Peek().freeTime < staleBefore) idle.Dequeue().Delete();

            // Through its last unit a buff would keep the whole battle.
            foreach (var buff in idle)
            {
                buff.unitOn = null;
                buff.srcSkill = null;
            }
        }
    }

    static Queue<Buff> Idle(string buffTypeName) => _recycle.TryGetValue(buffTypeName, out var idle) ? idle : _recycle[buffTypeName] = [];

    static Buff Make(string className) =>
        Registry<Buff>.Has(className) ? Registry<Buff>.Make(className) : throw new TypeLoadException($"no buff class is called {className}");
}

/// <summary>Stands in for a buff that could not be made.</summary>
public class BuffNone : Buff
{
    public BuffNone() { }
    public BuffNone(string requestedName) => buffName = buffTypeName = requestedName;
}

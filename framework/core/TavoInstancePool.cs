using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Keeps dropped copies of templates, by name, and hands them out again: cells of lists, messages, effects.
/// One for each scene. A copy comes back as it was left; whoever takes it sets it up anew.
/// </summary>
[Order(-200)]
public class TavoInstancePool : Component
{
    static TavoInstancePool _instance;

    /// <summary>Parks what is given back, below the pool and far away.</summary>
    public bool moveWhenFree = true;

    readonly Dictionary<string, Queue<SceneObject>> _recycle = [];

    static TavoInstancePool() => GameLoop.Rewound += () =>
    {
        if (_instance != null) _instance.Empty();
    };

    /// <summary>Makes sure that the scene has a pool.</summary>
    /// <param name="pool">An object that carries one, or null for a new one.</param>
    public static void Init(SceneObject pool)
    {
        if (_instance != null) return;
        var made = pool != null ? pool.Get<TavoInstancePool>() : new SceneObject("TavoInstancePool").Add<TavoInstancePool>();
        made.Serve();
    }

    /// <summary>An active copy, new or used; null without a pool.</summary>
    public static SceneObject Get(Template protoType) => _instance != null ? _instance.Take(protoType) : null;

    /// <summary>A copy at the end of a list, at its natural size. A scene without a pool gets one.</summary>
    public static SceneObject AddTo(SceneObject list, Template row)
    {
        Init(null);
        var copy = Get(row);
        copy.SetParent(list, keepPlace: false);
        copy.LocalScale = Vector2.One;
        return copy;
    }

    public static void Free(SceneObject go)
    {
        if (_instance != null) _instance.TakeBack(go);
    }

    protected override void Created()
    {
        if (_instance == null) Serve();
    }

    void Serve()
    {
        _instance = this;
        _recycle.Clear();
    }

    void Empty()
    {
        foreach (var copy in _recycle.Values.SelectMany(parked => parked))
            if (copy != null) copy.Destroy();
        _recycle.Clear();
    }

    SceneObject Take(Template protoType)
    {
        var parked = Parked(protoType.Name);
        SceneObject copy = null;
        while (copy == null && parked.Count > 0) copy = parked.Dequeue();    // some have gone with their parents
        if (copy == null) copy = protoType.Copy();
        copy.IsOn = true;
        return copy;
    }

    void TakeBack(SceneObject go)
    {
        go.IsOn = false;
        if (moveWhenFree)
        {
            go.SetParent(Object, keepPlace: false);
            go.Position = TavoMath.Z(TavoMath.faraway2D, 0);
        }
        var parked = Parked(go.Name);
        if (!parked.Contains(go)) parked.Enqueue(go);    // given back twice, it is still one
    }

    Queue<SceneObject> Parked(string name)
    {
        if (!_recycle.TryGetValue(name, out var parked)) _recycle[name] = parked = [];
        return parked;
    }
}

/// <summary>Gives a pooled effect back when its longest particle system has run, in game time. Nothing uses it at present.</summary>
public class TavoInstancePool_PSAutoFree : Component
{
    List<ParticleSystem> _ps;
    float maxDuration, timer;

    protected override void Created()
    {
        _ps = Object.AllBelow<ParticleSystem>(inactiveToo: true);
        foreach (var system in _ps) maxDuration = Math.Max(maxDuration, system.Duration);
    }

    protected override void Enabled()
    {
        foreach (var system in _ps) system.Play();
        timer = 0;
    }

    protected override void Frame()
    {
        timer += Clock.Delta;
        if (timer > maxDuration) TavoInstancePool.Free(Object);
    }
}

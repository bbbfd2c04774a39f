namespace Lampwarden.Engine;

public sealed partial class Scene
{
    static readonly List<SceneLoad> loads = [];

    /// <summary>Loads the scene of a file in "Scenes", from the next frame on. Unless additive, it replaces all others when it wakes.</summary>
    public static SceneLoad Load(string name, bool additive = false) => Ask(new SceneLoad(name, additive));

    /// <summary>Ends a scene with all that is in it, at the start of the next frame.</summary>
    public static Wait Unload(string name) => Ask(new SceneLoad(name, isEnd: true));

    static SceneLoad Ask(SceneLoad load)
    {
        loads.Add(load);
        return load;
    }

    /// <summary>Goes on with what was asked for, at the start of a frame.</summary>
    internal static void Advance()
    {
        if (loads.Count == 0) return;
        foreach (var load in loads.ToArray()) load.Advance();
        loads.RemoveAll(static l => l.IsOver);
    }

    internal static void GiveUpLoads() => loads.ForEach(load => load.GiveUp());

    internal static void EndAllBut(Scene scene)
    {
        foreach (var other in all.ToArray())
            if (other != scene && other != Kept && other.IsAwake) other.End();
    }
}

/// <summary>A scene on its way: tasks can wait for it, a loading screen can ask how far it is and hold it back.</summary>
public sealed class SceneLoad : Wait
{
    /// <summary>How far a load gets that may not wake its scene yet.</summary>
    public const float ReadyToWake = 0.9f;

    readonly string name;
    readonly bool additive, isEnd;
    bool isOver;
    Scene? scene;

    internal SceneLoad(string name, bool additive = false, bool isEnd = false)
    {
        this.name = name;
        this.additive = additive;
        this.isEnd = isEnd;
    }

    /// <summary>False holds the finished scene back: it sleeps, for any length of time, while the old one runs on.</summary>
    public bool AllowActivation { get; set; } = true;
    public float Progress { get; private set; }
    public override bool IsOver => isOver;

    /// <summary>Called when all of the scene has had its Created and Enabled.</summary>
    public event Action? Completed;

    /// <summary>The scene that was held back is no longer wanted; it ends without having lived.</summary>
    public void GiveUp()
    {
        if (isOver || scene is { IsAwake: true }) return;
        scene?.End();
        isOver = true;
    }

    internal void Advance()
    {
        if (isOver) return;
        if (isEnd) Scene.Named(name)?.End();
        else if (!IsLoaded()) return;
        isOver = true;
        Progress = 1;
        try { Completed?.Invoke(); }
        catch (Exception error) { Log.Exception(error, $"After loading {name}"); }
    }

    bool IsLoaded()
    {
        if (scene == null)
        {
            if (Resources.Load<Template>("Scenes/" + name) is not { } template)
            {
                Log.Error($"There is no scene \"{name}\".");
                return true;
            }
            scene = new Scene(name, isAwake: false);
            foreach (var root in template.Build().Children)
            {
                root.Detach();
                scene.Take(root);
            }
            Progress = ReadyToWake;
        }
        if (!AllowActivation) return false;
        if (!additive)
        {
            Scene.EndAllBut(scene);
            Scene.Active = scene;
        }
        scene.Wake();
        return true;
    }
}

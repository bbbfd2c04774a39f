namespace Lampwarden.Engine;

/// <summary>
/// A set of root objects that come and go together. One scene is the active one, where new objects go;
/// others can be loaded beside it. Kept objects live in a scene of their own that never ends.
/// </summary>
public sealed class Scene
{
    static readonly List<Scene> all = [];
    readonly List<SceneObject> roots = [];

    Scene(string name)
    {
        Name = name;
        all.Add(this);
    }

    public string Name { get; }
    public SceneObject[] Roots => [.. roots];
    internal List<SceneObject> RootList => roots;
    internal bool IsAwake { get; private set; } = true;

    public static IReadOnlyList<Scene> All => all;

    /// <summary>Objects that survive scene loads.</summary>
    public static Scene Kept { get; } = new("Kept");
    public static Scene Active { get; set; } = new("");

    /// <summary>Puts an object at the top of the scene; whoever calls lets it wake.</summary>
    internal void Take(SceneObject thing)
    {
        thing.scene = this;
        roots.Add(thing);
        Life.OrderChanged(thing);
    }

    /// <summary>Makes the object, with all below it, survive scene loads.</summary>
    public static void Keep(SceneObject thing)
    {
        thing.Detach();
        Kept.Take(thing);
        Life.FollowActivity(thing);
    }

    /// <summary>Scene loads that were asked for, at the start of a frame.</summary>
    internal static void Advance() { }
}

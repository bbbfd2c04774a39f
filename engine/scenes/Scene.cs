namespace Lampwarden.Engine;

/// <summary>
/// A set of root objects that come and go together. One scene is the active one, where new objects go;
/// others can be loaded beside it. Kept objects live in a scene of their own that never ends.
/// Loading is in SceneLoad.cs, searching in Scene.Search.cs.
/// </summary>
public sealed partial class Scene
{
    static readonly List<Scene> all = [];
    static Scene? active;
    readonly List<SceneObject> roots = [];

    internal Scene(string name, bool isAwake = true)
    {
        Name = name;
        IsAwake = isAwake;
        all.Add(this);
    }

    public string Name { get; }
    public SceneObject[] Roots => [.. roots];
    internal List<SceneObject> RootList => roots;

    /// <summary>False while a load is held back: nothing of the scene lives yet.</summary>
    public bool IsAwake { get; private set; }

    public static IReadOnlyList<Scene> All => all;

    /// <summary>Objects that survive scene loads.</summary>
    public static Scene Kept { get; } = new("Kept");

    /// <summary>Where new objects go.</summary>
    public static Scene Active
    {
        get => active ??= all.FindLast(s => s != Kept && s.IsAwake) ?? new Scene("");
        set => active = value;
    }

    public static Scene? Named(string name) => all.Find(s => s.Name == name && s.IsAwake);

    /// <summary>Makes the object, with all below it, survive scene loads.</summary>
    public static void Keep(SceneObject thing) => thing.MoveTo(Kept);

    /// <summary>Puts an object at the top of the scene; whoever calls lets it wake.</summary>
    internal void Take(SceneObject thing)
    {
        thing.scene = this;
        roots.Add(thing);
        Life.OrderChanged();
    }

    internal void Wake()
    {
        IsAwake = true;
        Life.Wake(this);
    }

    /// <summary>Destroys all that is in it, even what the last hooks put there.</summary>
    internal void End()
    {
        while (roots.Count > 0) roots[0].Destroy();
        all.Remove(this);
        if (active == this) active = null;
    }
}

using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// A thing in a scene: a name, a place, children, and the components that make it do something.
/// Its place is in SceneObject.Placement.cs, searching in SceneObject.Search.cs.
/// </summary>
public sealed partial class SceneObject : Mortal
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    bool isOn = true;

    /// <summary>A new, empty object below the parent, or at the top of the active scene.</summary>
    public SceneObject(string name = "", SceneObject? parent = null)
    {
        Name = name;
        if (parent == null) Scene.Active.Take(this);
        else Attach(parent!);
        Life.FollowActivity(this);
    }

    SceneObject() { }

    /// <summary>A member of a tree that belongs to no scene yet and sleeps until it enters one as a whole.</summary>
    internal static SceneObject Asleep(string name, SceneObject? parent = null)
    {
        var thing = new SceneObject { Name = name };
        if (parent is not null) thing.Attach(parent);
        return thing;
    }

    /// <summary>The same with the flags and the local place of another one.</summary>
    internal static SceneObject Asleep(SceneObject model, SceneObject? parent)
    {
        var thing = Asleep(model.Name, parent);
        thing.Tag = model.Tag;
        thing.Layer = model.Layer;
        thing.isOn = model.isOn;
        thing.localPosition = model.localPosition;
        thing.localAngle = model.localAngle;
        thing.localScale = model.localScale;
        return thing;
    }

    /// <summary>Brings a sleeping tree into a scene and wakes it.</summary>
    internal SceneObject Enter(SceneObject? parent, (Vector3 Position, float Angle)? place = null)
    {
        if (parent is { IsDestroyed: false }) Attach(parent);
        else Scene.Active.Take(this);
        if (place is { } at) (Position, Angle) = at;
        Life.FollowActivity(this);
        return this;
    }

    /// <summary>The object as something to make copies of.</summary>
    internal Template AsTemplate => template ??= new Template(this);
    Template? template;

    /// <summary>Another one like it, with all below it, as it is now.</summary>
    public SceneObject Copy(SceneObject? parent = null) => AsTemplate.Copy(parent);

    public string Name { get; set; } = "";
    public string Tag { get; set; } = "";

    /// <summary>0 to 31; setting it touches this object only.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            layer = value;
            if (Colliders is not null)
                foreach (var collider in Colliders) Collisions.ChooseGrid(collider);
        }
    }
    int layer;

    public SceneObject? Parent { get; private set; }

    /// <summary>The scene of the root above; null for what is still being built.</summary>
    public Scene? Scene => scene ?? Parent?.Scene;
    internal Scene? scene;

    /// <summary>Its place when all objects are counted from top to bottom; the stage keeps it up to date.</summary>
    internal int HierarchyPlace;

    /// <summary>The object's own flag. The object lives only while all above it are on, too: see <see cref="IsActive"/>.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value || IsDestroyed) return;
            isOn = value;
            TouchGroup();
            Life.FollowActivity(this);
        }
    }

    /// <summary>Lives in the scene: its own flag and those of all above it are on.</summary>
    public bool IsActive { get; internal set; }

    // What IsActive is about to become; Life compares both and calls the hooks.
    internal bool ShouldBeActive => isOn && !IsDestroyed && (Parent is null ? scene is { IsAwake: true } : Parent.IsActive);

    public IReadOnlyList<Component> Components => components;
    internal List<Component> ComponentList => components;

    // ---- children ----

    public int ChildCount => children.Count;
    public SceneObject Child(int index) => children[index];
    public SceneObject? FirstChild => children.Count > 0 ? children[0] : null;
    public SceneObject? LastChild => children.Count > 0 ? children[^1] : null;

    /// <summary>A snapshot: children may leave or come while it is walked.</summary>
    public SceneObject[] Children => [.. children];
    internal List<SceneObject> ChildList => children;

    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this)) return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Life.OrderChanged();
            TouchGroup();
        }
    }

    public void MakeLast() => SiblingIndex = int.MaxValue;
    List<SceneObject> Siblings => Parent is not null ? Parent.children : Scene?.RootList ?? [];

    /// <summary>Moves the object, with all below it, under another parent or (null) to the top of the active scene.</summary>
    /// <param name="keepPlace">Stay where it is in the world; otherwise its local values count from the new parent.</param>
    public void SetParent(SceneObject? parent, bool keepPlace = true)
    {
        if (IsDestroyed || parent is { IsDestroyed: true } || ReferenceEquals(parent, Parent) && (parent is not null || scene == Scene.Active))
            return;
        if (parent is not null && parent.IsOrIsBelow(this)) throw new ArgumentException($"{Path} cannot stand below itself.");
        Move(parent, Scene.Active, keepPlace);
    }

    internal void MoveTo(Scene target)
    {
        if (!IsDestroyed && scene != target) Move(null, target, keepPlace: true);
    }

    void Move(SceneObject? parent, Scene target, bool keepPlace)
    {
        var place = WorldPlace;
        Detach();
        if (parent is not null) Attach(parent);
        else target.Take(this);
        if (keepPlace) WorldPlace = place;
        else PlaceChanged();
        Life.FollowActivity(this);
    }

    public void DetachChildren()
    {
        foreach (var child in Children) child.SetParent(null);
    }

    internal void Attach(SceneObject parent)
    {
        Parent = parent;
        parent.children.Add(this);
        Life.OrderChanged();
        Rect?.Resized();
        PlaceChanged();
        TouchGroup();
    }

    // A group arranges its children anew when one comes, goes or changes places.
    void TouchGroup()
    {
        if (Parent?.Rect is { Group: not null } rect) UiLayout.Touch(rect);
    }

    internal void Detach()
    {
        TouchGroup();
        Rect?.Resized();
        if (Parent is not null) Parent.children.Remove(this);
        else scene?.RootList.Remove(this);
        Parent = null;
        scene = null;
    }

    // ---- components ----

    /// <summary>Adds a component and those it needs. On a living object its Created and Enabled have run on return.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>The same for a class known by type or by its registered name; an unknown name is logged and gives null.</summary>
    public Component Add(Type type) => Add(ComponentKind.Of(type).Make());
    public Component? Add(string className) => ComponentKind.Named(className) is { } kind ? Add(kind.Make()) : null;

    /// <summary>The component that is there, or a new one.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();
    public Component GetOrAdd(Type type) => Get(type) ?? Add(type);

    Component Add(Component component)
    {
        foreach (var companion in component.Kind.Companions)
            if (Get(companion) == null) Add(companion);
        Receive(component);
        if (IsActive) Life.Wake(component);
        return component;
    }

    internal void Receive(Component component)
    {
        component.Join(this);
        components.Add(component);
    }

    // ---- end ----

    /// <summary>
    /// Destroys the object with all below it, at once: hooks run, it leaves every list and search, and reads as null.
    /// The method that is running may finish; its members stay readable and engine calls on it do nothing.
    /// </summary>
    public void Destroy()
    {
        if (!IsDestroyed) Life.End(this);
    }

    /// <summary>Names of all ancestors and its own, joined by "/".</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;
    public override string ToString() => Path;
}

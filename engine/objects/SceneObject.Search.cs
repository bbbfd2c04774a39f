namespace Lampwarden.Engine;

public sealed partial class SceneObject
{
    /// <summary>The object at a relative path such as "Box/OK/Text", inactive ones included, or null.</summary>
    public SceneObject? Find(string path)
    {
        var at = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            var part = path.AsSpan(range);
            if (part is "..") at = at.Parent;
            else if (part is not ("" or ".")) at = at.ChildNamed(part);
            if (at is null) return null;
        }
        return at;
    }

    SceneObject? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    /// <summary>The first descendant of that name, depth first.</summary>
    public SceneObject? FindBelow(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.FindBelow(name) is { } found) return found;
        }
        return null;
    }

    public IEnumerable<SceneObject> ChildrenWithPrefix(string prefix) =>
        Children.Where(c => c.Name.StartsWith(prefix, StringComparison.Ordinal));

    public SceneObject Root => Parent is null ? this : Parent.Root;

    public bool IsOrIsBelow(SceneObject other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (ReferenceEquals(at, other)) return true;
        return false;
    }

    /// <summary>The object's component of a class, base class or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    /// <summary>The same by the name of the class or of one above it.</summary>
    public Component? Get(string className)
    {
        foreach (var component in components)
            for (var type = component.GetType(); type is not null; type = type.BaseType)
                if (type.Name == className) return component;
        return null;
    }

    /// <summary>The nearest one on the object itself or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first one on the object or below it, in hierarchy order.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !IsActive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if (child.GetBelow<T>(inactiveToo) is { } found) return found;
        return null;
    }

    /// <summary>All on the object and below it, in hierarchy order.</summary>
    public List<T> AllBelow<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        AllBelow(found, inactiveToo);
        return found;
    }

    /// <summary>Adds them to the caller's list instead, for use in every frame.</summary>
    public void AllBelow<T>(List<T> found, bool inactiveToo = false) where T : class
    {
        if (!inactiveToo && !IsActive) return;
        foreach (var component in components)
            if (component is T match) found.Add(match);
        foreach (var child in children) child.AllBelow(found, inactiveToo);
    }

    /// <summary>Those of the direct children, inactive ones included.</summary>
    public IEnumerable<T> OfChildren<T>() where T : class
    {
        foreach (var child in Children)
            if (child.Get<T>() is { } found) yield return found;
    }

    /// <summary>
    /// Delivers a message to every living component of a kind on this object and, if asked, below it, parents first.
    /// <c>unit.Tell&lt;ISetSpeed, float&gt;(3, static (part, speed) => part.MC_SetSpeed(speed), below: true)</c>
    /// </summary>
    public void Tell<TReceiver, TArgument>(TArgument argument, Action<TReceiver, TArgument> call, bool below = false)
        where TReceiver : class
    {
        if (!IsActive) return;
        for (var i = 0; i < components.Count;)
        {
            var component = components[i];
            if (component is TReceiver receiver)
            {
                try { call(receiver, argument); }
                catch (Exception error) { Log.Exception(error, Path); }
                if (IsDestroyed) return;
            }
            if (i < components.Count && ReferenceEquals(components[i], component)) i++;    // else it has left
        }
        if (!below) return;
        for (var i = 0; i < children.Count;)
        {
            var child = children[i];
            child.Tell(argument, call, true);
            if (i < children.Count && ReferenceEquals(children[i], child)) i++;
        }
    }
}

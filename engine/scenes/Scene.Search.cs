namespace Lampwarden.Engine;

public sealed partial class Scene
{
    /// <summary>
    /// The first active object called "Name", or "B" below an "A" for "A/B", or from the top of a scene for "/Root/A".
    /// The active scene is searched first, then the others, then the kept objects; null when there is none.
    /// </summary>
    public static SceneObject? Find(string path)
    {
        var fromTop = path.StartsWith('/');
        var parts = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        foreach (var scene in InSearchOrder())
            if (FindIn(scene.roots, parts, fromTop) is { } found) return found;
        return null;
    }

    static SceneObject? FindIn(List<SceneObject> things, string[] parts, bool fromTop)
    {
        foreach (var thing in things)
        {
            if (!thing.IsActive) continue;
            if (thing.Name == parts[0] && Follow(thing, parts, 1) is { } end) return end;
            if (!fromTop && FindIn(thing.ChildList, parts, false) is { } below) return below;
        }
        return null;
    }

    static SceneObject? Follow(SceneObject from, string[] parts, int next)
    {
        if (next == parts.Length) return from;
        foreach (var child in from.ChildList)
            if (child.IsActive && child.Name == parts[next] && Follow(child, parts, next + 1) is { } end) return end;
        return null;
    }

    /// <summary>All active objects with a tag, in the same order.</summary>
    public static List<SceneObject> Tagged(string tag)
    {
        var found = new List<SceneObject>();
        foreach (var scene in InSearchOrder())
            foreach (var root in scene.roots) AddTagged(root, tag, found);
        return found;
    }

    static void AddTagged(SceneObject thing, string tag, List<SceneObject> found)
    {
        if (!thing.IsActive) return;
        if (thing.Tag == tag) found.Add(thing);
        foreach (var child in thing.ChildList) AddTagged(child, tag, found);
    }

    static IEnumerable<Scene> InSearchOrder() => [Active, .. all.Where(s => s != Active && s != Kept), Kept];
}

using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Finds objects below another by name, depth first. Nothing uses it at present.</summary>
public static class TavoTransformFind
{
    public static SceneObject FindChild(SceneObject parent, string childName) => parent.FindBelow(childName);

    public static void FindChildren(SceneObject parent, string childName, List<SceneObject> children) =>
        FindChildrenExec(parent, childName, children.Add);

    public static void FindChildrenExec(SceneObject parent, string childName, Action<SceneObject> callback)
    {
        foreach (var child in parent.Children)
        {
            if (child.Name == childName) callback(child);
            FindChildrenExec(child, childName, callback);
        }
    }
}

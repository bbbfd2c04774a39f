using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Puts panels on the screen that scripts drive.</summary>
public class TavoLuaUIViewManager : Component
{
    const string panelFolder = "GUI/Prefab";

    static TavoLuaUIViewManager _instance;
    public static TavoLuaUIViewManager instance => _instance != null ? _instance : Create(null);

    protected override void Created() => _instance = this;

    public static TavoLuaUIViewManager Create(SceneObject attachTo) =>
        (attachTo != null ? attachTo : new SceneObject("TavoLuaViewManager")).Add<TavoLuaUIViewManager>();

    /// <summary>A panel with an object of the script class, which is returned.</summary>
    public LuaTable CreateClassPanel(SceneObject parent, string path, string name, string luaClass) =>
        Put(parent, path, name).Lives(out var panel) ? panel.Add<TavoLuaClassUIView>().LuaAwake(luaClass) : null;

    public LuaTable CreateClassPanel(string parentName, string name) =>
        Scene.Find(parentName) is { } parent ? CreateClassPanel(parent, panelFolder, name, name) : null;

    /// <summary>A panel for a script module, which answers with the table that its "New" makes.</summary>
    public LuaTable CreatePanel(SceneObject parent, string path, string name, string luaModule) =>
        Put(parent, path, name).Lives(out var panel) ? panel.Add<TavoLuaModuleUIView>().LuaAwake(luaModule) : null;

    public LuaTable CreatePanel(string parentName, string name) =>
        Scene.Find(parentName) is { } parent ? CreatePanel(parent, panelFolder, name, name) : null;

    static SceneObject Put(SceneObject parent, string path, string name)
    {
        var template = TavoResourceManager.instance.LoadAsset_GameObject(path, name);
        if (template == null) return null;
        var panel = template.Copy();
        panel.Name = name;
        panel.Layer = 0;
        panel.SetParent(parent);
        panel.LocalScale = Vector2.One;
        panel.LocalPosition = Vector3.Zero;
        return panel;
    }

    /// <summary>Finds an object below a node by its name: children before grandchildren.</summary>
    public static SceneObject Find(SceneObject node, string name)
    {
        var found = node.Find(name);
        if (found != null) return found;
        foreach (var child in node.Children)
            if (Find(child, name).Lives(out var below)) return below;
        return null;
    }
}

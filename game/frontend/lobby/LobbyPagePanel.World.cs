using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>On a root object of a page's scene: hands the page what it needs from there.</summary>
public class LobbyPageSceneBridge : Component
{
    public SceneObject goWorldObject;
}

// What lies behind a page's interface: a world with its camera, and a sky.
public partial class LobbyPagePanel
{
    const string worldFolder = "Prefab/Lobby";

    /// <summary>The world and the background behind the page. Without one, the lobby's own is shown.</summary>
    public SceneObject goWorldObject, goBackground;

    /// <summary>World and background by name: an object below "MainLobby", or a file in Prefab/Lobby that is put there.</summary>
    public string worldObjectName = "", backgroundObjectName = "";

    /// <summary>
    /// For a page whose world lies in a scene of its own, which is loaded when it is needed. The scene has the page's name, or
    /// <see cref="sceneName"/>.
    /// </summary>
    public bool isSceneLoad, keepSceneLoaded;
    public string sceneName = "";

    bool _sceneLoaded;

    public bool needLoad => isSceneLoad && !_sceneLoaded;

    /// <summary>Called once, when the lobby is made.</summary>
    public virtual void SceneInit()
    {
        if (goWorldObject == null) goWorldObject = InLobby(worldObjectName);
        if (goBackground == null) goBackground = InLobby(backgroundObjectName);
        if (isSceneLoad && sceneName == "") sceneName = Name;
    }

    static SceneObject InLobby(string name)
    {
        if (name == "") return null;
        var lobby = KzLobbyMain.instance.Object;
        if (Array.Find(lobby.Children, child => child.Name == name).Lives(out var known)) return known;
        return Resources.Load<Template>($"{worldFolder}/{name}") is { } template ? template.Copy(lobby) : null;
    }

    // ---- a scene of its own ----

    public virtual IEnumerator LoadScene(float delay, Action onLoadCompleteAndSwitchHidden)
    {
        yield return Wait.RealSeconds(delay);
        yield return Wait.Until(() => LobbyPageManager.instance.switchHidden);
        if (Scene.Named(sceneName) == null) yield return Scene.Load(sceneName, additive: true);
        _sceneLoaded = true;
        var bridge = Scene.Named(sceneName)?.Roots.Select(root => root.Get<LobbyPageSceneBridge>()).FirstOrDefault(found => found != null);
        if (bridge != null) ApplyFromBridge(bridge);
        else TavoLog.Error("LobbyPagePanel: cannot found bridge from sub-scene:" + sceneName);
        yield return null;    // what is in it has started before the page speaks to it
        onLoadCompleteAndSwitchHidden();
    }

    /// <summary>Shows a scene that should be loaded already. One that is gone by now is loaded again.</summary>
    public virtual IEnumerator LoadScenePreLoad(Action onLoadCompleteAndSwitchHidden) => LoadScene(0, onLoadCompleteAndSwitchHidden);

    public virtual void ApplyFromBridge(LobbyPageSceneBridge bridge) => goWorldObject = bridge.goWorldObject;

    // ---- seen or not ----

    public void _ShowPageGO()
    {
        if (!needLoad)
        {
            var world = LobbyPageManager.currentWorldGO = ShowOwnOr(goWorldObject, KzLobbyMain.instance.defaultWorldObject);
            var sky = LobbyPageManager.currentBackground = ShowOwnOr(goBackground, KzLobbyMain.instance.defaultBackground);
            sky.Position = world.Position;
        }
        Object.IsOn = true;
    }

    static SceneObject ShowOwnOr(SceneObject own, SceneObject usual)
    {
        usual.IsOn = own == null;
        if (own == null) return usual;
        own.IsOn = true;
        return own;
    }

    void HideWorld()
    {
        if (goBackground != null) goBackground.IsOn = false;
        if (goWorldObject != null) goWorldObject.IsOn = false;
        if (!_sceneLoaded || keepSceneLoaded) return;
        Scene.Unload(sceneName);
        goWorldObject = null;
        _sceneLoaded = false;
    }
}

using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Set up once by the page it belongs to, when that is ready; even while inactive.</summary>
public interface ITavoSceneInit
{
    void SceneInit();
}

/// <summary>Takes its part in loading a scene, step by step. No scene has such a component at present.</summary>
public interface ITavoSceneLoad
{
    IEnumerator SceneLoad(TavoSceneLoadState state);
}

/// <summary>Shared by all who load one scene. No scene has such a component at present.</summary>
public class TavoSceneLoadState
{
    public int sceneLoadCount;
}

/// <summary>
/// A component that takes part in the loading and in the set-up of a scene, for those that need only one of the two. Nothing uses it
/// at present.
/// </summary>
public class TavoSceneLoadBehaviour : Component, ITavoSceneLoad, ITavoSceneInit
{
    public virtual IEnumerator SceneLoad(TavoSceneLoadState state)
    {
        yield break;
    }

    public virtual void SceneInit() { }
}

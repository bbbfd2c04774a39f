namespace Lampwarden.Engine;

/// <summary>A click on its object leads to another scene.</summary>
public sealed class SceneLink : Component, IPointerClick
{
    public string scene = "";

    public void OnPointerClick(PointerEvent data) => Scene.Load(scene);
}

using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What the player sees until the lobby is ready: it outlasts the first scene, and the lobby takes it away.</summary>
[Order(-200)]
public class KzFirstLoadingUIPanel : Component
{
    static KzFirstLoadingUIPanel instance;

    public static bool isShown => instance != null;

    public static void Close()
    {
        if (instance != null) instance.Object.Destroy();
        instance = null;
    }

    protected override void Created()
    {
        if (instance != null)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Scene.Keep(Object);
    }
}

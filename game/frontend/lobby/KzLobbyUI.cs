using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The root of the lobby's interface. It sleeps during battles; dialogs, tips and the guide have a root of their own.</summary>
[Order(-150)]
public class KzLobbyUI : Component
{
    public static KzLobbyUI instance;

    public LobbyPageManager pageManager;

    /// <summary>What is dragged hangs here, over everything else.</summary>
    public SceneObject rootUI;

    protected override void Created() => instance = this;
}

/// <summary>Its object outlives the scene. Nothing uses it at present.</summary>
public class NotDestroy : Component
{
    protected override void Created() => Scene.Keep(Object);
}

/// <summary>Time runs at its usual pace whenever this appears. Nothing uses it at present.</summary>
public class TimeScaleRecover : Component
{
    protected override void Enabled() => TavoTimeScaleManager.gameTimeScale = 1;
}

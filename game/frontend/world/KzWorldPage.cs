using Lampwarden.Engine;

namespace Lampwarden.Game;

public class KzWorldPage : LobbyPagePanel
{
    public void SceneShowFirstGameRun() { }    // PENDING(lobby)
}

public class KzWorldMapCamera : Component
{
    public void SetCurrent(float zGradient) { }    // PENDING(lobby)
}

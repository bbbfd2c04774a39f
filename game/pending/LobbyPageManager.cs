using Lampwarden.Engine;

namespace Lampwarden.Game;

public class LobbyPageManager : Component { public static LobbyPageManager instance; public void Show(string page, string subLabel, object data) { } }

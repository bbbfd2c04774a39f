using Lampwarden.Engine;

namespace Lampwarden.Game;

public class ForgeMain : Component
{
    // PENDING(economy)
    public static bool isResObjectLoaded;
    public static void New() { }
    public static LoadWait ResObjectLoad() => new() { isDone = true };
    public static void UserObjectLoad() { }
    public static void Recycle() { }
    public static void Update() { }
}

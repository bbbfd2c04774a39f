using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public static class GameKinds
{
    /// <summary>Lets content name the classes of the framework and of the game. Every program does this before it reads any.</summary>
    public static void Register()
    {
        Registry.Add(typeof(TavoBehaviour).Assembly);
        Registry.Add(typeof(GameKinds).Assembly);
    }
}

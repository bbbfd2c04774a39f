using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The way to the classes of a device's own system. A desktop has none, so every call fails there, and only the log tells.</summary>
public static class NativeCalls
{
    public const string utilityClass = "game.lampwarden.NativeUtils", currentActivity = "currentActivity";

    /// <summary>Class, method and arguments. A port to a device puts its own here.</summary>
    public static Action<string, string, string[]> call = (target, method, _) =>
        throw new PlatformNotSupportedException($"This machine has no {target}.{method}.");

    /// <param name="failure">How the log's line about a failure begins.</param>
    public static void Try(string failure, string target, string method, params string[] arguments)
    {
        try { call(target, method, arguments); }
        catch (Exception error) { TavoDebug.Log(failure + error.Message); }
    }
}

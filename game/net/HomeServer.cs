using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// The server that the program brings along, for whoever plays on no other. It starts while the window opens; the first
/// scene waits for it, and lets it try again after a failure.
/// </summary>
public static class HomeServer
{
    static Func<Task<string>> start;
    static Task<string> starting;

    /// <summary>Text and details that tell the player what has happened to the saves; null for no news.</summary>
    public static (string Key, string Detail)? news;

    /// <summary>Whether the player plays on it, and so alone: with nobody to meet on cruises, and no friends.</summary>
    public static bool IsInUse => starting != null;

    /// <summary>Whether the server can save nothing any more, and so disconnects the game.</summary>
    public static bool IsOutOfRoom => starting != null && !DataFolder.HasRoom;

    /// <param name="start">Gives the address of its entry service. What goes wrong is best told by a <see cref="HomeServerFault"/>.</param>
    public static void Begin(Func<Task<string>> start)
    {
        HomeServer.start = start;
        starting = start();
    }

    /// <summary>The address of this machine's server, once it stands; null when the player plays elsewhere.</summary>
    public static Task<string> Address => starting is { IsFaulted: true } ? starting = start() : starting;
}

/// <param name="textKey">Why it did not start, among the errors of the first scene.</param>
public sealed class HomeServerFault(string textKey, Exception cause) : Exception(cause.Message, cause)
{
    public string textKey { get; } = textKey;
}

using Lampwarden.Engine;

namespace Lampwarden.Desktop;

/// <summary>What the program was told on its command line.</summary>
/// <param name="Data">Where it keeps its files; players on one machine have one each.</param>
/// <param name="Scene">The scene to begin with.</param>
/// <param name="Server">The back-end to play on, instead of the one inside the program.</param>
public sealed record Options(string? Data = null, string? Scene = null, string? Server = null, (int Width, int Height)? Size = null)
{
    public const string Help = """
        Lampwarden [--data DIR] [--scene NAME] [--server LINE] [--size WIDTHxHEIGHT]
          --data    where the game keeps its files; each player on one machine needs their own
          --scene   begins with this scene, for instance Gallery
          --server  plays on another back-end than the one inside the program; server/run prints its LINE
          --size    of the window
        """;

    // Beyond it, X11 and graphics cards give up without a word.
    const int LargestSize = 16384;

    /// <exception cref="FormatException">The message tells the player what is wrong.</exception>
    public static Options Read(string[] words)
    {
        var values = CommandLine.Read(words, "--data", "--scene", "--server", "--size");
        return new Options
        {
            Data = values.GetValueOrDefault("--data"),
            Scene = values.TryGetValue("--scene", out var scene) ? KnownScene(scene) : null,
            Server = values.GetValueOrDefault("--server"),
            Size = values.TryGetValue("--size", out var size) ? SizeOf(size) : null,
        };
    }

    static string KnownScene(string name)
    {
        var known = Resources.NamesIn("Scenes", ".xml");
        return known.Contains(name) ? name : throw new FormatException($"There is no scene \"{name}\".{Mistakes.Hint(name, known)}");
    }

    static (int, int) SizeOf(string text) =>
        text.Split('x') is [var w, var h] && int.TryParse(w, out var width) && int.TryParse(h, out var height)
            && width is > 0 and <= LargestSize && height is > 0 and <= LargestSize
            ? (width, height)
            : throw new FormatException($"--size wants a width and a height in pixels, such as 540x1080, and not \"{text}\".");
}

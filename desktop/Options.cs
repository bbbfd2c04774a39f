namespace Lampwarden.Desktop;

/// <summary>What the program was told on its command line.</summary>
/// <param name="Data">Where it keeps its files; players on one machine have one each.</param>
/// <param name="Scene">The scene to begin with.</param>
/// <param name="Server">The back-end to play on, instead of the one inside the program.</param>
public sealed record Options(string? Data = null, string? Scene = null, string? Server = null, (int Width, int Height)? Size = null)
{
    public const string Help = """
        Lampwarden [--data DIR] [--scene NAME] [--server URL] [--size WIDTHxHEIGHT]
          --data    where the game keeps its files; each player on one machine takes another
          --scene   begins with this scene, for instance Gallery
          --server  plays on this back-end instead of the one inside the program
          --size    of the window
        """;

    /// <summary>Null when there is something it does not understand.</summary>
    public static Options? Read(string[] words)
    {
        var options = new Options();
        for (var i = 0; i < words.Length; i += 2)
        {
            if (i + 1 == words.Length) return null;
            var value = words[i + 1];
            switch (words[i])
            {
                case "--data": options = options with { Data = value }; break;
                case "--scene": options = options with { Scene = value }; break;
                case "--server": options = options with { Server = value }; break;
                case "--size" when value.Split('x') is [var w, var h] && int.TryParse(w, out var width) && int.TryParse(h, out var height):
                    options = options with { Size = (width, height) };
                    break;
                default: return null;
            }
        }
        return options;
    }
}

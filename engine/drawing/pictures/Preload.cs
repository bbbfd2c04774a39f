namespace Lampwarden.Engine;

/// <summary>
/// Loads pictures while the scene is still behind its mask. A page that is unpacked at its first draw stalls the game
/// for a fifth of a second, which nobody should feel at the first explosion.
/// </summary>
public sealed class Preload : Component
{
    /// <summary>How the paths of the pictures begin, such as "Effect/", or the whole path of one, which brings all others on its page.</summary>
    public string[] pictures = [];

    protected override void Start()
    {
        Pictures(pictures);
        Rehearsal.Hold(Object, PagesOf(pictures));
    }

    /// <summary>The same from code, for pictures that a scene knows only when it has been set up.</summary>
    public static void Pictures(params string[] starts) => Gpu.Preload(PagesOf(starts));

    static IEnumerable<Texture> PagesOf(string[] starts) => starts.SelectMany(PaintedSprites.Current.PagesOf);
}

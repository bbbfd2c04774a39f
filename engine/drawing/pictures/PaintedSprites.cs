using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// The pictures that were painted when the game was built. One list says on which page, and where on it, each lies;
/// a page is unpacked when something on it is first drawn.
/// </summary>
sealed class PaintedSprites
{
    readonly Dictionary<string, (Sprite Sprite, string Page)> byPath = [];
    readonly Dictionary<string, List<Sprite>> sheets = [];
    readonly Dictionary<string, Texture> pages = [], repeatingPages = [];

    // Held here, or releasing what is unused would drop the list, and the next one would load every page a second time.
    static PaintedSprites? held;

    public static PaintedSprites Current => (held = Resources.Load<PaintedSprites>("art/sprites")) ?? none;
    static readonly PaintedSprites none = new("");

    /// <param name="list">A line for each: path, page, x, y, width, height, pivot x and y, border left, bottom, right and
    /// top, pixels per unit; with tabs between.</param>
    public PaintedSprites(string list)
    {
        foreach (var line in list.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = line.Split('\t');
            var numbers = Array.ConvertAll(words[2..], w => float.Parse(w, CultureInfo.InvariantCulture));
            var path = words[0];
            var page = words[1];
            var slash = path.LastIndexOf('/');
            var sprite = new Sprite(path[(slash + 1)..], PageNamed(page), (int)numbers[0], (int)numbers[1], (int)numbers[2], (int)numbers[3],
                new Vector2(numbers[4], numbers[5]), new Vector4(numbers[6], numbers[7], numbers[8], numbers[9]), numbers[10]);
            byPath[path] = (sprite, page);
            // "GUI/CommonIcon/AccountType/Money" belongs to the sheets "GUI/CommonIcon/AccountType", "GUI/CommonIcon" and "GUI".
            for (; slash > 0; slash = path.LastIndexOf('/', slash - 1))
            {
                if (!sheets.TryGetValue(path[..slash], out var sheet)) sheets[path[..slash]] = sheet = [];
                sheet.Add(sprite);
            }
        }
    }

    public Sprite? Find(string path) => byPath.GetValueOrDefault(path).Sprite;
    public Sprite[] Sheet(string path) => sheets.TryGetValue(path, out var sheet) ? [.. sheet] : [];

    /// <summary>A picture that has a page to itself, as a texture that can be repeated.</summary>
    public Texture? FindTexture(string path)
    {
        if (!byPath.TryGetValue(path, out var found)) return null;
        return repeatingPages.TryGetValue(path, out var page) ? page : repeatingPages[path] = LoadPage(found.Page, repeats: true);
    }

    /// <summary>The page of this picture, or all pages with pictures whose path begins like this.</summary>
    public IEnumerable<Texture> PagesOf(string start) => byPath
        .Where(entry => byPath.ContainsKey(start) ? entry.Key == start : entry.Key.StartsWith(start, StringComparison.Ordinal))
        .Select(entry => IsAlone(entry.Key, entry.Value.Page) ? FindTexture(entry.Key)! : entry.Value.Sprite.Texture);

    // Beams and the like have a page of their own name, and are drawn as textures.
    static bool IsAlone(string path, string page) => page == path.Replace('/', '.');

    Texture PageNamed(string name) => pages.TryGetValue(name, out var page) ? page : pages[name] = LoadPage(name, repeats: false);

    static Texture LoadPage(string name, bool repeats)
    {
        if (Resources.FileOf("art/pages/" + name, ".page") is not { } file)
        {
            Log.Error($"The page \"{name}\" of painted pictures is missing.");
            return nothing;
        }
        try
        {
            using var stream = file.Open();
            Span<byte> size = stackalloc byte[8];
            stream.ReadExactly(size);
            int width = BinaryPrimitives.ReadInt32LittleEndian(size), height = BinaryPrimitives.ReadInt32LittleEndian(size[4..]);
            return new Texture(name, width, height, pixels => Unpack(file, pixels)) { Repeats = repeats };
        }
        catch (IOException error)
        {
            Log.Error($"{file.Place}  {error.Message}");
            return nothing;
        }
    }

    static readonly Texture nothing = new("Nothing", 1, 1, static pixels => pixels.Clear());

    static void Unpack(ContentFile file, Span<byte> pixels)
    {
        try
        {
            using var stream = file.Open();
            stream.ReadExactly(stackalloc byte[8]);
            using var unpacked = new ZLibStream(stream, CompressionMode.Decompress);
            unpacked.ReadExactly(pixels);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"{file.Place}  {error.Message}");
            pixels.Clear();
        }
    }
}

sealed class PaintedSpritesLoader : Loader<PaintedSprites>
{
    public override string[] Extensions => [".tsv"];
    public override PaintedSprites Read(ContentFile file) => new(file.ReadText());
}

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Tools;

/// <summary>
/// "art": turns the recipes of content/Art into the textures and the list of sprites that the engine loads, in build/art.
/// What did not change is not painted again; when nothing did, nothing is done.
/// </summary>
static class Art
{
    public const string Recipes = "content/Art";
    const string Output = "build/art";

    public static int Run(float density)
    {
        var watch = Stopwatch.StartNew();
        var seal = Path.Combine(Output, "seal");
        var state = State(density);
        if (File.Exists(seal) && File.ReadAllText(seal) == state) return 0;

        var book = new RecipeBook(Recipes);
        var gallery = new Gallery(book, density);
        var painted = gallery.Paint(book.Orders);
        Directory.CreateDirectory(Path.Combine(Output, "pages"));
        var rows = Bind(book.Orders, gallery);
        Files.Write(Path.Combine(Output, "sprites.tsv"), stream => stream.Write(Encoding.UTF8.GetBytes(string.Join('\n', rows) + "\n")));
        WriteBodies(book.Orders);
        File.WriteAllText(seal, state);
        gallery.ForgetOld();
        Console.WriteLine($"Art: {painted} of {rows.Length} pictures painted, {watch.Elapsed.TotalSeconds:0.0} s.");
        return 0;
    }

    static void WriteBodies(IReadOnlyList<Order> orders)
    {
        const string Folder = "build/Model/Body";
        if (Directory.Exists(Folder)) Directory.Delete(Folder, true);
        Directory.CreateDirectory(Folder);
        foreach (var order in orders.Where(Body.Has)) Body.Write(order).Save(Path.Combine(Folder, Body.Name(order) + ".xml"));
    }

    /// <summary>The recipes and the painters' versions, in short.</summary>
    static string State(float density)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{density} {Atlas.Gap + Atlas.Raster} {Painters.Versions}"));
        foreach (var file in Directory.EnumerateFiles(Recipes, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(file));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    /// <summary>Binds the pictures of each page name into textures and says where every sprite lies.</summary>
    static string[] Bind(IReadOnlyList<Order> orders, Gallery gallery)
    {
        var rows = new ConcurrentDictionary<Order, string>();
        var written = new ConcurrentBag<string>();
        Parallel.ForEach(orders.GroupBy(order => order.Page), group =>
        {
            var unique = group.DistinctBy(gallery.Digest).ToArray();
            var pictures = unique.Select(order => gallery[order]).ToArray();
            var (spots, sheets) = Atlas.Arrange(pictures);
            var names = sheets.Select((_, i) => i == 0 ? group.Key : $"{group.Key}-{i + 1}").ToArray();
            for (var sheet = 0; sheet < sheets.Length; sheet++)
            {
                var (width, height) = sheets[sheet];
                var pixels = new byte[width * height * 4];
                for (var i = 0; i < pictures.Length; i++)
                    if (spots[i].Sheet == sheet) Atlas.Place(pixels, width, height, pictures[i], spots[i].X, spots[i].Y);
                var file = Path.Combine(Output, "pages", names[sheet] + ".page");
                Files.Write(file, stream => Atlas.Write(stream, width, height, pixels));
                written.Add(file);
            }
            var places = unique.Select(gallery.Digest).ToArray();
            foreach (var order in group)
            {
                var index = Array.IndexOf(places, gallery.Digest(order));
                rows[order] = Row(order.Path, names[spots[index].Sheet], pictures[index], spots[index]);
            }
        });
        foreach (var old in Directory.GetFiles(Path.Combine(Output, "pages")).Except(written)) File.Delete(old);
        return [.. orders.Select(order => rows[order])];
    }

    static string Row(string path, string page, Picture picture, Atlas.Spot spot)
    {
        var border = picture.Border;
        return string.Join('\t', new object[]
        {
            path, page, spot.X, spot.Y, picture.Width, picture.Height,
            picture.Pivot.X / picture.Width, 1 - picture.Pivot.Y / picture.Height,
            border.Left, border.Bottom, border.Right, border.Top, picture.PixelsPerUnit,
        }.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture)));
    }
}

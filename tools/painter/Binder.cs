using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Lampwarden.Tools;

/// <summary>
/// Binds the pictures of each page name into textures and lists where every sprite lies. A page whose pictures are those
/// of last time stays as it is.
/// </summary>
/// <param name="before">What <see cref="Bind"/> gave last time.</param>
sealed class Binder(string folder, Gallery gallery, string[] before)
{
    readonly string pages = Path.Combine(folder, "pages"), list = Path.Combine(folder, "sprites.tsv");

    /// <returns>For each page its name and what it was made of.</returns>
    public string[] Bind(IReadOnlyList<Order> orders)
    {
        Directory.CreateDirectory(pages);
        var known = File.Exists(list) ? File.ReadAllLines(list).ToDictionary(PathOf) : [];
        var rows = new ConcurrentDictionary<string, string>();
        var marks = new ConcurrentBag<string>();
        Parallel.ForEach(orders.GroupBy(order => order.Page), group =>
        {
            var mark = $"{group.Key} {RecipeBook.Hash(Atlas.Layout + string.Join(' ', group.Select(order => order.Path + gallery.Digest(order))))}";
            marks.Add(mark);
            if (before.Contains(mark))
                foreach (var order in group) rows[order.Path] = known[order.Path];
            else Make(group, rows);
        });
        Files.Write(list, stream => stream.Write(Encoding.UTF8.GetBytes(string.Concat(orders.Select(order => rows[order.Path] + "\n")))));
        foreach (var old in Directory.GetFiles(pages).Except(rows.Values.Select(row => FileOf(row.Split('\t')[1])))) File.Delete(old);
        return [.. marks];
    }

    void Make(IGrouping<string, Order> group, ConcurrentDictionary<string, string> rows)
    {
        var unique = group.DistinctBy(gallery.Digest).ToArray();
        var pictures = Array.ConvertAll(unique, order => gallery[order]);
        var (spots, sheets) = Atlas.Arrange(pictures);
        string NameOf(int sheet) => sheet == 0 ? group.Key : $"{group.Key}-{sheet + 1}";
        for (var sheet = 0; sheet < sheets.Length; sheet++)
        {
            var (width, height) = sheets[sheet];
            var pixels = new byte[width * height * 4];
            for (var i = 0; i < pictures.Length; i++)
                if (spots[i].Sheet == sheet) Atlas.Place(pixels, width, height, pictures[i], spots[i].X, spots[i].Y);
            Files.Write(FileOf(NameOf(sheet)), stream => Atlas.Write(stream, width, height, pixels));
        }
        var places = Array.ConvertAll(unique, gallery.Digest);
        foreach (var order in group)
        {
            var i = Array.IndexOf(places, gallery.Digest(order));
            rows[order.Path] = Row(order.Path, NameOf(spots[i].Sheet), pictures[i], spots[i]);
        }
    }

    string FileOf(string page) => Path.Combine(pages, page + ".page");

    static string PathOf(string row) => row[..row.IndexOf('\t')];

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

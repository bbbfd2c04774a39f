using System.Diagnostics;
using SkiaSharp;

namespace Lampwarden.Tools;

/// <summary>
/// Turns the recipes of content/Art into the textures and the list of sprites that the engine loads, in build/made/art.
/// What did not change is not painted again; when nothing did, nothing is done.
/// </summary>
static class Art
{
    public const string Recipes = "content/Art";
    const string Output = "build/made/art", ProgramIcon = "build/Lampwarden.ico";

    public static int Run(float density)
    {
        var watch = Stopwatch.StartNew();
        var seal = Path.Combine(Output, "seal");
        string[] before = File.Exists(seal) ? File.ReadAllLines(seal) : [""];
        var state = State(density);
        if (before[0] == state && File.Exists(ProgramIcon)) return 0;

        // What is wrong in one recipe costs only its picture, so that the content check can name all other mistakes in the same run.
        var slips = new Slips();
        var book = new RecipeBook(Recipes, slips);
        var gallery = new Gallery(book, density);
        var painted = 0;
        slips.Try(() => painted = gallery.Paint(book.Orders));
        // The old notes go first: a build that is broken off then begins anew.
        Directory.CreateDirectory(Output);
        File.Delete(seal);
        var pages = new Binder(Output, gallery, before[1..]).Bind(book.Orders);
        WriteBodies(book.Orders, slips);
        if (book.Orders.FirstOrDefault(order => order.Path == "GUI/Title/Icon") is { } icon) WriteIcon(gallery[icon]);
        File.WriteAllLines(seal, [slips.Any ? "" : state, .. pages]);
        slips.Tell();
        gallery.ForgetOld();
        Console.WriteLine($"Art: {painted} of {book.Orders.Count} pictures painted, {watch.Elapsed.TotalSeconds:0.0} s.");
        return 0;
    }

    static void WriteBodies(IReadOnlyList<Order> orders, Slips slips)
    {
        const string Folder = "build/made/Model/Body";
        if (Directory.Exists(Folder)) Directory.Delete(Folder, true);
        Directory.CreateDirectory(Folder);
        foreach (var order in orders.Where(Body.Has))
            slips.Try(order.Recipe.Heading, () => Body.Write(order).Save(Path.Combine(Folder, Body.Name(order) + ".xml")));
    }

    // What the program for Windows shows in its folder. An icon file is a heading and a PNG.
    static void WriteIcon(Picture picture)
    {
        using var pin = new PinnedImage(picture);
        using var png = pin.Image.Encode(SKEncodedImageFormat.Png, 100);
        byte[] heading =
        [
            0, 0, 1, 0, 1, 0,    // an icon, of one picture
            (byte)picture.Width, (byte)picture.Height, 0, 0, 1, 0, 32, 0, .. BitConverter.GetBytes((int)png.Size),
            22, 0, 0, 0,    // where the PNG begins
        ];
        Files.Write(ProgramIcon, stream => stream.Write([.. heading, .. png.AsSpan()]));
    }

    /// <summary>The recipes and the painters' versions, in short.</summary>
    static string State(float density) => RecipeBook.Hash($"{density} {Atlas.Layout} {Painters.Versions} {Files.StateOf(Recipes)}");
}

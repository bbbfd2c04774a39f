/*
 * Checks how sprites are found in a table of painted pages, and what broken pictures cost. The
 * constructor writes a small table with its pages into a temporary folder and makes it the only
 * root of Resources. The roots are static, so Dispose puts the old ones back before the folder is
 * deleted.
 */
using System.IO.Compression;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class PictureTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly LogWatch log = new();
    /// <summary>
    /// Copied before the constructor body changes the roots.
    /// </summary>
    readonly string[] rootsBefore = [.. Resources.Roots];

    public PictureTests()
    {
        folder.Write("art/sprites.tsv", """
            GUI/CommonIcon/AccountType/Money	icons	2	3	40	20	0.5	0.25	4	5	6	7	1
            GUI/CommonIcon/Unknown	icons	50	3	10	10	0.5	0.5	0	0	0	0	0.4
            Sprite/Beam	beam	0	0	64	32	0.5	0.5	0	0	0	0	1
            Sprite/Lost	gone	0	0	64	32	0.5	0.5	0	0	0	0	1

            """);
        WritePage("icons", 100, 50);
        WritePage("beam", 64, 32);
        Resources.SetRoots(folder.Path);
    }

    /// <summary>
    /// Writes a page as width, height and zlib-packed pixels of four bytes each, all zero. The zlib
    /// stream is closed before the bytes are taken, because closing writes its last block.
    /// </summary>
    void WritePage(string name, int width, int height)
    {
        var packed = new MemoryStream();
        packed.Write(BitConverter.GetBytes(width));
        packed.Write(BitConverter.GetBytes(height));
        using (var zlib = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true)) zlib.Write(new byte[width * height * 4]);
        Directory.CreateDirectory(Path.Combine(folder.Path, "art/pages"));
        File.WriteAllBytes(Path.Combine(folder.Path, "art/pages", name + ".page"), packed.ToArray());
    }

    public void Dispose()
    {
        Resources.SetRoots(rootsBefore);
        log.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Painted_sprites_are_found_by_path_and_by_sheet()
    {
        var money = Resources.Load<Sprite>("GUI/CommonIcon/AccountType/Money")!;
        Assert.Equal(("Money", new Vector2(40, 20), new Vector4(4, 5, 6, 7)), (money.Name, money.Size, money.Border));
        // The sprite covers 2 to 42 of 100 across and 3 to 23 of 50 down; its lower edge, 0.46,
        // comes first because pages count from the top.
        Assert.Equal(new Area(new Vector2(0.02f, 0.46f), new Vector2(0.42f, 0.06f)), money.Uv);
        // The pivot lies at 0.5 of 40 and 0.25 of 20, hence -20 and -5.
        Assert.Equal(new Area(-20, -5, 40, 20), money.Area);
        Assert.Equal(["Money", "Unknown"], Resources.LoadSheet<Sprite>("GUI/CommonIcon").Select(s => s.Name));
        // 10 pixels at 0.4 per unit.
        Assert.Equal(25, Resources.Load<Sprite>("GUI/CommonIcon/Unknown")!.Area.Size.X);
        Assert.Null(Resources.Load<Sprite>("GUI/CommonIcon/Honey"));
        Assert.True(Resources.Load<Texture>("Sprite/Beam") is { Repeats: true, Width: 64 });
        log.Expect("The page \"gone\" of painted pictures is missing.");
    }

    [Fact]
    public void A_broken_picture_costs_a_line_in_the_log()
    {
        folder.Write("GUI/Torn.png", "not a picture");
        Resources.Forget();
        Assert.Null(Resources.Load<Sprite>("GUI/Torn"));
        // Loaded twice, yet told only once.
        Assert.Null(Resources.Load<Sprite>("GUI/Torn"));
        log.Expect($"{Path.GetFileName(folder.Path)}/GUI/Torn.png  This is no picture.");
    }
}

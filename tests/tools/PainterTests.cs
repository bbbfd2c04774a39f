using Lampwarden.Tools;

namespace Lampwarden.Tests.Tools;

public class PainterTests
{
    const string Star = "draw Star 10 10\nstar 5 5 5 2 fill=FFFFFF\n", Badge = "draw GUI/Badge 20 20\ncircle 10 10 9 fill=2B4763\nuse Star 10 10\n";

    static RecipeBook Book(string text)
    {
        using var folder = new TempFolder();
        folder.Write("Test.txt", text);
        return new RecipeBook(folder.Path);
    }

    static string Digest(string text) => Book(text) is var book ? book.Digest(book.Orders[0], 1) : "";

    [Theory]
    [InlineData(Badge + Star, true)]
    [InlineData("# a remark\n" + Star + "\n" + Badge, true)]
    [InlineData("page Other\n" + Badge + "\n" + Star, true)]
    [InlineData("draw GUI/Badge 20 20\ncircle 10 10 8 fill=2B4763\nuse Star 10 10\n" + Star, false)]
    [InlineData(Badge + "draw Star 10 10\nstar 5 5 4 2 fill=FFFFFF\n", false)]
    public void A_picture_is_painted_again_when_its_recipe_or_one_it_uses_changes(string text, bool isSame) =>
        Assert.Equal(isSame, Digest(Badge + Star) == Digest(text));

    [Theory]
    [InlineData("circel 5 5 4 fill=FFFFFF", "Test.txt:2  \"circel\" is no shape.")]
    [InlineData("circle 5 5 4 fil=FFFFFF", "Test.txt:2  \"fil\" means nothing to \"circle\".")]
    [InlineData("circle 5 x 4", "Test.txt:2  \"x\" is no number.")]
    [InlineData("box 1 1 8 8 r=2", "Test.txt:2  nobody sees a \"box\" without a colour: give it a fill or a line.")]
    [InlineData("use Sttar 5 5\n" + Star, "Test.txt:2  no recipe \"Sttar\". Did you mean \"Star\"?")]
    [InlineData("make GUI/Dot of=Star sise=4\n" + Star, "Test.txt:2  \"sise\" means nothing to \"make\".")]
    [InlineData("make GUI/Many/* of=Stra* size=4\n" + Star, "Test.txt:2  nothing is called \"Stra*\".")]
    public void A_slip_in_a_recipe_is_named_with_its_line(string line, string message) =>
        Assert.Contains(message, Assert.Throws<RecipeError>(() =>
        {
            var book = Book("draw GUI/Spot 10 10\n" + line);
            foreach (var order in book.Orders) Painters.Paint(order, book, 1);
        }).Message);

    [Fact]
    public void All_slips_are_told_at_once()
    {
        var slips = new Slips();
        using var folder = new TempFolder();
        folder.Write("Test.txt", "draw GUI/A 10 10\ncircel 5 5 4\ncircle 5 x 4\nmake GUI/C of=Nobody\ndraw GUI/B 10 10\nbox 0 0 9\n" + Yard +
            "plaet 0,0 8,10\nplate 0,0 8,10 8,30 m=hul\nlamp r=2\nmake GUI/Skiff of=Skiff\n");
        var book = new RecipeBook(folder.Path, slips);
        foreach (var order in book.Orders) slips.Try(() => Painters.Paint(order, book, 1));
        var told = Assert.Throws<RecipeError>(slips.Tell).Message.Split('\n').Select(line => line.Split("  ")[0].Split(':')[^1]);
        Assert.Equal(["4", "2", "3", "6", "25", "26", "27"], told);
    }

    const string Yard = """
        livery yard
        key FFFFFF 2
        above FFFFFF 1
        below FFFFFF 1
        rim FFFFFF 1
        grime 000000 0
        lamps FFFFFF FF0000
        coat hull FFFFFF
        coat trim FFFFFF
        coat white FFFFFF
        coat dark 202020
        coat metal 808080
        livery horned as=yard
        ship Skiff yard wid=20 len=40
        plate 0,0 8,10 8,30 0,30
        engine 4,30 r=3 l=8
        fire 6,4
        horned: plate 8,10 28,10 28,18 8,18

        """;

    [Fact]
    public void The_game_learns_where_a_ship_fires_and_burns()
    {
        var book = Book(Yard + "make Model/Part/Sprite/Skiff of=Skiff scale=2 ppu=.5");
        var nodes = Body.Write(book.Orders[0]).Elements("Object").Select(node => $"{node.Attribute("name").Value} {node.Attribute("at").Value}");
        Assert.Equal(["FlameMain1_S -16 -72", "FlameMain2_S 16 -72", "FirePoint1 -24 64", "FirePoint2 24 64"], nodes);
    }

    [Fact]
    public void An_icon_holds_the_whole_ship_whatever_its_owners_bolted_on()
    {
        var book = Book(Yard + "make GUI/Icon/Skiff of=Skiff size=50 canvas=60 livery=horned");
        var icon = Painters.Paint(book.Orders[0], book, 1);
        var solid = Enumerable.Range(0, 3600).Where(i => icon.Pixels[i * 4 + 3] > 200).Select(i => i % 60).ToArray();
        Assert.InRange(solid.Min(), 4, 8);
        Assert.InRange(solid.Max(), 51, 55);
    }

    [Fact]
    public void A_changed_recipe_costs_one_picture_and_one_page()
    {
        using var cache = new TempFolder();
        using var output = new TempFolder();
        var before = Environment.GetEnvironmentVariable("LAMPWARDEN_CACHE");
        Environment.SetEnvironmentVariable("LAMPWARDEN_CACHE", cache.Path);
        try
        {
            string[] marks = [];
            int Build(string text)
            {
                var book = Book(text);
                var gallery = new Gallery(book, 1);
                var painted = gallery.Paint(book.Orders);
                marks = new Binder(output.Path, gallery, marks).Bind(book.Orders);
                return painted;
            }
            DateTime Written(string page) => File.GetLastWriteTimeUtc($"{output.Path}/pages/{page}.page");

            const string Dot = "draw GUI/Dot 8 8 alone\ncircle 4 4 3 fill=FFFFFF\n";
            Assert.Equal(2, Build(Badge + Dot + Star));
            var (badge, dot) = (Written("Test"), Written("GUI.Dot"));
            Assert.Equal(1, Build(Badge + Dot.Replace("8 8", "9 9") + Star));
            Assert.Equal((badge, true), (Written("Test"), Written("GUI.Dot") > dot));
            Assert.Equal(["GUI/Badge 20", "GUI/Dot 9"],
                File.ReadLines(output.Path + "/sprites.tsv").Select(row => row.Split('\t')).Select(row => $"{row[0]} {row[4]}"));
        }
        finally
        {
            Environment.SetEnvironmentVariable("LAMPWARDEN_CACHE", before);
        }
    }

    [Fact]
    public void Pictures_on_a_sheet_keep_clear_of_each_other()
    {
        Picture[] pictures = [.. Enumerable.Range(1, 60).Select(i => new Picture(30 + i * 37 % 400, 20 + i * 53 % 700))];
        var (spots, sheets) = Atlas.Arrange(pictures);
        for (var i = 0; i < pictures.Length; i++)
        {
            Assert.True(spots[i].X + pictures[i].Width <= sheets[spots[i].Sheet].Width &&
                spots[i].Y + pictures[i].Height <= sheets[spots[i].Sheet].Height);
            for (var j = 0; j < i; j++)
                Assert.False(spots[i].Sheet == spots[j].Sheet
                    && spots[i].X < spots[j].X + pictures[j].Width + 4 && spots[j].X < spots[i].X + pictures[i].Width + 4
                    && spots[i].Y < spots[j].Y + pictures[j].Height + 4 && spots[j].Y < spots[i].Y + pictures[i].Height + 4);
        }
    }
}

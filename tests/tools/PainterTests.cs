using Lampwarden.Tools;

namespace Lampwarden.Tests.Tools;

public class PainterTests
{
    const string Star = "draw Star 10 10\nstar 5 5 5 2 fill=FFFFFF\n", Badge = "draw GUI/Badge 20 20\ncircle 10 10 9 fill=2B4763\nuse Star 10 10\n";

    static RecipeBook Book(string text)
    {
        var folder = Directory.CreateTempSubdirectory("recipes").FullName;
        File.WriteAllText(Path.Combine(folder, "Test.txt"), text);
        return new RecipeBook(folder);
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
    [InlineData("use Sttar 5 5\n" + Star, "Test.txt:2  no recipe \"Sttar\". Did you mean \"Star\"?")]
    public void A_slip_in_a_recipe_is_named_with_its_line(string line, string message)
    {
        var book = Book("draw GUI/Spot 10 10\n" + line);
        Assert.Contains(message, Assert.Throws<RecipeError>(() => Painters.Paint(book.Orders[0], book, 1)).Message);
    }

    [Fact]
    public void Pictures_on_a_sheet_keep_clear_of_each_other()
    {
        Picture[] pictures = [.. Enumerable.Range(1, 60).Select(i => new Picture(30 + i * 37 % 400, 20 + i * 53 % 700))];
        var (spots, sheets) = Atlas.Arrange(pictures);
        for (var i = 0; i < pictures.Length; i++)
        {
            Assert.True(spots[i].X + pictures[i].Width <= sheets[spots[i].Sheet].Width && spots[i].Y + pictures[i].Height <= sheets[spots[i].Sheet].Height);
            for (var j = 0; j < i; j++)
                Assert.False(spots[i].Sheet == spots[j].Sheet
                    && spots[i].X < spots[j].X + pictures[j].Width + 4 && spots[j].X < spots[i].X + pictures[i].Width + 4
                    && spots[i].Y < spots[j].Y + pictures[j].Height + 4 && spots[j].Y < spots[i].Y + pictures[i].Height + 4);
        }
    }
}

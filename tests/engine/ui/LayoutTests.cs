using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class LayoutTests : IDisposable
{
    readonly UiRect screen = UiRect.New("screen");

    public LayoutTests()
    {
        screen.Object.Position2 = new Vector2(540, 1080);
        screen.Size = new Vector2(1080, 2160);
    }

    public void Dispose() => screen.Object.Destroy();

    static UiRect Box(UiRect parent, string name, float width, float height)
    {
        var rect = UiRect.New(name, parent.Object);
        rect.Size = new Vector2(width, height);
        return rect;
    }

    [Theory]    // where a rectangle of the plan goes when the screen gets 200 wider and 100 higher
    [InlineData("LT", 20, 30, 300, 100, 0, 100)]
    [InlineData("RB", 20, 30, 300, 100, 200, 0)]
    [InlineData("C", 20, 30, 300, 100, 100, 50)]
    [InlineData("T", 20, 30, 300, 100, 100, 100)]
    [InlineData("LRT", 20, 30, 300, 100, 0, 100)]
    [InlineData("LRTB", 20, 30, 300, 100, 0, 0)]
    public void A_planned_rectangle_keeps_its_distance_to_its_anchor(string anchor, float x, float y, float width,
        float height, float right, float up)
    {
        var rect = Box(screen, "planned", 1, 1);
        rect.Place(x, y, width, height, anchor);
        var corners = rect.WorldCorners();
        Assert.Equal([new(x, 2160 - y - height), new(x, 2160 - y), new(x + width, 2160 - y), new(x + width, 2160 - y - height)], corners);

        screen.Size += new Vector2(200, 100);
        screen.Object.Position2 += new Vector2(100, 50);
        Assert.Equal(corners[0] + new Vector2(right, up), rect.WorldCorners()[0]);
        Assert.Equal(anchor.Contains("LR") ? width + 200 : width, rect.Width);
        Assert.Equal(anchor.Contains("TB") ? height + 100 : height, rect.Height);
    }

    [Fact]
    public void A_panel_around_a_list_around_rows_settles_in_one_step_and_rests()
    {
        var panel = Box(screen, "panel", 500, 10);
        var column = panel.Object.Add<VerticalGroup>();
        column.Padding = new Padding(10, 20, 10, 20);
        panel.Object.Add<SizeFitter>().Height = Fit.Preferred;
        column.FitWidth = column.FitHeight = true;

        var list = Box(panel, "list", 1, 1);
        var grid = list.Object.Add<GridGroup>();
        grid.CellSize = new Vector2(120, 80);
        grid.Spacing = new Vector2(10, 10.25f);
        var cells = Enumerable.Range(0, 7).Select(i => Box(list, "cell" + i, 1, 1)).ToArray();
        var foot = Box(panel, "foot", 1, 1);
        foot.Object.Add<LayoutElement>().PreferredHeight = 33.3f;

        GameLoop.Step(0.02f);
        Assert.Equal(480, list.Width);    // holds three cells of 120, not four
        Assert.Equal(3 * 80 + 2 * 10.25f, list.Height, 2);
        Assert.Equal(40 + list.Height + 33.3f, panel.Height, 2);
        Assert.Equal(new Vector2(130, -90.25f), cells[4].AnchoredPosition + cells[4].Size * new Vector2(-0.5f, 0.5f));
        GameLoop.Step(0.02f);
        Assert.Equal(0, UiLayout.LastCount);

        cells[0].Object.IsOn = false;
        GameLoop.Step(0.02f);
        Assert.Equal(2 * 80 + 10.25f, list.Height, 2);
        Assert.Equal(new Vector2(120, 80) / 2, cells[1].AnchoredPosition * new Vector2(1, -1));
        GameLoop.Step(0.02f);
        Assert.Equal(0, UiLayout.LastCount);
    }

    [Fact]
    public void Hidden_pages_are_laid_out_when_shown_or_when_asked()
    {
        var page = Box(screen, "page", 300, 300);
        page.Object.IsOn = false;
        page.Object.Add<HorizontalGroup>().Spacing = 5;
        page.Object.Add<SizeFitter>().Width = Fit.Preferred;
        Box(page, "a", 100, 10);
        Box(page, "b", 50, 10);
        GameLoop.Step(0.02f);
        Assert.Equal(0, UiLayout.LastCount);
        Assert.Equal(300, page.Width);

        page.LayOutNow();
        Assert.Equal(155, page.Width);
        Box(page, "c", 45, 10);
        page.Object.IsOn = true;
        GameLoop.Step(0.02f);
        Assert.Equal(205, page.Width);
    }

    [Theory]    // the plate has room for six rows of 100 and a foot of 100
    [InlineData(0, 250 + 100)]
    [InlineData(4, 400 + 100)]
    [InlineData(9, 600 + 100)]
    public void A_plate_is_as_tall_as_its_rows(int count, float height)
    {
        var plate = Box(screen, "plate", 500, 700);
        var window = Box(plate, "window", 1, 1);
        window.Place(0, 0, 500, 600, "LRTB");
        var rows = Box(window, "rows", 500, 100);
        rows.Object.Add<VerticalGroup>();
        var room = plate.Object.Add<RoomForRows>();
        (room.Rows, room.Least) = (rows.Object, 250);

        foreach (var now in new[] { 2, count })    // whatever it was before
        {
            foreach (var row in rows.Object.Children) row.Destroy();
            for (var i = 0; i < now; i++) Box(rows, "row" + i, 500, 100);
            for (var i = 0; i < 3; i++) GameLoop.Step(0.02f);
        }
        Assert.Equal((height, height - 100), (plate.Height, window.Height));
    }

    [Theory]    // two children that want 100 and 300 and need 50 at least, in a row
    [InlineData(400, false, Align.TopLeft, 0, 100, 300)]
    [InlineData(500, false, Align.Right, 100, 100, 300)]
    [InlineData(500, true, Align.TopLeft, 0, 150, 350)]
    [InlineData(250, false, Align.Right, 0, 75, 175)]
    public void A_row_shares_its_room(float room, bool fill, Align align, float start, float first, float second)
    {
        var row = Box(screen, "row", room, 40);
        var group = row.Object.Add<HorizontalGroup>();
        (group.FitWidth, group.Fill, group.Align) = (true, fill, align);
        UiRect[] parts = [Box(row, "a", 1, 1), Box(row, "b", 1, 1)];
        foreach (var (part, width) in parts.Zip([100f, 300f]))
        {
            var element = part.Object.Add<LayoutElement>();
            (element.MinWidth, element.PreferredWidth) = (50, width);
        }
        GameLoop.Step(0.02f);
        Assert.Equal([start, first, second], [parts[0].OffsetMin.X, parts[0].Width, parts[1].Width]);
    }
}

using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class TextTests : IDisposable
{
    readonly Text text = new SceneObject("text").Add<Text>();

    public void Dispose() => text.Object.Destroy();

    // What stands in each line, with the tags left out.
    string[] Lines(string content, float width, float height = 400)
    {
        (text.Content, text.Rect.Size) = (content, new Vector2(width, height));
        var lines = new SortedDictionary<float, string>();
        for (var i = 0; i < content.Length; i++)
            foreach (var area in text.AreasOf(i, i + 1)) lines[-area.Max.Y] = lines.GetValueOrDefault(-area.Max.Y, "") + content[i];
        return [.. lines.Values.Select(l => l.TrimEnd())];
    }

    [Theory]    // at size 28 a Chinese character is 28 wide
    [InlineData(170, "Every story battle uses fuel", "Every story", "battle uses", "fuel")]
    [InlineData(170, "A\n\nB c", "A", "B c")]
    [InlineData(60, "Unbelievable", "Unb", "eliev", "able")]
    [InlineData(90, "冰环之后，开始战斗。", "冰环之", "后，开", "始战", "斗。")]
    [InlineData(90, "前往「环」站", "前往", "「环」", "站")]
    [InlineData(170, "<b>Start</b> <color=red>开始<size=40>战斗</size></color> now", "Start 开始", "战斗 now")]
    [InlineData(900, "1 < 2 and <x> stays", "1 < 2 and <x> stays")]
    public void Lines_end_where_a_reader_expects_it(float width, string content, params string[] lines) =>
        Assert.Equal(lines, Lines(content, width));

    // What a reader sees from left to right, as written by a player or by the game itself.
    [Theory]
    [InlineData("Meet me at שלום tomorrow", "Meet me at םולש tomorrow")]
    [InlineData("שלום Mara, bring 30 guns!", "!Mara, bring 30 guns םולש", true)]
    [InlineData("שלום Mara", "םולש Mara")]
    [InlineData("יש לי 1,250 (או 7:30) דלק", "קלד (7:30 וא) 1,250 יל שי", true)]
    [InlineData("Sail שלום (עולם) now", "Sail (םלוע) םולש now")]
    [InlineData("<b>של</b><color=red>ום</color> ok", "םולש ok")]
    [InlineData("رقم ١٢٣ هنا", "انه ١٢٣ مقر", true)]
    [InlineData("שלום\nhello", "םולש\nhello", true)]
    public void Hebrew_and_Arabic_are_read_from_the_right(string content, string seen, bool isOfPlayer = false)
    {
        (text.HasMarkup, text.Rect.Size) = (!isOfPlayer, new Vector2(900, 400));
        text.Content = content;
        var shown = Enumerable.Range(0, content.Length).SelectMany(i => text.AreasOf(i, i + 1).Select(area => (content[i], area.Min)));
        var lines = shown.GroupBy(letter => -letter.Min.Y).OrderBy(line => line.Key)
            .Select(line => string.Concat(line.OrderBy(letter => letter.Min.X).Select(letter => letter.Item1)));
        Assert.Equal(seen, string.Join('\n', lines).Replace('(', '<').Replace(')', '(').Replace('<', ')'));
    }

    [Fact]
    public void A_Hebrew_paragraph_keeps_all_letters_and_its_lines_begin_below_each_other()
    {
        (text.HasMarkup, text.Rect.Size) = (false, new Vector2(170, 400));
        text.Content = "פגשו אותי ליד המנורה והביאו דלק";
        var letters = Enumerable.Range(0, text.Content.Length).Where(i => text.Content[i] != ' ').ToList();
        Assert.All(letters, i => Assert.True(text.Quads.Points[i * 4] != text.Quads.Points[i * 4 + 1], $"letter {i} is not drawn"));

        var lines = letters.Select(i => text.AreasOf(i, i + 1)[0]).GroupBy(area => area.Min.Y).ToList();
        Assert.InRange(lines.Count, 2, 5);
        Assert.All(lines, line => Assert.Equal(lines[0].Max(area => area.Max.X), line.Max(area => area.Max.X), 2));
    }

    [Theory]
    [InlineData("<size=100000>W")]
    [InlineData("<size=1500>ABCDEFGHIJKLMNOPQRSTUVWXYZ")]
    public void Letters_that_fill_all_memory_do_not_stop_the_game(string content)
    {
        text.Content = content;
        Assert.Equal(content.Length * 4, text.Quads.Points.Count);
    }

    [Fact]
    public void An_icon_gets_its_room_at_the_first_character_of_its_tag()
    {
        text.Content = "Fuel: <quad size=32 width=1.5 y=16  /> 120";
        text.Rect.Size = new Vector2(600, 50);
        var points = text.Quads.Points;
        Assert.Equal(text.Content.Length * 4, points.Count);

        var icon = text.Content.IndexOf('<') * 4;
        Assert.Equal(new Vector2(48, 32), points[icon + 2] - points[icon]);
        Assert.Equal(points[icon + 5], points[icon + 4]);    // the rest of the tag is not seen
        var capital = text.AreasOf(0, 1)[0];
        Assert.Equal(text.AreasOf(0, 6)[0].Max.X, points[icon].X, 3);
        Assert.InRange((points[icon].Y + points[icon + 2].Y) / 2 - capital.Center.Y, -4, 4);
    }

    [Fact]
    public void Sizes_are_known_in_the_same_frame_and_a_fitter_follows_them()
    {
        (text.Content, text.Rect.Size) = ("One point returns every 6 minutes", new Vector2(1000, 10));
        var oneLine = text.PreferredHeight;
        Assert.Equal(28 * 1.25f, oneLine, 3);
        Assert.InRange(text.PreferredWidth, 400, 500);

        Assert.Equal(text.Content.Length * 4, text.Quads.Points.Count);

        var wide = text.PreferredWidth;
        text.Rect.Width = wide / 2;
        Assert.Equal(wide, text.PreferredWidth);
        Assert.Equal(oneLine * 3, text.PreferredHeight, 3);

        text.Object.Add<SizeFitter>().Width = Fit.Preferred;
        text.Object.Get<SizeFitter>()!.Height = Fit.Preferred;
        text.Rect.LayOutNow();
        Assert.Equal(oneLine, text.Rect.Height, 3);
        Assert.Single(Lines(text.Content, text.Rect.Width));
    }

    [Fact]
    public void A_long_caption_shrinks_until_it_fits()
    {
        (text.Size, text.MinSize, text.Bold) = (34, 14, true);
        Assert.Equal(["Recommended", "level"], Lines("Recommended level", 160, 50));
        Assert.Equal(20 * 1.25f, text.AreasOf(0, 1)[0].Size.Y);    // the largest of which two lines fit into 50
    }

    [Theory]
    [InlineData("Long live the ferry of Wick")]
    [InlineData("灯芯镇的老渡船永远不会沉没")]
    [InlineData("סבתא של הספינה הגדולה מאוד")]
    public void A_single_line_without_room_ends_with_an_ellipsis_and_is_whole_again_when_there_is_more(string name)
    {
        int CharactersSeen() => Enumerable.Range(0, name.Length).Count(i => text.AreasOf(i, i + 1).Any(area => area.Size.X > 0));
        text.Content = name;
        text.Size = 24;
        text.MinSize = 16;
        text.Wraps = false;
        text.Rect.Size = new Vector2(100, 34);
        Assert.InRange(CharactersSeen(), 4, name.Length - 3);
        Assert.InRange(text.AreasOf(0, name.Length).Max(area => area.Max.X) - text.AreasOf(0, name.Length).Min(area => area.Min.X), 80, 100);
        text.Rect.Width = 900;
        Assert.Equal(name.Length, CharactersSeen());
    }

    [Fact]
    public void A_missing_font_is_told_once()
    {
        using var log = new LogWatch();
        (text.Font, text.Content) = (Font.Named("Nowhere Sans"), "still 可读");
        Assert.True(text.PreferredWidth > 80);
        _ = Font.Named("Nowhere Sans");
        log.Expect("The font \"Nowhere Sans\" is not installed; another takes its place.");
    }
}

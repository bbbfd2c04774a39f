/*
 * Checks texts that carry small icons and links which can be touched. A marker such as [#Fuel]
 * turns into an empty quad in the text, and a sprite graphic draws the icon over that gap; a link
 * turns into coloured words that report taps. InlineText keeps its icons in child objects of its
 * own, while InlineText0, in the last test, shares the graphic of an InlineManager0. Layout
 * follows in the next frames, so the tests step the game loop before they look.
 */
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tests.Engine;

namespace Lampwarden.Tests.Framework;

public class InlineTextTests : InterfaceTest
{
    public InlineTextTests() => InlineManager.Init();

    InlineText Text(string content)
    {
        var text = UiRect.New("text", Screen.Object).Object.Add<InlineText>();
        text.Rect.Place(0, 0, 1000, 400);
        text.Size = 32;
        text.Content = content;
        GameLoop.Step(0.02f);
        GameLoop.Step(0.02f);
        return text;
    }

    [Fact]
    public void Icons_stand_where_room_was_left_for_them()
    {
        var text = Text("Fuel:  [#Fuel] <b>120</b>");
        Assert.Equal("Fuel:  <quad size=40 width=1 y=20  /> <b>120</b>", text.text);
        var icons = text.Object.Get<InlineText>().Object.OfChildren<SpriteGraphic>().Single();
        Assert.Equal(4, icons.Vertices.Count);
        // Corners 0 and 2 lie opposite each other, so their difference is the size of the icon,
        // the 40 of the quad.
        Assert.Equal(new Vector2(40), icons.Vertices[2] - icons.Vertices[0]);
        // The first seven characters are "Fuel:" and two spaces; the icon has to begin where they
        // end.
        var before = text.AreasOf(0, 7)[0];
        Assert.Equal(before.Max.X, icons.Vertices[0].X, 1);

        text.Alpha = 0;
        Assert.Equal(0, icons.Alpha);
        text.Content = "none";
        GameLoop.Step(0.02f);
        Assert.Empty(text.Object.Children);
    }

    [Fact]
    public void An_unknown_icon_behind_a_known_one_breaks_nothing()
    {
        using var log = new LogWatch();
        // The known icon comes first, so one could already have been made when the unknown one is
        // met. None may be left.
        var text = Text("[#Fuel] 10 [#Nope]");
        Assert.Empty(text.Object.Children);
        Assert.DoesNotContain(log.Lines, line => line.Contains("Exception"));
    }

    [Fact]
    public void A_link_is_touched_on_any_of_its_lines()
    {
        var touched = new List<string>();
        var text = Text("Go to [H#the old harbour#3#7] now");
        text.OnHrefClick += (name, link, _) => touched.Add($"{name} {link.Boxes.Count}");
        Assert.Equal("Go to <color=#4DCCFFFF>[the old harbour]</color> now", text.text);
        Tap(20, 25);
        Assert.Empty(touched);
        // At a width of 250 the link breaks into two lines and has two boxes. The taps hit one
        // line each, and both report "37", the link's last two parts joined.
        text.Rect.Place(0, 0, 250, 400);
        GameLoop.Step(0.02f);
        Tap(120, 25);
        Tap(60, 65);
        Assert.Equal(["37 2", "37 2"], touched);
    }

    /// <summary>
    /// A single digit before # still makes a marker, and if no icon is found the whole text goes,
    /// with one message. Two digits or a letter make no marker, so such brackets stay as typed.
    /// </summary>
    [Theory]
    [InlineData("A [#Nothing] here", "")]
    [InlineData("A [3#Fuel] here", "")]
    [InlineData("A [12#Fuel] and [X#Fuel] here", "A [12#Fuel] and [X#Fuel] here")]
    public void An_unknown_icon_empties_the_text_and_other_brackets_stay(string content, string shown)
    {
        using var log = new LogWatch();
        Assert.Equal(shown, Text(content).text);
        Assert.Equal(shown == "" ? 1 : 0, log.Lines.Count);
    }

    [Fact]
    public void Texts_of_a_scene_share_the_drawing_of_their_icons()
    {
        // The screen is off while the parts are put together, so the manager already has its
        // graphic when it is switched on.
        Screen.Object.IsOn = false;
        var graphic = Box("icons", Screen, 0, 0, 1080, 2160).Add<SpriteGraphic0>();
        graphic.m_spriteAsset = Resources.Load<SpriteAsset>("GUI/CommonIcon/InlineIcon/Icon32");
        Screen.Object.Add<InlineManager0>()._spriteGraphics.Add(graphic);
        Screen.Object.IsOn = true;
        var numbers = new List<int>();
        InlineText0 Add(string content)
        {
            var text = UiRect.New("text", Screen.Object).Object.Add<InlineText0>();
            text.Rect.Place(0, 0, 1000, 400);
            text.OnHrefClick += (_, number) => numbers.Add(number);
            text.Content = content;
            return text;
        }
        var first = Add("[-2#Harbour] [#Fuel][#Money]");
        var second = Add("[0#Bill] [#Nothing]");
        GameLoop.Step(0.02f);
        GameLoop.Step(0.02f);
        // Fuel, Money and Bill make three icons of four corners each. When the first text goes,
        // only Bill's four remain. An unknown marker stays in the text here.
        Assert.Equal(12, graphic.Vertices.Count);
        Assert.EndsWith("/> [#Nothing]", second.text);
        Tap(30, 15);
        // The link was written with -2 and reports 2.
        Assert.Equal([2], numbers);
        first.Object.Destroy();
        GameLoop.Step(0.02f);
        Assert.Equal(4, graphic.Vertices.Count);
    }
}

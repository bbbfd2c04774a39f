using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class ControlTests : InterfaceTest
{
    [Fact]
    public void A_button_clicks_only_while_it_and_its_groups_allow()
    {
        var clicks = 0;
        var button = Box("button", Screen, 0, 0, 200, 100).Add<Button>();
        button.Click += () => clicks++;
        Press(50, 50);
        Assert.True(button.Object.LocalScale.X < 1);
        Assert.Equal(button.Object, Pointer.Selected);
        Release(50, 50);
        Assert.Equal((1, Vector2.One), (clicks, button.Object.LocalScale));

        button.Interactable = false;
        Tap(50, 50);
        button.Interactable = true;
        Screen.Object.Add<CanvasGroup>().Interactable = false;
        Tap(50, 50);
        Assert.Equal(1, clicks);
        Assert.True(Pointer.Selected == null);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on_and_only_real_changes_are_told()
    {
        var told = "";
        var group = Screen.Object.Add<ToggleGroup>();
        var toggles = new Toggle[3];
        for (var i = 0; i < 3; i++)
        {
            var name = "abc"[i];
            toggles[i] = Box(name.ToString(), Screen, i * 100, 0, 100, 100).Add<Toggle>(t => t.Group = group);
            toggles[i].ValueChanged += on => told += on ? char.ToUpper(name) : name;
        }
        GameLoop.Step(0.02f);
        Assert.True(toggles[0].IsOn);
        Tap(50, 50);
        Tap(250, 50);
        toggles[1].SetSilently(true);
        Assert.Equal(("aC", toggles[1]), (told, group.Current));
        group.AllowsNone = true;
        Tap(150, 50);
        Assert.True(group.Current == null);
    }

    [Fact]
    public void A_list_scrolls_by_finger_and_by_position_and_stays_within_its_content()
    {
        var view = Box("view", Screen, 0, 0, 300, 400);
        var content = Box("content", view.Rect!, 0, 0, 300, 1000);
        var scroll = view.Add<ScrollView>();
        scroll.Content = content;
        Assert.Equal(1, scroll.Position.Y);

        Press(100, 300);
        Drag(100, 150);
        Drag(100, 150);
        Drag(100, 150);
        for (var i = 0; i < 40; i++) Drag(100, 150);    // a finger that rests does not fling
        Release(100, 150);
        GameLoop.Step(0.02f);
        Assert.Equal(1 - 150f / 600, scroll.Position.Y, 3);

        scroll.Position = Vector2.Zero;
        Assert.Equal(600, content.Rect!.OffsetMax.Y, 3);
        content.Rect.Height = 500;
        GameLoop.Step(0.02f);
        Assert.Equal(100, content.Rect.OffsetMax.Y, 3);    // no gap below shorter content
    }

    [Fact]
    public void A_slider_follows_the_finger_in_whole_steps()
    {
        var told = new List<float>();
        var slider = Box("slider", Screen, 100, 0, 400, 40).Add<Slider>();
        (slider.Most, slider.IsWhole, slider.ValueChanged) = (4, true, told.Add);
        Press(290, 20);
        Drag(310, 20);
        Drag(900, 20);
        Release(900, 20);
        slider.SetSilently(1);
        slider.Interactable = false;
        Tap(490, 20);
        Assert.Equal([2, 4], told);
        Assert.Equal(1, slider.Value);
    }

    TextField Field(string name, float y)
    {
        var field = Box(name, Screen, 0, y, 300, 60).Add<TextField>();
        field.Text = Box("text", field.Rect, 10, 0, 280, 60).Add<Text>();
        return field;
    }

    [Fact]
    public void A_text_field_is_written_in_like_anywhere()
    {
        var ended = new List<string>();
        var name = Field("name", 0);
        var next = Field("next", 100);
        Field("last", 200);
        (name.MaxLength, name.EditingEnded) = (8, ended.Add);
        next.IsPassword = true;

        Tap(100, 30);
        Type("Ilaria船");
        Keys(Key.Left);
        Keys(Key.LeftShift, Key.Left);
        Type("e <b");    // the eighth character is the last
        Assert.Equal("Ilarie 船", name.Content[..7] + "船");
        Assert.Equal(8, name.Content.Length);

        Keys(Key.LeftControl, Key.A);
        Keys(Key.LeftControl, Key.C);
        Keys(Key.Tab);
        Assert.Equal(next.Object, Pointer.Selected);
        Keys(Key.LeftControl, Key.V);
        Keys(Key.Backspace);
        Assert.Equal(name.Content[..7], next.Content);
        Assert.Equal("•••••••", next.Text!.Content);
        Clipboard.Text = "no secret";
        Keys(Key.LeftControl, Key.A);
        Keys(Key.LeftControl, Key.C);
        Assert.Equal("no secret", Clipboard.Text);
        Keys(Key.LeftShift, Key.Tab);
        Assert.Equal(name.Object, Pointer.Selected);

        Tap(100, 30);
        Keys(Key.Enter);
        Assert.Equal([name.Content, name.Content], ended);
        Type("x");
        Assert.Equal(8, name.Content.Length);

        Tap(100, 30);
        Keys(Key.Home);
        Input.Press(Key.LeftShift);
        Tap(295, 30);
        Input.Release(Key.LeftShift);
        Type("x");
        Assert.Equal("x", name.Content);
    }

    [Fact]
    public void All_that_happens_in_one_long_frame_reaches_the_field_that_it_is_meant_for()
    {
        var (name, next) = (Field("name", 0), Field("next", 100));
        Input.Press(At(100, 30));
        Input.Type("Marra");
        foreach (var key in (Key[])[Key.Backspace, Key.Home, Key.Delete])
        {
            Input.Press(key);
            Input.Release(key);
        }
        Input.Type("L");
        Input.Release(At(100, 30));
        Input.Press(At(100, 130));
        Input.Type("Voss");
        Input.Release(At(100, 130));
        for (var i = 0; i < 12; i++) GameLoop.Step(0.02f);
        Assert.Equal(("Larr", "Voss"), (name.Content, next.Content));
    }

    [Fact]
    public void A_word_that_is_being_composed_stands_where_it_will_be_written()
    {
        var field = Field("name", 0);
        field.Content = "你世界";
        Tap(100, 30);
        field.Select(1, 2);
        Input.Compose("hao");
        GameLoop.Step(0.02f);
        Assert.Equal(("你hao界", "你世界"), (field.Text!.Content, field.Content));
        Input.Compose("");
        Type("好");
        Assert.Equal(("你好界", "你好界"), (field.Text.Content, field.Content));
    }

    [Theory]
    [InlineData(30)]      // into the very field
    [InlineData(130)]     // into the next
    [InlineData(500)]
    [InlineData(null)]    // into another window
    public void A_word_that_is_being_composed_survives_a_click_elsewhere(int? y)
    {
        var (name, next) = (Field("name", 0), Field("next", 100));
        Tap(100, 30);
        Input.Compose("nihao");
        GameLoop.Step(0.02f);
        if (y is { } place) Tap(100, place);
        else Input.Lose();
        for (var i = 0; i < 3; i++) GameLoop.Step(0.02f);
        Assert.Equal(("nihao", ""), (name.Content, next.Text!.Content));
    }

    [Fact]
    public void Hebrew_is_written_from_the_fields_right_end()
    {
        var field = Field("name", 0);
        field.Caret = Box("caret", field.Rect, 0, 0, 3, 60);
        float Caret() => field.Caret.Rect!.AnchoredPosition.X;

        Tap(100, 30);
        Type("של");
        var second = Caret();
        Assert.InRange(second, 240, 290);
        Type("ום");
        Assert.True(Caret() < second);
        Keys(Key.Right);
        Keys(Key.Right);
        Assert.Equal(second, Caret(), 1);
        Type("x");
        Assert.Equal("שלxום", field.Content);

        Keys(Key.End);
        Type(" שלום וברכה לכולם");
        Type(" שלום וברכה לכולם");
        Assert.InRange(Caret(), 0, 5);    // the end is seen, and the beginning has moved out
        Keys(Key.Home);
        Assert.InRange(Caret(), 290, 300);
    }

    // Half of the Hebrew word is selected together with the Latin one before it: what lies between them in the line is not.
    [Fact]
    public void Only_what_is_selected_is_marked_where_a_line_runs_both_ways()
    {
        var field = Field("name", 0);
        field.Selection = Box("mark", field.Rect, 0, 0, 10, 60);
        field.Selection.Rect!.Pivot = new Vector2(0, 0.5f);
        field.Content = "Mara שלום";
        field.Focus();
        Assert.Equal(["mark"], Marks().Select(mark => mark.Name));

        field.Select(0, 7);
        var marks = Marks();
        Assert.Equal(2, marks.Count);
        Assert.InRange(marks[1].Rect!.AnchoredPosition.X - marks[0].Rect!.AnchoredPosition.X - marks[0].Rect!.Width, 10, 50);

        field.Select(0, 4);
        Assert.Single(Marks());

        List<SceneObject> Marks() =>
            [.. field.Object.Children.Where(child => child.Name.StartsWith("mark") && child.IsOn).OrderBy(mark => mark.Rect!.AnchoredPosition.X)];
    }

    [Fact]
    public void A_drop_down_opens_above_everything_and_closes_beside()
    {
        var chosen = new List<int>();
        var dropDown = Box("language", Screen, 0, 0, 200, 60).Add<DropDown>();
        dropDown.Caption = Box("caption", dropDown.Rect, 0, 0, 200, 60).Add<Text>();
        dropDown.Options = ["English", "中文", "Deutsch"];
        dropDown.ValueChanged += chosen.Add;
        dropDown.List = Box("list", dropDown.Rect, 0, 60, 200, 10);
        dropDown.List.IsOn = false;
        dropDown.List.Add<VerticalGroup>();
        var row = Box("row", dropDown.List.Rect!, 0, 0, 200, 50);
        row.Add<Button>();
        Box("word", row.Rect!, 0, 0, 200, 50).Add<Text>();
        Box("cover", Screen, 0, 60, 200, 300);

        Tap(50, 30);
        Tap(50, 60 + 75);
        Assert.Equal("中文", dropDown.Caption.Content);
        Tap(50, 30);
        Tap(800, 800);
        Tap(50, 60 + 125);
        Assert.Equal([1], chosen);
    }
}

using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class InputTests
{
    static readonly Vector2 here = new(100, 200), there = new(130, 240);

    static string Frame()
    {
        Input.Step();
        return string.Join(" ", Input.Touches.Select(t => $"{t.Finger}:{t.Phase}"));
    }

    [Fact]
    public void The_shortest_click_takes_two_frames()
    {
        Input.Press(here);
        Input.Release(here);
        Input.Press(there);
        Input.Release(there);
        Assert.Equal(["0:Began", "0:Ended", "0:Began", "0:Ended", ""], [Frame(), Frame(), Frame(), Frame(), Frame()]);
    }

    [Fact]
    public void A_finger_moves_rests_and_leaves_while_another_comes()
    {
        Input.Press(here, 3);
        Assert.Equal("3:Began", Frame());
        Input.Move(new Vector2(110, 200), 3);
        Input.Move(there, 3);
        Input.Press(here);
        Assert.Equal("3:Moved 0:Began", Frame());
        Assert.Equal((there - here, here), (Input.Touches[0].Delta, Input.Touches[0].Press));
        Assert.Equal("3:Stationary 0:Stationary", Frame());
        Input.Release(there, 3);
        Assert.Equal("3:Ended 0:Stationary", Frame());
        Input.Release(there);
        Assert.Equal("0:Ended", Frame());
        Assert.Equal(there, Input.Pointer);
        Assert.Equal("", Frame());
    }

    [Fact]
    public void Keys_and_text_last_one_frame()
    {
        Input.Type("星");
        Input.Press(Key.Escape);
        Input.Release(Key.Escape);
        Input.Step();
        Assert.True(Input.WasPressed(Key.Escape) && Input.IsHeld(Key.Escape) && !Input.WasReleased(Key.Escape));
        Assert.Equal("星", Input.Typed);
        Input.Step();
        Assert.True(!Input.WasPressed(Key.Escape) && !Input.IsHeld(Key.Escape) && Input.WasReleased(Key.Escape));
        Assert.Equal("", Input.Typed);
        Input.Step();
        Assert.False(Input.WasReleased(Key.Escape));
    }

    [Theory]
    [InlineData(Key.Tab)]
    [InlineData(Key.Backspace)]
    [InlineData(Key.Home)]
    public void What_is_typed_after_a_key_that_edits_belongs_to_the_next_frame(Key key)
    {
        Input.Type("a");
        Input.Press(key);
        Input.Type("b");
        Input.Step();
        Assert.Equal("a", Input.Typed);
        Input.Release(key);
        Input.Step();
        Assert.Equal("b", Input.Typed);
        Input.Step();
    }

    [Fact]
    public void Keys_of_a_word_that_is_being_composed_do_nothing_else()
    {
        Input.Compose("ni");
        Input.Press(Key.Backspace);
        Input.Release(Key.Backspace);
        Input.Compose("");
        Input.Type("你");
        Input.Press(Key.Enter);
        Input.Step();
        Assert.Equal((false, "你", true), (Input.WasPressed(Key.Backspace), Input.Typed, Input.WasPressed(Key.Enter)));
        Input.Release(Key.Enter);
        Input.Step();
    }

    [Theory]
    [InlineData(Key.LeftControl, true)]
    [InlineData(Key.RightSuper, true)]
    [InlineData(Key.RightAlt, false)]    // which Windows reports with a Control
    public void Polish_letters_are_no_commands(Key held, bool isCommand)
    {
        Input.Press(Key.LeftControl);
        Input.Press(held);
        Input.Step();
        Assert.Equal(isCommand, Input.IsControlHeld);
        Input.Release(Key.LeftControl);
        Input.Release(held);
        Input.Step();
    }
}

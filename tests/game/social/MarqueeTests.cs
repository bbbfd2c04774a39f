using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class MarqueeTests
{
    readonly UIHorseRaceLampPanel marquee = Resources.Load<Template>("GUI/Lobby/Marquee").Copy<UIHorseRaceLampPanel>(UiRect.New("Screen").Object);

    /// <summary>The line of each pass until the strip hides.</summary>
    string Passes()
    {
        var (passes, lastX) = ("", float.MinValue);
        for (var frame = 0; marquee.background.IsOn && frame < 2000; frame++)
        {
            var x = marquee.textMsg.Object.LocalPosition.X;
            if (x > lastX) passes += marquee.textMsg.Content;
            lastX = x;
            GameLoop.Step(0.05f);
        }
        Assert.False(marquee.background.IsOn);
        return passes;
    }

    [Fact]
    public void Each_line_passes_three_times_in_its_turn()
    {
        marquee.AddMessage("a");
        marquee.AddMessage("b");
        Assert.Equal("aaabbb", Passes());
    }

    // What lies outside the window as a whole is not drawn.
    [Fact]
    public void A_long_line_can_be_read_to_its_last_letter()
    {
        marquee.AddMessage(string.Concat(Enumerable.Repeat("午夜维护 The lanes close. ", 50)));
        var (text, window) = (marquee.textMsg.Object, marquee.textMsg.Object.Parent.Rect.Width);
        while (text.LocalPosition.X + marquee.textMsg.PreferredWidth > window / 2) GameLoop.Step(0.05f);
        Assert.InRange(text.LocalPosition.X + text.Rect.Max.X, window / 4, window);
    }

    [Fact]
    public void Lines_wait_while_the_lobby_sleeps_and_the_one_that_was_passing_is_over()
    {
        marquee.AddMessage("a");
        marquee.AddMessage("b");
        marquee.Object.IsOn = false;
        marquee.AddMessage("c");
        marquee.Object.IsOn = true;
        Assert.Equal("bbbccc", Passes());
    }
}

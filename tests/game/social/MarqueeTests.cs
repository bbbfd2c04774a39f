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

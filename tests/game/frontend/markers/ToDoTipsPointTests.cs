using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ToDoTipsPointTests : IDisposable
{
    readonly ToDoTipsPoint marker;
    readonly Image icon;
    int asked;
    ToDoTipsType answer = ToDoTipsType.New;

    public ToDoTipsPointTests()
    {
        var root = UiRect.New("Button").Object;
        var point = UiRect.New("Point", root).Object;
        icon = point.Add<Image>();
        icon.Color = new Color(1, 1, 1);
        marker = root.Add<ToDoTipsPoint>();
        marker.goPoint = point;
        marker.imageTypeIcon = icon;
        Pass(1);
        marker.Show(() =>
        {
            asked++;
            return answer;
        });
    }

    static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) GameLoop.Step(0.05f);
    }

    public void Dispose() => marker.Object.Destroy();

    [Fact]
    public void It_asks_four_times_a_second()
    {
        Pass(20);
        Assert.InRange(asked, 4, 5);
    }

    [Fact]
    public void A_warning_pulses_until_something_else_is_the_matter()
    {
        answer = ToDoTipsType.Warn;
        Pass(3);
        Assert.True(icon.Color.G < 0.9f);
        answer = ToDoTipsType.Shop;
        Pass(6);
        Assert.Equal((true, new Color(1, 1, 1)), (marker.goPoint.IsOn, icon.Color));
        answer = ToDoTipsType.None;
        Pass(6);
        Assert.False(marker.goPoint.IsOn);
    }

    [Fact]
    public void A_mark_that_asks_no_more_stays_as_it_is()
    {
        Pass(1);
        marker.Hide();
        answer = ToDoTipsType.None;
        Pass(10);
        Assert.True(marker.goPoint.IsOn);
        marker.Show(null);
        Assert.False(marker.goPoint.IsOn);
    }
}

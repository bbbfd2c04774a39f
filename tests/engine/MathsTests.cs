using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class MathsTests
{
    [Theory]
    [InlineData(350, 10, 5, 355)]
    [InlineData(10, 350, 30, 350)]
    [InlineData(0, 180, 10, 10)]
    [InlineData(90, 271, 10, 80)]
    public void Turning_takes_the_shorter_way_and_stops_there(float from, float to, float step, float angle) =>
        Assert.Equal(angle, Maths.Repeat(Maths.TurnTowards(from, to, step), 360));

    [Theory]
    [InlineData(-1, 360, 359)]
    [InlineData(720, 360, 0)]
    [InlineData(-1e-9f, 360, 0)]
    public void Repeat_never_reaches_the_length(float value, float length, float wrapped) => Assert.Equal(wrapped, Maths.Repeat(value, length));

    [Fact]
    public void Edges()
    {
        Assert.Equal(180, Maths.AngleBetween(0, 180));
        Assert.Equal(180, Maths.AngleBetween(180, 0));
        Assert.Equal(0, Maths.AngleBetween(Vector2.Zero, Vector2.UnitX));
        Assert.Equal((2, 2, 4), (Maths.Round(1.5f), Maths.Round(2.5f), Maths.Round(3.5f)));
        Assert.Equal((0, int.MaxValue), (Maths.ToInt(float.NaN), Maths.ToInt(1e20f)));
        Assert.Equal(new Vector2(-1, 0), Vector2.Round(Maths.Direction(90)));
        Assert.Equal(90, Maths.AngleOf(new Vector2(-1, 0)));
    }

    [Fact]
    public void A_follower_arrives_without_swinging_over_whatever_the_frame_rate()
    {
        foreach (var delta in new[] { 0.05f, 0.01f })
        {
            var follower = new Follower();
            var last = 0f;
            for (var time = 0f; time < 0.999f; time += delta)
            {
                var value = follower.Follow(100, 0.3f, delta);
                Assert.InRange(value, last, 100);
                last = value;
            }
            Assert.Equal(99.02f, last, 0.1f);
        }
        var angle = new Follower { Value = new Vector2(350, 0) };
        Assert.InRange(angle.FollowAngle(10, 0.1f, 0.02f), 350, 360);
    }

    [Fact]
    public void Noise_is_smooth_and_fills_its_range()
    {
        var values = Enumerable.Range(0, 5000).Select(i => Noise.At(i * 0.037f, i * 0.011f)).ToArray();
        Assert.All(values.Zip(values.Skip(1)), p => Assert.True(MathF.Abs(p.First - p.Second) < 0.1f));
        Assert.True(values.Min() is >= 0 and < 0.2f && values.Max() is <= 1 and > 0.8f, $"{values.Min()} to {values.Max()}");
    }

    [Theory]
    [InlineData(0, 1, 1, "FF0000FF")]
    [InlineData(0.5f, 1, 1, "00FFFFFF")]
    [InlineData(0.6666667f, 0.5f, 0.8f, "6666CCFF")]
    public void Hues(float hue, float saturation, float brightness, string color) =>
        Assert.Equal(color, Color.FromHsb(hue, saturation, brightness).ToString());

    [Fact]
    public void A_curve_runs_through_its_keys_and_never_past_a_summit()
    {
        Assert.True(Curve.TryParse("0:0 0.5:1 1:0.25", out var curve));
        Assert.Equal([0, 0, 1, 0.25f, 0.25f], new[] { -1, 0, 0.5f, 1, 9 }.Select(curve.At));
        Assert.All(Enumerable.Range(0, 100), i => Assert.InRange(curve.At(i / 100f), 0, 1));
        Assert.False(Curve.TryParse("0:0 1", out _));
        Assert.True(Curve.TryParse("0:0:1 1:1:1", out var line));
        Assert.Equal(0.3f, line.At(0.3f), 1e-6f);
    }
}

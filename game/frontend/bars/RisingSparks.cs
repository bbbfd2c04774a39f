using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lets the images below it rise through its rectangle and go out, each in its own time, like sparks over a lamp.</summary>
public class RisingSparks : Component
{
    const float quickest = 1.6f, slowest = 2.6f;

    (Image Image, float Seconds, float Age)[] sparks;

    protected override void Created() =>
        sparks = [.. Object.OfChildren<Image>().Select(image => (image, Dice.Looks.Range(quickest, slowest), Dice.Looks.Range(0f, quickest)))];

    protected override void Frame()
    {
        foreach (ref var spark in sparks.AsSpan())
        {
            spark.Age = (spark.Age + Clock.RealDelta) % spark.Seconds;
            var share = spark.Age / spark.Seconds;
            spark.Image.Object.LocalPosition = spark.Image.Object.LocalPosition with { Y = Object.Rect.Height * (share - 0.5f) };
            spark.Image.Alpha = 0.7f * MathF.Sin(MathF.PI * share);
        }
    }
}

using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class LightTests : EffectStage
{
    static (float scale, float alpha) Look(Component light) =>
        (MathF.Round(light.Object.LocalScale.X, 2), MathF.Round(light.Get<SpriteRenderer>().Color.A, 2));

    static List<(float scale, float alpha)> Watch(Component light, float seconds) =>
        [.. Enumerable.Range(0, Maths.Round(seconds / frame)).Select(_ =>
        {
            Pass(frame);
            return Look(light);
        })];

    [Fact]
    public void Quick_and_slow_lamps_take_turns()
    {
        var areSlow = Enumerable.Range(0, 12).Select(_ => Authored<LightBlinkEffect>(_ => { }).duration > 0.35f).ToArray();
        Assert.All(areSlow.Zip(areSlow.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void A_lamp_swells_and_ebbs_whoever_stops_it_but_not_in_a_pause()
    {
        var lamp = Authored<LightBlinkEffect>(_ => { });
        lamp.Stop();
        var looks = Watch(lamp, 2 * lamp.duration + 3 * frame);
        Assert.Equal(((0.8f, 0.2f), (0.9f, 1.2f)), (looks.Min(), looks.Max()));
        Assert.Equal(lamp.duration, (looks.IndexOf(looks.Max()) + 1) * frame, 1.5f * frame);

        Common.pause = true;
        var held = Watch(lamp, 0.3f);
        Common.pause = false;
        Assert.Equal([looks[^1]], held.Distinct());
    }

    [Theory]
    [InlineData(true, 0.2f, 0.2f, 0.2f)]
    [InlineData(false, 0.2f, 0.2f, 0.4f)]
    [InlineData(false, 0, 0.4f, 0.4f)]
    public void A_muzzle_is_dim_for_ever_or_dark_until_its_first_shot(bool autoPlay, float duration, float faintest, float brightest)
    {
        var muzzle = Authored<FirePointEffect>(glow => (glow.autoPlay, glow.duration) = (autoPlay, duration));
        Pass(0.1f);
        Assert.Equal(autoPlay, muzzle.Get<SpriteRenderer>().On);
        muzzle.Play();
        var alphas = Watch(muzzle, 1).Select(look => look.alpha).ToArray();
        Assert.Equal((true, faintest, brightest), (muzzle.Get<SpriteRenderer>().On, alphas.Min(), alphas.Max()));
    }

    [Theory]
    [InlineData(false, 0.1f)]
    [InlineData(true, 0.5f)]
    public void An_indicator_is_bright_for_longer_when_it_warns(bool warns, float share)
    {
        var indicator = Authored<IndicatorEffect>(_ => { });
        if (warns) indicator.SetStateWarning();
        var bright = 0;
        for (var i = 0; i < 1000; i++)
        {
            GameLoop.Step(0.007f);
            if (Look(indicator).alpha > 0.5f) bright++;
        }
        Assert.Equal(share, bright / 1000f, 0.02f);
    }
}

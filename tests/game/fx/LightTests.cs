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

    [Fact]
    public void The_light_in_a_weapon_gathers_while_it_is_about_to_fire_and_begins_anew_each_time()
    {
        var light = Authored<FireGuildingEffect>(weapon => (weapon.glow, weapon.core) = (Picture(weapon), weapon.Get<SpriteRenderer>()));
        for (var shot = 0; shot < 2; shot++)
        {
            light.isfire = false;
            Pass(0.1f);
            Assert.False(light.glow.On || light.core.On);
            light.isfire = true;
            Pass(0.4f);
            Assert.Equal((true, (0.4f, 0.3f)), (light.core.On, Look(light)));
        }
    }

    [Fact]
    public void A_lamp_with_a_core_keeps_it_brighter_than_its_glow()
    {
        var lamp = Authored<LightBlinkEffect2>(light => (light.glow, light.core) = (Picture(light), light.Get<SpriteRenderer>()));
        lamp.Init(red);
        Assert.Equal((1.2f, 0.75f), Watch(lamp, 2 * lamp.duration).Max());
        Assert.Equal(red, lamp.glow.Color.WithAlpha(1));
        Assert.Equal(lamp.core.Color.A / 3, lamp.glow.Color.A, 0.001f);
    }

    [Fact]
    public void A_looping_glow_goes_between_its_two_alphas()
    {
        var glow = Authored<SpriteGlowLoop>(loop => (loop.startAlpha, loop.endAlpha, loop.duration) = (0.2f, 0.8f, 0.4f));
        var alphas = Watch(glow, 0.8f).ConvertAll(look => look.alpha);
        Assert.Equal((0.8f, 0.2f), (alphas[19], alphas[39]));
    }

    [Fact]
    public void The_end_of_a_beam_grows_out_of_nothing_and_then_throbs()
    {
        var spot = Authored<HitLinkEffect>(_ => { });
        Assert.False(spot.Get<SpriteRenderer>().On);
        spot.Play();
        var growing = Watch(spot, spot.durationTime);
        Assert.Equal(growing.Order(), growing);
        Assert.InRange(growing[0].scale, spot.startScale, 0.4f);
        var throbbing = Watch(spot, 2 * spot.durationTime);
        Assert.Equal(((0.8f, 0.8f), (1f, 1f)), (throbbing.Min(), throbbing.Max()));
    }
}

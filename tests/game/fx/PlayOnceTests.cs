using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The kinds of effect that a template may choose, though ours have not: how they are coloured, and how they end.</summary>
public class PlayOnceTests : EffectStage
{
    static Sprite[] frames => SpriteAnim.LoadSheet("Explosion/Mini");

    [Theory]
    [InlineData(nameof(PSOneTimeEffect), false, false)]
    [InlineData(nameof(PSEffect), true, false)]
    [InlineData(nameof(OneTimePSEffect), true, true)]
    [InlineData(nameof(OneTimePS2Effect), true, true)]
    [InlineData(nameof(HitPS2EffectOneOff), true, true)]
    [InlineData(nameof(ExplodePS2Effect), true, true)]
    public void Particles_play_in_every_life_and_some_kinds_go_back_to_the_pool_by_themselves(string kind, bool takesColor, bool freesItself)
    {
        using var content = new ContentFolder(onTop: true);
        content.Write("Sparks.xml", $"""
            <Object>
              <ParticleSystem playsAtStart="false" loops="false" duration="0.2" burst="5" lifetime="0.3 0.3" startColor="FFFFFF@50"/>
              <PSColor/>
              <{kind}/>
            </Object>
            """);
        var effect = Resources.Load<Template>("Sparks").Copy<Effect>();
        var particles = effect.Get<ParticleSystem>();
        var alpha = particles.StartColor[0].A;
        for (var life = 0; life < 2; life++)
        {
            (effect.Object.IsOn, effect.isFree) = (true, false);
            effect.Init(red);
            Pass(0.2f);
            Assert.Equal((true, false), (particles.IsAlive, effect.isFree));
            Assert.Equal((takesColor ? red : Color.White).WithAlpha(alpha), particles.StartColor[0]);
            Pass(0.6f);
            Assert.Equal((false, freesItself), (particles.IsAlive, effect.isFree));
        }
    }

    [Fact]
    public void A_pale_hit_shrinks_to_nothing_and_is_whole_again_in_its_next_life()
    {
        var hit = Authored<HitEffectNE>(effect => (effect.core, effect.glow) = (Picture(effect), Picture(effect)));
        hit.Init(red);
        Pass(0.4f);
        Assert.Equal((true, false), (hit.Object.LocalScale.X < 0.01f, hit.isFree));
        Pass(0.14f);
        Assert.True(hit.isFree);
        hit.Init(red);
        Assert.Equal((1, 0.5f), (hit.Object.LocalScale.X, hit.core.Color.A));
    }

    [Fact]
    public void A_flip_book_lasts_as_long_as_its_action()
    {
        var effect = Authored<SpriteAnimEffect>(book => book.Get<SpriteAnim>().sprites = frames);
        effect.SetDuration(0.5f, 2.4f);
        effect.Play();
        Pass(1.24f);
        Assert.Same(frames[frames.Length / 2], effect.Get<SpriteRenderer>().Sprite);
        Pass(1.2f);
        Assert.False(effect.Get<SpriteAnim>().IsPlay());
    }

    [Fact]
    public void A_flip_book_for_one_time_takes_its_object_with_it()
    {
        var book = Authored<OneTimeEffect>(effect => effect.sprites = frames);
        Pass(0.46f);
        Assert.True(book != null);
        Pass(0.1f);
        Assert.True(book == null);
    }

    [Fact]
    public void A_flip_book_with_three_parts_repeats_the_middle_and_skips_the_beginning_when_it_comes_back_early()
    {
        var (beginning, middle, end) = (frames[0], frames[1], frames[2]);
        var book = Authored<StartStopEffect>(effect => (effect.startSprites, effect.sprites, effect.stopSprites) = ([beginning], [middle], [end]));
        (Action Order, float Seconds, Sprite Shown)[] steps =
        [
            (book.StartEffect, 0.2f, beginning), (book.StartEffect, 2, middle), (book.StopEffect, 0.2f, end),
            (book.StartEffect, 0.1f, middle), (book.StopEffect, 0.6f, null),
        ];
        foreach (var (order, seconds, shown) in steps)
        {
            order();
            Pass(seconds);
            Assert.Same(shown, book.Get<SpriteRenderer>().Sprite);
        }
    }
}

using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class EffectPoolTests : EffectStage
{
    [Theory]
    [InlineData(Style.Human, DisplayEffectLevel.High)]
    [InlineData(Style.Alien, DisplayEffectLevel.High)]
    [InlineData(Style.Human, DisplayEffectLevel.Middle)]
    [InlineData(Style.Alien, DisplayEffectLevel.Middle)]
    public void Every_effect_shows_something_and_its_second_life_is_like_its_first(Style style, DisplayEffectLevel level)
    {
        SetLevel(level);
        foreach (var type in DefineEffectStyle.Names)
        {
            var first = Live(type, style);
            Assert.True(first.WasSeen, $"{type} shows nothing");
            var second = Live(type, style);
            Assert.True(second.WasSeen, $"{type} shows nothing in its second life");
            Assert.Same(first.Effect, second.Effect);
            Assert.True(MathF.Abs(first.Seconds - second.Seconds) < 0.35f, $"{type} lived {first.Seconds} s, and then {second.Seconds} s");

            var endsByItself = type is "Hit" or "Hit_Hit" or "Medic" || type.Contains("Explode") || type.StartsWith("ScreenBlink");
            if (endsByItself) Assert.True(first.Seconds < 2, $"{type} never ends");
        }
    }

    static (Effect Effect, bool WasSeen, float Seconds) Live(string type, Style style)
    {
        var effect = Make(type, style);
        var renderers = effect.Object.AllBelow<Renderer>(inactiveToo: true);
        effect.Play();
        if (effect is FlameEffectBase flame) flame.StartFlame();
        var (wasSeen, seconds) = (false, 0f);
        for (; !effect.isFree && seconds < 2.1f; seconds += frame)
        {
            GameLoop.Step(frame);
            wasSeen |= renderers.Exists(r => r.On && r.Object.IsActive && r.Color.A > 0.1f && !r.Bounds.IsEmpty);
        }
        effect.Free();
        return (effect, wasSeen, seconds);
    }

    [Fact]
    public void A_warm_pool_leaves_no_garbage()
    {
        var hull = Nodes("Effects").Child(0);
        string[] blasts = ["Small", "Large"];
        void Round()
        {
            for (var i = 0; i < 100; i++)
            {
                EffectManager.CreateHitEffect("Hit", 1, default, Vector3.Zero, hull);
                EffectManager.CreateHitEffect("Muzzle", 2, default, Vector3.Zero);
                if (i % 10 == 0) EffectManager.CreateEffect("Explode", blasts[i / 10 % 2], Color.White, Style.Alien, Vector3.Zero);
                GameLoop.Step(frame);
            }
        }
        Round();
        Round();
        Assert.InRange(Meter.Garbage(Round), 0, 1000);
    }

    [Fact]
    public void Effects_leave_the_dice_of_the_rules_alone()
    {
        Dice.Seed(5);
        var expected = Dice.Value;
        Dice.Seed(5);
        new SceneObject("Camera").Add<BattleCamera>();
        foreach (var type in DefineEffectStyle.Names) Make(type).Play();
        Pass(0.5f);
        Assert.Equal(expected, Dice.Value);
    }

    [Fact]
    public void An_effect_is_drawn_with_its_present_owner_only()
    {
        var owner = new SceneObject("Hull").Add<SpriteRenderer>();
        (SortingLayer, int) Use(Renderer orderOwner)
        {
            var effect = EffectManager.CreateEffect("Explode", "Small", red, 0, Style.Human, new Vector3(0, 0, 5), 0, null, orderOwner, 20);
            Assert.Equal(-1, effect.Object.Position.Z);
            effect.Free();
            effect.Free();    // filed once, or the next two uses would share it
            return (effect.Get<Renderer>().SortingLayer, effect.Get<Renderer>().Order);
        }

        (owner.SortingLayer, owner.Order) = (SortingLayer.Unit, 300);
        Assert.Equal((SortingLayer.Unit, 330), Use(owner));
        owner.Order = 500;
        Assert.Equal((SortingLayer.Unit, 530), Use(owner));
        Assert.Equal((SortingLayer.Effect, 10), Use(null));
        Assert.NotSame(Make("Explode_Small"), Make("Explode_Small"));
    }

    [Theory]
    [InlineData(DisplayEffectLevel.High, 6, 3, 6)]
    [InlineData(DisplayEffectLevel.Middle, 6, 3, 2)]
    [InlineData(DisplayEffectLevel.Low, 3, 0, 0)]
    [InlineData(DisplayEffectLevel.PowerSaving, 0, 0, 0)]
    public void Plainer_displays_make_fewer(DisplayEffectLevel level, int hits, int lights, int ornaments)
    {
        SetLevel(level);
        Assert.Equal(hits, Enumerable.Range(0, 6).Count(_ => EffectManager.CreateHitEffect("Hit", 1, default, Vector3.Zero) != null));

        var hull = Nodes("Light1", "Drone", "Indicator", "Halo1", "Halo2", "Trail1", "Trail2", "MovePS1", "MovePS2", "FirePoint");
        EffectManager.CreateChildrenEffect(hull, null, 1, red, 1, Style.Human);
        Assert.Equal((lights, ornaments), (hull.Children[..3].Sum(node => node.ChildCount), hull.Children[3..].Sum(node => node.ChildCount)));
    }

    [Fact]
    public void The_richest_display_has_templates_of_its_own_and_what_is_unknown_is_told()
    {
        static bool HasSparks() => DefineEffectStyle.Get(Style.Alien, "Hit").protoType.Original.Find("Sparks") != null;
        Assert.True(HasSparks());
        SetLevel(DisplayEffectLevel.Middle);
        Assert.False(HasSparks());

        Assert.Null(EffectManager.CreateHitEffect("NONE", 1, red, Vector3.Zero));
        Assert.Null(EffectManager.CreateHitEffect("Nonsense", 2, red, Vector3.Zero));
        log.Expect("<Alien><Hit_Nonsense> style no found");
    }

    [Fact]
    public void After_a_battle_all_effects_rest_and_long_unused_ones_are_gone()
    {
        var old = Make("Hit_Lance");
        old.Free();
        GameLoop.Step(ConfigSystem.recycleRemoveTime + 1);
        var burning = Make("HullDamage");

        EffectManager.Clear();
        Assert.True(old == null && burning.isFree);
        Assert.True(Make("Hit_Lance") != null);
    }

    [Theory]
    [InlineData(1, 2, 0, 1, 1)]    // the template knows best
    [InlineData(0, 2, 0, 2, 2)]
    [InlineData(0, 0, 0, 0.5f, 0.5f)]
    [InlineData(1, 0, 2, 1, 2)]
    public void An_action_stretches_its_effect(float authored, float reference, float require, float natural, float played)
    {
        var effect = Make("Charge");
        effect.effectPlayDurationTime = authored;
        effect.SetDuration(reference, require);
        Assert.Equal((played, natural / played), (effect.GetPlayDuration(), effect.Get<ParticleSystem>().Speed));
    }

    [Fact]
    public void A_halo_has_the_size_that_its_node_names_whatever_the_scale()
    {
        var node = Nodes("Halo").Child(0);
        node.LocalScale = new Vector2(0.5f);
        node.Add<EffectParamsHalo>().color = new Color(0, 1, 0);
        var halo = EffectManager.CreateEffectOnChild("Halo", node, 1, red, 2, Style.Human, null, 0);
        Assert.Equal(new Vector2(8), halo.Get<Renderer>().Bounds.Size);
        Assert.Equal(1, halo.Get<Renderer>().Color.G);
    }

    [Fact]
    public void A_tween_that_moves_nothing_does_not_keep_its_effect_from_ending()
    {
        var effect = Make("Wave");
        effect.Free();
        effect.Object.Add<TweenPlayer>().type = TweenPlayer.TweenKind.Color;
        Assert.Same(effect, Make("Wave"));
        Pass(1);
        Assert.True(effect.isFree);
    }

    [Fact]
    public void A_pause_holds_hits_but_not_explosions()
    {
        var (hit, blast) = (Make("Hit"), Make("Explode_Small"));
        Common.pause = true;
        Pass(1);
        Assert.Equal((false, true), (hit.isFree, blast.isFree));
    }
}

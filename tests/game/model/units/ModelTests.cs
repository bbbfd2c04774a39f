using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ModelTests : IDisposable
{
    readonly TestLane lane = new();
    readonly Model model;
    readonly Animator dish;

    public ModelTests()
    {
        var thing = new SceneObject("Ship");
        thing.Add<SpriteRenderer>();
        _ = new SceneObject("Bow", thing) { LocalPosition = new Vector3(0, 50, 0) };
        dish = new SceneObject("Dish", thing).Add<Animator>();
        dish.Clips = [new Clip { Name = "Turn", Tracks = [new Track { Value = AnimatedValue.Angle, Curve = Curve.Linear(0, 0, 1, 360) }] }];

        var info = new InfoModel();
        info.animList["Scan"] = new InfoAnim { name = "Scan", animator = "Dish", parameter = "Turn", type = AnimType.Loop };
        info.effectList["Once"] = new InfoEffect { effectType = "Wave", pointOn = "Bow", execTimePoint = 0.4f };
        info.effectList["Kept"] = new InfoEffect { effectType = "Wave", playMode = EffectPlayMode.PlayOneTime };
        info.effectList["Lamp"] = new InfoEffect { effectType = "Light", playMode = EffectPlayMode.Always };
        model = thing.Add<Model>();
        model.New(info, null, Color.White, 1, 2, "");
    }

    public void Dispose() => lane.Dispose();

    [Fact]
    public void Effects_are_made_anew_or_played_again_as_their_mode_says()
    {
        var once = model.UseEffect("Once");
        Assert.Equal(new Vector2(0, 100), once.Object.Position2);
        Assert.NotSame(once, model.UseEffect("Once"));
        Assert.Same(Assert.IsAssignableFrom<Effect>(model.UseEffect("Kept")), model.UseEffect("Kept"));
        Assert.Null(model.UseEffect("Lamp"));

        model.Free();
        Assert.Equal((false, true), (once.Object.IsOrIsBelow(model.Object), model.UseEffect("Kept").Object.IsOrIsBelow(model.Object)));
    }

    [Theory]
    [InlineData("Once", 0.4f)]
    [InlineData("Unknown", 0)]
    public void The_moment_of_an_effect_comes_also_while_time_stands_still(string effect, float seconds)
    {
        var hasCome = false;
        Clock.Scale = 0;
        model.UseEffect(effect, () => hasCome = true);
        Assert.Equal(seconds, lane.Until(() => hasCome), 0.04f);
    }

    [Fact]
    public void Freeing_stops_loops_and_takes_back_what_was_to_come()
    {
        var hasCome = false;
        model.UseAnim("Scan", () => hasCome = true);
        lane.Step(0.2f);
        Assert.True(dish.IsPlaying("Turn"));
        model.Free();
        lane.Step(1);
        Assert.Equal((false, false), (hasCome, dish.IsPlaying("Turn")));
    }

    [Theory]
    [InlineData("Human_Carrier")]            // launches
    [InlineData("Alien_Boss_BattleShip")]    // casts
    [InlineData("Alien_Boss_Flash")]         // keeps its own clock
    public void The_ports_of_a_ship_flare_when_its_skill_is_used(string name)
    {
        lane.Friend(hp: 1_000_000, y: -300);
        var ports = lane.Launch(1, name, y: 400).Object.AllBelow<Animator>();
        Assert.NotEmpty(ports);
        lane.Until(() => ports.All(port => port.Object.LocalScale.X > 3));
    }
}

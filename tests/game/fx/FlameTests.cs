using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Game.FlameCtrl;

namespace Lampwarden.Tests.Game;

public class FlameTests : EffectStage
{
    readonly FlameCtrl flames = new();

    SceneObject Hull(params string[] nodes)
    {
        var hull = Nodes(nodes);
        hull.Add<SpriteRenderer>();
        var model = hull.Add<Model>();
        model.color = red;
        flames.AddEffect(hull, 1, model);
        flames.AddEffect(hull, 1, model);    // as a missile does at each launch
        return hull;
    }

    [Fact]
    public void Nodes_get_one_flame_each_and_are_grouped_by_name()
    {
        var hull = Hull("FlameMain1", "FlameMain2_S", "FlameBack", "FlameTop", "FirePoint");
        Assert.Equal([1, 1, 1, 1, 0], hull.Children.Select(node => node.ChildCount));
        Assert.Equal([2, 1, 0, 0], flames.flameEffects.Select(group => group.Count));

        flames.Start(MAIN);
        Assert.Equal([true, true, false, false], hull.Children[..4].Select(node => node.GetBelow<Renderer>().On));

        flames.Clear();
        flames.Stop(MAIN);    // passes over the destroyed
        Assert.All(hull.Children[..3], node => Assert.Equal(0, node.ChildCount));
    }

    [Fact]
    public void Saving_power_shows_no_flame()
    {
        SetLevel(DisplayEffectLevel.PowerSaving);
        Assert.Equal(0, Hull("FlameMain").Child(0).ChildCount);
        flames.Start(MAIN);
        Assert.Equal(0, flames.inPlay[MAIN]);
    }

    [Theory]
    [InlineData("FlameMain_M")]
    [InlineData("FlameMain_Plain")]
    [InlineData("FlameMain_Twin")]
    [InlineData("FlameMain_Soft")]
    public void A_growing_flame_is_out_at_once_and_a_burning_one_dies_down(string node)
    {
        var hull = Hull(node);
        bool IsLit() => hull.Child(0).AllBelow<Renderer>().Exists(r => r.On);

        flames.Start(MAIN);
        Pass(0.1f);
        flames.Stop(MAIN);
        Assert.False(IsLit());

        flames.Start(MAIN);
        Pass(1);
        flames.Stop(MAIN);
        Pass(0.04f);
        Assert.True(IsLit());
        Pass(0.6f);
        Assert.False(IsLit());
    }

    [Fact]
    public void A_sprint_is_yellow_and_large_however_often_it_is_announced()
    {
        var flame = Hull("FlameMain").Child(0).GetBelow<SpriteRenderer>();
        flames.Start(MAIN);
        flames.StopSprint(MAIN);
        flames.StartSprint(MAIN, 0);
        flames.StartSprint(MAIN, 0);
        Pass(1);
        Assert.True(flame.Color.G > 0.9f && flame.Object.LocalScale.X > 1.4f);

        flames.StopSprint(MAIN);
        Pass(frame);
        Assert.True(flame.Color.G == 0 && flame.Object.LocalScale.X <= 1.1f);
    }

    [Fact]
    public void A_column_lets_its_puffs_finish()
    {
        var column = Hull("FlameMain_Column").GetBelow<FlameExEffect>();
        flames.Start(MAIN);
        Pass(0.5f);
        flames.Stop(MAIN);
        Pass(0.8f);
        Assert.Equal(FlameExEffect.State.Stoping, column.state);
        Pass(0.2f);
        Assert.Equal(FlameExEffect.State.Stopped, column.state);
    }

    [Fact]
    public void The_shifting_flame_goes_from_thrust_through_idle_to_dark()
    {
        var flame = new SceneObject("Flame").Add<FlameGlowShift>();
        (float, float) Look() =>
            (MathF.Round(flame.Object.LocalScale.Y, 2), MathF.Round(flame.Get<Renderer>().Material.Number("_BrightnessFlame"), 2));

        flame.Thrust();
        Pass(1.2f);
        Assert.True(flame.Object.LocalScale.Y > 3);    // it overshoots
        Pass(0.9f);
        Assert.Equal((3, 0.5f), Look());

        flame.Shutdown();
        Pass(1.96f);
        Assert.Equal((1, 1.2f), Look());
        Pass(0.4f);
        Assert.Equal((1, 0), Look());
    }

    [Fact]
    public void A_trail_is_equally_long_at_any_speed_and_keeps_its_alphas()
    {
        var trail = Make("Trail");
        trail.Object.Tell<ISetSpeed, float>(520, static (wake, speed) => wake.MC_SetSpeed(speed));
        trail.Get<TrailEffect>().MC_SetSpeed(0);
        Assert.Equal((0.5f, 0f), (trail.Get<Trail>().Time, trail.Get<Trail>().EndColor.A));
    }
}

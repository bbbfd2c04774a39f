using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class SpriteTests : EffectStage
{
    [Theory]
    [InlineData(1, false, 0, "aabbcc--------")]
    [InlineData(1, true, 0, "aabbcccccccccc")]
    [InlineData(2, false, 0, "aabbcccabbcc--")]
    [InlineData(0, false, 0.2f, "aabbccc-aabbcc")]
    public void A_flip_book_shows_its_rounds(int loopTimes, bool showLast, float interval, string expected)
    {
        var picture = new SceneObject().Add<SpriteRenderer>();
        var anim = new Anim();
        anim.Init([.. "abc".Select(name => new Sprite(new Texture(name.ToString(), 1, 1)))], 0.6f, TransparentRamp.None);
        anim.Play(loopTimes, showLast, interval);
        var seen = "";
        for (var i = 0; i < expected.Length; i++)
        {
            GameLoop.Step(i == 0 ? 0.05f : 0.1f);
            if (i == 3) anim.Play(9, false, 0);    // changes nothing while it plays
            anim.OnUpdate(picture);
            seen += picture.Sprite?.Name ?? "-";
        }
        Assert.Equal(expected, seen);
    }

    [Fact]
    public void A_glow_that_is_played_while_it_fades_out_stays_lit()
    {
        var glow = Authored<SpriteGlowOnOff>(g => (g.onAlpha, g.onDuration, g.offDuration) = (0.8f, 0.1f, 0.5f));
        glow.Play();
        Pass(0.2f);
        glow.Stop();
        Pass(0.1f);
        glow.Play();
        Pass(1);
        Assert.Equal((true, 0.8f), (glow.Get<Renderer>().On, glow.Get<Renderer>().Color.A));

        glow.Stop();
        Pass(1);
        Assert.False(glow.Get<Renderer>().On);
    }

    [Fact]
    public void A_sprite_breathes_as_often_as_it_is_told_after_its_wait()
    {
        var picture = Authored<SpriteMotionTimeCount>(m => (m.showTime, m.duration_Breath) = (2, 1)).Get<Renderer>();
        Pass(2.9f);
        Assert.Equal(0, picture.Color.A);
        Pass(3.1f);
        Assert.True(picture.On && picture.Color.A > 0.9f);
        Pass(1.3f);
        Assert.False(picture.On);
    }

    [Fact]
    public void A_drone_flashes_at_the_end_of_each_period()
    {
        var drone = Authored<DroneEffect>(d => d.delay = 0.005f);
        var seen = "";
        for (var i = 0; i < 10; i++)
        {
            Pass(0.04f);
            seen += drone.Get<Renderer>().On ? '*' : '.';
        }
        Assert.Equal("...*....*.", seen);
    }

    [Fact]
    public void A_star_shines_before_it_has_a_layer_and_comes_back_at_the_other_side()
    {
        var star = Resources.Load<Template>("Other/Star/KzStar").Copy<KzStar>();
        Pass(0.1f);
        Assert.Equal(1, star.m_Renderer.Color.A);

        star.SetDepthLayer(2);
        star.Object.Position2 = new Vector2(KzConst.battleFieldHalfX + 10, 0);
        Pass(frame);
        Assert.Equal(10 - KzConst.battleFieldHalfX, star.Object.Position.X, 1f);
    }

    [Theory]
    [InlineData(GameState.WorldMap, 2, 1458, 55)]
    [InlineData(GameState.Lab, 2, 0, 100)]
    [InlineData(GameState.Lobby, 2, 0, 0)]
    public void A_layer_of_stars_fills_a_map_and_lags_behind_the_camera(GameState state, int perCell, int stars, float x)
    {
        Common.InitScene(state, "");
        new SceneObject("Camera") { Position = new Vector3(100, 0, -100) }.Add<Camera>();
        var sky = Authored<Background>(b => b.RandomStarCount = perCell).Object;
        Pass(frame);
        Assert.Equal((stars, x), (sky.ChildCount, sky.Position.X));
    }

    [Fact]
    public void The_camera_shakes_within_bounds_and_settles_where_it_belongs()
    {
        var thing = new SceneObject("Camera") { IsOn = false };
        var camera = thing.Add<BattleCamera>();
        camera.InitPosition(new Vector3(0, 0, -100));
        thing.IsOn = true;
        BattleCamera.Shake();
        var farthest = 0f;
        for (var i = 0; i < 50; i++)
        {
            Pass(frame);
            farthest = MathF.Max(farthest, MathF.Abs(thing.Position.X));
        }
        Assert.InRange(farthest, 3, 25);

        camera.MovePosition(new Vector3(30, 40, 7));
        Pass(0.5f);
        Assert.Empty(camera.shakes);
        Assert.Equal(0, Vector3.Distance(new Vector3(30, 40, -100), thing.Position), 0.01f);
    }

    [Fact]
    public void Brackets_light_up_from_the_outside()
    {
        var target = new SceneObject("Target") { Angle = 30 };
        var marker = TargetSelectEffect.Create(200, 100, target);
        marker.Show();
        Pass(0.3f);
        var colors = marker.Get<MeshRenderer>().Mesh.Colors;
        Assert.Equal([0, 0, 0, 1, 0.5f], colors.Chunk(32).Select(points => MathF.Round(points[31].A, 2)));
        Assert.Equal(0, Maths.AngleBetween(0, marker.Object.Angle), 0.01f);
    }

    [Fact]
    public void A_tree_fades_by_shares_of_its_own_alphas()
    {
        var root = Nodes("Lamp", "Empty");
        var picture = root.Add<SpriteRenderer>();
        picture.SetAlpha(0.5f);
        var light = root.Child(0).Add<Light>();
        light.Intensity = 4;
        RendererColorAnimControl.CreateChildrenRendererColorAnimControl(root);
        root.Child(1).Add<RendererColorAnimControl>();

        var done = 0;
        var fade = new RendererColorAnimControl.Param { endValueFloat = 0.5f, duration = 0.1f, onComplete = () => done++ };
        root.Tell<RendererColorAnimControl, RendererColorAnimControl.Param>(fade, static (part, p) => part.MC_Fade(p), below: true);
        Pass(0.2f);
        Assert.Equal((0.25f, 2f, 3), (picture.Color.A, light.Intensity, done));
    }
}

using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Game.ImageMotion.MotionType;

namespace Lampwarden.Tests.Game;

public class DecorationTests : EffectStage
{
    const float longestDelay = 0.8f;

    [Theory]
    [InlineData(Alpha, 0, 0.8f)]
    [InlineData(AlphaHalf, 0.4f, 0.8f)]
    [InlineData(AlphaBreath, 0.2f, 1.35f)]
    public void An_image_pulses_between_shares_of_its_own_alpha(ImageMotion.MotionType type, float faintest, float brightest)
    {
        var image = new SceneObject("Image").Add<Image>();
        image.Alpha = 0.8f;
        var motion = image.Object.Add<ImageMotion>();
        (motion.type, motion.duration) = (type, 1);
        Pass(longestDelay);
        var alphas = new List<float>();
        for (var i = 0; i < 105; i++)
        {
            Pass(frame);
            alphas.Add(image.Alpha);
        }
        Assert.Equal(faintest, alphas.Min(), 0.01f);
        Assert.Equal(brightest, alphas.Max(), 0.01f);
    }

    [Theory]
    [InlineData(Revolution, -90)]
    [InlineData(RevolutionRev, 90)]
    public void An_image_circles_its_centre_once_in_its_duration(ImageMotion.MotionType type, float quarter)
    {
        var centre = new SceneObject("Centre") { Position2 = new Vector2(50, 50) };
        var moon = Authored<ImageMotion>(motion => (motion.type, motion.duration, motion.revolutionOrign) = (type, 4, centre)).Object;
        moon.Position2 = new Vector2(50, 150);
        Pass(longestDelay);
        var arm = moon.Position2 - centre.Position2;
        Pass(1);
        Assert.InRange(Vector2.Distance(centre.Position2 + Maths.Rotate(arm, quarter), moon.Position2), 0, 0.1f);
    }

    [Fact]
    public void A_ship_light_that_is_switched_off_while_it_waits_waits_anew()
    {
        var light = Authored<KzUnitBGLight>(_ => { }).Object;
        for (var i = 0; i < 20; i++)
        {
            Pass(0.18f);
            light.IsOn = false;
            light.IsOn = true;
        }
        Assert.Equal(Vector2.One, light.LocalScale);
        Pass(4);
        Assert.NotEqual(Vector2.One, light.LocalScale);
        Assert.InRange(light.LocalScale.X, 0.7f, 1.3f);
    }

    [Theory]
    [InlineData(false, 0, 1, 40)]
    [InlineData(true, 0.1f, 2, -40)]
    public void Painted_digits_stand_centred_hop_towards_the_middle_and_are_gone(bool crit, float y, float scale, float hop)
    {
        var drawer = NumberDraw.instance;
        SpriteRenderer[] Digits() => [.. drawer.Object.AllBelow<SpriteRenderer>().Where(digit => digit.On)];

        drawer.DrawNumberRed(-45, new Vector3(300, y, 0), crit);
        var digits = Digits();
        var sheet = Resources.LoadSheet<Sprite>("Misc/Image/number3");
        Assert.Equal([sheet[1], sheet[8], sheet[9]], digits.Select(digit => digit.Sprite));
        var left = digits[0].Object.Position.X + digits[0].Sprite.Area.Min.X * scale;
        var right = digits[2].Object.Position.X + digits[2].Sprite.Area.Max.X * scale;
        Assert.Equal(300, (left + right) / 2, 0.01f);

        Pass(0.62f);
        Assert.Equal(hop, digits[0].Object.Position.Y, 9f);
        Assert.Equal(0.52f, digits[0].Color.A, 0.02f);
        Pass(0.16f);
        Assert.Empty(Digits());
    }

    [Fact]
    public void A_note_for_developers_fades_over_its_time()
    {
        var note = new SceneObject("Ship").Add<TextDraw>();
        note.Show("Here", 0.8f, Vector3.Zero, 0, 1, 0);
        var label = Scene.Find("TextDraw").Get<WorldText>();
        Pass(0.4f);
        Assert.Equal(0.5f, label.Color.A, 0.03f);
        Pass(0.44f);
        Assert.Null(Scene.Find("TextDraw"));
        Assert.False(note.On);
    }

    [Fact]
    public void Arrows_light_up_in_turn_and_keep_their_place_over_a_stall()
    {
        var arrow = Resources.Load<Template>("GUI/Controls/Icon");
        var row = UiRect.New("Row").Object;
        row.Add<ArrowLightAnim>(lights => lights.typeArrowLight1 = lights.typeArrowLight2 = lights.typeArrowLight3 = arrow);
        string LitAfter(float seconds)
        {
            GameLoop.Step(seconds);
            return string.Concat(row.Children.Select(child => child.Get<Image>().On ? '>' : '.'));
        }

        Assert.Equal(["...", ">..", ">..", ">>.", ">>>", "..."], Array.ConvertAll([0.1f, 0.25f, 0.7f, 0.25f, 0.25f, 0.25f], LitAfter));
    }

    [Fact]
    public void The_dials_of_a_skill_that_is_dragged_turn_each_at_its_own_pace()
    {
        var dial = Resources.Load<Template>("Prefab/BattleMisc/SkillCastShow").Copy();
        Pass(0.5f);
        Assert.Equal(90, dial.Angle, 0.1f);
        Assert.Equal(22.5f, dial.Child(0).Angle, 0.1f);
    }

    [Fact]
    public void Signs_stand_as_their_camera_does_on_a_ship_that_turns()
    {
        var camera = new SceneObject("Camera") { Angle = 20 }.Add<Camera>();
        var (ship, other) = (new SceneObject("Ship"), new SceneObject("Other"));
        var fixedSign = Authored<CameraBillboard>(sign => sign.targetCamera = camera, ship).Object;
        var follower = Authored<CameraBillboardFollow>(
            sign => (sign.targetCamera, sign.target, sign.offset) = (camera, other, new Vector3(0, 50, 0)), ship).Object;
        (ship.Angle, other.Position2) = (135, new Vector2(300, 100));
        Pass(frame);
        Assert.All([fixedSign, follower], sign => Assert.Equal(20, sign.Angle, 0.01f));
        Assert.InRange(Vector2.Distance(new Vector2(300, 150), follower.Position2), 0, 0.01f);
    }

    [Fact]
    public void An_ornament_is_there_only_while_the_picture_is_rich_enough()
    {
        var ornament = new SceneObject("Ornament");
        Authored<DisplayEffectLevelObjectSwitch>(toggle => (toggle.target, toggle.levelRequire) = (ornament, DisplayEffectLevel.Middle));
        DisplayEffectLevel[] levels = [DisplayEffectLevel.Low, DisplayEffectLevel.Middle, DisplayEffectLevel.PowerSaving, DisplayEffectLevel.High];
        Assert.Equal([false, true, false, true], Array.ConvertAll(levels, level =>
        {
            SetLevel(level);
            return ornament.IsOn;
        }));
    }
}

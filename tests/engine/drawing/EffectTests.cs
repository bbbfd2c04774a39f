/*
 * Checks particles, trails and animation clips by running the game loop in steps of 0.05 seconds
 * and reading their state, not their picture. All three hang on field or below it; the constructor
 * winds the clock back before each test, and Dispose destroys the field with everything on it.
 */
using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class EffectTests : IDisposable
{
    readonly SceneObject field = new("field");

    public EffectTests() => Clock.WindBack();
    public void Dispose() => field.Destroy();

    static void Run(float seconds)
    {
        // Rounded, since a product such as 0.7 · 20 need not be exactly 14 in floats.
        for (var i = 0; i < Maths.Round(seconds * 20); i++) GameLoop.Step(0.05f);
    }

    [Fact]
    public void Sparks_fly_burn_out_and_count_with_those_below()
    {
        var burst = field.Add<ParticleSystem>();
        burst.Burst = 20;
        burst.Rate = 0;
        burst.Loops = false;
        burst.Duration = 0.1f;
        burst.Lifetime = new Vector2(0.5f);
        var smoke = new SceneObject("smoke", field).Add<ParticleSystem>();
        (smoke.Lifetime, smoke.Rate) = (new Vector2(1), 20);
        Run(0.2f);
        Assert.True(burst.Bounds.Size.X > 20);
        smoke.Stop();
        // At 0.7 the sparks, which live 0.5, are over, while smoke born shortly before its stop at
        // 0.2 lives until about 1.2. Play on the burst below starts the smoke again too.
        Run(0.5f);
        Assert.True(burst.IsAlive && smoke.IsAlive);    // the burst is gone, its smoke is not
        Run(0.7f);
        Assert.True(burst.IsStopped);
        burst.Play();
        Assert.True(smoke.IsAlive);
        Clock.Scale = 0;
        // Sixty steps in which no game time passes, so Stop still meets the system at its very
        // start.
        Run(3);
        Clock.Scale = 1;
        burst.Stop();
        Assert.True(burst.IsStopped);    // stopped right after its start, it shows nothing
    }

    [Fact]
    public void A_trail_is_as_long_as_its_time_and_ends_with_a_life()
    {
        var trail = field.Add<Trail>();
        trail.Time = 0.5f;
        for (var i = 0; i < 40; i++)
        {
            field.Position2 += new Vector2(0, 20);
            GameLoop.Step(0.05f);
        }
        // 20 units in 0.05 seconds are 400 a second, so half a second leaves about 200; the range
        // allows for a step more or less.
        Assert.InRange(trail.Bounds.Size.Y, 180, 230);
        Assert.Equal(field.Position2, trail.Points[0]);
        field.IsOn = false;
        field.Position2 = new Vector2(5000, 0);
        field.IsOn = true;
        GameLoop.Step(0.05f);
        // Switched off and on, the trail starts anew; otherwise it would stretch across the whole
        // jump.
        Assert.InRange(trail.Bounds.Size.Y, 0, 20);
    }

    [Fact]
    public void Clips_move_what_they_name_and_leave_it_as_it_was()
    {
        var barrel = new SceneObject("Barrel", field) { LocalPosition = new Vector3(5, 10, 0) };
        var animator = field.Add<Animator>();
        animator.Clips =
        [
            new Clip
            {
                Name = "Fire", Tracks = [new Track { Path = "Barrel", Value = AnimatedValue.Y, Curve = new Curve((0, 0), (0.5f, -8), (1, 0)) }],
            },
            new Clip { Name = "Spin", Tracks = [new Track { Path = "Barrel", Value = AnimatedValue.Angle, Curve = Curve.Linear(0, 0, 1, 360) }] },
        ];
        animator.SetTrigger("Fire");
        // No clip has this name, and the call must pass without harm.
        animator.SetTrigger("Nothing");
        animator.SetBool("Spin", true);
        Run(0.5f);
        // Tracks add to the pose at rest: 10 - 8 = 2 at the lowest point of the curve.
        Assert.Equal((2f, 180f), (MathF.Round(barrel.LocalPosition.Y, 3), MathF.Round(barrel.LocalAngle, 2)));
        barrel.LocalPosition += new Vector3(100, 0, 0);
        Run(1);
        // The move along X stays because no track touches X, and Y is back at 10 after Fire has
        // ended. Spin goes round again while its bool is set.
        Assert.Equal(new Vector2(105, 10), new Vector2(barrel.LocalPosition.X, MathF.Round(barrel.LocalPosition.Y, 3)));
        Assert.True(animator.IsPlaying("Spin") && !animator.IsPlaying("Fire"));
        animator.SetBool("Spin", false);
        Run(1);
        Assert.False(animator.IsPlaying("Spin"));
        // A full turn may read as 0 or nearly 360, so the angle between is compared.
        Assert.True(MathF.Abs(Maths.AngleBetween(0, barrel.LocalAngle)) < 0.01f);

        // Triggering a clip and playing a frame must allocate nothing.
        Assert.Equal(0, Meter.Garbage(() =>
        {
            animator.SetTrigger("Fire");
            animator.CallFrame();
        }));
    }
}

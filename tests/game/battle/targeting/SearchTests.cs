using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The searches that scripts aim with. The seeker looks up from the middle.</summary>
public sealed class SearchTests : IDisposable
{
    readonly TestLane lane = new(GameState.BattleCurise);
    readonly Unit seeker;

    public SearchTests() => seeker = lane.Friend();
    public void Dispose() => lane.Dispose();

    (Unit InArc, Unit LeastTurning) Find(Unit locked = null)
    {
        AttackUtils.FindTarget(seeker.Object, seeker, 800, locked, out var target, out var leastTurning, angleRange: 90);
        return (target, leastTurning);
    }

    [Fact]
    public void The_nearest_enemy_in_the_arc_need_not_be_the_one_straight_ahead()
    {
        lane.Friend(y: 100);
        lane.Foe(x: 150, y: 0);     // beside the arc
        lane.Foe(x: 0, y: 900);     // out of reach
        var (aside, ahead) = (lane.Foe(x: 200, y: 300), lane.Foe(x: 20, y: 700));
        Assert.Equal((aside, ahead), Find());
    }

    [Theory]
    [InlineData(4.9f, 500, true, false)]
    [InlineData(5.1f, 500, false, true)]
    [InlineData(0, 801, false, false)]
    public void A_locked_target_is_the_only_one_looked_at(float bearing, float distance, bool isTarget, bool needsTurning)
    {
        lane.Foe(y: 200);
        var place = Maths.Direction(bearing) * distance;
        var locked = lane.Foe(x: place.X, y: place.Y);
        Assert.Equal((isTarget ? locked : null, needsTurning ? locked : null), Find(locked));
    }

    [Theory]
    [InlineData("", 5000, "Alien_Fighter")]
    [InlineData("Tank", 5000, "Alien_Tank")]
    [InlineData("Tank", 600, null)]
    [InlineData("Medic", 5000, null)]    // no search sees farther than 1,000
    public void The_nearest_enemy_by_name(string key, float reach, string found)
    {
        lane.Friend("Human_Tank", y: 100);
        lane.Foe("Alien_Medic", y: 1001);
        lane.Foe("Alien_Tank", y: 600);
        lane.Foe("Alien_Fighter", y: -300);
        var nearest = AttackUtils.FindNearstTarget(Vector2.Zero, seeker, key, reach);
        Assert.Equal(found, nearest == null ? null : nearest.unitName);
    }

    // The target is 400 ahead and flies to the right.
    [Theory]
    [InlineData(0, 500, 0)]
    [InlineData(300, 500, 300)]
    [InlineData(300, 200, 0)]    // the shot can never catch up
    [InlineData(300, 300, 0)]
    public void Where_a_shot_meets_a_moving_target(float speed, float shotSpeed, float x)
    {
        var hull = lane.Foe(y: 400).mainFrame;
        (hull.inMoving, hull.velocity, hull.speed) = (speed > 0, new Vector2(speed, 0), speed);
        var point = AttackUtils.ShootPointHit(seeker.Object, hull.Get<Unit>(), shotSpeed);
        Assert.Equal((x, 400), (MathF.Round(point.X), MathF.Round(point.Y)));
    }
}

using System.Numerics;
using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class HullTests
{
    /// <summary>A ship without a pilot that looks up from the middle; 100 fast, and turning 90 degrees a second.</summary>
    static Unit Hull(TestLane lane, MoveType type, float x = 0, float y = 0)
    {
        Unit unit = type == MoveType.Assemble
            ? UnitManager.CreatePrefabUnit(lane.Players[0], "Human_S0206", 1, 0, false)
            : UnitManager.CreateSimpleUnit(lane.Players[0], TestLane.PlainShip, 1, 0, false);
        (unit.engine.moveType, unit.engine.moveSpeed, unit.engine.rotateSpeed) = (type, 100, 90);
        unit.ResetPosition(new Vector2(x, y), 0);
        unit.Valid();
        return unit;
    }

    // The order leads to the left, a quarter turn away; two seconds pass.
    [Theory]
    [InlineData(MoveType.NoBlock, -100, 90)]              // turns first
    [InlineData(MoveType.Middle, -100, 90)]
    [InlineData(MoveType.Assemble, -100, 90)]
    [InlineData(MoveType.SimpleBossNoTurn, -200, 0)]      // slides there
    [InlineData(MoveType.SimpleBossFlagTurn, -200, 0)]
    [InlineData(MoveType.Fixed, 0, 0)]
    [InlineData(MoveType.Special, 0, 0)]
    public void Each_kind_of_hull_has_its_way(MoveType type, float x, float heading)
    {
        using var lane = new TestLane();
        var ship = Hull(lane, type);
        ship.MoveTo(new Vector2(-1000, 0));
        lane.Step(2);
        Assert.Equal(x, ship.position.X, 4f);
        Assert.Equal(heading, ship.rotateZ, 0.5f);
    }

    [Theory]
    [InlineData(MoveType.NoBlock, 100, 150)]      // stops on the point
    [InlineData(MoveType.Middle, 100, 150)]
    [InlineData(MoveType.NoBlock, 10, 20)]
    [InlineData(MoveType.Assemble, 10, 100)]      // never slower than 50
    public void How_far_it_comes(MoveType type, int speed, float y)
    {
        using var lane = new TestLane();
        var ship = Hull(lane, type);
        ship.engine.moveSpeed = speed;
        ship.MoveTo(new Vector2(0, 150));
        lane.Step(2);
        Assert.Equal(y, ship.position.Y, 1.7f);
        Assert.Equal(0, Maths.AngleBetween(0, ship.rotateZ), 3f);
    }

    [Fact]
    public void In_a_cruise_battle_a_flagship_flies_while_it_turns()
    {
        using var lane = new TestLane(GameState.BattleCurise);
        var ship = Hull(lane, MoveType.Assemble);
        ship.MoveTo(new Vector2(-5000, 0));
        lane.Step(0.5f);
        Assert.InRange(ship.position.Length(), 22, 26);
    }

    [Fact]
    public void After_a_shot_it_cannot_turn_for_a_while()
    {
        using var lane = new TestLane();
        var ship = Hull(lane, MoveType.NoBlock);
        ship.mainFrame.SetRotateCDCall(1.5f);
        ship.FaceTo(new Vector3(1, 0, 1));
        Assert.Equal(1.5f, lane.Until(() => ship.rotateZ != 0), 0.05f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_steers_round_a_ship_in_its_way_unless_told_not_to(bool avoids)
    {
        using var lane = new TestLane();
        var (ship, other) = (Hull(lane, MoveType.Middle), Hull(lane, MoveType.Middle, y: 400));
        ship.mainFrame.BlockEnable(avoids);
        ship.MoveTo(new Vector2(0, 3000));
        var nearest = float.MaxValue;
        lane.Until(() =>
        {
            nearest = MathF.Min(nearest, Vector2.Distance(ship.position, other.position));
            return ship.position.Y > 700;
        });
        Assert.Equal(avoids, nearest > ship.boundRadius * 0.95f);
        Assert.Equal(new Vector2(0, 400), other.position);
    }

    [Theory]
    [InlineData(390, 280)]     // its hull is 120 wide, and 40 of that may hang over
    [InlineData(-200, -200)]
    public void A_ship_that_hangs_over_the_edge_of_its_lane_slides_back_in(float x, float later)
    {
        using var lane = new TestLane();
        var ship = lane.Launch(0, x: x, y: -1500);
        lane.Step(10);
        Assert.Equal(later, ship.position.X, 12f);
    }

    [Theory]
    [InlineData("Human_Fighter", 16)]
    [InlineData("Human_Cruiser", 8)]
    public void A_packed_front_stays_in_its_lane_and_side_by_side(string name, int count)
    {
        using var lane = new TestLane();
        lane.Foe(hp: 1_000_000, y: 600);
        var fleet = Enumerable.Range(0, count).Select(i => lane.Launch(0, name, x: i % 4 * 150 - 225, y: -400 - i / 4 * 220)).ToArray();
        lane.Step(20);
        Assert.All(fleet, ship => Assert.InRange(MathF.Abs(ship.position.X) + ship.bound.Size.X / 2, 0, 342));
        float ToNeighbour(Unit ship) => fleet.Where(other => other != ship).Min(other => Vector2.Distance(ship.position, other.position));
        Assert.InRange(fleet.Average(ToNeighbour) / fleet[0].boundRadius, 1.08f, 2);    // 1 when their circles touch
        Assert.True(fleet.Count(ship => !ship.inMoving) >= 4, "Too few have come into range.");
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_ship_finds_the_one_gap_in_a_row_that_bars_its_lane(int side)
    {
        using var lane = new TestLane();
        foreach (var x in new[] { 280, 150, 20, -110 }) lane.Friend(x: x * side);
        var tank = lane.Launch(0, "Human_Tank", x: 240 * side, y: -300);
        lane.Until(() => tank.position.Y > 200, atMost: 30);
    }

    [Theory]
    [InlineData(DefenceType.Heavy, false)]
    [InlineData(DefenceType.Mini, true)]
    public void Only_small_wrecks_drift_on(DefenceType type, bool drifts)
    {
        using var lane = new TestLane();
        var ship = Hull(lane, MoveType.Light);
        ship.defenceType = type;
        ship.MoveTo(new Vector2(0, 1000));
        lane.Step(0.5f);
        ship.Die();
        var place = ship.Object.Position2;
        lane.Step(0.2f);
        Assert.Equal(drifts, ship.Object.Position2.Y > place.Y + 10);
    }

    [Fact]
    public void A_hull_is_measured_as_if_it_looked_up()
    {
        using var lane = new TestLane();
        var ship = Hull(lane, MoveType.Middle);
        ship.ResetPosition(new Vector2(300, 200), 90);
        ship.mainFrame.CalcBound(out var bound, out var radius, out _, out _);
        Assert.True(bound.Size.Y > bound.Size.X && Vector2.Distance(bound.Min, ship.bound.Min) < 0.01f);
        Assert.Equal((MathF.Round(bound.Size.Length() / 2), 90), (MathF.Round(radius), MathF.Round(ship.Object.Angle)));
    }

    [Fact]
    public void Ships_that_fly_aim_and_search_leave_no_garbage()
    {
        using var lane = new TestLane();
        for (var i = 0; i < 30; i++) lane.Launch(i % 2, x: i / 2 % 5 * 110 - 220, y: (i % 2 * 2 - 1) * (1200 + i / 10 * 200));
        lane.Step(2);
        Assert.InRange(Meter.Garbage(() => lane.Step(2)), 0, 2000);
    }
}

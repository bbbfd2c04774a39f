using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class AvoidanceTests : IDisposable
{
    readonly SceneObject field = new("field");
    public void Dispose() => field.Destroy();

    sealed class Traveller : Component
    {
        public Vector2 goal;
        public AvoidanceAgent agent;
        protected override void Frame() => agent.Move(Maths.MoveTowards(default, (goal - Object.Position2) * 10, agent.maxSpeed));
    }

    Traveller Send(Vector2 from, Vector2 to, float radius = 20)
    {
        var thing = new SceneObject("", field) { Position2 = from };
        var traveller = thing.Add<Traveller>();
        (traveller.agent, traveller.goal) = (thing.Add<AvoidanceAgent>(), to);
        traveller.agent.radius = radius;
        return traveller;
    }

    // The least room between any two, over the whole time.
    float Pass(float seconds, params Traveller[] all)
    {
        var least = float.MaxValue;
        for (var time = 0f; time < seconds; time += 0.02f)
        {
            GameLoop.Step(0.02f);
            for (var i = 0; i < all.Length; i++)
                for (var j = 0; j < i; j++)
                    least = MathF.Min(least,
                        Vector2.Distance(all[i].Object.Position2, all[j].Object.Position2) - all[i].agent.radius - all[j].agent.radius);
        }
        return least;
    }

    [Fact]
    public void A_ring_of_ships_changes_sides_without_a_scratch()
    {
        var all = Enumerable.Range(0, 12).Select(i => Maths.Direction(i * 30) * 300).Select(p => Send(p, -p)).ToArray();
        Assert.True(Pass(20, all) > -0.5f);
        Assert.All(all, t => Assert.True(Vector2.Distance(t.goal, t.Object.Position2) < 15, $"{t.Object.Position2} instead of {t.goal}"));
    }

    [Fact]
    public void One_that_stands_is_passed_and_other_layers_are_ignored()
    {
        var post = Send(new Vector2(0, 200), new Vector2(0, 200));
        var ship = Send(default, new Vector2(0, 400));
        var ghost = Send(new Vector2(5, 0), new Vector2(5, 400));
        ghost.agent.collidesWith = ghost.agent.layer = 4;
        ship.agent.collidesWith = 1;
        Assert.True(Pass(8, post, ship) > -0.5f);
        Assert.Equal(new Vector2(0, 200), post.Object.Position2);
        Assert.Equal(400, ship.Object.Position2.Y, 1f);
        Assert.Equal((5f, 0f), (MathF.Round(ghost.Object.Position2.X), ghost.Object.Angle));
        Assert.True(ghost.agent.Velocity.Length() < 1);
    }

    [Fact]
    public void Ships_born_in_a_heap_get_out_of_it()
    {
        var heap = Enumerable.Range(0, 9).Select(i => new Vector2(i % 3, i / 3) * 10).Select(p => Send(p, p * 30)).ToArray();
        Pass(10, heap);
        Assert.True(Pass(1, heap) > 0);
    }

    [Fact]
    public void Two_on_one_point_part_and_go_on()
    {
        Traveller left = Send(default, new Vector2(0, 5000)), right = Send(default, new Vector2(0, 5000));
        Pass(2, left, right);
        Assert.True(Pass(1, left, right) > -1);
        Assert.InRange((left.Object.Position2 + right.Object.Position2).X, -20, 20);
    }

    [Fact]
    public void A_large_one_is_seen_behind_a_small_one()
    {
        var traveller = Send(default, new Vector2(0, 2000));
        var large = Send(new Vector2(0, 900), new Vector2(0, 900), radius: 500);
        var smallOnes = Enumerable.Range(0, 20).Select(i => new Vector2(3000 + 100 * i, 50 * i)).Select(place => Send(place, place, radius: 5));
        Assert.True(Pass(15, [traveller, large, .. smallOnes]) > -0.5f);
    }

    [Fact]
    public void Between_walls_a_giant_is_passed_along_its_flank()
    {
        var ship = Send(new Vector2(10, -400), new Vector2(10, 600));
        (ship.agent.leftWall, ship.agent.rightWall, ship.agent.bypass) = (-60, 60, 100);
        new SceneObject("", field).Add<Giant>().halfSize = new Vector2(80, 100);
        var nearest = float.MaxValue;
        for (var time = 0f; time < 15; time += 0.02f)
        {
            GameLoop.Step(0.02f);
            if (MathF.Abs(ship.Object.Position2.Y) < 20) nearest = MathF.Min(nearest, MathF.Abs(ship.Object.Position2.X));
        }
        Assert.InRange(nearest, 80, 160);
        Assert.Equal(600, ship.Object.Position2.Y, 1f);
        Assert.InRange(ship.Object.Position2.X, -60, 60);
    }

    [Fact]
    public void Ships_on_a_giant_or_on_others_make_room_but_never_fall_back()
    {
        var squadron = Enumerable.Range(0, 5).Select(i => Send(new Vector2(i - 2, -i), new Vector2(0, 1000))).ToArray();
        foreach (var ship in squadron) ship.agent.makesRoom = true;
        new SceneObject("", field) { Position2 = new Vector2(0, -20) }.Add<Giant>().halfSize = new Vector2(60, 60);
        GameLoop.Step(0.02f);
        foreach (var ship in squadron) ship.On = false;
        var before = squadron.Select(ship => ship.Object.Position2.Y).ToArray();
        Pass(20, squadron);
        Assert.True(Pass(1, squadron) > -3);
        for (var i = 0; i < squadron.Length; i++)
        {
            var place = squadron[i].Object.Position2;
            Assert.True(place.Y >= before[i]);
            Assert.True(MathF.Abs(place.X) > 75 || place.Y > 55, $"{place} is on the giant");
            Assert.True(squadron[i].agent.Velocity.Length() < 1, "it has come to rest");
        }
    }
}

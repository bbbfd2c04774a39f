using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class CollisionTests : IDisposable
{
    const int Units = 1 << 8, Shots = 18 + 1;
    readonly SceneObject field = new("field");
    static readonly List<string> heard = [];

    public CollisionTests() => heard.Clear();
    public void Dispose() => field.Destroy();

    T Place<T>(string name, float x, float y, int layer = 8) where T : Collider, new()
    {
        var thing = new SceneObject(name, field) { LocalPosition = new Vector3(x, y, 0), Layer = layer };
        return thing.Add<T>();
    }

    CircleCollider Circle(string name, float x, float y, float radius, int layer = 8)
    {
        var circle = Place<CircleCollider>(name, x, y, layer);
        circle.radius = radius;
        circle.Reshape();
        return circle;
    }

    static string[] Names(IEnumerable<Hit> hits) => [.. hits.Select(h => h.Collider.Name)];

    [Fact]
    public void Rays_find_the_nearest_first_at_present_places()
    {
        Circle("far", 300, 0, 50);
        var box = Place<BoxCollider>("box", 100, 0);
        Circle("other layer", 50, 0, 20, layer: 9);
        var hits = Collisions.Ray(Vector2.Zero, Vector2.UnitX, 1000, Units);
        Assert.Equal(["box", "far"], Names(hits));
        Assert.Equal((new Vector2(50, 0), -Vector2.UnitX, 50f), (hits[0].Point, hits[0].Normal, hits[0].Distance));
        Assert.Equal(250, hits[1].Point.X, 0.001f);

        box.Object.LocalAngle = 45;    // a corner now points at the ray
        Assert.Equal(100 - 70.71f, Collisions.Ray(Vector2.Zero, Vector2.UnitX, 1000, Units)[0].Distance, 0.01f);
        box.Object.LocalPosition = new Vector3(100, 200, 0);
        Assert.Equal(["far"], Names(Collisions.Ray(Vector2.Zero, Vector2.UnitX, 1000, Units)));
        Assert.Empty(Collisions.Ray(Vector2.Zero, Vector2.UnitX, 200, Units));

        var two = new Hit[2];
        box.Object.LocalPosition = default;
        Circle("around", 5, 0, 80);
        Circle("around too", 0, 5, 80);
        Assert.Equal(2, Collisions.Ray(Vector2.Zero, default, float.PositiveInfinity, Units, two));
        box.On = false;
        Assert.Equal(2, Collisions.Ray(Vector2.Zero, default, 0, Units).Length);
    }

    [Fact]
    public void Long_slanting_rays_miss_nothing_on_their_way()
    {
        var dice = new Random(7);
        for (var i = 0; i < 300; i++) Circle("" + i, dice.Next(-2000, 2000), dice.Next(-3000, 3000), dice.Next(5, 90));
        for (var i = 0; i < 200; i++)
        {
            var start = new Vector2(dice.Next(-2000, 2000), dice.Next(-3000, 3000));
            var direction = Maths.Direction(dice.Next(360));
            var end = start + direction * 2500;
            var expected = field.Children.Select(c => c.Get<CircleCollider>()).Where(c =>
            {
                Convex.Nearest([start, end], c.Object.Position2, out var distance);
                return distance < c.radius;
            }).Select(c => c.Name).Order();
            Assert.Equal(expected, Names(Collisions.Ray(start, direction, 2500, Units)).Order());
        }
    }

    [Fact]
    public void Circles_and_boxes_overlap_what_they_touch()
    {
        Circle("round", 0, 100, 30);
        var bar = Place<BoxCollider>("bar", 200, 0);
        bar.size = new Vector2(20, 400);
        bar.Reshape();
        var hits = Collisions.Circle(new Vector2(0, 50), 195, Units);
        Assert.Equal(["round", "bar"], Names(hits));
        Assert.Equal([new Vector2(0, 70), new Vector2(190, 50)], hits.Select(h => h.Point));

        // A long turned box passes between them, or reaches both.
        Assert.Empty(Collisions.Box(new Vector2(100, 0), new Vector2(20, 300), 0, Units));
        Assert.Equal(2, Collisions.Box(new Vector2(100, 50), new Vector2(20, 300), 62, Units).Length);
        Assert.Equal("bar", Collisions.At(new Vector2(205, -190), Units).Name);
        bar.Object.LocalScale = new Vector2(-1, 0.5f);
        Assert.Null(Collisions.At(new Vector2(205, -190), Units));
    }

    // ---- projectiles ----

    sealed class Shot : Component, ITouching
    {
        public Vector2 speed;
        public string stopsAt;
        public Action atFirstTouch;
        protected override void Frame() => Object.Position2 += speed * Clock.Delta;

        public void Touched(Hit hit)
        {
            heard.Add(hit.Collider.Name);
            Interlocked.Exchange(ref atFirstTouch, null)?.Invoke();
            if (hit.Collider.Name == stopsAt) Object.Get<Collider>().On = false;
        }

        public void Parted(Collider other) => heard.Add("left " + other.Name);
    }

    Shot Fire(float x, float y, Vector2 speed)
    {
        var collider = Circle("shot", x, y, 4, Shots);
        var shot = collider.Object.Add<Shot>();
        shot.speed = speed;
        return shot;
    }

    static void Expect(params string[] names)
    {
        Assert.Equal(names, heard);
        heard.Clear();
    }

    [Fact]
    public void A_fast_shot_meets_the_shield_before_the_hull_and_skips_nothing()
    {
        Circle("hull", 0, 500, 20);
        Circle("shield", 0, 500, 60);
        Circle("friend", 0, 300, 60, layer: 9);
        Fire(0, 0, new Vector2(0, 20000));
        GameLoop.Step(0.05f);
        Expect("shield", "hull");
        GameLoop.Step(0.05f);
        Expect("left hull", "left shield");
    }

    [Fact]
    public void A_broken_shield_is_open_and_a_stopped_shot_strikes_nobody_else()
    {
        Circle("hull", 0, 500, 20);
        var shield = Circle("shield", 0, 500, 60);
        var shot = Fire(0, 0, new Vector2(0, 20000));
        shot.stopsAt = "shield";
        GameLoop.Step(0.05f);
        Expect("shield");

        // The same shot from the pool: no way lies between its last life and this one.
        shield.On = false;
        shot.Object.IsOn = false;
        shot.Object.LocalPosition = new Vector3(0, 470, 0);
        shot.Object.IsOn = true;
        shot.Object.Get<Collider>().On = true;
        shot.speed = new Vector2(0, 20);
        GameLoop.Step(0.05f);
        Expect();
        for (var i = 0; i < 10; i++) GameLoop.Step(0.05f);
        Expect("hull");    // once, though it stays within
        shield.On = true;
        GameLoop.Step(0.05f);
        Expect("shield");
        Clock.Scale = 0;
        shield.On = false;
        GameLoop.Step(0.05f);
        Clock.Scale = 1;
        Expect();
    }

    [Fact]
    public void Boxes_fly_as_boxes()
    {
        var plank = Place<BoxCollider>("plank", 0, 0, Shots);
        plank.size = new Vector2(200, 10);
        plank.Reshape();
        plank.Object.Add<Shot>().speed = new Vector2(0, 10000);
        Circle("beside", 115, 250, 10);
        Circle("in the way", 105, 250, 10);
        GameLoop.Step(0.05f);
        Expect("in the way");
    }

    [Fact]
    public void A_shot_that_is_launched_anew_at_its_hit_forgets_what_lay_on_its_old_way()
    {
        Circle("first", 0, 300, 20);
        Circle("second", 0, 600, 20);
        var shot = Fire(0, 0, new Vector2(0, 20000));
        shot.atFirstTouch = () =>
        {
            shot.Object.IsOn = false;
            shot.Object.Position2 = new Vector2(5000, 0);
            shot.Object.IsOn = true;
        };
        GameLoop.Step(0.05f);
        GameLoop.Step(0.05f);
        Expect("first");
    }
}

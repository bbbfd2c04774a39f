using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Bench;

/// <summary>Ships with hull and shield on the move, and projectiles flying among them.</summary>
static class Contacts
{
    const int Ships = 300;

    sealed class Mover : Component, ITouching
    {
        public Vector2 speed;

        protected override void Frame()
        {
            var place = Object.Position2 + speed * Clock.Delta;
            if (MathF.Abs(place.Y) > 2500) speed = -speed;
            Object.Position2 = place;
        }

        public void Touched(Hit hit) { }
    }

    public static void Run()
    {
        Measure(1000, out var garbage);
        // Both are measured alternately, so that they share the machine's good and bad moments.
        var (few, many) = (double.MaxValue, double.MaxValue);
        for (var i = 0; i < 5; i++)
        {
            few = Math.Min(few, Measure(400, out _) / 400);
            many = Math.Min(many, Measure(1600, out _) / 1600);
        }
        Goals.Report("a frame's garbage with 300 ships and 1,000 projectiles", garbage, 0, " B");
        Goals.Tell("a thousand projectiles, if they cost what one of 400 does", few * 1000);
        Goals.Report("a projectile among 1,600, against one among 400", many / few, 1.3, "x");
    }

    /// <summary>What the projectiles add to the collision step.</summary>
    static double Measure(int projectiles, out double garbage)
    {
        var dice = new Random(1);
        var root = new SceneObject("field");
        void Place(int layer, float speed, params float[] radii)
        {
            var thing = new SceneObject("", root) { Layer = layer, LocalPosition = new Vector3(dice.Next(-1200, 1200), dice.Next(-2500, 2500), 0) };
            foreach (var radius in radii) thing.Add<CircleCollider>().radius = radius;
            thing.Add<Mover>().speed = Maths.Direction(dice.Next(360)) * new Vector2(0.2f, 1) * speed;
        }
        void Frame() => GameLoop.Step(0.016f);

        for (var i = 0; i < Ships; i++) Place(8 + i % 2, 60, 40, 70);
        for (var i = 0; i < 100; i++) Frame();
        var ships = Meter.Time(Frame, 200);
        for (var i = 0; i < projectiles; i++) Place(18 + i % 2, 900, 6);
        for (var i = 0; i < 1000; i++) Frame();
        var all = Meter.Time(Frame, 200);
        garbage = Meter.UsualGarbage(Frame, 300);
        root.Destroy();
        return all - ships;
    }
}

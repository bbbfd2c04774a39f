using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Bench;

/// <summary>What scene objects cost on top of the bare picture, and texts that change all the time.</summary>
static class Pictures
{
    const int Count = 5000, Kinds = 60;
    const float Delta = 0.016f, Turn = 60, Size = 0.3f, Edge = 2500;

    sealed class Flyer : Component
    {
        public Vector2 speed;

        protected override void Frame()
        {
            var place = Object.LocalPosition;
            if (MathF.Abs(place.Y) > Edge) speed = -speed;
            Object.LocalPosition = place + new Vector3(speed * Clock.Delta, 0);
            Object.LocalAngle += Turn * Clock.Delta;
        }
    }

    public static void Run()
    {
        if (!Window.Open("Bench", (360, 720))) throw new InvalidOperationException("The pictures need a screen.");
        Sprites();
        Labels();
        Window.Close();
    }

    static void Sprites()
    {
        var kinds = Resources.LoadSheet<Sprite>("Model/SimpleUnit/Sprite").Take(Kinds).ToArray();
        var dice = new Random(1);
        var root = new SceneObject("sky");
        var camera = new SceneObject("camera", root).Add<Camera>();
        camera.Size = 2730;
        var bare = new (Sprite Sprite, Vector2 Place, Vector2 Speed, float Angle)[Count];
        for (var i = 0; i < Count; i++)
        {
            bare[i] = (kinds[i % kinds.Length], new Vector2(dice.Next(-1200, 1200), dice.Next(-2500, 2500)),
                Maths.Direction(dice.Next(360)) * 300, 0);
            var thing = new SceneObject("", root) { LocalPosition = new Vector3(bare[i].Place, 0), LocalScale = new Vector2(Size) };
            thing.Add<SpriteRenderer>().Sprite = bare[i].Sprite;
            thing.Add<Flyer>().speed = bare[i].Speed;
        }

        // Both are measured alternately, so that they share the machine's good and bad moments.
        var (objects, quads) = (double.MaxValue, double.MaxValue);
        var batch = new Batch();
        for (var round = 0; round < 12; round++)
        {
            objects = Math.Min(objects, Meter.Time(Frame, 20));
            quads = Math.Min(quads, Meter.Time(() => DrawBare(batch, bare, camera), 20));
        }
        Goals.Tell($"a frame of {Count} moving sprites from {kinds.Length} pictures", objects);
        Goals.Report("that frame, against the same quads straight into the batch", objects / quads, 1.3, "x");
        Goals.Report("its garbage", Meter.UsualGarbage(Frame), 0, " B");
        root.Destroy();
    }

    static void Frame()
    {
        GameLoop.Step(Delta);
        Finish();
    }

    // Waits until the picture is finished: reading from it cannot be put off.
    static void Finish()
    {
        Gpu.Read(1, 1, stackalloc byte[4]);
        Window.ShowPicture();
    }

    static void DrawBare(Batch batch, (Sprite Sprite, Vector2 Place, Vector2 Speed, float Angle)[] flyers, Camera camera)
    {
        Gpu.ClearWindow();
        Gpu.Aim(null, Stage.Port);
        batch.Begin(camera.View);
        for (var i = 0; i < flyers.Length; i++)
        {
            ref var flyer = ref flyers[i];
            if (MathF.Abs(flyer.Place.Y) > Edge) flyer.Speed = -flyer.Speed;
            flyer.Place += flyer.Speed * Delta;
            flyer.Angle += Turn * Delta;
            var (sin, cos) = MathF.SinCos(flyer.Angle * Maths.ToRadians);
            batch.Sprite(flyer.Sprite, new Matrix3x2(cos * Size, sin * Size, -sin * Size, cos * Size, flyer.Place.X, flyer.Place.Y), Color.White);
        }
        batch.End();
        Finish();
    }

    static void Labels()
    {
        var root = new SceneObject("labels");
        root.Add<UiRoot>();
        var labels = new Text[200];
        for (var i = 0; i < labels.Length; i++)
        {
            labels[i] = new SceneObject("", root).Add<Text>();
            labels[i].Rect.Place(20 + i % 5 * 210, 20 + i / 5 * 50, 200, 40, "TL");
        }
        var numbers = Enumerable.Range(0, 1000).Select(i => $"{i * 7919 % 100_000}").ToArray();
        var next = 0;
        void Change()
        {
            foreach (var label in labels) label.Content = numbers[next++ % 997];
            Frame();
        }

        Meter.Time(Change, 200);
        var (change, stay, longest) = (double.MaxValue, double.MaxValue, double.MaxValue);
        for (var round = 0; round < 40; round++)
        {
            change = Math.Min(change, Meter.Time(Change, 20));
            stay = Math.Min(stay, Meter.Time(Frame, 20));
            longest = Math.Min(longest, Enumerable.Range(0, 20).Max(_ => Meter.Time(Change, 1)));
        }
        Goals.Tell("new texts for 200 labels in every frame", change - stay);
        Goals.Report("the longest of 20 such frames, against the shortest", longest / change, 2, "x");
        Goals.Report("their garbage", Meter.UsualGarbage(Change), 0, " B");
        root.Destroy();
    }
}

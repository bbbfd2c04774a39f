using Lampwarden.Engine;

namespace Lampwarden.Bench;

/// <summary>10,000 components that do next to nothing, against a plain loop over the same number of virtual calls.</summary>
static class Hooks
{
    abstract class Plain
    {
        public abstract void Frame();
    }

    sealed class PlainA : Plain { int count; public override void Frame() => count++; }
    sealed class PlainB : Plain { int count; public override void Frame() => count++; }

    sealed class HookA : Component { int count; protected override void Frame() => count++; }
    sealed class HookB : Component { int count; protected override void Frame() => count++; }

    public static void Run()
    {
        const int count = 10_000;
        var plain = new Plain[count];
        var root = new SceneObject("hooks");
        for (var i = 0; i < count; i++)
        {
            plain[i] = i % 2 == 0 ? new PlainA() : new PlainB();
            var thing = new SceneObject("", root);
            if (i % 2 == 0) thing.Add<HookA>();
            else thing.Add<HookB>();
        }
        void Loop()
        {
            foreach (var each in plain) each.Frame();
        }
        void Step() => GameLoop.Step(0.016f);

        Meter.Time(Loop, 2000);    // warm
        Meter.Time(Step, 2000);
        var (loop, step) = (Meter.Time(Loop, 2000), Meter.Time(Step, 2000));
        Goals.Tell("a frame of 10,000 components with a hook", step);
        Goals.Report("that frame, against a loop of as many virtual calls", step / loop, 4, "x");
        Goals.Report("its garbage", Meter.UsualGarbage(Step), 0, " B");
        root.Destroy();
    }
}

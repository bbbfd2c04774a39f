using System.Text;

namespace Lampwarden.Engine;

/// <summary>F3 shows, over everything, what a frame costs. The figures are those of half a second.</summary>
[Order(-300)]
sealed class CostDisplay : Component
{
    const float Interval = 0.5f;

    SceneObject plate = null!;
    Text text = null!;
    double rules, drawing, garbage, longest;
    float passed;
    int frames;

    public static void Add()
    {
        var thing = new SceneObject("CostDisplay");
        thing.Add<CostDisplay>();
        Scene.Keep(thing);
    }

    protected override void Created()
    {
        plate = new SceneObject("Costs") { IsOn = false };
        plate.Add<UiRoot>().Order = int.MaxValue;
        var dim = new SceneObject("Plate", plate).Add<Image>();
        dim.Rect.Place(20, 200, 460, 420, "TL");
        dim.Color = Color.Black.WithAlpha(0.85f);
        dim.CatchesHits = false;
        text = new SceneObject("Text", dim.Object).Add<Text>();
        text.Rect.Place(16, 12, 428, 396, "TL");
        text.Size = 26;
        Scene.Keep(plate);
    }

    protected override void Frame()
    {
        if (Input.WasPressed(Key.F3))
        {
            plate.IsOn = Costs.AreByClass = !plate.IsOn;
            BeginAnew();
        }
        if (!plate.IsOn) return;
        rules += Costs.Rules;
        drawing += Costs.Drawing;
        garbage += Costs.Garbage;
        longest = Math.Max(longest, Clock.RealDelta * 1000);
        passed += Clock.RealDelta;
        frames++;
        if (passed < Interval) return;
        Write();
        BeginAnew();
    }

    void BeginAnew()
    {
        rules = 0;
        drawing = 0;
        garbage = 0;
        longest = 0;
        passed = 0;
        frames = 0;
    }

    void Write()
    {
        var lines = new StringBuilder();
        lines.Append($"{frames / passed:0} frames a second, longest {longest:0} ms\n");
        lines.Append($"{rules / frames:0.0} ms rules, {drawing / frames:0.0} ms drawing\n");
        lines.Append($"{Batch.DrawCalls} draw calls, {Batch.QuadCount} quads\n");
        lines.Append($"{Scene.All.Sum(s => s.RootList.Sum(CountActive))} objects\n");
        lines.Append($"{garbage / frames / 1024:0.0} KB garbage a frame\n");
        foreach (var (name, cost) in Costs.TakeDearest(5)) lines.Append($"{cost / frames:0.00} ms {name}\n");
        text.Content = lines.ToString();
    }

    static int CountActive(SceneObject thing) => thing.IsActive ? 1 + thing.ChildList.Sum(CountActive) : 0;
}

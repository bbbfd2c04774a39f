using Lampwarden.Engine;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Drive;

// A script can be played for its frames: at a player's pace, every picture drawn and none taken.
sealed partial class Driver
{
    const string WithFrameTimes = "--frames";
    const double WorthTelling = 16;    // ms

    static readonly Dictionary<(string Step, bool IsCovered), FrameCost> longestFrames = [];
    static bool timesFrames;
    static string currentStep;
    static FrameCost frameBegan;

    static void BeginToTimeFrames()
    {
        frameBegan = FrameCost.Now;
        GameLoop.Post(TimeFrame);
    }

    // Called at the start of each frame.
    static void TimeFrame()
    {
        var now = FrameCost.Now;
        var cost = now.Since(frameBegan);
        if (cost.Own > WorthTelling)
        {
            var where = (currentStep, IsCovered());
            if (cost.Own > longestFrames.GetValueOrDefault(where).Own) longestFrames[where] = cost;
        }
        frameBegan = now;
        GameLoop.Post(TimeFrame);
    }

    /// <summary>Whether a mask or a curtain lies over the whole screen, behind which nobody sees a long frame.</summary>
    static bool IsCovered() => UiView.Drawn.Any(seen => seen.Graphic is Image image && image != null && image.Sprite == null
        && image.Color.A * seen.Shade.A > 0.95f && image.Rect.Area.Placed(image.Object.World) is var area
        && area.Contains(Screen.Area.Min) && area.Contains(Screen.Area.Max));

    static void TellLongestFrames()
    {
        Console.WriteLine($"The longest frame of each step, where it took the game's own thread more than {WorthTelling} ms");
        Console.WriteLine("    own  by the clock  compiling  collecting");
        foreach (var ((step, isCovered), cost) in longestFrames.OrderBy(frame => frame.Key.IsCovered).ThenByDescending(frame => frame.Value.Own))
        {
            var remark = isCovered ? "  (behind a mask)" : "";
            Console.WriteLine($"{cost.Own,7:0}{cost.Passed,14:0}{cost.Compiling,11:0}{cost.Collecting,12:0}  {step}{remark}");
        }
    }
}

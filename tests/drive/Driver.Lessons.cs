using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Drive;

// For what a lesson points at and a script has no name for.
sealed partial class Driver
{
    /// <summary>Taps what the guide has lit, or drags from the one light to the other.</summary>
    IEnumerable FollowGuide()
    {
        foreach (var wait in Until(() => TavoUIGuide.instance.focusMask.Asked.Any() ? null : "the guide has lit nothing.")) yield return wait;
        var places = TavoUIGuide.instance.focusMask.Asked.Select(PointName).ToList();
        foreach (var wait in places is [var from, var to] ? Drag(from, to) : Tap(places[0])) yield return wait;
    }

    /// <summary>Which dialogs come depends on the dice; a player taps them away as they come.</summary>
    IEnumerable Reach(string target)
    {
        string[] waysOn = ["MessageBoxKzDialog/Skip", "Box/Later", "Box/OK"];
        float end = Clock.RealNow + Patience, blockedAt = Clock.RealNow;
        while (Clock.RealNow < blockedAt + 0.4f)
        {
            yield return null;
            if (Obstacle(target) is not { } reason) continue;
            if (Clock.RealNow > end) throw new StepFailed(reason);
            var mask = TavoUIGuide.instance.focusMask;
            var step = Find("CloseTips") != null || Find("TouchTips") != null ? Tap("540 300")
                : Array.Find(waysOn, button => Find(button) != null) is { } button ? Tap(PointName(PlaceOf(button)))
                : mask.Asked.Any() && !(Find(target) != null && mask.LetsThrough(PlaceOf(target))) ? FollowGuide()
                : Array.Empty<Wait>();
            foreach (var wait in step) yield return wait;
            blockedAt = Clock.RealNow;
        }
    }

    static string PointName(Vector2 point) => $"{point.X} {Screen.Height - point.Y}";
}

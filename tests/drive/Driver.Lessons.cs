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

    /// <summary>Which dialogs come depends on the dice; a player taps through them as they come, and takes Oyle's advice.</summary>
    IEnumerable Reach(string target)
    {
        var advice = new Queue<string>(["Upgrade/Upgrade", "Install", "Install"]);
        string[] waysOn = ["MessageBoxKzDialog/Skip", "Box/Later", "Box/OK"];
        float end = Clock.RealNow + Patience, blockedAt = Clock.RealNow;
        while (Clock.RealNow < blockedAt + 0.4f)
        {
            yield return null;
            if (Obstacle(target) is not { } reason) continue;
            if (Clock.RealNow > end) throw new StepFailed(reason);
            while (Find("MessageBoxFleetSuggest") != null && advice.TryDequeue(out var offer))
            {
                yield return Wait.RealSeconds(0.6f);
                if (Find(offer) == null) continue;
                foreach (var wait in Tap(PointName(PlaceOf(offer)))) yield return wait;
            }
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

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

    static string PointName(Vector2 point) => $"{point.X} {Screen.Height - point.Y}";
}

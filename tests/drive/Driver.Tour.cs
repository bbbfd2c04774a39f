using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// For scripts that are there for their pictures.
sealed partial class Driver
{
    /// <summary>A picture once nothing slides, fades or is being written any more. What moves for ever is taken as it is.</summary>
    static IEnumerable View(string name)
    {
        const float calm = 0.3f, longest = 3;
        var seen = Writing();
        for (float began = Clock.RealNow, changed = began; Clock.RealNow < changed + calm && Clock.RealNow < began + longest;)
        {
            foreach (var wait in Idle()) yield return wait;
            var now = Writing();
            if (GameClient.isInWaiting || !now.SequenceEqual(seen)) (seen, changed) = (now, Clock.RealNow);
        }
        foreach (var wait in Picture(name)) yield return wait;
    }

    static List<(int Letters, Vector2 Place)> Writing() =>
        [.. Everywhere<Text>().Select(text => (text.Content.Length, PlaceOf(text.Object)))];
}

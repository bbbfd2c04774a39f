using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A finger or button going down on something. It becomes a tap when it is neither held for long nor dragged away.</summary>
public struct Press
{
    const float longestTap = 0.5f, farthestTap = 12;

    float began;

    public void Begin() => began = Clock.RealNow;

    /// <summary>Whether it was held for longer. It ended at some time in the last frame, which may be a long one on a slow machine.</summary>
    public readonly bool WasHeld(float seconds) => Clock.RealNow - Clock.RealDelta - began > seconds;

    public readonly bool IsTap(PointerEvent release) =>
        !WasHeld(longestTap) && Vector2.Distance(release.Position, release.PressPosition) <= farthestTap;
}

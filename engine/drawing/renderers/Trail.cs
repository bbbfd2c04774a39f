using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>The band that a moving object leaves behind: it begins at the object and ends where it was some time ago.</summary>
public sealed class Trail : LineRenderer
{
    readonly List<float> births = [];

    /// <summary>How many seconds of game time a point lives.</summary>
    public float Time { get; set; } = 0.5f;

    /// <summary>A new point is kept whenever the object has come this far.</summary>
    public float Step { get; set; } = 10;

    /// <summary>Erases it. Whoever gives the object a new life elsewhere calls this, or a line crosses the field.</summary>
    public void Clear()
    {
        Points.Clear();
        births.Clear();
    }

    protected override void Disabled() => Clear();

    // The first point is the object's own, the second the youngest that stays.
    protected override void Late()
    {
        var here = Object.Position2;
        if (Points.Count > 0) Points[0] = here;
        if (Points.Count < 2 || Vector2.DistanceSquared(Points[1], here) >= Step * Step)
        {
            Points.Insert(0, here);
            births.Insert(0, Clock.Now);
        }
        while (births.Count > 0 && Clock.Now - births[^1] > Time)
        {
            births.RemoveAt(births.Count - 1);
            Points.RemoveAt(Points.Count - 1);
        }
    }
}

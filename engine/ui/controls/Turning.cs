namespace Lampwarden.Engine;

/// <summary>Turns its object clockwise for as long as it is seen: something is on its way.</summary>
public sealed class Turning : Component
{
    /// <summary>Seconds for a round, in real time.</summary>
    public float Round { get; set; } = 1;

    protected override void Frame() => Object.LocalAngle -= 360 * Clock.RealDelta / Round;
}

namespace Lampwarden.Engine;

/// <summary>What a step-wise task can wait for. Asked once a frame, from the next frame on.</summary>
public abstract class Wait
{
    public abstract bool IsOver { get; }

    /// <summary>Seconds of game time: stands still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new UntilTime(Clock.Now + seconds, isReal: false);
    public static Wait RealSeconds(float seconds) => new UntilTime(Clock.RealNow + seconds, isReal: true);
    public static Wait Until(Func<bool> condition) => new UntilTrue(condition);

    /// <summary>Background work; whoever waits has to look for its result or its error.</summary>
    public static Wait For(Task work) => new UntilTrue(() => work.IsCompleted);

    sealed class UntilTime(float end, bool isReal) : Wait
    {
        readonly int windings = Clock.Windings;
        public override bool IsOver => (isReal ? Clock.RealNow : Clock.Now) >= end || windings != Clock.Windings;
    }

    sealed class UntilTrue(Func<bool> condition) : Wait { public override bool IsOver => condition(); }
}

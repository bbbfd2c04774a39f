namespace Lampwarden.Engine;

/// <summary>What a step-wise task can wait for. Asked once a frame, from the next frame on.</summary>
public abstract class Wait
{
    public abstract bool IsOver { get; }

    /// <summary>Seconds of game time: stands still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new UntilGameTime(Clock.Now + seconds);
    public static Wait RealSeconds(float seconds) => new UntilRealTime(Clock.RealNow + seconds);
    public static Wait Until(Func<bool> condition) => new UntilTrue(condition);

    /// <summary>Background work; whoever waits looks for its result or its error himself.</summary>
    public static Wait For(Task work) => new UntilTrue(() => work.IsCompleted);

    sealed class UntilGameTime(float end) : Wait { public override bool IsOver => Clock.Now >= end; }
    sealed class UntilRealTime(float end) : Wait { public override bool IsOver => Clock.RealNow >= end; }
    sealed class UntilTrue(Func<bool> condition) : Wait { public override bool IsOver => condition(); }
}

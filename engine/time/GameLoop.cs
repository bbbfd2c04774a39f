using System.Collections.Concurrent;

namespace Lampwarden.Engine;

/// <summary>
/// One frame, in its fixed order. The window calls <see cref="Step"/> for every picture; a test calls it as fast as
/// the processor allows.
/// </summary>
public static class GameLoop
{
    // Filled in by the window: without one nobody draws.
    internal static Action? Draw { get; set; }

    static readonly ConcurrentQueue<Action> posted = [];

    public static bool IsQuitting { get; private set; }

    /// <summary>For other threads: does it at the start of the next frame, on the main thread.</summary>
    public static void Post(Action action) => posted.Enqueue(action);

    public static void Step(float realDelta)
    {
        Costs.BeginFrame();
        Clock.Advance(realDelta);
        Log.DeliverWaiting();
        DoPosted();
        Scene.Advance();
        Input.Step();
        Pointer.Step();
        Life.StartPending();
        Collisions.NoteStarts();
        Life.CallFrames();
        Routine.StepAll();
        Tween.StepAll();
        Life.StartPending();
        if (Clock.Delta > 0)
        {
            Avoidance.Step(Clock.Delta);
            Collisions.Step();
        }
        Life.StartPending();
        Life.CallLates();
        UiLayout.Step();
        UiView.Prepare();
        Costs.EndRules();
        if (Draw != null) Draw();
        else Stage.ForgetTheGone();
    }

    /// <summary>Whoever keeps dice or a pool of its own from one battle to the next begins anew at this.</summary>
    public static event Action? Rewound;

    /// <summary>
    /// Between two battles that are to run alike: clocks and frame count show 0, the dice begin at this seed, the pools are
    /// empty. A time near 0 is exact and a late one is not, so the same seed alone would not give the same battle.
    /// </summary>
    public static void Rewind(int seed)
    {
        Clock.WindBack();
        Dice.Seed(seed);
        Rewound?.Invoke();
    }

    static void DoPosted()
    {
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var action); count--)
        {
            try { action(); }
            catch (Exception error) { Log.Exception(error, "Result of background work"); }
        }
    }

    /// <summary>Ends the program after this frame; everybody hears Paused and then Quit first.</summary>
    public static void Quit() => IsQuitting = true;

    internal static void Close()
    {
        Pointer.Selected = null;    // what is being written is done, as if the player had clicked elsewhere
        Life.TellPaused(true);
        Life.TellQuit();
    }
}

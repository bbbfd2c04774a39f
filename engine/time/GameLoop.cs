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
        Draw?.Invoke();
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
        Life.TellPaused(true);
        Life.TellQuit();
    }
}

namespace Lampwarden.Engine;

/// <summary>
/// One frame, in its fixed order. The window calls <see cref="Step"/> for every picture; a test calls it as fast as
/// the processor allows.
/// </summary>
public static class GameLoop
{
    // Filled in by the window: without one nobody draws.
    internal static Action? Draw { get; set; }

    public static bool IsQuitting { get; private set; }

    public static void Step(float realDelta)
    {
        Clock.Advance(realDelta);
        Log.DeliverWaiting();
        Scene.Advance();
        Input.Step();
        Pointer.Step();
        Life.StartPending();
        Life.CallFrames();
        Routine.StepAll();
        Tween.StepAll();
        Life.StartPending();
        Life.StartPending();
        Life.CallLates();
        UiLayout.Step();
        UiView.Prepare();
        Draw?.Invoke();
    }

    /// <summary>Ends the program after this frame; everybody hears Paused and then Quit first.</summary>
    public static void Quit() => IsQuitting = true;

    internal static void Close()
    {
        Life.TellPaused(true);
        Life.TellQuit();
    }
}

using MoonSharp.Interpreter;
using MoonSharp.Interpreter.Debugging;

namespace Lampwarden.Game;

/// <summary>
/// Counts the steps of running scripts and ends the one that does not come to an end by itself. Its function is not
/// called again: it would stop the game for a second every time.
/// </summary>
sealed class LuaWatch : IDebugger
{
    // About a second on a plain machine.
    const int longestRun = 50_000_000;

    readonly HashSet<Closure> forbidden = [];
    int steps;

    public void Begin() => steps = 0;
    public bool IsOver => steps > longestRun;

    public void Forbid(DynValue function)
    {
        if (function?.Function is { } closure) forbidden.Add(closure);
    }

    public bool HasStopped(DynValue function) => forbidden.Count > 0 && function.Function is { } closure && forbidden.Contains(closure);

    // Asked before every step. It goes on failing until the scripts are left, so that none can catch it.
    bool IDebugger.IsPauseRequested() => ++steps > longestRun ? throw new ScriptRuntimeException("It does not come to an end and was stopped.") : false;

    DebuggerAction IDebugger.GetAction(int ip, SourceRef sourceref) => new() { Action = DebuggerAction.ActionType.Run };
    bool IDebugger.SignalRuntimeException(ScriptRuntimeException ex) => false;
    DebuggerCaps IDebugger.GetDebuggerCaps() => 0;
    List<DynamicExpression> IDebugger.GetWatchItems() => [];
    void IDebugger.SetDebugService(DebugService debugService) { }
    void IDebugger.SetSourceCode(SourceCode sourceCode) { }
    void IDebugger.SetByteCode(string[] byteCode) { }
    void IDebugger.SignalExecutionEnded() { }
    void IDebugger.Update(WatchType watchType, IEnumerable<WatchItem> items) { }
    void IDebugger.RefreshBreakpoints(IEnumerable<SourceRef> refs) { }
}

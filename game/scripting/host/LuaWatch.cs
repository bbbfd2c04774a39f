using System.Runtime.CompilerServices;
using MoonSharp.Interpreter;
using MoonSharp.Interpreter.Debugging;

namespace Lampwarden.Game;

/// <summary>
/// Looks on while scripts run and ends the one that does not come to an end by itself, calls itself without end or fills
/// the memory. Its function is not called again: it would stop the game for a second every time.
/// </summary>
sealed class LuaWatch : IDebugger
{
    // The limits of one call from the game. So many steps take about a second on a plain machine; some steps take long.
    const int mostSteps = 50_000_000, mostMilliseconds = 3000, mostStack = 64 << 10;
    const long mostMemory = 256 << 20, memoryStep = 32 << 20;

    readonly HashSet<Closure> forbidden = [];
    int steps;
    long timeBefore, memoryBefore, nextLookAtMemory;
    TimeSpan workBefore;
    nint stackBefore;
    string verdict;

    public bool IsOver => verdict != null;

    public void Begin()
    {
        steps = 0;
        timeBefore = Environment.TickCount64;
        stackBefore = StackNow();
        verdict = null;
        workBefore = Environment.CpuUsage.TotalTime;
        (memoryBefore, nextLookAtMemory) = (GC.GetTotalMemory(false), GC.GetAllocatedBytesForCurrentThread() + memoryStep);
    }

    public void Forbid(DynValue function)
    {
        if (function?.Function is { } closure) forbidden.Add(closure);
    }

    public bool HasStopped(DynValue function) => forbidden.Count > 0 && function.Function is { } closure && forbidden.Contains(closure);

    // Asked by the interpreter before every step. Once a limit is passed it fails until the scripts are left, so that none can catch
    // it.
    bool IDebugger.IsPauseRequested()
    {
        if ((++steps & 7) == 0) Look();
        return verdict == null ? false : throw new ScriptRuntimeException(verdict);
    }

    void Look()
    {
        if (steps > mostSteps || TakesLong()) verdict = "It does not come to an end and was stopped.";
        if (stackBefore - StackNow() > mostStack) verdict = "It calls itself without end and was stopped.";
        if (GC.GetAllocatedBytesForCurrentThread() < nextLookAtMemory) return;
        nextLookAtMemory = GC.GetAllocatedBytesForCurrentThread() + memoryStep;
        if (GC.GetTotalMemory(false) - memoryBefore > mostMemory) verdict = "It fills the memory and was stopped.";
    }

    // Whether a call takes too long. No script is to blame for the time that a busy machine spends on something else.
    bool TakesLong() => Environment.TickCount64 - timeBefore > mostMilliseconds &&
        (Environment.CpuUsage.TotalTime - workBefore).TotalMilliseconds > mostMilliseconds;

    // How deep the stack is, by the address of a variable: it grows downwards.
    static nint StackNow()
    {
        byte here = 0;
        return Unsafe.ByteOffset(ref Unsafe.NullRef<byte>(), ref here);
    }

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

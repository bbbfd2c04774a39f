using System.Collections;
using Lampwarden.Engine;
using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>
/// What scripts can wait for within a coroutine. WrapLuaCoroutine(function, …) starts one and returns it, for
/// StopCoroutine.
/// </summary>
sealed class LuaWaits(LuaState state, Component tasks)
{
    readonly Dictionary<Coroutine, Routine> waiting = [];

    public void Open()
    {
        Add("WaitForSeconds", arguments => Wait.Seconds(Number(arguments, "WaitForSeconds")));
        Add("WaitForSecondsRealtime", arguments => Wait.RealSeconds(Number(arguments, "WaitForSecondsRealtime")));
        Add("WaitForFixedUpdate", _ => Wait.Seconds(Clock.FixedStep));
        Add("WaitForEndOfFrame", _ => null);
        Add("Yield", arguments => arguments.Count > 0 && arguments[0].Type == DataType.UserData ? arguments[0].UserData.Object as Wait : null);
        state.Define("WrapLuaCoroutine", (_, arguments) =>
        {
            var coroutine = state.CreateCoroutine(arguments.AsType(0, "WrapLuaCoroutine", DataType.Function));
            coroutine.Resume(arguments.GetArray(1));
            return DynValue.NewCoroutine(coroutine);
        });
        state.Define("StopCoroutine", (_, arguments) =>
        {
            if (waiting.Remove(arguments.AsType(0, "StopCoroutine", DataType.Thread).Coroutine, out var routine)) routine.Stop();
            return DynValue.Void;
        });
    }

    static float Number(CallbackArguments arguments, string function) => (float)arguments.AsType(0, function, DataType.Number).Number;

    void Add(string name, Func<CallbackArguments, Wait> choose) => state.Define(name, (context, arguments) =>
    {
        if (context.GetCallingCoroutine() is not { State: CoroutineState.Running } coroutine)
            throw new ScriptRuntimeException(name + " belongs into a coroutine.");
        waiting[coroutine] = tasks.Run(GoOnAfter(choose(arguments), coroutine));
        return DynValue.NewYieldReq([]);
    });

    IEnumerator GoOnAfter(Wait wait, Coroutine coroutine)
    {
        yield return wait;
        waiting.Remove(coroutine);
        state.Resume(coroutine);
    }
}

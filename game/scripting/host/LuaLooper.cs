using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Functions of the scripts that are called again and again.</summary>
public sealed class LuaEvent
{
    readonly List<LuaFunction> listeners = [];

    public void Add(LuaFunction listener) => listeners.Add(listener);
    public void Remove(LuaFunction listener) => listeners.RemoveAll(l => l.Value.Equals(listener.Value));

    internal void Call()
    {
        foreach (var listener in listeners.ToArray())
        {
            try { listener.Call(); }
            catch (LuaError error) { TavoLog.Exception(error); }
        }
    }
}

/// <summary>
/// Gives scripts their share of every frame: the events UpdateEvent, LateUpdateEvent and FixedUpdateEvent, each with
/// Add(function) and Remove(function).
/// </summary>
public class LuaLooper : Component
{
    readonly LuaEvent update = new(), lateUpdate = new(), fixedUpdate = new();
    FixedSteps steps;

    internal void Begin(LuaState lua)
    {
        lua.Define("UpdateEvent", update);
        lua.Define("LateUpdateEvent", lateUpdate);
        lua.Define("FixedUpdateEvent", fixedUpdate);
    }

    protected override void Frame()
    {
        for (var due = steps.Due(); due > 0; due--) fixedUpdate.Call();
        update.Call();
    }

    protected override void Late() => lateUpdate.Call();
}

/// <summary>Counts equal steps of time in frames of any length.</summary>
struct FixedSteps
{
    float time;

    public int Due()
    {
        time += Clock.Delta;
        var due = (int)(time / Clock.FixedStep);
        time -= due * Clock.FixedStep;
        return due;
    }
}

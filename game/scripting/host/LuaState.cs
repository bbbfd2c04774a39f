using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>What went wrong in a script, with its place: "Lua/Skill/SkillFrost.lua:12  attempt to …".</summary>
public partial class LuaError(string message, Exception cause = null) : Exception(Told(message), cause)
{
    public string Place => Message.Split("  ")[0];

    // The interpreter says "Skill/SkillFrost:(12,3-9): …".
    static string Told(string message) => InterpretersPlace().Replace(message, "Lua/$1.lua:$2  ");
    [GeneratedRegex(@"^(.+?):\((\d+),.*?\): ")] private static partial Regex InterpretersPlace();
}

/// <summary>
/// The interpreter. Scripts reach the language itself, each other, and what <see cref="LuaClasses"/> lists: no files,
/// no processes, no code made from texts.
/// </summary>
public sealed class LuaState
{
    const CoreModules allowed = CoreModules.Preset_HardSandbox | CoreModules.Metatables | CoreModules.ErrorHandling |
        CoreModules.Coroutine | CoreModules.OS_Time;

    // How compiled code begins, as bytes and as text. It could do what the language cannot.
    const byte compiled = 0x1B;
    const string compiledAsText = "MoonSharp_dump_b64::";

    static readonly ConditionalWeakTable<Script, LuaState> states = [];

    readonly Script script = new(allowed);
    readonly TavoLuaLoader loader;
    readonly Dictionary<string, DynValue> modules = [];

    /// <param name="tasks">Whom the waits of scripts belong to.</param>
    public LuaState(TavoLuaLoader loader, Component tasks)
    {
        this.loader = loader;
        states.Add(script, this);
        script.Options.DebugPrint = text => TavoLog.Info(text);
        script.Globals.Get("string").Table.Remove("dump");

        modules["bit"] = script.Globals.Get("bit32");
        modules["cjson"] = LuaJson.Module(script, isSafe: false);
        modules["cjson.safe"] = LuaJson.Module(script, isSafe: true);
        Define("require", (_, arguments) => Require(arguments.AsType(0, "require", DataType.String).String));

        LuaClasses.Open(script.Globals);
        new LuaWaits(this, tasks).Open();
    }

    /// <summary>The state that an interpreter belongs to.</summary>
    internal static LuaState Of(Script script) => states.TryGetValue(script, out var state) ? state : null;

    /// <summary>Makes something of the game known to the scripts under a name.</summary>
    internal void Define(string name, object value) => script.Globals[name] = value;
    internal void Define(string name, Func<ScriptExecutionContext, CallbackArguments, DynValue> function) =>
        script.Globals[name] = DynValue.NewCallback(function, name);

    // ---- files ----

    /// <summary>Runs a file, each time that it is asked for.</summary>
    public void DoFile(string name) => Run(name);

    // "require", as the language has it: runs a file once, with "." between the folders, and gives everybody the same result.
    DynValue Require(string name)
    {
        if (modules.TryGetValue(name, out var known)) return known;
        try
        {
            var result = Run(name.Replace('.', '/'));
            return modules[name] = result.IsNil() ? DynValue.True : result;
        }
        catch (LuaError error)
        {
            throw new ScriptRuntimeException(error.Message);
        }
    }

    DynValue Run(string name)
    {
        var bytes = loader.ReadFile(name) ?? throw new LuaError($"cannot open {name}: No such file or directory");
        var text = Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
        if (text.StartsWith((char)compiled) || text.StartsWith(compiledAsText, StringComparison.Ordinal))
            throw new LuaError(name + " is no readable script.");
        try { return script.DoString(text, null, name); }
        catch (Exception error) when (error is not LuaError) { throw Explain(error); }
    }

    // ---- what the scripts have defined ----

    /// <summary>A global table, or null and a line in the log.</summary>
    public LuaTable GetTable(string name) =>
        Find(name) is { Type: DataType.Table } table ? new LuaTable(this, table) : Missing<LuaTable>("table", name);

    /// <summary>A function by its name, or within tables: "Module.Function". Null when there is none.</summary>
    public LuaFunction GetFunction(string name, bool complain = false) =>
        AsFunction(Find(name)) ?? (complain ? Missing<LuaFunction>("function", name) : null);

    internal LuaFunction AsFunction(DynValue value) =>
        value.Type is DataType.Function or DataType.ClrFunction ? new LuaFunction(this, value) : null;

    DynValue Find(string name)
    {
        var found = DynValue.NewTable(script.Globals);
        foreach (var part in name.Split('.'))
        {
            if (found.Type != DataType.Table) return DynValue.Nil;
            found = found.Table.Get(part);
        }
        return found;
    }

    static T Missing<T>(string kind, string name) where T : class
    {
        TavoLog.Warning($"The scripts have no {kind} \"{name}\".");
        return null;
    }

    // ---- calls ----

    internal DynValue ToScript(object value) => value switch
    {
        LuaTable table => table.Value,
        LuaFunction function => function.Value,
        Mortal { IsDestroyed: true } => DynValue.Nil,
        _ => DynValue.FromObject(script, value),
    };

    internal DynValue Call(DynValue function, DynValue[] arguments)
    {
        try { return script.Call(function, arguments); }
        catch (Exception error) when (error is not LuaError) { throw Explain(error); }
    }

    internal DynValue Resume(Coroutine coroutine, params DynValue[] arguments)
    {
        try { return coroutine.Resume(arguments); }
        catch (Exception error) when (error is not LuaError) { throw Explain(error); }
    }

    internal Coroutine CreateCoroutine(DynValue function) => script.CreateCoroutine(function).Coroutine;

    static LuaError Explain(Exception error) => new((error as InterpreterException)?.DecoratedMessage ?? error.Message, error);

    /// <summary>Frees what scripts no longer use.</summary>
    public void Collect() => GC.Collect();
}

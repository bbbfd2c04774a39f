using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>A table of the scripts: a module, a class, or an object of one.</summary>
public sealed class LuaTable
{
    readonly LuaState state;

    internal LuaTable(LuaState state, DynValue value)
    {
        this.state = state;
        Value = value;
    }

    internal DynValue Value { get; }

    /// <summary>
    /// A function of the table itself or of its class; null when there is none. An object is the first argument of its methods.
    /// </summary>
    public LuaFunction GetFunction(string name) => state.AsFunction(Get(name));

    public string GetText(string name) => Get(name).CastToString();
    public bool GetBool(string name, bool whenMissing = false) => Get(name) is var value && value.IsNil() ? whenMissing : value.CastToBool();

    // A value of the table. What an object lacks, its metatable may name: another table to look in, or a function to ask.
    DynValue Get(string name)
    {
        var at = Value;
        while (at is { Type: DataType.Table })
        {
            if (at.Table.Get(name) is var own && own.IsNotNil()) return own;
            var next = at.Table.MetaTable?.Get("__index");
            if (next is { Type: DataType.Function }) return state.Call(next, [at, DynValue.NewString(name)]).ToScalar();
            at = next;
        }
        return DynValue.Nil;
    }
}

/// <summary>A function of the scripts. Whoever calls it often should keep it.</summary>
public sealed class LuaFunction
{
    // Arrays for arguments, used again for every call: the interpreter has copied them before anything else can call.
    static readonly DynValue[] none = [], one = new DynValue[1], two = new DynValue[2];

    readonly LuaState state;

    internal LuaFunction(LuaState state, DynValue value)
    {
        this.state = state;
        Value = value;
    }

    internal DynValue Value { get; }

    public void Call() => state.Call(Value, none);

    public void Call(object argument)
    {
        one[0] = state.ToScript(argument);
        state.Call(Value, one);
    }

    public void Call(object first, object second)
    {
        var (a, b) = (state.ToScript(first), state.ToScript(second));
        (two[0], two[1]) = (a, b);
        state.Call(Value, two);
    }

    public void Call(params object[] arguments) => Run(arguments);

    /// <summary>The result as a value of the type; nil becomes 0, false or null.</summary>
    public T Invoke<T>(params object[] arguments) => (T)(Convert(Run(arguments).ToScalar(), typeof(T)) ?? default(T));

    public object[] InvokeAll(params object[] arguments) => Run(arguments) switch
    {
        { Type: DataType.Tuple } several => [.. several.Tuple.Select(v => v.ToObject())],
        { Type: DataType.Void } => [],
        var single => [single.ToObject()],
    };

    DynValue Run(object[] arguments) => state.Call(Value, Array.ConvertAll(arguments, state.ToScript));

    object Convert(DynValue value, Type type) =>
        value.IsNil() ? null :
        type == typeof(LuaTable) ? value.Type == DataType.Table ? new LuaTable(state, value) : null :
        type == typeof(LuaFunction) ? state.AsFunction(value) :
        value.ToObject(type);
}

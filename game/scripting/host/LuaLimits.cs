using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>
/// Keeps functions of the language from making something enormous in a single step, in which no <see cref="LuaWatch"/>
/// could stop them.
/// </summary>
static class LuaLimits
{
    /// <summary>The most characters of a text, or values of a list, that a script may make at once.</summary>
    public const int Most = 2_000_000;

    // How large a result each function would make of its arguments.
    static readonly Dictionary<string, Func<CallbackArguments, double>> sizes = new()
    {
        ["string.rep"] = a => (Length(a[0]) + Length(a[2])) * Number(a[1]),
        ["string.gsub"] = a => Length(a[0]) * (a[2].Type == DataType.Table ? Longest(a[2].Table) : Length(a[2])),
        ["string.byte"] = a => Length(a[0]),
        ["table.concat"] = a => Count(a[0]) + (a[0].Type == DataType.Table ? a[0].Table.Values.Sum(Length) + a[0].Table.Length * Length(a[1]) : 0),
        ["table.unpack"] = a => Math.Max(Count(a[0]), Number(a[2]) - Number(a[1])),
        ["unpack"] = a => Math.Max(Count(a[0]), Number(a[2]) - Number(a[1])),
        ["table.insert"] = a => Count(a[0]),
        ["table.remove"] = a => Count(a[0]),
        ["table.sort"] = a => Count(a[0]),
    };

    // Replaces the interpreter's own xpcall, which calls the handler from within the failure: stopping the handler there is one more
    // failure to handle.
    const string xpcall = """
        local pcall = pcall
        local function finish(handler, ok, ...)
          if ok then return true, ... end
          return false, (select(2, pcall(handler, ...)))
        end
        function xpcall(f, handler, ...) return finish(handler, pcall(f, ...)) end
        """;

    // How many values a list has. A script can give it a length of its own by "__len", so such a table counts as endless.
    static double Count(DynValue list) =>
        list.Type != DataType.Table ? 0 : list.Table.MetaTable?.RawGet("__len") != null ? double.MaxValue : list.Table.Length;

    static double Length(DynValue value) => value.Type == DataType.String ? value.String.Length : 0;
    static double Longest(Table table) => table.Values.Select(Length).DefaultIfEmpty().Max();
    static double Number(DynValue value) => value.CastToNumber() ?? 0;

    public static void Set(Table globals)
    {
        globals.OwnerScript.DoString(xpcall);
        foreach (var (path, size) in sizes)
        {
            var name = path[(path.IndexOf('.') + 1)..];
            var home = name == path ? globals : globals.Get(path.Split('.')[0]).Table;
            var function = home.Get(name).Callback.ClrCallback;
            home[name] = DynValue.NewCallback((context, arguments) =>
                size(arguments) <= Most ? function(context, arguments) : throw new ScriptRuntimeException($"{path}: that would be too much."), name);
        }
    }
}

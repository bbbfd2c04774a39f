using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>
/// Keeps functions of the language from making something enormous in a single step, in which no <see cref="LuaWatch"/>
/// could stop them.
/// </summary>
static class LuaLimits
{
    /// <summary>Characters of a text, or values of a list.</summary>
    public const int Most = 2_000_000;

    // How much each would make of its arguments.
    static readonly Dictionary<string, Func<CallbackArguments, double>> sizes = new()
    {
        ["string.rep"] = a => (Length(a[0]) + Length(a[2])) * Number(a[1]),
        ["string.gsub"] = a => Length(a[0]) * (a[2].Type == DataType.Table ? Longest(a[2].Table) : Length(a[2])),
        ["string.byte"] = a => Length(a[0]),
        ["table.concat"] = a => a[0].Type == DataType.Table ? a[0].Table.Values.Sum(Length) + a[0].Table.Length * Length(a[1]) : 0,
        ["table.unpack"] = a => Number(a[2]) - Number(a[1]),
        ["unpack"] = a => Number(a[2]) - Number(a[1]),
    };

    static double Length(DynValue value) => value.Type == DataType.String ? value.String.Length : 0;
    static double Longest(Table table) => table.Values.Select(Length).DefaultIfEmpty().Max();
    static double Number(DynValue value) => value.CastToNumber() ?? 0;

    public static void Set(Table globals)
    {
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

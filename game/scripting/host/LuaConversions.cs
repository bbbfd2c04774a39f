using System.Linq.Expressions;
using System.Reflection;
using MoonSharp.Interpreter;

namespace Lampwarden.Game;

/// <summary>Turns functions of scripts into what methods of the game ask for: actions, conditions, comparisons.</summary>
static class LuaConversions
{
    static readonly HashSet<Type> known = [];

    static LuaConversions()
    {
        var converters = Script.GlobalOptions.CustomConverters;
        converters.SetScriptToClrCustomConversion(DataType.Function, typeof(LuaFunction), Function);
        converters.SetScriptToClrCustomConversion(DataType.Table, typeof(LuaTable),
            value => new LuaTable(LuaState.Of(value.Table.OwnerScript), value));
        converters.SetClrToScriptCustomConversion<LuaFunction>((_, function) => function.Value);
        converters.SetClrToScriptCustomConversion<LuaTable>((_, table) => table.Value);
    }

    static LuaFunction Function(DynValue value) => LuaState.Of(value.Function.OwnerScript).AsFunction(value);

    /// <summary>Learns the kinds of functions that a class takes.</summary>
    public static void ForMembersOf(Type type)
    {
        foreach (var method in type.GetMethods())
            foreach (var parameter in method.GetParameters()) Learn(parameter.ParameterType);
        foreach (var field in type.GetFields()) Learn(field.FieldType);
    }

    static void Learn(Type type)
    {
        if (!typeof(Delegate).IsAssignableFrom(type) || type.IsAbstract || type.ContainsGenericParameters || !known.Add(type)) return;
        var make = MakerOf(type);
        Script.GlobalOptions.CustomConverters.SetScriptToClrCustomConversion(DataType.Function, type, value => make(Function(value)));
    }

    // function => (a, b) => function.Invoke<Result>(a, b)
    static Func<LuaFunction, Delegate> MakerOf(Type type)
    {
        var wanted = type.GetMethod("Invoke");
        var parameters = wanted.GetParameters().Select(p => Expression.Parameter(p.ParameterType)).ToArray();
        var arguments = Expression.NewArrayInit(typeof(object), parameters.Select(p => Expression.Convert(p, typeof(object))));
        var function = Expression.Parameter(typeof(LuaFunction));
        var call = Expression.Call(function, wanted.ReturnType == typeof(void) ? run : invoke.MakeGenericMethod(wanted.ReturnType), arguments);
        return Expression.Lambda<Func<LuaFunction, Delegate>>(Expression.Convert(Expression.Lambda(type, call, parameters), typeof(Delegate)),
            function).Compile();
    }

    static readonly MethodInfo run = typeof(LuaFunction).GetMethod(nameof(LuaFunction.Call), [typeof(object[])]);
    static readonly MethodInfo invoke = typeof(LuaFunction).GetMethod(nameof(LuaFunction.Invoke), 1, [typeof(object[])]);
}

using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>Another name than its own under which data may ask for a class.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class KindAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>The assemblies in which data may name classes.</summary>
public static class Registry
{
    internal static readonly List<Assembly> Assemblies = [typeof(Registry).Assembly];
    internal static int Version { get; private set; }

    public static void Add(Assembly assembly)
    {
        if (Assemblies.Contains(assembly)) return;
        Assemblies.Add(assembly);
        Version++;
    }
}

/// <summary>
/// Classes below one base by the name that data gives them: weapons, skills, commands, components.
/// Data can reach nothing else.
/// </summary>
public static class Registry<TBase> where TBase : class
{
    static readonly Dictionary<string, Type> types = [];
    static int version = -1;

    public static IReadOnlyCollection<string> Names => Types.Keys;

    public static bool Has(string name) => Types.ContainsKey(name);

    /// <summary>A new one of the class, or null after a logged error.</summary>
    public static TBase? Make(string name) => Find(name) is { } type ? (TBase?)Activator.CreateInstance(type, true) : null;

    /// <summary>The class, or null after a logged error that names the nearest known one.</summary>
    public static Type? Find(string name)
    {
        if (Types.TryGetValue(name, out var type)) return type;
        Log.Error($"No {typeof(TBase).Name} is called \"{name}\".{Mistakes.Hint(name, Types.Keys)}");
        return null;
    }

    static Dictionary<string, Type> Types
    {
        get
        {
            if (version == Registry.Version) return types;
            version = Registry.Version;
            types.Clear();
            foreach (var type in Registry.Assemblies.SelectMany(a => a.GetTypes()))
            {
                if (type.IsAbstract || type.ContainsGenericParameters || !typeof(TBase).IsAssignableFrom(type)) continue;
                types.TryAdd(type.Name, type);
                foreach (var kind in type.GetCustomAttributes<KindAttribute>(false)) types[kind.Name] = type;
            }
            return types;
        }
    }
}

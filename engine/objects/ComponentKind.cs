using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>What the engine knows of a component class, found out once.</summary>
internal sealed class ComponentKind
{
    static readonly Dictionary<Type, ComponentKind> kinds = [];

    ComponentKind(Type type)
    {
        Type = type;
        Order = type.GetCustomAttribute<OrderAttribute>()?.Order ?? 0;
        Companions = type.GetCustomAttribute<NeedsAttribute>()?.Components ?? [];
        HasFrame = Overrides(type, "Frame");
        HasLate = Overrides(type, "Late");
    }

    public Type Type { get; }
    public int Order { get; }
    public Type[] Companions { get; }
    public bool HasFrame { get; }
    public bool HasLate { get; }

    // Made by reflection. A compiled expression would be faster, but the first ship of a kind would wait for it in the middle of a
    // battle.
    public Component Make() => (Component)Activator.CreateInstance(Type, nonPublic: true)!;

    public static ComponentKind Of(Type type)
    {
        if (!kinds.TryGetValue(type, out var kind)) kinds[type] = kind = new ComponentKind(type);
        return kind;
    }

    public static ComponentKind? Named(string className) => Registry<Component>.Find(className) is { } type ? Of(type) : null;

    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
}

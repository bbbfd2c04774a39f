using System.Reflection;

namespace Lampwarden.Engine;

/// <summary>
/// On a class: a value that content can write inside a component, and that each copy gets for itself.
/// On a property outside the engine: content may set it and copies keep it, as with public fields.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A public field or an engine property that belongs to the running game: neither set by content nor copied.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>A field, property or event that content may set.</summary>
sealed class Member
{
    readonly FieldInfo? field;
    readonly MethodInvoker? getter, setter;

    public Member(FieldInfo field)
    {
        this.field = field;
        Name = field.Name;
        Type = field.FieldType;
    }

    public Member(PropertyInfo property)
    {
        getter = MethodInvoker.Create(property.GetMethod!);
        setter = MethodInvoker.Create(property.SetMethod!);
        Name = property.Name;
        Type = property.PropertyType;
    }

    public Member(EventInfo subscription)
    {
        setter = MethodInvoker.Create(subscription.AddMethod!);
        Name = subscription.Name;
        Type = subscription.EventHandlerType!;
    }

    public string Name { get; }
    public Type Type { get; }
    public bool IsEvent => typeof(Delegate).IsAssignableFrom(Type);

    public object? Get(object owner) => field != null ? field.GetValue(owner) : getter!.Invoke(owner);

    public void Set(object owner, object? value)
    {
        if (field != null) field.SetValue(owner, value);
        else setter!.Invoke(owner, value);
    }

    /// <summary>Lets an event, or a public field that holds a handler, call one more.</summary>
    public void Subscribe(object owner, Delegate handler) =>
        Set(owner, field == null && getter == null ? handler : Delegate.Combine((Delegate?)Get(owner), handler));
}

/// <summary>What content may set of one class, and how a new one has it.</summary>
sealed class Members
{
    static readonly Dictionary<Type, Members> known = [];
    readonly Dictionary<string, Member> byName = [];
    object?[]? defaults;

    Members(Type type)
    {
        Type = type;
        const BindingFlags publicOnes = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        for (var at = type; at != null && at != typeof(object) && at != typeof(Mortal); at = at.BaseType)
        {
            var isEngine = at.Assembly == typeof(Members).Assembly;
            foreach (var field in at.GetFields(publicOnes))
                if (!field.IsInitOnly && !field.IsDefined(typeof(NotAuthoredAttribute))) byName.TryAdd(field.Name, new Member(field));
            foreach (var property in at.GetProperties(publicOnes))
                if (property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true } && property.GetIndexParameters().Length == 0
                    && (isEngine ? !property.IsDefined(typeof(NotAuthoredAttribute)) : property.IsDefined(typeof(AuthoredAttribute))))
                    byName.TryAdd(property.Name, new Member(property));
            foreach (var subscription in at.GetEvents(publicOnes)) byName.TryAdd(subscription.Name, new Member(subscription));
        }
        Values = [.. byName.Values.Where(m => !m.IsEvent)];
    }

    public Type Type { get; }
    public Member[] Values { get; }

    /// <summary>As content writes them.</summary>
    public IEnumerable<string> Names => byName.Keys.Select(name => char.ToLowerInvariant(name[0]) + name[1..]);

    public static Members Of(Type type)
    {
        if (!known.TryGetValue(type, out var members)) known[type] = members = new Members(type);
        return members;
    }

    /// <summary>Content may write the first letter small.</summary>
    public Member? Find(string name) =>
        byName.GetValueOrDefault(name) ?? (char.IsLower(name[0]) ? byName.GetValueOrDefault(char.ToUpperInvariant(name[0]) + name[1..]) : null);

    /// <summary>What a new object of the class holds; a copy need not be told that again.</summary>
    public object? DefaultOf(int valueIndex) => (defaults ??= ReadDefaults())[valueIndex];

    object?[] ReadDefaults()
    {
        var fresh = Activator.CreateInstance(Type, nonPublic: true)!;
        if (fresh is Component component) component.Join(SceneObject.Asleep(Type.Name));    // some properties ask the object around them
        return [.. Values.Select(m => m.Get(fresh))];
    }
}

using System.ComponentModel.DataAnnotations;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// The text of this member is the name of an entry of that table: <c>[Names(typeof(InfoBullet))] public string bullet;</c>
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesAttribute(Type table) : Attribute
{
    public Type Table { get; } = table;
}

/// <summary>An object of a table that names others in ways which a mark on a member cannot say.</summary>
public interface INaming
{
    /// <summary>Each a table and the name of an entry there; empty names do not count.</summary>
    IEnumerable<(Type Table, string Name)> Named { get; }
}

/// <summary>
/// For the check of the content. While it is on, every document that is read is kept, so that in the end each mistake
/// can be named with its place: wrong values, words that nobody asked for, names that no table knows.
/// In play it is off and costs nothing.
/// </summary>
public static class XmlReview
{
    static readonly List<XmlNode> documents = [];
    static readonly HashSet<string> asked = [];
    static readonly List<(string Place, Type Table, string Name)> references = [];
    static readonly List<(string Place, object Thing)> things = [];
    static readonly List<XmlNode> parameters = [];
    static Mistakes mistakes;

    public static bool IsOn => mistakes != null;

    public static void Begin()
    {
        Clear();
        mistakes = new Mistakes();
    }

    static void Clear()
    {
        documents.Clear();
        asked.Clear();
        references.Clear();
        things.Clear();
        parameters.Clear();
    }

    /// <summary>Checks every name that other tables gave for an entry of this one.</summary>
    public static void CheckNames(Type table, IReadOnlyCollection<string> known)
    {
        var named = references.Concat(Things<INaming>().SelectMany(n => n.Thing.Named.Select(t => (n.Place, t.Table, t.Name))));
        foreach (var (place, _, name) in named.Where(r => r.Item2 == table))
            if (!string.IsNullOrEmpty(name)) mistakes.UnlessKnown(place, table.Name, name, known);
    }

    /// <summary>All objects of this kind that tables hold, each with its place.</summary>
    public static IEnumerable<(string Place, T Thing)> Things<T>() => things.Where(t => t.Thing is T).Select(t => (t.Place, (T)t.Thing));

    /// <summary>The tables that the game has asked for by their paths, whether they are there or not.</summary>
    public static IEnumerable<string> Asked => asked;

    /// <summary>All that was wrong, and what was read by nobody since <see cref="Begin"/>.</summary>
    public static Mistakes End()
    {
        var all = mistakes;
        foreach (var node in parameters.Where(n => n.Missed.Count == 0)) ExcuseUntouched(node);
        foreach (var document in documents.Where(d => !d.WasUsed)) ExcuseUntouched(document);
        foreach (var document in documents) all.Unread(document);
        mistakes = null;
        Clear();
        return all;
    }

    // Attributes that code reads one by one are judged only where it has read some: whoever makes the thing asks for all of them.
    static void ExcuseUntouched(XmlNode node)
    {
        if (!node.Values.Any(v => v.WasRead && v.Name != "name"))
            foreach (var value in node.Values) value.WasRead = true;
        var isTouched = node.Children.Any(c => c.WasUsed);
        foreach (var child in node.Children)
        {
            if (!isTouched) child.WasUsed = true;
            if (child.WasUsed) ExcuseUntouched(child);
        }
    }

    internal static void Ask(string table)
    {
        if (IsOn) asked.Add(table);
    }

    internal static void Keep(XmlNode document)
    {
        if (IsOn) documents.Add(document);
    }

    internal static void Refer(string place, Type table, string name)
    {
        if (IsOn) references.Add((place, table, name));
    }

    internal static void Made(string place, object thing)
    {
        if (IsOn) things.Add((place, thing));
    }

    /// <summary>Members marked with [Range] keep within it.</summary>
    internal static void Measure(string place, string name, object value, RangeAttribute limits)
    {
        if (!IsOn || value == null) return;
        var number = Convert.ToDouble(value);
        if (number < Convert.ToDouble(limits.Minimum) || number > Convert.ToDouble(limits.Maximum))
            mistakes.Add(place, $"{name} {value} lies outside {limits.Minimum} to {limits.Maximum}.");
    }

    /// <summary>Lists marked with [Length] have as many entries.</summary>
    internal static void Count(string place, string name, int count, LengthAttribute limits)
    {
        if (IsOn && (count < limits.MinimumLength || count > limits.MaximumLength))
            mistakes.Add(place, $"<{name}> has {count} entries in place of {limits.MinimumLength}.");
    }

    internal static void KeepParameters(XmlNode node)
    {
        if (IsOn) parameters.Add(node);
    }

    internal static void Wrong(string place, string what) => mistakes?.Add(place, what);

    internal static void Wrong(Mistakes others) => mistakes?.Add(others);
}

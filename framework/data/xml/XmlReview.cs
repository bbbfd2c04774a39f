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

/// <summary>
/// For the check of the content. While it is on, every document that is read is kept, so that in the end each mistake
/// can be named with its place: wrong values, words that nobody asked for, names that no table knows.
/// In play it is off and costs nothing.
/// </summary>
public static class XmlReview
{
    static readonly List<XmlNode> documents = [];
    static readonly List<(string Place, Type Table, string Name)> references = [];
    static Mistakes mistakes;

    public static bool IsOn => mistakes != null;

    public static void Begin()
    {
        documents.Clear();
        references.Clear();
        mistakes = new Mistakes();
    }

    /// <summary>Checks every name that a member marked with [Names] gave for this table.</summary>
    public static void CheckNames(Type table, ICollection<string> known)
    {
        foreach (var (place, _, name) in references.Where(r => r.Table == table))
            if (name != "" && !known.Contains(name)) mistakes.Unknown(place, table.Name, name, known);
    }

    /// <summary>All that was wrong, and what was read by nobody since <see cref="Begin"/>.</summary>
    public static Mistakes End()
    {
        var all = mistakes;
        foreach (var document in documents) all.Unread(document);
        mistakes = null;
        documents.Clear();
        references.Clear();
        return all;
    }

    internal static void Keep(XmlNode document)
    {
        if (IsOn) documents.Add(document);
    }

    internal static void Refer(string place, Type table, string name)
    {
        if (IsOn) references.Add((place, table, name));
    }

    internal static void Wrong(string place, string what) => mistakes?.Add(place, what);

    internal static void Wrong(Mistakes others) => mistakes?.Add(others);
}

using System.Data;
using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>
/// Writes tables whose rows follow a pattern. A file of content/Rules with the root "Tables" holds them as they are to be
/// read, with these shortcuts:
/// <c>&lt;Each level="2..60"&gt;…&lt;/Each&gt;</c> repeats what is in it, for each number or for each of several words; with
/// two lists the shorter one begins anew. <c>{100 * level}</c> is worked out. <c>if="level % 5 = 0"</c> leaves an element out
/// where it is not so. <c>&lt;Use name="Loot" factor="2"/&gt;</c> stands for all that is in <c>&lt;Shared name="Loot"&gt;</c>,
/// where <c>{factor}</c> is 2 then. A condition compares words in quotes: <c>if="'ship' = 'other'"</c>.
/// </summary>
sealed partial class TableRules(XmlNode file, Mistakes mistakes)
{
    static readonly DataTable calculator = new();

    public IEnumerable<RuleDocument> Write()
    {
        foreach (var table in file.ChildrenNamed("Table"))
            foreach (var document in Fill(table.Children, [])) yield return new RuleDocument(table.Word("path"), document, table);
    }

    IEnumerable<XmlNode> Fill(IEnumerable<XmlNode> nodes, Dictionary<string, string> values)
    {
        foreach (var node in nodes)
        {
            node.WasUsed = true;
            if (node.Find("if") is { } condition && !Equals(Reckon(condition, condition.Text, values), true)) continue;
            switch (node.Name)
            {
                case "Each":
                    foreach (var round in Rounds(Given(node, values)))
                        foreach (var made in Fill(node.Children, With(values, round))) yield return made;
                    break;
                case "Use":
                    var name = node.Word("name");
                    if (file.ChildrenNamed("Shared").FirstOrDefault(s => s.Word("name") == name) is { } shared)
                        foreach (var made in Fill(shared.Children, With(values, Given(node, values)))) yield return made;
                    else mistakes.Unknown(node.Place, "Shared", name, file.ChildrenNamed("Shared").Select(s => s.Word("name")));
                    break;
                default:
                    var copy = node.Begets(node.Name);
                    copy.Text = node.Text.Trim();
                    foreach (var (word, text) in Given(node, values)) copy.Set(word, text);
                    foreach (var child in Fill(node.Children, values)) copy.Add(child);
                    yield return copy;
                    break;
            }
        }
    }

    static string Written(object? result) => result is IFormattable number ? number.ToString("0.####", null) : $"{result}";

    // What stands in the element's attributes, worked out.
    Dictionary<string, string> Given(XmlNode node, Dictionary<string, string> values)
    {
        foreach (var value in node.Values) value.WasRead = true;
        return node.Values.Where(v => v.Name != "if").ToDictionary(v => v.Name,
            v => Formula().Replace(v.Text, f => Written(Reckon(v, f.Groups[1].Value, values))));
    }

    static Dictionary<string, string> With(Dictionary<string, string> outer, Dictionary<string, string> inner) =>
        new(outer.Where(v => !inner.ContainsKey(v.Key)).Concat(inner));

    static IEnumerable<Dictionary<string, string>> Rounds(Dictionary<string, string> each)
    {
        var lists = each.ToDictionary(v => v.Key, v => ListOf(v.Value));
        for (var i = 0; i < lists.Values.Max(l => l.Length); i++) yield return lists.ToDictionary(l => l.Key, l => l.Value[i % l.Value.Length]);
    }

    // "2..60" or "red green blue".
    static string[] ListOf(string text) => text.Split("..") is [var first, var last]
        ? [.. Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1).Select(n => n.ToString())]
        : text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    object? Reckon(XmlValue place, string formula, Dictionary<string, string> values)
    {
        if (values.TryGetValue(formula.Trim(), out var word)) return word;
        try
        {
            return calculator.Compute(Name().Replace(formula, n => values.TryGetValue(n.Value, out var value) ? value : n.Value), null);
        }
        catch (Exception error) when (error is InvalidExpressionException or ArithmeticException)
        {
            mistakes.Add(place.Place, $"{{{formula}}}: {error.Message}");
            return null;
        }
    }

    [GeneratedRegex(@"\{([^}]*)\}")] private static partial Regex Formula();
    [GeneratedRegex(@"\b[a-zA-Z]\w*\b")] private static partial Regex Name();
}

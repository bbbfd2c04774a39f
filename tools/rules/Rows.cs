using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>Short words for reading rows and writing documents. What is wrong is noted, and a harmless value takes its place.</summary>
static class Rows
{
    static Mistakes mistakes = new();

    /// <summary>The row that was read last: the likeliest culprit when a rule fails in a way that nobody foresaw.</summary>
    public static XmlNode? LastRead { get; private set; }

    public static Mistakes BeginMistakes() => mistakes = new Mistakes();

    public static T Wrong<T>(string place, string what, T instead)
    {
        mistakes.Add(place, what);
        return instead;
    }

    public static string Word(this XmlNode row, string name) =>
        (LastRead = row).Find(name)?.Text ?? Wrong(row.Place, $"<{row.Name}> needs \"{name}\".", "1");

    public static string Word(this XmlNode row, string name, string otherwise) => row.Find(name)?.Text ?? otherwise;

    public static string[] Words(this XmlNode row, string name) => row.Word(name, "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static float Number(this XmlNode row, string name) => Number(row.Word(name), row.Place);
    public static float Number(this XmlNode row, string name, float otherwise) => row.Has(name) ? row.Number(name) : otherwise;
    public static float Number(this XmlValue value) => Number(value.Text, value.Place);

    public static int Whole(this XmlNode row, string name) => Whole(row.Word(name), row.Place);
    public static int Whole(this XmlNode row, string name, int otherwise) => row.Has(name) ? row.Whole(name) : otherwise;

    public static float Number(string text, string place) =>
        float.TryParse(text, out var number) ? number : Wrong(place, $"\"{text}\" is no number.", 1);
    public static int Whole(string text, string place) =>
        int.TryParse(text, out var number) ? number : Wrong(place, $"\"{text}\" is no whole number.", 1);

    /// <summary>RRGGBBAA.</summary>
    public static string Color(this XmlNode row, string name) =>
        row.Word(name) is { Length: 8 } text && text.All(char.IsAsciiHexDigit) ? text
            : Wrong(row.Place, $"\"{row.Word(name)}\" is no colour, as 4DCCFFFF.", "FFFFFFFF");

    /// <summary>One of these words; the first of them in place of any other.</summary>
    public static string OneOf(this XmlNode row, string name, string word, IEnumerable<string> known)
    {
        if (known.Contains(word)) return word;
        mistakes.Unknown(row.Find(name)?.Place ?? row.Place, name, word, known);
        return known.First();
    }

    /// <summary>Whether a row says this of itself, where it may say nothing or one of the others.</summary>
    public static bool Says(this XmlNode row, string name, string word, params string[] others) =>
        row.Has(name) && row.OneOf(name, row.Word(name), [word, .. others]) == word;

    public static bool IsTrue(this XmlNode row, string name) => row.Says(name, "true", "false");

    public static int Divisor(this XmlNode row, string name) =>
        row.Whole(name) is > 0 and var number ? number : Wrong(row.Place, $"\"{name}\" must be above 0.", 1);

    /// <summary>An element of a document that follows from this row.</summary>
    public static XmlNode Begets(this XmlNode row, string name) => new(name, row.File, row.Line);

    // ---- writing ----

    /// <summary>A new child: <c>sky.New("Star", ("name", "Wick"), ("size", 2))</c>.</summary>
    public static XmlNode New(this XmlNode parent, string name, params (string Name, object Value)[] values)
    {
        var child = new XmlNode(name);
        child.Set(values);
        parent.Add(child);
        return child;
    }

    public static void Set(this XmlNode node, params (string Name, object Value)[] values)
    {
        foreach (var (name, value) in values) node.Set(name, value.ToString()!);
    }
}

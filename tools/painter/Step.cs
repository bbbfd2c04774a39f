using System.Globalization;
using System.Numerics;

namespace Lampwarden.Tools;

/// <summary>A point of an outline. A soft one only draws the line towards it; R is the thickness there, 0 where none is given.</summary>
readonly record struct Knot(float X, float Y, float R, bool IsSoft);

/// <summary>One line of a recipe: a word, what it works on, and attributes, "name=value" or a bare word.</summary>
sealed class Step
{
    readonly string text;
    readonly Dictionary<string, string> values = [];
    readonly Dictionary<string, string> places = [];    // of attributes that were taken over from another line
    HashSet<string> read = [];

    public Step(string line, string place)
    {
        text = line;
        Place = place;
        var parts = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Word = parts[0];
        Items = [.. parts.Skip(1).Where(part => !part.Contains('='))];
        foreach (var part in parts.Skip(1).Where(part => part.Contains('=')))
        {
            var cut = part.IndexOf('=');
            values[part[..cut]] = part[(cut + 1)..];
        }
    }

    public string Word { get; }
    public string Place { get; }
    public string[] Items { get; }
    public IEnumerable<(string Name, string Value)> Attributes => values.Select(pair => (pair.Key, pair.Value)).Order();

    public bool Has(string name)
    {
        read.Add(name);
        return values.ContainsKey(name) || Items.Contains(name);
    }

    public string Text(string name, string otherwise)
    {
        read.Add(name);
        return values.GetValueOrDefault(name, otherwise);
    }

    public float Number(string name, float otherwise)
    {
        read.Add(name);
        return values.TryGetValue(name, out var text) ? Parse(text, places.GetValueOrDefault(name, Place)) : otherwise;
    }

    /// <summary>The item at this place as a number.</summary>
    public float Number(int index) => index < Items.Length ? Parse(Items[index]) : throw Error($"\"{Word}\" wants {index + 1} numbers.");

    public float[] Numbers(string name) => Text(name, "") is { Length: > 0 } text ? [.. text.Split(',').Select(Parse)] : [];

    public Knot[] Knots => [.. Items.Where(item => item.Contains(',')).Select(ToKnot)];

    public Vector2 Point => Knots is [var first, ..] ? new(first.X, first.Y) : throw Error($"\"{Word}\" wants a point, as in 12,40.");

    /// <summary>The line without its first word.</summary>
    public Step Rest() => new(text[(Word.Length + 1)..], Place);

    /// <summary>
    /// This line with the attributes of another that it does not have itself. What is asked of the new one counts as asked of this.
    /// </summary>
    public Step Over(Step other)
    {
        var added = other.values.Where(pair => !values.ContainsKey(pair.Key)).ToArray();
        var both = new Step(text + string.Concat(added.Select(pair => $" {pair.Key}={pair.Value}")), Place) { read = read };
        foreach (var (name, _) in added) both.places[name] = other.places.GetValueOrDefault(name, other.Place);
        return both;
    }

    /// <summary>The same line for another picture: they are painted at the same time, and each remembers what was asked of it.</summary>
    public Step Copy() => new(text, Place) { read = [.. read] };

    public RecipeError Error(string what) => new(Place, what);

    /// <summary>To be called when the step is done: what nobody asked for by then is a slip of the pen.</summary>
    public void ExpectAllRead()
    {
        string[] unread = [.. values.Keys.Where(name => !read.Contains(name))];
        if (unread.Length > 0)
            throw Error($"\"{string.Join("\" and \"", unread)}\" means nothing to \"{Word}\". Known here: {string.Join(", ", read.Order())}.");
    }

    Knot ToKnot(string text)
    {
        var parts = text.TrimEnd('~').Split(',');
        return new(Parse(parts[0]), Parse(parts[1]), parts.Length > 2 ? Parse(parts[2]) : 0, text.EndsWith('~'));
    }

    float Parse(string text) => Parse(text, Place);

    static float Parse(string text, string place) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw new RecipeError(place, $"\"{text}\" is no number.");
}

using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>A document that the game reads, the path of its file without the ending, and the row that it follows from.</summary>
readonly record struct RuleDocument(string Path, XmlNode Document, XmlNode Row);

/// <summary>Short words for reading rows and writing documents.</summary>
static class Rows
{
    public static string Word(this XmlNode row, string name) =>
        row.Find(name)?.Text ?? throw new RecipeError(row.Place, $"<{row.Name}> needs \"{name}\".");

    public static string Word(this XmlNode row, string name, string otherwise) => row.Find(name)?.Text ?? otherwise;

    public static string[] Words(this XmlNode row, string name) => row.Word(name, "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static float Number(this XmlNode row, string name) => Number(row.Word(name), row.Place);
    public static float Number(this XmlValue value) => Number(value.Text, value.Place);

    public static int Whole(this XmlNode row, string name) => Whole(row.Word(name), row.Place);
    public static int Whole(this XmlNode row, string name, int otherwise) => row.Has(name) ? row.Whole(name) : otherwise;

    public static float Number(string text, string place) => float.TryParse(text, out var number) ? number : throw new RecipeError(place, $"\"{text}\" is no number.");
    public static int Whole(string text, string place) => int.TryParse(text, out var number) ? number : throw new RecipeError(place, $"\"{text}\" is no whole number.");

    public static XmlNode New(this XmlNode parent, string name)
    {
        var child = new XmlNode(name);
        parent.Add(child);
        return child;
    }
}

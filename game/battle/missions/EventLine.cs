using System.Globalization;

namespace Lampwarden.Game;

/// <summary>The fields of a line of an event script; field 0 is the event's name. A missing field or a malformed number throws.</summary>
public class EventLine(string line)
{
    readonly string[] fields = line.Split(',');

    public string Text(int field) => field < fields.Length ? fields[field] : throw new FormatException($"Field {field} is missing.");
    public int Int(int field) => ToInt(Text(field));
    public float Float(int field) => float.Parse(Text(field), NumberStyles.Float, CultureInfo.InvariantCulture);

    /// <summary>A field of several values: "Human_Fighter/Human_Bomber".</summary>
    public string[] Texts(int field) => Text(field).Split('/');
    public int[] Ints(int field) => Array.ConvertAll(Texts(field), ToInt);

    public static int ToInt(string text) => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture);
}

using System.Globalization;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>A unit's values on their way from its row to its documents.</summary>
sealed class UnitRow
{
    readonly Dictionary<string, string> values;

    public UnitRow(string name, XmlNode row)
    {
        Name = name;
        Row = row;
        values = row.Values.ToDictionary(v => v.Name, v => v.Text);
    }

    UnitRow(string name, XmlNode row, Dictionary<string, string> values)
    {
        Name = name;
        Row = row;
        this.values = new(values);
    }

    public string Name { get; }
    public XmlNode Row { get; }
    public UnitRow As(string name, XmlNode? row = null) => new(name, row ?? Row, values);

    // Asking the row as well lets it know which of its words are of use.
    public bool Has(string name) => Row.Find(name) != null | values.ContainsKey(name);
    public string Get(string name) => Has(name) ? values[name] : "";
    public float Number(string name) => Has(name) ? Rows.Number(values[name], Row.Place) : 0;
    public void Set(string name, string value) => values[name] = value;
    public void Set(string name, float value) => values[name] = MathF.Round(value, 3).ToString(CultureInfo.InvariantCulture);

    public void Times(string name, float factor)
    {
        if (Has(name)) Set(name, Number(name) * factor);
    }

    /// <summary>Sets values for what the row itself does not say: "hp=900 defence=30".</summary>
    public void Default(string words)
    {
        foreach (var word in words.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word.Split('=') is [var name, var value]) values.TryAdd(name, value);
    }

    public IEnumerable<(string Name, string Value)> Those(string[] names) => names.Where(Has).Select(name => (name, values[name]));
}

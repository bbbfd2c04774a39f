using System.Text;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What talents, drivers and base skills give to a participant's units: to all, by class, or by name.</summary>
public class PlayerGlobalChars
{
    public class UnitNameChar
    {
        public string name;
        public List<Characteristic> chars = [];
    }

    static readonly List<Characteristic> __empty = [];

    public readonly List<Characteristic> commonChars = [];
    public readonly List<Characteristic>[] defenceTypeChars = [[], [], [], [], [], [], [], []];
    public readonly List<UnitNameChar> nameMatchChars = [];
    public readonly Dictionary<string, UnitNameChar> unitChars = [];

    public void Clear()
    {
        commonChars.Clear();
        foreach (var chars in defenceTypeChars) chars.Clear();
        nameMatchChars.Clear();
        unitChars.Clear();
    }

    public List<Characteristic> GetDefenceTypeChars(DefenceType type) => defenceTypeChars[(int)type];

    public List<Characteristic> GetOrCreateNameMatchChars(string name)
    {
        var entry = nameMatchChars.Find(e => e.name == name);
        if (entry == null) nameMatchChars.Add(entry = new UnitNameChar { name = name });
        return entry.chars;
    }

    public List<Characteristic> GetOrCreateUnitNameChars(string name)
    {
        if (!unitChars.TryGetValue(name, out var entry)) unitChars[name] = entry = new UnitNameChar { name = name };
        return entry.chars;
    }

    public List<Characteristic> FindUnitNameChars(string name) => unitChars.TryGetValue(name, out var entry) ? entry.chars : __empty;

    /// <summary>The characteristics of the first name part, in the order of creation, that occurs in the name.</summary>
    public List<Characteristic> FindNameMatchChars(string name) => nameMatchChars.Find(e => name.Contains(e.name))?.chars ?? __empty;

    /// <summary>Writes all these characteristics into the log.</summary>
    public void Debug()
    {
        var text = new StringBuilder("Common: \n");
        foreach (var c in commonChars) text.Append(Word(c)).Append('\n');
        text.Append("\n\nDefenceType: \n");
        foreach (var type in Enum.GetValues<DefenceType>()) Line(type.ToString(), GetDefenceTypeChars(type));
        text.Append("\n\nNameMatch: \n");
        foreach (var entry in nameMatchChars) Line(entry.name, entry.chars);
        text.Append("\n\nunitChars: \n");
        foreach (var entry in unitChars.Values) Line(entry.name, entry.chars);
        TavoLog.Info(text + "\n");

        static string Word(Characteristic c) => $"{c.type}({c.valueFloat}) ";
        void Line(string name, List<Characteristic> chars) => text.Append($"{name}: {string.Concat(chars.Select(Word))}\n");
    }
}

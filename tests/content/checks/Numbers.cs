using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Numbers that make no sense, ranges that are upside down, colours that are not colours and numbers given twice, wherever an attribute has such a
/// name: in rules, skills, projectiles and tables alike. The limits leave room for things many times larger than any so far.
/// </summary>
static partial class Numbers
{
    static readonly (Regex Name, float Least, float Most)[] senses =
    [
        (Named("quality"), -1, 9),
        (Named("level|[a-z]+Level|stars?"), -1, 200),
        (Named("tonnage|price|income|scale"), 0.001f, 1000),
        (Named("hp"), 0.001f, 1e6f),
        (Named("shieldHp|armorHp"), 0, 1e6f),
        (Named("attack|defence|armor|armorRps|shieldDefence|shieldRps|hpRps|power"), 0, 1e5f),
        (Named("count|attackCount|addCount|limitCount|maxCount(Normal)?|recoverMinutes|point|drop|planet(WithParts)?"), 1, 1e7f),
        (Named("amount|money|step|basic"), 0, 1e7f),
        (Named("weight|skillPoint|skillPrice"), 0, 1000),
        (Named("share"), 0.01f, 1000),
        (Named("speed|moveSpeed|bulletSpeed|range|radius|[a-z]+Radius|width|[a-z]*[dD]istance"), 0, 1e5f),
        (Named("fireRate"), 0, 100),
        (Named("cooldown|duration|playDuration"), 0, 1000),
        (Named("prob|dodge"), -1, 100),
        (Named(".*Percent"), -100, 1000),
    ];

    // Pairs of attributes of which the first must not lie above the second. An upper end below 1 means that there is none.
    static readonly (string Low, string High)[] ends =
        [("min", "max"), ("Min", "Max"), ("addCount", "limitCount"), ("bottom", "top"), ("CLevelReq", "CLevelMax"),
            ("CLevelRelativeReqMin", "CLevelRelativeMax")];

    // Steps that stand side by side, or in rows one below another. Of those that are out of order, some would never be reached.
    static readonly Regex steps = Named(
        "Ranks (ilvl|quality)|(Prefix|Suffix) values|(Rarity|Levels) upTo|Strength at|Guard from|Gift level|Star value");

    static Regex Named(string names) => new($"^({names})$");

    public static void Check(Mistakes mistakes)
    {
        foreach (var file in Sources.Written.Where(f => f.Extension == ".xml" && Tables().IsMatch(f.Path)))
            if (ContentXml.Read(mistakes, file) is { } document) Look(document, mistakes);
    }

    static void Look(XmlNode node, Mistakes mistakes)
    {
        // What a level or a star adds may be less than nothing: a cooldown gets shorter.
        if (node.Name is "AttrLevelUp" or "AttrStarUp") return;
        foreach (var value in node.Values)
        {
            if (value.Name.EndsWith("olor") && !Color().IsMatch(value.Text))
                mistakes.Add(value.Place, $"{value.Name} \"{value.Text}\" is no colour, as 4DCCFF or 4DCCFFFF.");
            if (steps.IsMatch($"{node.Name} {value.Name}")) CheckOrder(value, mistakes);
            if (!float.TryParse(value.Text, out var number)) continue;
            foreach (var (name, least, most) in senses)
                if (name.IsMatch(value.Name) && (number < least || number > most))
                    mistakes.Add(value.Place, $"{value.Name} \"{value.Text}\" makes no sense: it goes from {least} to {most}.");
            if (node.Name == "Quality" && value.Name == "type" && number is < 0 or > 9)
                mistakes.Add(value.Place, $"There is no quality \"{value.Text}\": they go from 0 to 9.");
            foreach (var (low, high) in ends)
                if (value.Name.Contains(low) && node.Find(value.Name.Replace(low, high)) is { } end && float.TryParse(end.Text, out var last) &&
                    number > last && last > 0)
                    mistakes.Add(value.Place, $"{value.Name} \"{value.Text}\" lies above {end.Name} \"{end.Text}\".");
        }
        foreach (var twice in node.Children.Where(child => child.Find("id") is { Text: not ['{', ..] })
            .GroupBy(child => (child.Name, child.Find("id").Text)).SelectMany(same => same.Skip(1)))
            mistakes.Add(twice.Place, $"The id \"{twice.Find("id").Text}\" stands here a second time.");
        foreach (var child in node.Children)
        {
            if (child.Name.EndsWith("Color") && child.Values.Count == 0 && child.Children.Count == 0 && !Color().IsMatch(child.Text))
                mistakes.Add(child.Place, $"<{child.Name}> \"{child.Text}\" is no colour, as 4DCCFF or 4DCCFFFF.");
            Look(child, mistakes);
        }
    }

    static void CheckOrder(XmlValue value, Mistakes mistakes)
    {
        var words = value.Text.Split(' ');
        var above = value.Node.Parent.Children.TakeWhile(row => row != value.Node).LastOrDefault(row => row.Name == value.Node.Name);
        if (words.Length == 1 && above?.Find(value.Name) is { } before) words = [before.Text, .. words];
        foreach (var (last, next) in words.Zip(words.Skip(1)))
            if (float.TryParse(last, out var low) && float.TryParse(next, out var high) && MathF.Abs(high) < MathF.Abs(low))
                mistakes.Add(value.Place, $"{value.Name} \"{next}\" stands after \"{last}\", but each step must be higher than the one before it.");
    }

    [GeneratedRegex("^(Rules|Data/(Config|Define|Info))/")] private static partial Regex Tables();
    [GeneratedRegex("^(#?([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8}))?$")] private static partial Regex Color();
}

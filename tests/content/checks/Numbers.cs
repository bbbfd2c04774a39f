using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Tests.Content;

/// <summary>Numbers outside their sense, wherever an attribute has such a name: in rules, skills, projectiles and tables alike.</summary>
static partial class Numbers
{
    static readonly (Regex Name, float Least, float Most)[] senses =
    [
        (Named("quality"), -1, 9),
        (Named("hp|tonnage|price|income|scale"), 0.001f, 1e7f),
        (Named("attack|defence|armor|armorHp|armorRps|shieldHp|shieldDefence|shieldRps|hpRps|power|amount|weight|count|attackCount"), 0, 1e9f),
        (Named("speed|moveSpeed|bulletSpeed|fireRate|range|radius|aoeRadius|width|cooldown|duration|playDuration|[a-z]+Distance"), 0, 1e5f),
        (Named("prob|dodge"), -1, 100),
    ];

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
            foreach (var (name, least, most) in senses)
                if (name.IsMatch(value.Name) && float.TryParse(value.Text, out var number) && (number < least || number > most))
                    mistakes.Add(value.Place, $"{value.Name} \"{value.Text}\" makes no sense.");
        foreach (var child in node.Children) Look(child, mistakes);
    }

    [GeneratedRegex("^(Rules|Data/(Config|Define|Info))/")] private static partial Regex Tables();
}

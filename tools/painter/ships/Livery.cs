using System.Numerics;

namespace Lampwarden.Tools;

/// <summary>A material of a fleet: its colour, and how it takes light and age.</summary>
sealed record Coat(Vector3 Color, float Gloss, float Metal, float Wear);

/// <summary>
/// The look of a fleet: "livery human" with its lights and one "coat" line for each material. One that is "as" another says only what differs.
/// </summary>
sealed class Livery
{
    readonly Dictionary<string, Coat> coats = [];
    readonly string name, parent;

    public Livery(Recipe recipe, RecipeBook book)
    {
        var heading = recipe.Heading;
        IEnumerable<Step> steps = recipe.Steps;
        if (heading.Has("as"))
        {
            var other = book.Find(heading.Text("as", ""), heading.Place);
            heading = heading.Over(other.Heading);
            steps = other.Steps.Concat(steps);
        }
        name = recipe.Name;
        parent = heading.Text("as", "");
        IsAlive = heading.Has("alive");
        IsPatched = heading.Has("patched");
        var slips = new Slips();
        foreach (var step in steps) slips.Try(step, () => Read(step));
        slips.Tell();
        PatchShare = heading.Number("patches", 0);
        PatchStrength = heading.Number("strength", 0);
        heading.ExpectAllRead();
        Hull = this["hull", heading];
        Trim = this["trim", heading];
        White = this["white", heading];
    }

    void Read(Step step)
    {
        var color = Tone.Light(step.Items[step.Word == "coat" ? 1 : 0]);
        switch (step.Word)
        {
            case "coat": coats[step.Items[0]] = new(color, step.Number("gloss", 0.5f), step.Number("metal", 0), step.Number("wear", 0.5f)); break;
            case "key": Key = color * step.Number(1); break;
            case "above": Sky = color * step.Number(1); break;
            case "below": Bounce = color * step.Number(1); break;
            case "rim": Rim = color * step.Number(1); break;
            case "grime": (Grime, Dirt) = (color, step.Number(1)); break;
            case "lamps": (Glow, Alarm) = (color, Tone.Light(step.Items[1])); break;
            default: throw step.Error($"\"{step.Word}\" belongs to no livery.");
        }
        step.ExpectAllRead();
    }

    /// <summary>Whether lines for a livery of this name are for this one.</summary>
    public bool Is(string other) => other == name || other == parent;

    /// <summary>The fleet was grown, not built: it shines like a beetle.</summary>
    public bool IsAlive { get; }

    /// <summary>The fleet's ships were patched, left and right by different hands.</summary>
    public bool IsPatched { get; }

    public Vector3 Key { get; private set; }
    public Vector3 Sky { get; private set; }
    public Vector3 Bounce { get; private set; }
    public Vector3 Rim { get; private set; }
    public Vector3 Grime { get; private set; }
    public float Dirt { get; private set; }
    public Vector3 Glow { get; private set; }
    public Vector3 Alarm { get; private set; }

    public Coat Hull { get; }
    public Coat Trim { get; }
    public Coat White { get; }

    /// <summary>How many panels have paint of another kind, and how much it shows.</summary>
    public float PatchShare { get; }
    public float PatchStrength { get; }

    public Coat this[string name, Step step] => coats.TryGetValue(name, out var coat) ? coat
        : throw step.Error($"no coat \"{name}\". There are {string.Join(", ", coats.Keys)}.");

    public Vector3 Light(string name) => name switch
    {
        "glow" => Glow,
        "red" => Alarm,
        "white" => Vector3.One,
        "warm" => Tone.Light("FFD08A"),
        _ => Tone.Light(name),
    };
}

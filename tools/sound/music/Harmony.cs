namespace Lampwarden.Tools;

/// <summary>The seven tones of a piece, in half tones from the first.</summary>
sealed class Scale
{
    static readonly Dictionary<string, int[]> known = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["phrygian"] = [0, 1, 3, 5, 7, 8, 10],
        ["thren"] = [0, 1, 3, 4, 6, 8, 10],
    };

    readonly int[] tones;

    /// <summary>The tone that is 1 in the middle of the piano.</summary>
    public int Key { get; }

    public Scale(Step step)
    {
        var name = step.Text("scale", "major");
        if (!known.TryGetValue(name, out var found)) throw step.Error($"there is no scale \"{name}\". There are {string.Join(", ", known.Keys)}.");
        tones = found;
        Key = Piano.Key(step.Text("key", "C") + "4", step);
        if (Key > 65) Key -= 12;
    }

    /// <param name="degree">1 is the first tone, 8 the same an octave higher, 0 the one below 1.</param>
    public int this[int degree]
    {
        get
        {
            var octave = (int)MathF.Floor((degree - 1) / 7f);
            return octave * 12 + tones[degree - 1 - octave * 7];
        }
    }
}

/// <summary>
/// A chord by the degree that it stands on: "6". "5M" and "5m" force a third, "4s" puts the fourth in its place, "1+7"
/// and "1+9" add a tone, "1/3" puts another tone in the bass, "b7" lowers its root.
/// </summary>
sealed class Chord
{
    /// <summary>The chord's tones in half tones from the key, the root first.</summary>
    public int[] Tones { get; }
    public int Bass { get; }

    /// <summary>The tone of the chord that a bass alternates with.</summary>
    public int Fifth => Tones.Min(tone => Above(Bass + 5, tone));

    public Chord(string text, Scale scale, Step step)
    {
        var slash = text.Split('/');
        var added = slash[0].Split('+');
        var name = added[0].TrimStart('b', '^');
        var shift = name == added[0] ? 0 : added[0][0] == 'b' ? -1 : 1;
        var degree = Degree(name.Length == 0 ? "" : name[..1]);
        var root = scale[degree] + shift;
        int[] tones = name[1..] switch
        {
            "" => [root, scale[degree + 2] + shift, scale[degree + 4] + shift],
            "M" => [root, root + 4, root + 7],
            "m" => [root, root + 3, root + 7],
            "s" => [root, root + 5, root + 7],
            _ => throw NoChord(),
        };
        Tones = [.. tones, .. added.Skip(1).Select(more => scale[degree + Degree(more) - 1] + shift)];
        // The bass keeps near the key, so that it does not jump.
        Bass = Above(-6, slash.Length > 1 ? scale[Degree(slash[1])] : root);

        int Degree(string digit) => digit is [>= '1' and <= '9'] ? digit[0] - '0' : throw NoChord();
        RecipeError NoChord() => step.Error($"\"{text}\" is no chord.");
    }

    /// <summary>The same tone in the octave that begins there.</summary>
    static int Above(int lowest, int tone) => lowest + ((tone - lowest) % 12 + 12) % 12;

    /// <summary>The chord laid out so that its voices move as little as they can from where they were, and stay near their place.</summary>
    public int[] Follow(int[]? before, int place)
    {
        int[] best = [];
        var least = float.MaxValue;
        for (var lowest = place - 8; lowest <= place + 4; lowest++)
        {
            if (!Tones.Any(tone => (tone - lowest) % 12 == 0)) continue;
            int[] trial = [.. Tones.Select(tone => Above(lowest, tone)).Distinct().Order()];
            var middle = (float)trial.Average();
            var effort = Math.Abs(middle - place) * (before == null ? 1 : 0.3f);
            if (before != null) effort += trial.Sum(tone => before.Min(old => Math.Abs(old - tone)));
            if (effort < least) (least, best) = (effort, trial);
        }
        return best;
    }
}

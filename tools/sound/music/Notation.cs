namespace Lampwarden.Tools;

readonly record struct Token(string Text, float Beats);

/// <summary>
/// Notes as text: 1 to 7 are tones of the scale, "a" to "d" those of the chord from below, "r" and "f" its bass and what
/// stands a fifth or so above, "*" all of it, "~" all of it for as long as it lasts, "x" a beat, "-" a rest, "_" goes on.
/// "'" and "," are octaves, "^4" and "b7" half tones, "&amp;" joins, "!" is firm and "?" soft. ":2" lasts two beats instead
/// of the line's "step". A tune's name stands for its notes.
/// </summary>
sealed class Notation(Scale scale, int beatsInBar, Func<string, Step?> findTune)
{
    public List<Token> Read(Step line)
    {
        var tokens = new List<Token>();
        var step = line.Number("step", 1);
        var at = 0f;
        foreach (var item in line.Items)
            if (item == "|")
            {
                if (Math.Abs(at / beatsInBar - MathF.Round(at / beatsInBar)) > 0.001f)
                    throw line.Error($"a bar line stands {at % beatsInBar:0.##} beats into a bar.");
            }
            else if (findTune(item) is { } tune) Add(Read(tune.Rest()));
            else
            {
                var parts = item.Split(':');
                if (parts.Length > 1 && !float.TryParse(parts[1], out step)) throw line.Error($"\"{parts[1]}\" is no length.");
                Add([new Token(parts[0], parts[0] == "~" ? 0 : step)]);
                step = line.Number("step", 1);
            }
        return at > 0 || line.Items is ["~"] ? tokens : throw line.Error("there is nothing to play.");

        void Add(List<Token> more)
        {
            tokens.AddRange(more);
            at += more.Sum(token => token.Beats);
        }
    }

    /// <summary>The keys of the piano that a note stands for while the chord lasts.</summary>
    public int[] Keys(string text, Chord chord, Voice voice, int up, Step line)
    {
        if (text.Any(letter => letter is '*' or '~' or >= 'a' and <= 'd')) voice.Laid = chord.Follow(voice.Laid, voice.Register + 5);
        return [.. text.TrimEnd('!', '?').Split('&').SelectMany(note => Tones(note, chord, voice, up, line)).Select(tone => scale.Key + tone)];
    }

    IEnumerable<int> Tones(string note, Chord chord, Voice voice, int up, Step line)
    {
        var name = note.TrimEnd('\'', ',');
        var octaves = 12 * note[name.Length..].Sum(mark => mark == '\'' ? 1 : -1);
        var place = voice.Register + octaves;
        return name switch
        {
            "*" or "~" => voice.Laid!.Select(tone => tone + octaves),
            "x" => [place],
            "r" => [chord.Bass + place],
            "f" => [chord.Fifth + place],
            [var letter and >= 'a' and <= 'd'] when letter - 'a' is var n =>
                [voice.Laid![n % voice.Laid.Length] + n / voice.Laid.Length * 12 + octaves],
            ['b', var digit and >= '1' and <= '7'] => [scale[digit - '0' + up] - 1 + place],
            ['^', var digit and >= '1' and <= '7'] => [scale[digit - '0' + up] + 1 + place],
            [var digit and >= '1' and <= '7'] => [scale[digit - '0' + up] + place],
            _ => throw line.Error($"\"{note}\" is no note."),
        };
    }
}

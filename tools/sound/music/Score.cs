using System.Globalization;

namespace Lampwarden.Tools;

/// <summary>One stroke of a voice, in beats from the beginning of the piece.</summary>
readonly record struct Stroke(float At, float Beats, int[] Keys, float Force, float Level);

/// <summary>Who plays what: an instrument with its place in the room.</summary>
sealed record Voice(Step Heading, string Instrument, List<Stroke> Strokes);

/// <summary>
/// A piece of music as text. "voice" lines say who plays, a "part" has one bar of harmony between bar lines and below it a
/// line for each voice, repeated until the part is full; "form" puts the parts in order.
/// Notes: 1 to 7 are tones of the scale, "a" to "d" those of the chord from below, "r" and "f" its bass and the fifth above,
/// "*" all of it, "x" a beat, "-" a rest, "_" goes on; "'" and "," are octaves, "#4" and "b7" half tones, "&amp;" joins,
/// "!" is firm and "?" soft, ":2" lasts two beats instead of the line's "step". A tune's name stands for its notes.
/// </summary>
sealed class Score
{
    sealed record Part(Step Heading, Chord[][] Bars, List<Step> Lines);

    readonly record struct Token(string Text, float Beats);

    readonly Func<string, Step?> findTune;
    readonly Dictionary<string, Voice> voices = [];
    readonly Dictionary<string, Part> parts = [];
    readonly Dictionary<Voice, int[]> chordBefore = [];
    readonly Scale scale;
    readonly int beatsInBar;

    public float Tempo { get; }
    public float Beats { get; private set; }
    public IEnumerable<Voice> Voices => voices.Values;

    public Score(Step heading, IEnumerable<Step> lines, Func<string, Step?> findTune)
    {
        this.findTune = findTune;
        scale = new Scale(heading);
        Tempo = heading.Number("tempo", 90);
        beatsInBar = (int)heading.Number("beats", 4);
        Part? part = null;
        foreach (var line in lines)
            if (line.Word == "voice") voices[line.Items[0]] = new Voice(line, line.Text("of", line.Items[0]), []);
            else if (line.Word == "part") parts[line.Items[0]] = part = ReadPart(line);
            else if (line.Word == "form")
                foreach (var name in line.Items) Play(parts.GetValueOrDefault(name) ?? throw line.Error($"there is no part \"{name}\"."));
            else if (part == null || !voices.ContainsKey(line.Word)) throw line.Error($"there is no voice \"{line.Word}\".");
            else part.Lines.Add(line);
        if (Beats == 0) throw heading.Error("the piece has no form.");
    }

    Part ReadPart(Step line)
    {
        var bars = string.Join(' ', line.Items.Skip(1)).Split('|', StringSplitOptions.TrimEntries);
        var part = new Part(line, [.. bars.Select(bar => bar.Split(' ').Select(chord => new Chord(chord, scale, line)).ToArray())], []);
        if (line.Has("like")) part.Lines.AddRange((parts.GetValueOrDefault(line.Text("like", "")) ?? throw line.Error("it is like no part before it.")).Lines);
        return part;
    }

    void Play(Part part)
    {
        foreach (var line in part.Lines) Play(part, line, voices[line.Word]);
        Beats += part.Bars.Length * beatsInBar;
    }

    void Play(Part part, Step line, Voice voice)
    {
        var tokens = Read(line, line.Number("step", 1)).ToArray();
        var length = (float)part.Bars.Length * beatsInBar;
        var levels = line.Text("level", "0").Split('>').Select(text => float.Parse(text, CultureInfo.InvariantCulture)).ToArray();
        var octave = (int)voice.Heading.Number("octave", 4);
        var start = line.Number("from", 0) * beatsInBar;
        var up = (int)line.Number("up", 0);
        line.ExpectAllRead();
        if (tokens.Sum(token => token.Beats) <= 0) throw line.Error("there is nothing to play.");
        for (var (i, at) = (0, start); at < length - 0.001f; at += tokens[i].Beats, i = (i + 1) % tokens.Length)
        {
            var (text, beats) = tokens[i];
            for (var next = i + 1; next < tokens.Length && tokens[next].Text == "_"; next++) beats += tokens[next].Beats;
            if (text is "-" or "_") continue;
            var chord = ChordAt(part, at);
            var place = (octave - 4) * 12;
            int[] laid = [];
            if (text.Any(letter => letter is '*' or >= 'a' and <= 'd'))
                laid = chordBefore[voice] = chord.Follow(chordBefore.GetValueOrDefault(voice), place);
            var keys = text.TrimEnd('!', '?').Split('&').SelectMany(note => Keys(note, chord, laid, place, up, line)).Select(tone => scale.Key + tone).ToArray();
            var inBar = at % beatsInBar;
            var force = 0.72f + (inBar == 0 ? 0.12f : inBar % 1 == 0 ? 0.05f : 0) + (text.EndsWith('!') ? 0.2f : text.EndsWith('?') ? -0.25f : 0);
            voice.Strokes.Add(new Stroke(Beats + at, Math.Min(beats, length - at), keys, force, levels[0] + (levels[^1] - levels[0]) * at / length));
        }
    }

    Chord ChordAt(Part part, float beat)
    {
        var bar = beat / beatsInBar + 0.001f;
        var chords = part.Bars[(int)bar];
        return chords[(int)((bar - (int)bar) * chords.Length)];
    }

    IEnumerable<int> Keys(string note, Chord chord, int[] laid, int place, int up, Step line)
    {
        var name = note.TrimEnd('\'', ',');
        var octaves = 12 * note[name.Length..].Sum(mark => mark == '\'' ? 1 : -1);
        return name switch
        {
            "*" => laid.Select(tone => tone + octaves),
            "x" => [place + octaves],
            "a" or "b" or "c" or "d" => [laid[(name[0] - 'a') % laid.Length] + (name[0] - 'a') / laid.Length * 12 + octaves],
            "r" => [chord.Bass + place + octaves],
            "f" => [chord.Bass + 7 + place + octaves],
            ['b', var digit and >= '1' and <= '7'] => [scale[digit - '0' + up] - 1 + place + octaves],
            ['#', var digit and >= '1' and <= '7'] => [scale[digit - '0' + up] + 1 + place + octaves],
            [var digit and >= '1' and <= '7'] => [scale[digit - '0' + up] + place + octaves],
            _ => throw line.Error($"\"{note}\" is no note."),
        };
    }

    /// <summary>The notes of a line with their lengths; bar lines must stand where bars end.</summary>
    IEnumerable<Token> Read(Step line, float step)
    {
        var at = 0f;
        foreach (var item in line.Items)
        {
            if (item == "|")
            {
                if (Math.Abs(at / beatsInBar - MathF.Round(at / beatsInBar)) > 0.001f) throw line.Error($"a bar line stands {at % beatsInBar:0.##} beats into a bar.");
            }
            else if (findTune(item) is { } tune)
                foreach (var token in Read(tune.Rest(), tune.Number("step", 1)))
                {
                    at += token.Beats;
                    yield return token;
                }
            else
            {
                var parts = item.Split(':');
                var beats = parts.Length == 1 ? step : float.TryParse(parts[1], out var given) ? given : throw line.Error($"\"{parts[1]}\" is no length.");
                at += beats;
                yield return new Token(parts[0], beats);
            }
        }
    }
}

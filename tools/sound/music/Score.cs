using System.Globalization;

namespace Lampwarden.Tools;

/// <summary>
/// A piece of music as text. "voice" lines say who plays. A "part" has one bar of harmony between bar lines, and below it
/// lines of notes (see <see cref="Notation"/>) for the voices, repeated until the part is full, or "from" a bar on, or "for"
/// some bars. A part "like" another has the lines of that one for all voices without their own. "form" puts the parts in order.
/// </summary>
sealed class Score
{
    sealed record Part(Step Heading, Chord[][] Bars, IEnumerable<Step> Borrowed)
    {
        public List<Step> Own { get; } = [];
        public IEnumerable<Step> Lines => Borrowed.Where(line => Own.All(own => own.Word != line.Word)).Concat(Own);
    }

    readonly Notation notation;
    readonly Dictionary<string, Voice> voices = [];
    readonly Dictionary<string, Part> parts = [];
    readonly Scale scale;
    readonly int beatsInBar;
    readonly float tempo;

    public float Seconds { get; private set; }
    public IEnumerable<Voice> Voices => voices.Values;

    public Score(Step heading, IEnumerable<Step> lines, Func<string, Step?> findTune)
    {
        scale = new Scale(heading);
        tempo = heading.Number("tempo", 90);
        beatsInBar = (int)heading.Number("beats", 4);
        notation = new Notation(scale, beatsInBar, findTune);
        Part? part = null;
        var slips = new Slips();
        foreach (var line in lines) slips.Try(line, () => Read(line));
        slips.Tell();
        if (Seconds == 0) throw heading.Error("the piece has no form.");

        void Read(Step line)
        {
            if (line.Word == "voice")
            {
                voices[line.Items[0]] = new Voice(line);
                line.ExpectAllRead();
            }
            else if (line.Word == "part") parts[line.Items[0]] = part = ReadPart(line, mayMissOthers: slips.Any);
            else if (line.Word == "form")
            {
                if (!slips.Any) Play(line);    // or it would miss the parts that are wrong
            }
            else if (part == null && slips.Any) return;
            else if (part == null || !voices.ContainsKey(line.Word)) throw line.Error($"there is no voice \"{line.Word}\".");
            else part.Own.Add(line);
        }
    }

    Part ReadPart(Step line, bool mayMissOthers)
    {
        var bars = string.Join(' ', line.Items.Skip(1)).Split('|', StringSplitOptions.TrimEntries);
        var model = parts.GetValueOrDefault(line.Text("like", ""));
        if (model == null && line.Has("like") && !mayMissOthers) throw line.Error("it is like no part before it.");
        return new Part(line, [.. bars.Select(bar => bar.Split(' ').Select(chord => new Chord(chord, scale, line)).ToArray())], model?.Lines ?? []);
    }

    void Play(Step form)
    {
        var slips = new Slips();
        foreach (var name in form.Items)
        {
            var part = parts.GetValueOrDefault(name) ?? throw form.Error($"there is no part \"{name}\".");
            var time = Time(part);
            foreach (var line in part.Lines) slips.Try(line, () => Play(part, line, voices[line.Word], time));
            Seconds += time(part.Bars.Length * beatsInBar);
        }
        slips.Tell();
    }

    /// <summary>When each beat of a part comes. Its "tempo" is a share of the piece's, and may change on the way: "1>.7".</summary>
    Func<float, float> Time(Part part)
    {
        var (first, last) = Ends(part.Heading, "tempo", "1");
        var change = (last - first) / (part.Bars.Length * beatsInBar);
        part.Heading.Has("like");
        part.Heading.ExpectAllRead();
        return beat => 60 / tempo * (change == 0 ? beat / first : MathF.Log(1 + change * beat / first) / change);
    }

    void Play(Part part, Step line, Voice voice, Func<float, float> time)
    {
        var start = line.Number("from", 0) * beatsInBar;
        var end = Math.Min(part.Bars.Length * beatsInBar, start + line.Number("for", 1000) * beatsInBar);
        var (first, last) = Ends(line, "level", "0");
        var up = (int)line.Number("up", 0);
        var tokens = notation.Read(line);
        line.ExpectAllRead();
        var at = start;
        for (var i = 0; at < end - 0.001f; i = (i + 1) % tokens.Count)
        {
            var (text, beats) = tokens[i];
            var (chord, chordLeft) = ChordAt(part, at);
            if (text == "~") beats = chordLeft;
            var now = at;
            at += beats;
            for (var next = i + 1; next < tokens.Count && tokens[next].Text == "_"; next++) beats += tokens[next].Beats;
            if (text is "-" or "_") continue;
            voice.Play(Seconds + time(now), time(Math.Min(now + beats, end)) - time(now), notation.Keys(text, chord, voice, up, line),
                Accent(now % beatsInBar, text), first + (last - first) * (now - start) / (end - start), isTied: text == "~");
        }
    }

    /// <summary>The harmony at a beat, and for how many beats it still lasts.</summary>
    (Chord Chord, float Left) ChordAt(Part part, float beat)
    {
        var bar = (int)(beat / beatsInBar + 0.001f);
        var chords = part.Bars[bar];
        var length = beatsInBar / (float)chords.Length;
        var index = (int)((beat - bar * beatsInBar) / length + 0.001f);
        return (chords[index], bar * beatsInBar + (index + 1) * length - beat);
    }

    static float Accent(float beat, string note) =>
        (beat == 0 ? 0.85f : beat % 1 == 0 ? 0.77f : 0.7f) + (note.EndsWith('!') ? 0.2f : note.EndsWith('?') ? -0.25f : 0);

    /// <summary>"-6" or "-6>0", from the beginning to the end.</summary>
    static (float First, float Last) Ends(Step line, string name, string otherwise)
    {
        var ends = line.Text(name, otherwise).Split('>');
        return float.TryParse(ends[0], CultureInfo.InvariantCulture, out var first) &&
            float.TryParse(ends[^1], CultureInfo.InvariantCulture, out var last)
            ? (first, last) : throw line.Error($"\"{name}\" wants a number, or two as in 1>2.");
    }
}

using System.Collections.Concurrent;

namespace Lampwarden.Tools;

/// <summary>One note for an instrument.</summary>
/// <param name="Force">1 is played firmly, 0.5 softly.</param>
/// <param name="Detune">Also moves the pitches that do not follow the note, so that shots differ.</param>
readonly record struct Note(float Hertz, float Seconds, float Force, float Detune = 1);

/// <summary>What sounds in a layer, before it is filtered and shaped.</summary>
static class Sources
{
    public static float[] Make(Step step, Note note, int length, Random random) => step.Word switch
    {
        "tone" => Tone(step, note, length, random),
        "noise" => Noise(length, random),
        "dust" => Dust(step, note, length, random),
        "struck" => Struck(step, note, length, random),
        "pluck" => Pluck(step, note, length, random),
        _ => throw step.Error($"\"{step.Word}\" makes no sound. There are tone, noise, dust, struck and pluck."),
    };

    // ---- a steady tone: one or several players, with or without vibrato ----

    static float[] Tone(Step step, Note note, int length, Random random)
    {
        var sound = new float[length];
        var pitch = new Curve(step, "pitch", "1x", note);
        var table = Table(step, pitch.Highest);
        var players = (int)step.Number("players", 1);
        var spread = step.Number("spread", 8);
        var (rate, depth) = step.Numbers("vibrato") is [var r, var d] ? (r, d) : (0, 0);
        var (ratio, index) = step.Numbers("fm") is [var f, var m] ? (f, m) : (0, 0);
        var modulation = new Curve(step, "index", "1", note);
        var seconds = length / (float)Wave.Rate;
        for (var player = 0; player < players; player++)
        {
            // One leads; were all equally strong, they would cancel each other now and then.
            var strength = player == 0 ? 1 : players == 2 ? 0.35f : 0.7f;
            var cents = player == 0 ? 0 : spread * (player % 2 == 0 ? -1 : 1) * (player + 1) / players + Spread(random, 1.5f);
            var phase = players == 1 && rate == 0 ? 0 : random.NextDouble();
            var side = 0.0;
            var sway = random.NextDouble();
            var own = MathF.Pow(2, cents / 1200);
            var hertz = 0f;
            var swell = 0f;
            var breath = 0f;
            var swaying = rate * (1 + Spread(random, 0.08f));
            for (var i = 0; i < length; i++)
            {
                if (i % 32 == 0)
                {
                    var time = i / (float)Wave.Rate;
                    var vibrato = depth == 0 ? 0 : depth * Math.Clamp(time * 2 - 0.3f, 0, 1) * MathF.Sin(MathF.Tau * (float)(sway + time * swaying));
                    hertz = pitch.At(time, seconds) * own * MathF.Pow(2, vibrato / 1200);
                    breath = strength * (1 + vibrato * 0.007f);
                    swell = index == 0 ? 0 : index * modulation.At(time, seconds) / MathF.Tau;
                }
                phase += hertz / Wave.Rate;
                phase -= Math.Floor(phase);
                var at = phase;
                if (swell > 0)
                {
                    side += hertz * ratio / Wave.Rate;
                    side -= Math.Floor(side);
                    at += swell * Math.Sin(Math.Tau * side);
                    at -= Math.Floor(at);
                }
                var place = (float)at * (table.Length - 1);
                var left = (int)place;
                sound[i] += breath * (table[left] + (table[Math.Min(left + 1, table.Length - 1)] - table[left]) * (place - left));
            }
        }
        return sound;
    }

    static readonly ConcurrentDictionary<string, float[]> tables = [];

    /// <summary>One wave of the shape, with no overtone that would fold back at this pitch.</summary>
    static float[] Table(Step step, float highest)
    {
        var shape = step.Text("shape", "sine");
        var overtones = shape == "sine" ? 1 : Math.Clamp((int)(Wave.Rate * 0.42f / highest), 1, 256);
        // A few sizes are enough for all notes.
        overtones = overtones < 8 ? overtones : overtones / 8 * 8;
        return tables.GetOrAdd($"{shape} {overtones}", _ =>
        {
            var levels = shape.Contains(',') ? [.. step.Numbers("shape")] : Enumerable.Range(1, overtones).Select(n => shape switch
            {
                "sine" => 1f,
                "saw" => 1f / n,
                "triangle" => n % 2 == 0 ? 0 : (n % 4 == 1 ? 1f : -1) / (n * n),
                "square" => n % 2 == 0 ? 0 : 1f / n,
                "reed" => MathF.Sin(MathF.PI * n * 0.23f) / n,
                _ => throw step.Error($"there is no shape \"{shape}\"."),
            }).ToArray();
            var table = new float[4097];
            for (var n = 1; n <= Math.Min(overtones, levels.Length); n++)
                if (levels[n - 1] != 0)
                    for (var i = 0; i < table.Length; i++) table[i] += levels[n - 1] * (float)Math.Sin(Math.Tau * ((long)n * i % 4096) / 4096);
            var power = MathF.Sqrt(table.Sum(value => value * value) / table.Length * 2);
            return [.. table.Select(value => value / power)];
        });
    }

    // ---- noise, and crackling made of single grains ----

    static float[] Noise(int length, Random random)
    {
        var sound = new float[length];
        for (var i = 0; i < length; i++) sound[i] = Spread(random, 1);
        return sound;
    }

    static float[] Dust(Step step, Note note, int length, Random random)
    {
        var sound = new float[length];
        var rate = new Curve(step, "rate", "50", note);
        var fall = MathF.Exp(-1 / (step.Number("grain", 0.0012f) * Wave.Rate));
        var grain = 0f;
        var chance = 0f;
        for (var i = 0; i < length; i++)
        {
            if (i % 32 == 0) chance = rate.At(i / (float)Wave.Rate, length / (float)Wave.Rate) / Wave.Rate;
            if (random.NextSingle() < chance) grain = 0.3f + 0.7f * random.NextSingle();
            sound[i] = Spread(random, grain);
            grain *= fall;
        }
        return sound;
    }

    // ---- things that are struck ring in several tones at once, the high ones shorter ----

    static readonly Dictionary<string, float[]> bodies = new()
    {
        ["bar"] = [1, 2.756f, 5.404f, 8.933f],
        ["glass"] = [1, 2.32f, 4.25f, 6.63f],
        ["chime"] = [1, 2, 3.01f, 4.1f, 5.43f, 6.8f],
        ["bell"] = [0.5f, 1, 1.2f, 1.5f, 2, 2.6f, 3, 4.07f, 5.2f],
        ["skin"] = [1, 1.594f, 2.136f, 2.296f, 2.653f, 2.918f, 3.5f],
        ["scrap"] = [1, 1.47f, 2.09f, 2.56f, 3.39f, 4.08f, 5.24f, 6.1f, 7.93f],
        ["wood"] = [1, 2.57f, 4.95f],
    };

    static float[] Struck(Step step, Note note, int length, Random random)
    {
        var body = step.Items.FirstOrDefault() ?? "bar";
        if (!bodies.TryGetValue(body, out var ratios))
            throw step.Error($"nothing is made like a \"{body}\". There are {string.Join(", ", bodies.Keys)}.");
        var pitch = new Curve(step, "pitch", "1x", note).At(0, 1);
        var ring = step.Number("ring", 1);
        var hardness = step.Number("hard", 0.5f) * (0.5f + 0.5f * note.Force);
        var loose = step.Number("loose", 0.002f);
        var sound = new float[length];
        for (var n = 0; n < ratios.Length; n++)
        {
            var hertz = pitch * ratios[n] * (1 + Spread(random, n == 0 ? loose / 4 : loose));
            if (hertz > Wave.Rate * 0.4f) continue;
            var level = MathF.Pow(hardness, n) * (1 + Spread(random, 0.2f));
            // A wheel that turns once a wave and slowly shrinks.
            var shrink = Math.Exp(-6.9 * Math.Sqrt(ratios[n]) / (ring * Wave.Rate));
            var (turnX, turnY) = (Math.Cos(Math.Tau * hertz / Wave.Rate) * shrink, Math.Sin(Math.Tau * hertz / Wave.Rate) * shrink);
            var (x, y) = ((double)level, 0.0);
            for (var i = 0; i < length; i++)
            {
                (x, y) = (x * turnX - y * turnY, x * turnY + y * turnX);
                sound[i] += (float)y;
            }
        }
        return sound;
    }

    // ---- a string: the bend that the finger left runs round and round, and loses its edge on the way ----

    static float[] Pluck(Step step, Note note, int length, Random random)
    {
        var hertz = new Curve(step, "pitch", "1x", note).At(0, 1);
        var bright = Math.Clamp(step.Number("bright", 0.5f) * (0.4f + 0.6f * note.Force), 0.02f, 1);
        var ring = step.Number("ring", 3) * MathF.Pow(220 / hertz, 0.4f);
        var place = step.Number("place", 0.18f) * (1 + Spread(random, 0.1f));

        // The line holds whole samples; the softening and an all-pass take what is left of the wave's length.
        var soften = 0.5f * (1 - bright) + 0.02f;
        var wave = Wave.Rate / hertz - soften / (1 - soften);
        var whole = (int)(wave - 0.1f);
        var rest = wave - whole;
        var turn = (1 - rest) / (1 + rest);
        var keep = MathF.Exp(-6.9f / (ring * hertz));

        var line = Bend(whole, place, bright, random);
        var sound = new float[length];
        var at = 0;
        var held = 0f;
        var before = 0f;
        var passed = 0f;
        for (var i = 0; i < length; i++)
        {
            held = line[at] + (held - line[at]) * soften;
            passed = turn * (held - passed) + before;
            before = held;
            sound[i] = line[at] = passed * keep;
            at = at + 1 == line.Length ? 0 : at + 1;
        }
        return sound;
    }

    /// <summary>Up on one side of the finger and down on the other, rounded by its skin, and never twice quite the same.</summary>
    static float[] Bend(int length, float place, float bright, Random random)
    {
        var line = new float[length];
        for (var i = 0; i < length; i++) line[i] = (i < place * length ? 1 / place : -1 / (1 - place)) + Spread(random, 1.2f);
        var edge = MathF.Min(1, 0.1f + 0.8f * bright);
        // The string's bend goes round: its first sample follows the last.
        var held = 0f;
        foreach (var value in line) held += (value - held) * edge;
        for (var i = 0; i < length; i++) line[i] = held += (line[i] - held) * edge;
        var middle = line.Average();
        for (var i = 0; i < length; i++) line[i] -= middle;
        return line;
    }

    public static float Spread(Random random, float width) => (random.NextSingle() * 2 - 1) * width;
}

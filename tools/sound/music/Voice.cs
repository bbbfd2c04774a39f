namespace Lampwarden.Tools;

/// <summary>One tone that a voice plays. Times are in seconds, keys those of a piano.</summary>
readonly record struct Stroke(float At, float Seconds, int Key, float Force, float Level);

/// <summary>Who plays: "voice harp level=-3 pan=-.25", with "of" where the instrument is called otherwise.</summary>
sealed class Voice(Step heading)
{
    public string Name => heading.Items[0];
    public string Place => heading.Place;
    public string Instrument { get; } = heading.Text("of", heading.Items[0]);

    /// <summary>How many half tones the voice plays above the middle of the piano.</summary>
    public int Register { get; } = ((int)heading.Number("octave", 4) - 4) * 12;

    /// <summary>How loud it is against the leading voice, in decibels, whatever it plays on: so a score can be balanced by reading it.</summary>
    public float Level { get; } = heading.Number("level", 0);
    public float Pan { get; } = heading.Number("pan", 0);

    /// <summary>How much of the voice the room answers to.</summary>
    public float Room { get; } = heading.Number("room", 0.3f);

    /// <summary>Seconds by which it may be late, and those from one tone of a chord to the next.</summary>
    public float Loose { get; } = heading.Number("loose", 0.006f);
    readonly float strum = heading.Number("strum", 0);

    public List<Stroke> Strokes { get; } = [];

    /// <summary>Its last chord, from which it moves as little as it can.</summary>
    public int[]? Laid { get; set; }

    /// <param name="isTied">A tone that it is playing already sounds on.</param>
    public void Play(float at, float seconds, int[] keys, float force, float level, bool isTied)
    {
        for (var i = 0; i < keys.Length; i++)
        {
            var held = isTied ? Strokes.FindLastIndex(old => old.Key == keys[i] && MathF.Abs(old.At + old.Seconds - at) < 0.01f) : -1;
            if (held >= 0) Strokes[held] = Strokes[held] with { Seconds = at + seconds - Strokes[held].At };
            else Strokes.Add(new Stroke(at + strum * i, seconds, keys[i], force, level - 10 * MathF.Log10(keys.Length)));
        }
    }
}

namespace Lampwarden.Tools;

/// <summary>Plays a score: every voice with its instrument and place, then the room around them all.</summary>
static class Band
{
    /// <summary>What happened before the beginning of a piece that goes round: the room still answers to it.</summary>
    const float Before = 6;

    const float Lead = -22;

    public static Wave Play(Recipe recipe, SoundBook book)
    {
        var wave = Mix(recipe, book);
        Brighten(wave.Left);
        Brighten(wave.Right);
        Mastering.Bring(wave, recipe.Heading.Number("loud", -19), Loudness.OfAll);
        return wave;
    }

    /// <summary>Strings and breath have little above 3,000 Hz, and together cover what they have.</summary>
    static void Brighten(float[] sound)
    {
        var air = new Filter('h');
        air.Tune(3000, 0.6f);
        // What goes round was heard before it begins.
        foreach (var sample in sound.AsSpan(Math.Max(0, sound.Length - 4800))) air.Pass(sample);
        for (var i = 0; i < sound.Length; i++) sound[i] += 0.8f * air.Pass(sound[i]);
    }

    /// <param name="only">One voice alone, to hear what it does.</param>
    public static Wave Mix(Recipe recipe, SoundBook book, string? only = null)
    {
        var heading = recipe.Heading;
        var score = new Score(heading, recipe.Steps, book.Tune);
        var isRound = !heading.Has("ends");
        var length = Wave.Samples(score.Seconds + (isRound ? 0 : heading.Number("ends", 4)));
        var dry = new Wave(length);
        var send = new float[length];
        foreach (var voice in score.Voices.Where(voice => only == null || voice.Heading.Items[0] == only)) Play(voice, book, dry, send, isRound);

        var room = new Room(heading.Number("echo", 2.2f), heading.Number("size", 1), heading.Number("dark", 4500));
        var before = isRound ? Wave.Samples(Before) : 0;
        var heard = new float[before + length];
        for (var i = 0; i < heard.Length; i++) heard[i] = send[(i - before % length + length) % length];
        Filter.Run(heard, 'h', 180);
        var answer = room.Answer(heard);
        for (var i = 0; i < length; i++)
        {
            dry.Left[i] += answer.Left[before + i];
            dry.Right[i] += answer.Right[before + i];
        }
        heading.Number("loud", 0);
        heading.ExpectAllRead();
        return dry;
    }

    /// <summary>
    /// A voice is as loud as its "level" says, whatever it plays on: 0 is who leads. So a score can be balanced by reading it.
    /// </summary>
    static void Play(Voice voice, SoundBook book, Wave dry, float[] send, bool isRound)
    {
        var heading = voice.Heading;
        var instrument = book.Instrument(voice.Instrument, heading.Place);
        var random = new Random(heading.Items[0].Sum(letter => letter * 31));
        var (level, pan, room) = (heading.Number("level", 0), heading.Number("pan", 0), heading.Number("room", 0.3f));
        var (loose, length) = (heading.Number("loose", 0.006f), heading.Number("length", 1));
        heading.ExpectAllRead();
        var alone = new Wave(dry.Length);
        var middle = (float)voice.Strokes.Average(stroke => stroke.Key);
        foreach (var stroke in voice.Strokes)
        {
            // Who plays higher leans into it.
            var force = Math.Clamp(stroke.Force * (1 + (stroke.Key - middle) * 0.012f + Sources.Spread(random, 0.07f)), 0.1f, 1.2f);
            var hertz = 440 * MathF.Pow(2, (stroke.Key - 69) / 12f);
            var sound = instrument.Play(new Note(hertz, stroke.Seconds * length, force), random);
            var at = Wave.Samples(stroke.At + Math.Abs(Sources.Spread(random, loose)));
            alone.Add(sound.Left, sound.Right, at, Wave.FromDecibels(stroke.Level), 0, isRound);
        }
        var gain = Wave.FromDecibels(Lead + level - Loudness.OfAll(alone));
        dry.Add(alone.Left, alone.Right, 0, gain, pan);
        Wave.Add(send, alone.Left, 0, gain * room / 2, false);
        Wave.Add(send, alone.Right, 0, gain * room / 2, false);
    }
}

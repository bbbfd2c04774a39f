namespace Lampwarden.Tools;

/// <summary>Plays a score: every voice with its instrument and place, then the room around them all.</summary>
static class Band
{
    const float LeadingVoice = -22;

    /// <summary>Seconds of the piece's end that the room has heard when a piece that goes round begins again.</summary>
    const float Before = 6;

    /// <param name="only">One voice alone, to hear what it does.</param>
    public static Wave Play(Recipe recipe, SoundBook book, string? only = null)
    {
        var wave = Mix(recipe, book, only);
        Brighten(wave.Left);
        Brighten(wave.Right);
        Mastering.Bring(wave, recipe.Heading.Number("loud", -19), Loudness.OfAll);
        return wave;
    }

    public static Wave Mix(Recipe recipe, SoundBook book, string? only = null)
    {
        var heading = recipe.Heading;
        var score = new Score(heading, recipe.Steps, book.Tune);
        TryInstruments(score, book);
        var isRound = !heading.Has("ends");
        var length = Wave.Samples(score.Seconds + heading.Number("ends", 0));
        var mix = new Wave(length);
        var alone = new Wave(length);
        var toRoom = new float[length];
        foreach (var voice in score.Voices.Where(voice => only == null || voice.Name == only))
        {
            alone.Clear();
            Play(voice, book, alone, isRound);
            mix.Add(alone.Left, alone.Right, 0, 1, voice.Pan);
            Wave.Add(toRoom, alone.Left, 0, voice.Room / 2);
            Wave.Add(toRoom, alone.Right, 0, voice.Room / 2);
        }
        var room = new Room(heading.Number("echo", 2.2f), heading.Number("size", 1), heading.Number("dark", 6000));
        heading.Has("loud");    // for when all is mixed
        heading.ExpectAllRead();
        AddAnswer(mix, room, toRoom, isRound ? Wave.Samples(Before) : 0);
        return mix;
    }

    /// <summary>A slip in one comes to light before the others have played for seconds.</summary>
    static void TryInstruments(Score score, SoundBook book)
    {
        var slips = new Slips();
        foreach (var voice in score.Voices)
            slips.Try(() => book.Instrument(voice.Instrument, voice.Place).Play(new Note(Piano.Hertz(60), 0.1f, 1), new Random(0)));
        slips.Tell();
    }

    static void Play(Voice voice, SoundBook book, Wave alone, bool isRound)
    {
        var instrument = book.Instrument(voice.Instrument, voice.Place);
        if (voice.Strokes.Count == 0) throw new RecipeError(voice.Place, $"\"{voice.Name}\" never plays.");
        var random = new Random(voice.Name.Sum(letter => letter * 31));
        var middle = (float)voice.Strokes.Average(stroke => stroke.Key);
        foreach (var stroke in voice.Strokes)
        {
            // Higher notes are played a little harder.
            var force = Math.Clamp(stroke.Force * (1 + (stroke.Key - middle) * 0.012f + Sources.Spread(random, 0.07f)), 0.1f, 1.2f);
            var sound = instrument.Play(new Note(Piano.Hertz(stroke.Key), stroke.Seconds, force), random);
            alone.Add(sound.Left, sound.Right, Wave.Samples(stroke.At + random.NextSingle() * voice.Loose),
                Wave.FromDecibels(stroke.Level), 0, isRound);
        }
        alone.Scale(Wave.FromDecibels(LeadingVoice + voice.Level - Loudness.OfAll(alone)));
    }

    static void AddAnswer(Wave mix, Room room, float[] toRoom, int before)
    {
        var heard = new float[before + mix.Length];
        for (var i = 0; i < heard.Length; i++) heard[i] = toRoom[(i - before % mix.Length + mix.Length) % mix.Length];
        // Echoes of the bass would only blur it.
        Filter.Run(heard, 'h', 180);
        var answer = room.Answer(heard);
        Wave.Add(mix.Left, answer.Left, -before, 1);
        Wave.Add(mix.Right, answer.Right, -before, 1);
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
}

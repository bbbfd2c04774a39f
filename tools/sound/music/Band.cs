namespace Lampwarden.Tools;

/// <summary>Plays a score: every voice with its instrument and place, then the room around them all.</summary>
static class Band
{
    /// <summary>What happened before the beginning of a piece that goes round: the room still answers to it.</summary>
    const float Before = 6;

    public static Wave Play(Recipe recipe, SoundBook book)
    {
        var heading = recipe.Heading;
        var score = new Score(heading, recipe.Steps, book.Tune);
        var isRound = !heading.Has("ends");
        var beat = 60 / score.Tempo;
        var length = Wave.Samples(score.Beats * beat + (isRound ? 0 : heading.Number("ends", 4)));
        var dry = new Wave(length);
        var send = new float[length];
        foreach (var voice in score.Voices) Play(voice, book, beat, dry, send, isRound);

        var room = new Room(heading.Number("echo", 2.2f), heading.Number("size", 1), heading.Number("dark", 4500));
        var before = isRound ? Wave.Samples(Before) : 0;
        var heard = new float[before + length];
        send.AsSpan(length - before).CopyTo(heard);
        send.CopyTo(heard, before);
        Filter.Run(heard, 'h', 180);
        var answer = room.Answer(heard);
        for (var i = 0; i < length; i++)
        {
            dry.Left[i] += answer.Left[before + i];
            dry.Right[i] += answer.Right[before + i];
        }
        heading.ExpectAllRead();
        Mastering.Bring(dry, heading.Number("loud", -19), Loudness.OfAll);
        return dry;
    }

    static void Play(Voice voice, SoundBook book, float beat, Wave dry, float[] send, bool isRound)
    {
        var heading = voice.Heading;
        var instrument = book.Instrument(voice.Instrument, heading.Place);
        var random = new Random(heading.Items[0].Sum(letter => letter * 31));
        var (level, pan, room) = (heading.Number("level", 0), heading.Number("pan", 0), heading.Number("room", 0.3f));
        var (loose, strum, length) = (heading.Number("loose", 0.006f), heading.Number("strum", 0), heading.Number("length", 1));
        heading.ExpectAllRead();
        foreach (var stroke in voice.Strokes)
            for (var i = 0; i < stroke.Keys.Length; i++)
            {
                var force = Math.Clamp(stroke.Force * (1 + Sources.Spread(random, 0.07f)), 0.1f, 1.2f);
                var hertz = 440 * MathF.Pow(2, (stroke.Keys[i] - 69) / 12f);
                var sound = instrument.Play(new Note(hertz, stroke.Beats * beat * length, force), random);
                var at = Wave.Samples(stroke.At * beat + strum * i + Math.Abs(Sources.Spread(random, loose)));
                var gain = Wave.FromDecibels(level + stroke.Level) / MathF.Sqrt(stroke.Keys.Length);
                dry.Add(sound.Left, sound.Right, at, gain, pan, isRound);
                Wave.Add(send, sound.Left, at, gain * room / 2, isRound);
                Wave.Add(send, sound.Right, at, gain * room / 2, isRound);
            }
    }
}

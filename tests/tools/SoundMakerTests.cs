using Lampwarden.Tools;

namespace Lampwarden.Tests.Tools;

public class SoundMakerTests
{
    const string Hum = "instrument hum\ntone sustain=1\n", Hiss = "instrument hiss\nnoise sustain=1 low=900\n";

    static SoundBook Book(string text)
    {
        using var folder = new TempFolder();
        folder.Write("Test.txt", text);
        return new SoundBook(folder.Path);
    }

    static Score Score(string heading, string lines)
    {
        var book = Book($"music Song {heading}\n{lines}\ntune lamp 1 5:2 6");
        return new Score(book.Pieces.Single().Heading, book.Pieces.Single().Steps, book.Tune);
    }

    [Theory]
    [InlineData("5 6 1' 7,", "69 71 74 61")]    // D major: A B D C#
    [InlineData("b3 ^4 - 2", "65 68 64")]
    [InlineData("a b c d", "62 66 69 74")]      // the chord from below, and on from above
    [InlineData("1&5! * _ x", "62 69 62 66 69 62")]
    [InlineData("lamp", "62 69 71")]
    [InlineData("r f r' f,", "62 69 74 57")]
    public void Notes_are_keys_of_the_piano(string notes, string keys) =>
        Assert.Equal(keys,
            string.Join(' ', Score("key=D", $"voice harp\npart A 1\nharp {notes}\nform A").Voices.Single().Strokes.Select(stroke => stroke.Key)));

    [Fact]
    public void A_voice_moves_as_little_as_it_can_from_chord_to_chord()
    {
        var strokes = Score("key=C tempo=60", "voice strings octave=3\npart A 1 | 4 | 5/7 | 1\nstrings ~\nform A").Voices.Single().Strokes;
        Assert.Equal([(0, 8, 48), (0, 4, 52), (0, 4, 55), (4, 4, 53), (4, 4, 57), (8, 4, 47), (8, 4, 50), (8, 8, 55), (12, 4, 48), (12, 4, 52)],
            strokes.Select(stroke => ((int)stroke.At, (int)stroke.Seconds, stroke.Key)));
    }

    [Theory]
    [InlineData("tempo=60", "part A 1 | 1\nharp 1 1 1\nform A A", 16, 16)]
    [InlineData("tempo=60 beats=3", "part A 1 | 1\nharp from=1 1\nform A", 3, 6)]
    [InlineData("tempo=120", "part A 1\nharp step=.5 1\npart B like=A 1\nharp 1\nform A B", 12, 4)]
    [InlineData("tempo=60", "part A 1 tempo=1>.5\nharp 1\nform A", 4, 5.5f)]
    public void Parts_are_filled_and_follow_each_other(string heading, string lines, int strokes, float seconds)
    {
        var score = Score(heading, "voice harp\n" + lines);
        Assert.Equal((strokes, seconds), (score.Voices.Single().Strokes.Count, MathF.Round(score.Seconds, 1)));
    }

    [Theory]
    [InlineData("sound Bang\nnoise decya=1", "Test.txt:2  \"decya\" means nothing to \"noise\".")]
    [InlineData("sound Bang\nnoize decay=1", "Test.txt:2  \"noize\" makes no sound.")]
    [InlineData("sound Bang\nplay hrap D4\n" + Hum, "Test.txt:2  there is no instrument \"hrap\".")]
    [InlineData("sound Bang\nplay hum H4\n" + Hum, "Test.txt:2  there is no tone \"H4\".")]
    [InlineData("noise decay=1", "Test.txt:1  \"noise\" begins no recipe.")]
    [InlineData("music Song\nvoice hum\npart A 1\nhum 1 2 | 3\nform A\n" + Hum, "Test.txt:4  a bar line stands 2 beats into a bar.")]
    [InlineData("music Song\nvoice hum\npart A 1\nhum 9\nform A\n" + Hum, "Test.txt:4  \"9\" is no note.")]
    [InlineData("music Song\nvoice hum\npart A 1\nhmu 1\nform A\n" + Hum, "Test.txt:4  there is no voice \"hmu\".")]
    public void A_slip_in_a_recipe_is_named_with_its_line(string text, string message)
    {
        Assert.Contains(message, Assert.Throws<RecipeError>(() =>
        {
            var book = Book(text);
            foreach (var sound in book.Sounds) Effects.Make(sound, 0, book);
            foreach (var piece in book.Pieces) Band.Play(piece, book);
        }).Message);
    }

    [Fact]
    public void A_voice_is_as_loud_as_its_level_whatever_it_plays_on()
    {
        var book = Book(Hum + Hiss +
            "music Song tempo=60\nvoice hum level=-3 room=0\nvoice hiss level=-9 room=0\npart A 1\nhum 1:4\nhiss x:4\nform A");
        Assert.Equal(6, Loudness.OfAll(Band.Mix(book.Pieces.Single(), book, "hum")) - Loudness.OfAll(Band.Mix(book.Pieces.Single(), book, "hiss")),
            0.1f);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("ends=2", false)]
    public void What_rings_at_the_end_rings_on_at_the_beginning(string wish, bool isRound)
    {
        var book = Book($"instrument gong\nstruck bell ring=4 decay=4\nmusic Song tempo=60 {wish}\nvoice gong\npart A 1\ngong -:3 1\nform A");
        var wave = Band.Play(book.Pieces.Single(), book);
        Assert.Equal(isRound, wave.Left.Take(4800).Max(MathF.Abs) > 0.005f);
        Assert.InRange(MathF.Abs(wave.Left[0] - wave.Left[^1]), 0, 0.02f);
    }

    [Theory]
    [InlineData("Bang", "sound Bang\nnoise decay=1", "sound Bang\nnoise decay=2", false)]
    [InlineData("Bang", "sound Bang\nnoise decay=1\nsound Boom\nnoise decay=1", "sound Bang\nnoise decay=1\nsound Boom\nnoise decay=2", true)]
    [InlineData("Bang", "sound Bang\nplay hum D4\n" + Hum, "sound Bang\nplay hum D4\ninstrument hum\ntone sustain=.5", false)]
    public void A_sound_is_made_again_when_its_recipe_or_one_it_names_changes(string name, string before, string after, bool isSame)
    {
        string Digest(string text) => Book(text) is var book ? book.Digest(book.Sounds.First(sound => sound.Name == name)) : "";
        Assert.Equal(isSame, Digest(before) == Digest(after));
    }
}

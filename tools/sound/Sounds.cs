using System.Diagnostics;

namespace Lampwarden.Tools;

/// <summary>
/// Turns the recipes of content/Sound into the clips that the engine loads, in build/sound. What did not change
/// is not made again; when nothing did, nothing is done.
/// </summary>
static class Sounds
{
    const string Recipes = "content/Sound", Code = "tools/sound", Output = "build/sound";

    sealed record Clip(string Path, string Digest, Func<Wave> Make);

    public static int Run()
    {
        var watch = Stopwatch.StartNew();
        var seal = Path.Combine(Output, "seal");
        // The code counts, too: whoever changes an instrument hears it in every piece.
        var code = Files.StateOf(Code);
        var state = Files.StateOf(Recipes) + code;
        if (File.Exists(seal) && File.ReadAllText(seal) == state) return 0;

        // As with the pictures, a slip costs only its sound.
        var slips = new Slips();
        var clips = Clips(new SoundBook(Recipes, slips), code, slips);
        var cache = new Cache("sound");
        var made = 0;
        slips.Try(() => made = cache.Fill(clips, clip => clip.Digest, clip =>
        {
            var wave = clip.Make();
            return stream => QoaWriter.Write(stream, wave);
        }));
        if (Directory.Exists(Output)) Directory.Delete(Output, true);
        foreach (var clip in clips)
        {
            var file = Path.Combine(Output, clip.Path + ".qoa");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            if (File.Exists(cache.FileOf(clip.Digest))) File.Copy(cache.FileOf(clip.Digest), file);
            else Files.Write(file, stream => QoaWriter.Write(stream, new Wave(1)));
        }
        slips.Tell();
        File.WriteAllText(seal, state);
        cache.ForgetOld(clips.Select(clip => clip.Digest));
        Console.WriteLine($"Sound: {made} of {clips.Count} clips made, {watch.Elapsed.TotalSeconds:0.0} s.");
        return 0;
    }

    /// <param name="voice">One of a piece's, to hear it alone.</param>
    public static int Hear(string name, string file, string? voice = null)
    {
        var book = new SoundBook(Recipes);
        var wave = book.Pieces.FirstOrDefault(piece => piece.Name == name) is { } piece ? Band.Play(piece, book, voice)
            : book.Sounds.FirstOrDefault(sound => sound.Name == name) is { } sound ? Effects.Make(sound, 0, book)
            : throw new RecipeError(Recipes, $"there is no sound \"{name}\".");
        Files.Write(file, wave.Write);
        return 0;
    }

    // The longest first, so that no core waits for them at the end.
    static List<Clip> Clips(SoundBook book, string code, Slips slips)
    {
        var clips = new List<Clip>();
        foreach (var piece in book.Pieces)
            clips.Add(new Clip("Audio/Music/" + piece.Name, RecipeBook.Hash(code + book.Digest(piece)), () => Band.Play(piece, book)));
        foreach (var sound in book.Sounds)
            slips.Try(sound.Heading, () =>
            {
                for (var i = 0; i < Effects.Variants(sound); i++)
                {
                    var variant = i;
                    clips.Add(new Clip("Audio/Game/" + Effects.FileName(sound, i), RecipeBook.Hash($"{code}{i}{book.Digest(sound)}"),
                        () => Effects.Make(sound, variant, book)));
                }
            });
        return clips;
    }
}

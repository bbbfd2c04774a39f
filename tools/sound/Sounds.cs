using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Lampwarden.Tools;

/// <summary>
/// "sound": turns the recipes of content/Sound into the clips that the engine loads, in build/sound. What did not change
/// is not made again; when nothing did, nothing is done.
/// </summary>
static class Sounds
{
    const string Recipes = "content/Sound", Code = "tools/sound", Output = "build/sound/Audio";

    sealed record Clip(string Path, string Digest, Func<Wave> Make);

    public static int Run()
    {
        var watch = Stopwatch.StartNew();
        var seal = Path.Combine(Output, "seal");
        var state = State();
        if (File.Exists(seal) && File.ReadAllText(seal) == state) return 0;

        var clips = Clips(new SoundBook(Recipes), StateOf(Code)).ToArray();
        var cache = new Cache("sound");
        var made = cache.Fill(clips, clip => clip.Digest, clip =>
        {
            var wave = clip.Make();
            return stream => QoaWriter.Write(stream, wave);
        });
        if (Directory.Exists(Output)) Directory.Delete(Output, true);
        foreach (var clip in clips)
        {
            var file = Path.Combine(Output, clip.Path + ".qoa");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.Copy(cache.FileOf(clip.Digest), file);
        }
        File.WriteAllText(seal, state);
        cache.ForgetOld(clips.Select(clip => clip.Digest));
        Console.WriteLine($"Sound: {made} of {clips.Length} clips made, {watch.Elapsed.TotalSeconds:0.0} s.");
        return 0;
    }

    public static int Hear(string name, string file)
    {
        var clip = Clips(new SoundBook(Recipes), "").FirstOrDefault(clip => Path.GetFileName(clip.Path).StartsWith(name, StringComparison.Ordinal))
            ?? throw new RecipeError(Recipes, $"there is no sound \"{name}\".");
        Files.Write(file, clip.Make().Write);
        return 0;
    }

    static IEnumerable<Clip> Clips(SoundBook book, string code)
    {
        foreach (var piece in book.Pieces)
            yield return new Clip("Music/" + piece.Name, RecipeBook.Hash(code + book.Digest(piece)), () => Band.Play(piece, book));
        foreach (var sound in book.Sounds)
            for (var i = 0; i < Effects.Variants(sound); i++)
            {
                var variant = i;
                yield return new Clip("Game/" + Effects.FileName(sound, i), RecipeBook.Hash($"{code}{i}{book.Digest(sound)}"), () => Effects.Make(sound, variant, book));
            }
    }

    /// <summary>The recipes and the code that plays them, in short.</summary>
    static string State() => StateOf(Recipes) + StateOf(Code);

    static string StateOf(string folder)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(file));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}

namespace Lampwarden.Tools;

/// <summary>
/// The sounds of the game: "sound FireNormal volume=60 variants=4 vary=.05 echo=.4" and its layers. Variants differ in
/// pitch by "vary" and in all that chance decides.
/// </summary>
static class Effects
{
    /// <summary>How loud every sound is in its loudest moment, in decibels. Its "volume" says how loud it is beside others.</summary>
    public const float Loud = -18;

    public static int Variants(Recipe sound) => (int)sound.Heading.Number("variants", 1);

    /// <summary>The engine reads the volume from the name.</summary>
    public static string FileName(Recipe sound, int variant) =>
        $"{sound.Name}_{sound.Heading.Number("volume", 50)}" + (Variants(sound) > 1 ? $"_{variant + 1}" : "");

    public static Wave Make(Recipe recipe, int variant, SoundBook book)
    {
        var heading = recipe.Heading;
        var variants = (int)heading.Number("variants", 1);
        var vary = heading.Number("vary", 0.04f) * (variants == 1 ? 0 : 2f * variant / (variants - 1) - 1);
        var wave = book.Layers(recipe).Play(new Note(1, 0, 1, 1 + vary), new Random(recipe.Name.Sum(letter => letter * 31) + variant));
        if (heading.Number("echo", 0) is > 0 and var echo)
            wave = new Room(echo, heading.Number("size", 0.4f), heading.Number("dark", 5000)).Around(wave,
                Wave.FromDecibels(heading.Number("wet", -12)));
        heading.Has("volume");    // stands in the name
        heading.ExpectAllRead();
        wave = WithoutSilence(wave);
        Mastering.Bring(wave, Loud, Loudness.OfMoment);
        return wave;
    }

    static Wave WithoutSilence(Wave wave)
    {
        var quiet = Loudness.Peak(wave) * 0.001f;
        var end = wave.Length;
        while (end > 1 && Math.Abs(wave.Left[end - 1]) < quiet && Math.Abs(wave.Right[end - 1]) < quiet) end--;
        var cut = new Wave(end);
        Array.Copy(wave.Left, cut.Left, end);
        Array.Copy(wave.Right, cut.Right, end);
        return cut;
    }
}

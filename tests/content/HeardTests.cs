using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tools;

namespace Lampwarden.Tests.Content;

/// <summary>What the build has made of the sound recipes, as the game will play it.</summary>
public class HeardTests
{
    static Wave Unpack(AudioClip clip)
    {
        var reader = clip.Open();
        var samples = new short[reader.Length * reader.Channels];
        reader.Read(samples);
        var wave = new Wave(reader.Length);
        for (var i = 0; i < wave.Length; i++)
            (wave.Left[i], wave.Right[i]) = (samples[i * reader.Channels] / 32768f, samples[(i + 1) * reader.Channels - 1] / 32768f);
        return wave;
    }

    [Fact]
    public void Every_sound_is_there_and_as_loud_as_the_others()
    {
        var clips = Resources.LoadAll<AudioClip>("Audio/Game");
        KzAudio[] neverPlayed =
            [KzAudio.None, KzAudio.EffectHitLarge_NoUse, KzAudio.UIButtonClickMechanical, KzAudio.UIChestGet, KzAudio.UISell, KzAudio.__Count];
        var played = Enum.GetValues<KzAudio>().Except(neverPlayed).Select(sound => sound.ToString());
        Assert.Equal(played.Order(), clips.Select(clip => clip.Name.Split('_')[0]).Distinct().Order());
        Assert.Empty(clips.AsParallel().Where(clip =>
            Unpack(clip.Content) is var wave && (Loudness.Peak(wave) > 0.98f || MathF.Abs(Loudness.OfMoment(wave) - Effects.Loud) > 2.5f))
                .Select(clip => clip.Name));
    }

    [Fact]
    public void No_two_weapons_sound_alike()
    {
        var weapons = Resources.LoadAll<AudioClip>("Audio/Game").Where(clip => clip.Name.StartsWith("Fire"))
            .GroupBy(clip => clip.Name.Split('_')[0], clip => Character(Unpack(clip.Content)))
            .Select(all => (Name: all.Key, Seconds: all.Average(one => one.Seconds), Hertz: all.Average(one => one.Hertz))).ToArray();
        var alike = weapons.SelectMany((one, i) => weapons[..i]
            .Where(other => AreNear(one.Seconds, other.Seconds) && AreNear(one.Hertz, other.Hertz))
            .Select(other => $"{one} and {other}"));
        Assert.Empty(alike);

        static bool AreNear(double one, double other) => Math.Max(one, other) < 1.4 * Math.Min(one, other);
    }

    /// <summary>When nine tenths of its power have sounded, and its brightness: the pitch of a sine that is as steep for its height.</summary>
    static (double Seconds, double Hertz) Character(Wave wave)
    {
        var power = wave.Left.Sum(sample => (double)sample * sample);
        var steepness = wave.Left.Zip(wave.Left.Skip(1), (one, next) => Math.Pow(next - one, 2)).Sum();
        var sounded = 0.0;
        var samples = wave.Left.TakeWhile(sample => (sounded += sample * sample) < 0.9 * power).Count();
        return ((double)samples / Wave.Rate, Math.Sqrt(steepness / power) * Wave.Rate / Math.Tau);
    }

    [Fact]
    public void Music_is_long_and_even_and_goes_round_without_a_seam()
    {
        var music = new[] { "Main", "Battle", "Boss", "BossField", "Menu", "Win", "Loss" }.Select(name =>
            (Name: name, Clip: Resources.Load<AudioClip>("Audio/Music/" + name)!)).ToArray();
        Assert.Empty(music.AsParallel().SelectMany(piece => Faults(Unpack(piece.Clip)).Select(fault => $"{piece.Name}: {fault}")));
    }

    static IEnumerable<string> Faults(Wave wave)
    {
        if (wave.Length / Wave.Rate is < 60 or > 150) yield return "length";
        if (Loudness.Peak(wave) is < 0.3f or > 0.98f) yield return "peak";
        if (Loudness.OfAll(wave) is < -21.5f or > -18.5f) yield return "loudness";
        // The step from the last sample to the first is one like any other.
        var steps = wave.Left.Zip(wave.Left.Skip(1), (one, next) => MathF.Abs(next - one)).Take(Wave.Rate * 5).Order().ToArray();
        if (MathF.Abs(wave.Left[0] - wave.Left[^1]) > steps[steps.Length * 99 / 100]) yield return "seam";
    }
}

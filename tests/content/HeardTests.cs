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
        string[] unused = [nameof(KzAudio.None), nameof(KzAudio.EffectHitLarge_NoUse), nameof(KzAudio.__Count)];
        Assert.Equal(Enum.GetNames<KzAudio>().Except(unused).Order(), clips.Select(clip => clip.Name.Split('_')[0]).Distinct().Order());
        Assert.Empty(clips.Where(clip => Unpack(clip.Content) is var wave && (Loudness.Peak(wave) > 0.98f || MathF.Abs(Loudness.OfMoment(wave) - Effects.Loud) > 2.5f)).Select(clip => clip.Name));
    }

    [Theory]
    [InlineData("Main")]
    [InlineData("Battle")]
    [InlineData("Boss")]
    [InlineData("BossField")]
    [InlineData("Menu")]
    [InlineData("Win")]
    [InlineData("Loss")]
    public void Music_goes_round_without_a_seam(string name)
    {
        var wave = Unpack(Resources.Load<AudioClip>("Audio/Music/" + name)!);
        Assert.InRange(wave.Length / Wave.Rate, 60, 150);
        Assert.InRange(Loudness.Peak(wave), 0.3f, 0.98f);
        Assert.InRange(Loudness.OfAll(wave), -21.5f, -18.5f);
        // The step from the last sample to the first is one like any other.
        var steps = wave.Left.Zip(wave.Left.Skip(1), (one, next) => MathF.Abs(next - one)).Take(Wave.Rate * 5).Order().ToArray();
        Assert.InRange(MathF.Abs(wave.Left[0] - wave.Left[^1]), 0, steps[steps.Length * 99 / 100]);
    }
}

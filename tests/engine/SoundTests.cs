using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarden.Engine;
using Lampwarden.Tools;

namespace Lampwarden.Tests.Engine;

public class SoundTests
{
    static Wave Tones(int length, bool isMono)
    {
        var wave = new Wave(length);
        for (var i = 0; i < length; i++)
        {
            var swell = MathF.Sin(MathF.PI * i / length);
            wave.Left[i] = swell * (0.6f * MathF.Sin(i * 0.05f) + 0.2f * MathF.Sin(i * 0.31f));
            wave.Right[i] = isMono ? wave.Left[i] : swell * 0.9f * MathF.Sin(i * 0.011f);
        }
        return wave;
    }

    static byte[] Packed(Wave wave)
    {
        var file = new MemoryStream();
        QoaWriter.Write(file, wave);
        return file.ToArray();
    }

    [Theory]
    [InlineData(48000, true)]
    [InlineData(13, true)]
    [InlineData(Qoa.FrameLength * 2, false)]
    [InlineData(12345, false)]
    public void What_was_packed_comes_back(int length, bool isMono)
    {
        var (wave, file) = (Tones(length, isMono), Packed(Tones(length, isMono)));
        Assert.Equal(length / 48000f, QoaReader.SecondsOf(file));
        Assert.True(file.Length < 200 + length * (isMono ? 1 : 2) * 0.42f);

        var reader = new QoaReader(file);
        for (var round = 0; round < 2; round++, reader.Rewind())
        {
            var samples = new short[length * reader.Channels + 5];
            Assert.Equal(samples.Length - 5, reader.Read(samples.AsSpan(0, 7)) + reader.Read(samples.AsSpan(7)));    // in pieces of any size
            for (var i = 0; i < length; i++)
            {
                Assert.Equal(wave.Left[i], samples[i * reader.Channels] / 32768f, 0.02f);
                Assert.Equal(wave.Right[i], samples[(i + 1) * reader.Channels - 1] / 32768f, 0.02f);
            }
        }
    }

    [Fact]
    public void A_file_that_is_cut_off_ends_early()
    {
        var file = Packed(Tones(Qoa.FrameLength * 3, false));
        Assert.Equal(Qoa.FrameLength * 2, new QoaReader(file[..(file.Length / 2)]).Read(new short[100000]));
        Assert.Throws<InvalidDataException>(() => new QoaReader([1, 2, 3]));
    }

    [Fact]
    public void A_clip_plays_as_long_as_it_lasts_heard_or_not()
    {
        var thing = new SceneObject("gun");
        var source = thing.Add<AudioSource>();
        source.Clip = new AudioClip("shot", 0.3f, () => []);
        source.Play();
        GameLoop.Step(0.2f);
        Assert.True(source.IsPlaying);
        GameLoop.Step(0.2f);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        for (var i = 0; i < 10; i++) GameLoop.Step(0.2f);
        Assert.True(source.IsPlaying);
        thing.IsOn = false;
        thing.IsOn = true;
        Assert.False(source.IsPlaying);
        thing.Destroy();
    }

    [Fact]
    public void A_device_is_fed_to_the_end_of_a_song_and_holds_no_sound_for_long()
    {
        var (shot, bang, song) = (Clip("shot", 1), Clip("bang", 1), Clip("song", 11));
        Speakers.Open();    // one that swallows sounds as fast as it gets them: see ./test
        try
        {
            Speakers.Play(bang, loops: false);
            var (round, once) = (Speakers.Play(shot, loops: true), Speakers.Play(song, loops: false));
            Assert.True(SpinWait.SpinUntil(() => !Fed(once).IsSounding, 120_000), "The song does not come to its end.");
            Assert.True(round.IsSounding, "A sound that goes round does not.");

            // Whoever is gone is not heard any more: his sound rests from now on.
            var thing = new SceneObject("gun");
            thing.Add<AudioSource>().PlayOnce(shot);
            Assert.NotNull(shot.Samples);
            thing.Destroy();
            GameLoop.Step(61);
            Speakers.Step();
            Assert.Null(shot.Samples);
            Assert.NotNull(bang.Samples);    // found to be over only now
            GameLoop.Step(61);
            Speakers.Step();
            Assert.Null(bang.Samples);
        }
        finally
        {
            Speakers.Close();
        }

        static AudioClip Clip(string name, int seconds)
        {
            var file = Packed(Tones(seconds * 48000, isMono: true));
            return new(name, seconds, () => file);
        }

        static Lampwarden.Engine.Voice Fed(Lampwarden.Engine.Voice voice)
        {
            Speakers.Step();
            return voice;
        }
    }

    [Fact]
    public unsafe void A_source_is_as_loud_as_it_says_and_a_muted_one_is_not_heard()
    {
        var hum = new Wave(11 * 48000);
        Array.Fill(hum.Left, 0.5f);
        Array.Fill(hum.Right, 0.5f);
        var (file, thing) = (Packed(hum), new SceneObject("engine"));
        var source = thing.Add<AudioSource>();
        (source.Clip, source.Loop, source.Volume) = (new AudioClip("hum", 11, () => file), true, 0.8f);
        Speakers.Open();
        Raylib_cs.Raylib.AttachAudioMixedProcessor(&Listen);
        try
        {
            source.Play();
            Assert.Equal(0.4f, Loudest(), 0.01f);
            source.Volume = 0.2f;
            Assert.Equal(0.1f, Loudest(), 0.01f);
            source.Mute = true;
            Assert.Equal(0, Loudest());
            source.Mute = false;
            source.Stop();
            source.PlayOnce(source.Clip, 0.5f);
            Assert.Equal(0.05f, Loudest(), 0.01f);
        }
        finally
        {
            Raylib_cs.Raylib.DetachAudioMixedProcessor(&Listen);
            thing.Destroy();
            Speakers.Close();
        }
    }

    /// <summary>The loudest sample of each piece that the device has taken lately.</summary>
    static readonly ConcurrentQueue<float> heard = [];

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void Listen(void* samples, uint length) => heard.Enqueue(new Span<float>(samples, (int)length * 2).ToArray().Max());

    static float Loudest()
    {
        Wait();    // until nothing is being mixed that was asked for before
        heard.Clear();
        Speakers.Step();
        Wait();
        return heard.Max();

        static void Wait()
        {
            var enough = heard.Count + 3;
            Assert.True(SpinWait.SpinUntil(() => heard.Count >= enough, 20_000), "The device takes no sound.");
        }
    }
}

using System.Runtime.InteropServices;
using Lampwarden.Engine;
using Lampwarden.Tools;
using SDL;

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

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void A_voice_joins_the_others_on_both_sides_until_its_clip_ends_or_begins_again(bool isMono, bool loops)
    {
        const int Length = 7000, Piece = 2000;
        var wave = Tones(Length, isMono);
        var voice = new Lampwarden.Engine.Voice(Length / 48000f, loops, new QoaReader(Packed(wave))) { Volume = 0.5f };
        var mix = new float[Piece * 2];
        for (var start = 0; start < Length * 2; start += Piece)
        {
            Array.Fill(mix, 0.1f);
            voice.AddTo(mix);
            for (var i = 0; i < Piece; i++)
            {
                var at = start + i;
                var isHeard = loops || at < Length;
                Assert.Equal(0.1f + (isHeard ? wave.Left[at % Length] / 2 : 0), mix[i * 2], 0.01f);
                Assert.Equal(0.1f + (isHeard ? wave.Right[at % Length] / 2 : 0), mix[i * 2 + 1], 0.01f);
            }
        }
    }

    [Fact]
    public void A_source_is_as_loud_as_it_says_and_a_muted_one_is_not_heard()
    {
        var (hum, thing) = (Hum(), new SceneObject("engine"));
        var source = thing.Add<AudioSource>();
        (source.Clip, source.Volume) = (hum, 0.8f);
        Speakers.AreOpen = true;    // the test itself listens in place of a device
        try
        {
            source.Play();
            Assert.Equal(0.4f, Loudest(), 0.01f);
            source.Volume = 0.2f;
            Assert.Equal(0.1f, Loudest(), 0.01f);
            source.Mute = true;
            Assert.Equal(0, Loudest());
            source.Mute = false;
            source.PlayOnce(hum, 0.5f);
            Assert.Equal(0.15f, Loudest(), 0.01f);
            source.Stop();
            Assert.Equal(0.05f, Loudest(), 0.01f);
            thing.Destroy();
            Assert.Equal(0, Loudest());
        }
        finally
        {
            Speakers.Close();
        }

        static float Loudest()
        {
            var moment = new float[1000];
            Speakers.Mix(moment);
            return moment.Max();
        }
    }

    [Fact]
    public void A_hundred_voices_sound_together()
    {
        var (hum, moment) = (Hum(), new float[10]);
        Speakers.AreOpen = true;
        for (var i = 0; i < 100; i++) Speakers.Play(hum, false, 0.01f);
        Speakers.Mix(moment);
        Speakers.Close();
        Assert.Equal(0.5f, moment[0], 0.01f);
    }

    [Fact]
    public void A_device_gets_the_voices_as_loud_as_they_are()
    {
        using var folder = new TempFolder();
        var heard = Path.Combine(folder.Path, "heard");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "disk");
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, heard);
        Speakers.Open();
        try
        {
            Speakers.Play(Hum(), loops: true, volume: 1);
            Assert.True(SpinWait.SpinUntil(() => MathF.Abs(Loudest() - 0.5f) < 0.01f, 120_000), $"What comes is as loud as {Loudest()}.");
        }
        finally
        {
            Speakers.Close();
            SDL3.SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }

        float Loudest() => File.Exists(heard) ? MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(heard)).ToArray().Append(0).Max() : 0;
    }

    static AudioClip Hum()
    {
        var wave = new Wave(48000);
        Array.Fill(wave.Left, 0.5f);
        Array.Fill(wave.Right, 0.5f);
        var file = Packed(wave);
        return new("hum", 1, () => file);
    }
}

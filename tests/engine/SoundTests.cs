using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class SoundTests
{
    /// <summary>Silence: 22,050 samples of 2 bytes a second.</summary>
    static byte[] Wave(float seconds)
    {
        var file = new BinaryWriter(new MemoryStream());
        var size = (int)(seconds * 22050) * 2;
        file.Write("RIFF"u8);
        file.Write(36 + 10 + size);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write([1, 0, 1, 0]);
        file.Write(22050);
        file.Write(44100);
        file.Write([2, 0, 16, 0]);
        file.Write("LIST"u8);    // what other programs leave there
        file.Write(2);
        file.Write([0, 0]);
        file.Write("data"u8);
        file.Write(size);
        file.Write(new byte[size]);
        return ((MemoryStream)file.BaseStream).ToArray();
    }

    static byte[] Bytes(int length, params (int At, byte[] Value)[] parts)
    {
        var all = new byte[length];
        foreach (var (at, value) in parts) value.CopyTo(all, at);
        return all;
    }

    [Fact]
    public void Clips_know_how_long_they_last()
    {
        Assert.Equal(1.5f, AudioClipLoader.LengthOf(".wav", Wave(1.5f)), 0.001f);
        // 96,000 samples at 48,000 a second.
        Assert.Equal(2, AudioClipLoader.LengthOf(".qoa", Bytes(60, (0, "qoaf"u8.ToArray()), (4, [0, 1, 0x77, 0]), (8, [2, 0, 0xBB, 0x80]))));
        Assert.Equal(2, AudioClipLoader.LengthOf(".ogg", Bytes(200, (0, "OggS"u8.ToArray()), (40, [0x80, 0xBB, 0, 0]), (100, "OggS"u8.ToArray()), (106, [0, 0x77, 1]))));
        Assert.Throws<InvalidDataException>(() => AudioClipLoader.LengthOf(".wav", [1, 2, 3]));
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
}

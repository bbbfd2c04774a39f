using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tools;

namespace Lampwarden.Tests.Framework;

public class AudioTests : IDisposable
{
    enum Sound { Click = 1, Boom = 3 }

    readonly SceneObject scene = new("scene");

    public void Dispose() => scene.Destroy();

    [Fact]
    public void Sounds_are_named_after_what_they_stand_for()
    {
        using var content = new TempFolder();
        using var log = new LogWatch();
        Directory.CreateDirectory(content.Path + "/Audio/UI");
        foreach (var name in new[] { "Click_80", "click_60", "Boom_100", "Click", "Bang_50", "7_50" })
            using (var file = File.Create($"{content.Path}/Audio/UI/{name}.qoa")) QoaWriter.Write(file, new Wave(24000));
        string[] roots = [.. Resources.Roots];
        Resources.SetRoots(content.Path);
        try
        {
            var sounds = TavoAudioClipManager.CreateManager("Audio/UI", typeof(Sound));
            Assert.Equal(3, log.Lines.Count);
            Assert.Equal([0.6f, 0.8f], Enumerable.Range(0, 50).Select(_ => sounds.GetClip(Sound.Click).volume).Distinct().Order());
            Assert.Equal((1f, 0.5f), (sounds.GetClip("Boom").volume, sounds.GetClip(3).clip.Length));
            Assert.True(sounds.GetClip(2).isNone && sounds.GetClip("click").isNone);
        }
        finally { Resources.SetRoots(roots); }
    }

    [Fact]
    public void A_sound_swells_and_dies_away()
    {
        var place = new SceneObject("horn", scene);
        var source = place.Add<AudioSource>();
        source.Volume = 0.5f;
        source.Clip = new AudioClip("horn", 10, () => []);
        var player = place.Add<TavoAudioPlayer>();
        (player.startTime, player.endTime) = (2, 3);
        player.Play();
        Pass(1);
        Assert.Equal((0.25f, true), (MathF.Round(source.Volume, 2), source.IsPlaying));
        Pass(5.75f);
        Assert.Equal(0.5f, source.Volume);
        Pass(1.75f);
        Assert.Equal(0.25f, source.Volume, 0.05);
        Pass(2);
        Assert.Equal((0f, false), (source.Volume, source.IsPlaying));

        source.Loop = true;
        player.Play();
        Pass(30);
        Assert.Equal((0.5f, true), (source.Volume, source.IsPlaying));
    }

    static void Pass(float seconds)
    {
        for (var time = 0f; time < seconds; time += 0.25f) GameLoop.Step(0.25f);
    }
}

using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class KzAudioPlayerTests : IDisposable
{
    static readonly AudioClip[] tracks = [.. Enumerable.Range(0, 6).Select(i => new AudioClip("track" + i, 60, () => []))];
    readonly KzAudioPlayer player;

    public KzAudioPlayerTests()
    {
        KzOption.Load();
        SystemOptionHelper.Init();
        var thing = SceneObject.Asleep("AudioPlayer");
        player = thing.Add<KzAudioPlayer>();
        player.bgmSource = SourceOf("Music");
        player.bossSource = SourceOf("Boss");
        player.bossSource.Clip = tracks[2];
        player.bgm = [.. tracks];
        thing.Enter(null);
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_BATTLE);
        (KzBattle.isBattleKz, KzBattle.isGameStop) = (true, false);
        KzAudioPlayer.BossClear();

        AudioSource SourceOf(string name)
        {
            var source = new SceneObject(name, thing).Add<AudioSource>();
            source.Volume = 0.5f;
            return source;
        }
    }

    public void Dispose()
    {
        KzBattle.isBattleKz = false;
        player.Object.Destroy();
    }

    (float Field, float Boss) After(float seconds)
    {
        for (var t = 0f; t < seconds - 0.01f; t += 0.05f) GameLoop.Step(0.05f);
        return (MathF.Round(player.bgmSource.Volume, 3), MathF.Round(player.bossSource.Volume, 3));
    }

    [Fact]
    public void The_bosses_music_comes_with_the_first_and_goes_with_the_last()
    {
        KzAudioPlayer.BossIn();
        Assert.Equal((0, 0), After(0.6f));    // the old one is gone before the new one can be heard
        KzAudioPlayer.BossIn();
        Assert.Equal((0f, 0.5f), After(5));
        Assert.False(player.bgmSource.IsPlaying);
        KzAudioPlayer.BossOut();
        Assert.Equal((0f, 0.5f), After(5));
        KzAudioPlayer.BossOut();
        Assert.Equal((0.5f, 0f), After(5.1f));
    }

    [Fact]
    public void Whoever_switches_music_on_hears_what_was_asked_for_meanwhile()
    {
        SwitchMusic(false);
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_MENU);
        KzAudioPlayer.BossIn();
        Assert.True(player.bgmSource.Mute && player.bossSource.Mute);
        After(5.1f);
        SwitchMusic(true);
        Assert.Equal((true, false), (player.bossSource.IsPlaying, player.bossSource.Mute));
        KzAudioPlayer.BossOut();
        After(5.1f);
        Assert.Equal((tracks[KzAudioPlayer.BGM_MENU], true, false), (player.bgmSource.Clip, player.bgmSource.IsPlaying, player.bgmSource.Mute));

        static void SwitchMusic(bool isOn)
        {
            KzOption.musicEnable.value = isOn;
            KzAudioPlayer.ApplyOption();
        }
    }

    [Fact]
    public void The_same_track_is_not_begun_anew()
    {
        KzAudioPlayer.PauseBGM();
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_BATTLE);
        Assert.False(player.bgmSource.IsPlaying);
        KzAudioPlayer.ResetBGM();
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_BATTLE);
        Assert.True(player.bgmSource.IsPlaying);
    }
}

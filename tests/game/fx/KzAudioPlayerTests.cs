using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class KzAudioPlayerTests : IDisposable
{
    readonly TavoUISoundPlayer controls;
    readonly KzAudioPlayer player;

    public KzAudioPlayerTests()
    {
        Tables.Load();
        Common.InitOption();
        controls = TavoUISoundPlayer.Init(typeof(KzAudio), KzAudio.None, "GlobalObject/TavoUISoundPlayer");
        KzAudioPlayer.Init();
        player = KzAudioPlayer.instance;
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_BATTLE);
        (KzBattle.isBattleKz, KzBattle.isGameStop, KzAudioPlayer.battleAudioEnable) = (true, false, false);
        KzAudioPlayer.BossClear();
    }

    public void Dispose()
    {
        Common.InitScene(GameState.Lobby, "Lobby");
        (KzBattle.isBattleKz, KzAudioPlayer.battleAudioEnable) = (false, false);
        (KzOption.soundEnable.value, KzOption.musicEnable.value) = (true, true);
        player.Object.Destroy();
        controls.Object.Destroy();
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
        Assert.Equal((0f, 0.6f), After(5));
        Assert.False(player.bgmSource.IsPlaying);
        KzAudioPlayer.BossOut();
        Assert.Equal((0f, 0.6f), After(5));
        KzAudioPlayer.BossOut();
        Assert.Equal((0.6f, 0f), After(5.1f));
        Assert.False(player.bossSource.IsPlaying);

        // Whoever has left a battle while a boss lived hears those of the next one, too.
        KzAudioPlayer.BossIn();
        KzAudioPlayer.BossClear();
        KzAudioPlayer.ResetBGM();
        KzAudioPlayer.BossIn();
        Assert.True(player.bossSource.IsPlaying);
    }

    [Fact]
    public void Music_goes_round_unless_it_is_asked_for_once()
    {
        var longest = player.bgm.Max(track => track.Length) + 1;
        After(longest);
        Assert.True(player.bgmSource.IsPlaying);
        KzAudioPlayer.BossIn();
        After(longest);
        Assert.True(player.bossSource.IsPlaying);
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_BATTLE_WIN, loop: false);
        Assert.Equal((0.6f, 0f), After(1));
        Assert.Equal((true, false), (player.bgmSource.IsPlaying, player.bossSource.IsPlaying));
        After(longest);
        Assert.False(player.bgmSource.IsPlaying);
    }

    IEnumerable<AudioSource> Sources => player.Object.Children.Where(child => child.Name == "Audio").Select(child => child.Get<AudioSource>());
    int Sounding => Sources.Count(source => source.Object.IsActive && source.IsPlaying);

    void Fire(int shots, KzAudio sound = KzAudio.FireNormal)
    {
        Common.InitScene(GameState.BattleKz, "Battle");
        for (var i = 0; i < shots; i++) KzAudioPlayer.Play(sound);
    }

    [Fact]
    public void Shots_share_a_few_sources()
    {
        KzAudioPlayer.battleAudioEnable = true;
        var most = ConfigSystem._.MaxAudioSourceCount - 1;    // the music has two
        foreach (var (shots, heard, sources) in new[] { (3, 3, 3), (2, 2, 3), (most + 10, most, most), (most, most, most) })
        {
            Fire(shots);
            Assert.Equal((heard, sources), (Sounding, Sources.Count()));
            Assert.All(Sources, source => Assert.InRange(source.Volume, 0.1f, 0.5f));    // each clip has its own, and all are softer than music
            After(5);
        }
    }

    [Fact]
    public void A_battle_is_heard_until_it_is_decided()
    {
        Fire(1);
        Assert.Equal(0, Sounding);
        KzAudioPlayer.battleAudioEnable = true;
        Fire(3, KzAudio.EffectFortress);
        After(0.3f);
        Assert.Equal(3, Sounding);
        player.ClearAll();
        After(0.3f);
        Assert.Equal(0, Sounding);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Sounds_and_music_have_a_switch_each(bool hasSounds, bool hasMusic)
    {
        (KzOption.soundEnable.value, KzOption.musicEnable.value) = (hasSounds, hasMusic);
        KzAudioPlayer.ApplyOption();
        Assert.Equal((!hasSounds, !hasSounds), (player.Get<AudioSource>().Mute, controls.mute));
        Assert.Equal((!hasMusic, !hasMusic), (player.bgmSource.Mute, player.bossSource.Mute));
        KzAudioPlayer.battleAudioEnable = true;
        Fire(1);
        Assert.Equal(hasSounds ? 1 : 0, Sounding);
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
        Assert.Equal((player.bgm[KzAudioPlayer.BGM_MENU], true, false), (player.bgmSource.Clip, player.bgmSource.IsPlaying, player.bgmSource.Mute));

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

using Lampwarden.Engine;

namespace Lampwarden.Game;

public partial class KzAudioPlayer
{
    public const int BGM_MAIN = 0, BGM_BATTLE = 1, BGM_BATTLE_BOSS = 2, BGM_BATTLE_BOSS_COM = 2, BGM_BATTLE_WIN = 3,
        BGM_BATTLE_LOSS = 4, BGM_MENU = 5;

    const float fadeTime = 5;

    public AudioSource bgmSource, bossSource;

    /// <summary>The tracks, by the numbers above.</summary>
    public List<AudioClip> bgm;

    float bgmVolume, bossVolume;
    int bossRefCounter;

    /// <summary>
    /// Plays a track, unheard while music is switched off. Asking again for the one that is on changes nothing, even if it is paused.
    /// </summary>
    public static void PlayBGM(int idx, bool loop = true)
    {
        var source = instance.bgmSource;
        source.Loop = loop;
        var track = instance.bgm[idx];
        if (source.Clip == track) return;
        instance.EndBossMusic();
        source.Clip = track;
        source.Volume = instance.bgmVolume;
        source.Play();
    }

    public static void StopBGM()
    {
        instance.bgmSource.Stop();
        instance.bgmSource.Clip = null;
    }

    public static void PauseBGM() => instance.bgmSource.Stop();

    /// <summary>Plays the track again, from its beginning.</summary>
    public static void UnpauseBGM() => instance.bgmSource.Play();

    /// <summary>Ends all music: a battle was left, or everything begins anew.</summary>
    public static void ResetBGM()
    {
        instance.EndBossMusic();
        instance.bgmSource.Volume = instance.bgmVolume;
        StopBGM();
    }

    void EndBossMusic()
    {
        Tween.Kill(this);
        bossSource.Volume = 0;
        bossSource.Stop();
    }

    // ---- bosses bring their own music ----

    public static void BossClear()
    {
        if (instance != null) instance.bossRefCounter = 0;
    }

    public static void BossIn()
    {
        if (instance != null) instance.OnBossIn();
    }

    public static void BossOut()
    {
        if (instance != null) instance.OnBossOut();
    }

    static bool bossesCount => KzBattle.isBattleKz && !KzBattle.isGameStop;

    public void OnBossIn()
    {
        if (bossesCount && bossRefCounter++ == 0) ChangeOver(bgmSource, bgmVolume, bossSource, bossVolume);
    }

    public void OnBossOut()
    {
        if (bossesCount && --bossRefCounter == 0) ChangeOver(bossSource, bossVolume, bgmSource, bgmVolume);
    }

    // Lets one piece of music end and another begin. The old one is gone long before the new one can be heard.
    void ChangeOver(AudioSource from, float fromVolume, AudioSource to, float toVolume)
    {
        Tween.Kill(this);
        to.Volume = 0;
        to.Play();
        Tween.Number(0, 1, fadeTime, way =>
        {
            to.Volume = Math.Clamp((way - 0.8f) / 0.2f * toVolume, 0, 1);
            from.Volume = Math.Clamp((0.5f - way) * 2 * fromVolume, 0, 1);
        }).Tag(this).OnDone(from.Stop);
    }
}

using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// All sounds and music of the game. Screens play through one source; in battles many sounds overlap, each on a source of a
/// pool. Music changes over to the bosses' own while any of them is on the field: see KzAudioPlayer.Music.cs.
/// </summary>
[Order(-200)]
[Needs(typeof(AudioSource))]
public partial class KzAudioPlayer : Component
{
    const string pooledName = "Audio";
    const int pooledPriority = 196;

    public static KzAudioPlayer instance;

    /// <summary>Battle sounds may play: between the beginning of a battle and its result.</summary>
    public static bool battleAudioEnable;

    static readonly Queue<SceneObject> m_Recycle = [];

    /// <summary>The share of its loudness that a battle sound gets, since many play at once.</summary>
    public float audioVolumn = 0.25f;

    AudioSource audioSource;
    TavoAudioClipManager clipManager;

    public static void Init()
    {
        if (Scene.Find("AudioPlayer") == null)
        {
            var player = Resources.Load<Template>("GlobalObject/AudioPlayer").Copy();
            player.Name = "AudioPlayer";
            Scene.Keep(player);
        }
        ApplyOption();
    }

    protected override void Created()
    {
        audioSource = Get<AudioSource>();
        m_Recycle.Clear();
        instance = this;
        bossVolume = bossSource.Volume;
        bgmVolume = bgmSource.Volume;
        clipManager = TavoAudioClipManager.CreateManager("Audio/Game", typeof(KzAudio));
    }

    protected override void Destroyed() => instance = null;

    public static void ApplyOption()
    {
        if (instance == null) return;
        instance.audioSource.Mute = !SystemOptionHelper.soundEnable;
        instance.bgmSource.Mute = instance.bossSource.Mute = !SystemOptionHelper.musicEnable;
        TavoUISoundPlayer.SetMute(!SystemOptionHelper.soundEnable);
    }

    // ---- sounds; the clip alone says how loud it is ----

    public static void PlayOneShot(KzAudio audio, float volumnScale = 1)
    {
        if (audio != KzAudio.None && instance != null) PlayOneShot(instance.clipManager.GetClip(audio));
    }

    public static void PlayOneShot(string audioName, float volumnScale = 1)
    {
        if (!string.IsNullOrEmpty(audioName) && audioName != nameof(KzAudio.None) && instance != null)
            PlayOneShot(instance.clipManager.GetClip(audioName));
    }

    static void PlayOneShot(TavoAudioClip clip)
    {
        if (SystemOptionHelper.soundEnable && !clip.isNone) instance.audioSource.PlayOnce(clip.clip, clip.volume);
    }

    /// <summary>Plays a sound of the battlefield. It is left out when too many play already: nobody misses it.</summary>
    public static void Play(KzAudio audio, float volumnScale = 1)
    {
        if (!Common.isInBattle || !battleAudioEnable || audio == KzAudio.None || !SystemOptionHelper.soundEnable) return;
        if (!_Get().Lives(out var source)) return;
        var clip = instance.clipManager.GetClip(audio);
        source.Clip = clip.clip;
        source.Volume = instance.audioVolumn * clip.volume;
        source.Play();
    }

    public static AudioSource _Get()
    {
        if (instance == null) return null;
        if (m_Recycle.TryDequeue(out var free))
        {
            free.IsOn = true;
            return free.Get<AudioSource>();
        }
        if (instance.Object.ChildCount > ConfigSystem._.MaxAudioSourceCount) return null;
        var pooled = new SceneObject(pooledName, instance.Object);
        var source = pooled.Add<AudioSource>();
        source.Priority = pooledPriority;
        pooled.Add<KzAudioHelper>().source = source;
        return source;
    }

    public static void Free(SceneObject pooled)
    {
        pooled.IsOn = false;
        m_Recycle.Enqueue(pooled);
    }

    /// <summary>Lets the battle fall silent, even while it is paused.</summary>
    public void ClearAll()
    {
        foreach (var pooled in Object.Children)
        {
            if (pooled.Name != pooledName || !pooled.IsActive) continue;
            var source = pooled.Get<AudioSource>();
            Tween.To(source, () => source.Volume, v => source.Volume = v, 0, 0.25f).OnRealTime().OnDone(source.Stop);
        }
    }
}

/// <summary>Gives a pooled source back when its sound has ended.</summary>
public class KzAudioHelper : Component
{
    public AudioSource source;

    protected override void Late()
    {
        if (!source.IsPlaying) KzAudioPlayer.Free(Object);
    }
}

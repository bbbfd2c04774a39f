using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>The sounds that the controls of the framework make; the game says what each of them is.</summary>
public static class TavoUISoundId
{
    public const int None = 0, Click = 1, Error = 2, Close = 3, Yes = 4, No = 5;
}

/// <summary>Plays all sounds of the interface. Without one everything is silent.</summary>
[Needs(typeof(AudioSource))]
public class TavoUISoundPlayer : Component
{
    public static TavoUISoundPlayer instance { get; private set; }

    public string audioResPath = "Audio/UI";
    public bool mute;

    AudioSource audioSource;
    TavoAudioClipManager clipManager;
    readonly List<Enum> id2AudioType = [];

    protected override void Created() => audioSource = Get<AudioSource>();
    protected override void Destroyed() => instance = null;

    /// <param name="enumType">The game's sounds; the files in <see cref="audioResPath"/> are named after them.</param>
    /// <param name="noneType">The one that is silent.</param>
    public static TavoUISoundPlayer Init(Type enumType, Enum noneType, string templatePath)
    {
        if (instance != null) return instance;
        var player = Scene.Find("TavoUISoundPlayer");
        if (player == null)
        {
            player = Resources.Load<Template>(templatePath).Copy();
            player.Name = "TavoUISoundPlayer";
            Scene.Keep(player);
        }
        instance = player.Get<TavoUISoundPlayer>();
        instance.clipManager = TavoAudioClipManager.CreateManager(instance.audioResPath, enumType);
        instance.id2AudioType.Clear();
        instance.id2AudioType.Add(noneType);
        return instance;
    }

    /// <summary>Gives a control its sound. Controls with lower numbers that still have none get the same one.</summary>
    public TavoUISoundPlayer SetUISound(int id, Enum type)
    {
        while (id2AudioType.Count <= id) id2AudioType.Add(type);
        id2AudioType[id] = type;
        return this;
    }

    /// <summary>The game's sound for a control; null as long as there is no player.</summary>
    public static Enum GetAudioType(int uiSoundId) => instance == null ? null : instance.id2AudioType[instance.Knows(uiSoundId) ? uiSoundId : 0];

    public static void SetMute(bool mute)
    {
        if (instance != null) instance.mute = mute;
    }

    bool Knows(int id) => id > 0 && id < id2AudioType.Count;

    // ---- true when there is such a sound, even while it is muted ----

    public static bool Play(int uiSoundId) => instance != null && instance.Knows(uiSoundId) && Play(instance.id2AudioType[uiSoundId]);
    public static bool Play(Enum audioType) => instance != null && audioType != null && instance.Play(instance.clipManager.GetClip(audioType));
    public static bool Play(string audioName) => instance != null && instance.Play(instance.clipManager.GetClip(audioName));
    public static bool Play(AudioClip clip) => instance != null && instance.Play(new TavoAudioClip(clip, 1));

    /// <summary>What a control carries: a clip counts most, then the name of a sound, then one of the game's sounds.</summary>
    public static bool Play(AudioClip clip, string name, Enum type) =>
        clip != null ? Play(clip) : string.IsNullOrEmpty(name) ? Play(type) : Play(name);

    bool Play(TavoAudioClip sound)
    {
        if (sound.isNone) return false;
        if (!mute) audioSource.PlayOnce(sound.clip, sound.volume);
        return true;
    }
}

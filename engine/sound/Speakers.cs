using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>The sound device, if there is one.</summary>
static class Speakers
{
    static readonly List<Voice> voices = [];
    static readonly Dictionary<AudioClip, Sound> sounds = [];
    static bool isOpen;

    public static void Open()
    {
        Raylib.InitAudioDevice();
        isOpen = Raylib.IsAudioDeviceReady();
        if (!isOpen) Log.Warning("There is no sound device. The game goes on in silence.");
        Raylib.SetAudioStreamBufferSizeDefault(8192);    // music outlasts a slow frame
    }

    public static Voice? Play(AudioClip clip, float volume, bool isLoop)
    {
        if (!isOpen) return null;
        Voice voice = isLoop ? new Tune(clip) : new Shot(SoundOf(clip));
        voice.Volume = volume;
        voices.Add(voice);
        return voice;
    }

    static unsafe Sound SoundOf(AudioClip clip)
    {
        if (sounds.TryGetValue(clip, out var sound)) return sound;
        fixed (byte* data = clip.Bytes, kind = Voice.Kind)
        {
            var wave = Raylib.LoadWaveFromMemory((sbyte*)kind, data, clip.Bytes.Length);
            sounds[clip] = sound = Raylib.LoadSoundFromWave(wave);
            Raylib.UnloadWave(wave);
        }
        return sound;
    }

    /// <summary>Once a frame: the next stretch of each voice, and no more of those that are over.</summary>
    public static void Step()
    {
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            if (voices[i].GoesOn()) continue;
            voices[i].Free();
            voices.RemoveAt(i);
        }
    }

    public static void Close()
    {
        if (!isOpen) return;
        isOpen = false;
        foreach (var voice in voices) voice.Free();
        foreach (var sound in sounds.Values) Raylib.UnloadSound(sound);
        voices.Clear();
        sounds.Clear();
        Raylib.CloseAudioDevice();
    }
}

/// <summary>One clip as it is heard.</summary>
abstract class Voice
{
    public static ReadOnlySpan<byte> Kind => ".wav\0"u8;

    protected bool IsStopped { get; private set; }
    public abstract float Volume { set; }

    /// <summary>Silent at the end of this frame.</summary>
    public void Stop()
    {
        IsStopped = true;
        Volume = 0;
    }

    public abstract bool GoesOn();
    public abstract void Free();
}

/// <summary>Heard once; many may share one sound.</summary>
sealed class Shot : Voice
{
    readonly Sound sound;

    public Shot(Sound shared)
    {
        sound = Raylib.LoadSoundAlias(shared);
        Raylib.PlaySound(sound);
    }

    public override float Volume { set => Raylib.SetSoundVolume(sound, value); }
    public override bool GoesOn() => !IsStopped && Raylib.IsSoundPlaying(sound);
    public override void Free() => Raylib.UnloadSoundAlias(sound);
}

/// <summary>Repeats without a gap, unpacked while it plays.</summary>
sealed class Tune : Voice
{
    readonly AudioClip clip;    // its bytes are read all the time
    readonly Music music;

    public unsafe Tune(AudioClip clip)
    {
        this.clip = clip;
        fixed (byte* data = clip.Bytes, kind = Kind) music = Raylib.LoadMusicStreamFromMemory((sbyte*)kind, data, clip.Bytes.Length);
        music.Looping = true;
        Raylib.PlayMusicStream(music);
    }

    public override float Volume { set => Raylib.SetMusicVolume(music, value); }

    public override bool GoesOn()
    {
        if (IsStopped) return false;
        Raylib.UpdateMusicStream(music);
        GC.KeepAlive(clip);
        return true;
    }

    public override void Free() => Raylib.UnloadMusicStream(music);
}

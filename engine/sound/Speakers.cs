using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lampwarden.Engine;

/// <summary>Mixes all that is playing. Where there are no speakers, voices are silent but end in time all the same.</summary>
static unsafe class Speakers
{
    static Voice?[] voices = new Voice?[64];    // another thread goes through them at any time
    static float lostAt = float.PositiveInfinity;

    /// <summary>While they are closed, sounds are not even read.</summary>
    public static bool AreOpen { get; set; }
    public static bool AreMuted { get; set; }

    public static void Open()
    {
        // PipeWire speaks PulseAudio's language, too. In its own, SDL never hears that it was restarted.
        if (OperatingSystem.IsLinux())
            SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "pulseaudio,pipewire,alsa"u8, SDL_HintPriority.SDL_HINT_DEFAULT);
        AreOpen = Connect();
        if (!AreOpen) Log.Warning("There is no sound device. The game goes on in silence.");
        // A sound server that is restarted is waited for. Any other driver would take its card in the meantime, and it could not start.
        else SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
    }

    static bool Connect()
    {
        // Sounds come 60 milliseconds late, and the machine may be busy with something else for as long before there is a gap.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2880"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Qoa.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, &Fill, 0);
        return stream != null && SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Leaves the device to end with the program: closing it would wait for a sound server that hangs.</summary>
    public static void Close()
    {
        AreOpen = false;
        Array.Clear(voices);
    }

    /// <summary>A device is gone. Another one takes its place by itself, but when the sound server has ended there is none.</summary>
    public static void Lose()
    {
        int left;
        SDL_free(SDL_GetAudioPlaybackDevices(&left));
        if (left == 0) lostAt = Clock.RealNow;
    }

    /// <summary>Called in every frame: looks for a server that was lost.</summary>
    public static void Step()
    {
        if (Clock.RealNow < lostAt + 1) return;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        lostAt = Connect() ? float.PositiveInfinity : Clock.RealNow;
    }

    public static Voice Play(AudioClip clip, bool loops, float volume)
    {
        var voice = new Voice(clip.Length, loops, AreOpen ? clip.Open() : null) { Volume = volume };
        if (AreOpen) Add(voice);
        return voice;
    }

    // A battle begins a sound in nearly every frame: to copy all voices for each would be most of its garbage.
    static void Add(Voice voice)
    {
        var place = Array.FindIndex(voices, static v => v is null or { IsSilent: true });
        if (place < 0)
        {
            place = voices.Length;
            Array.Resize(ref voices, 2 * place);
        }
        voices[place] = voice;
    }

    /// <summary>The next moment of all voices together, left and right side by side.</summary>
    public static void Mix(Span<float> moment)
    {
        moment.Clear();
        foreach (var voice in voices) voice?.AddTo(moment);
        if (AreMuted) moment.Clear();
    }

    /// <summary>The device asks for what it plays next, on a thread of its own.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint data, SDL_AudioStream* stream, int wanted, int all)
    {
        Span<float> moment = stackalloc float[wanted / sizeof(float)];
        Mix(moment);
        fixed (float* samples = moment) SDL_PutAudioStreamData(stream, (nint)samples, wanted);
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>The sound device. Without one, voices are silent but end in time all the same.</summary>
static unsafe class Speakers
{
    /// <summary>Longer clips are unpacked while they play.</summary>
    const float LongestWhole = 10;

    static readonly List<Voice> voices = [];
    static bool isReady, wasLossTold;

    public static void Open()
    {
        if (OperatingSystem.IsLinux()) Hush();
        Raylib.InitAudioDevice();
        isReady = Raylib.IsAudioDeviceReady();
        if (!isReady) Log.Warning("There is no sound device. The game goes on in silence.");
    }

    public static void Close()
    {
        if (!isReady) return;
        foreach (var voice in voices.ToArray()) voice.Stop();
        isReady = false;
        Task.Run(Raylib.CloseAudioDevice).Wait(TimeSpan.FromSeconds(1));    // a lost one never comes to rest
    }

    public static void Mute(bool isMuted)
    {
        if (isReady) Raylib.SetMasterVolume(isMuted ? 0 : 1);
    }

    public static Voice Play(AudioClip clip, bool loops)
    {
        Voice voice = !isReady ? new Voice(clip, loops) : loops || clip.Length > LongestWhole ? new StreamVoice(clip, loops) : new WholeVoice(clip);
        if (isReady) voices.Add(voice);
        return voice;
    }

    /// <summary>Called every few milliseconds: feeds the music and clears away what has ended.</summary>
    public static void Step()
    {
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            var voice = voices[i];
            voice.Feed();
            if (!voice.HasEnded) continue;
            // A device that does not take the sound any more has been unplugged.
            if (voice.IsLate && !wasLossTold)
            {
                wasLossTold = true;
                Log.Warning("The sound device does not answer any more. The game goes on in silence.");
            }
            if (voice.IsSounding && !voice.IsLate) continue;
            voice.Stop();
        }
        Samples.ForgetUnheard();
    }

    public static void Forget(Voice voice) => voices.Remove(voice);

    // The system's sound library writes pages about a missing device on its own.
    static void Hush()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var library) ||
            !NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var set)) return;
        ((delegate* unmanaged[Cdecl]<void*, int>)set)((delegate* unmanaged[Cdecl]<void>)&SayNothing);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void SayNothing() { }
}

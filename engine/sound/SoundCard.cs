using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>The device itself, where no server stands before it.</summary>
static unsafe class SoundCard
{
    /// <summary>The drawing library plays what stands in the middle, as all of ours does, softer by this.</summary>
    const float Middle = 0.6875f;

    static AudioStream stream;

    public static bool Open()
    {
        if (OperatingSystem.IsLinux()) Hush();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return false;
        stream = Raylib.LoadAudioStream(Qoa.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(stream, 1 / Middle);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    public static void Close()
    {
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    /// <summary>The card asks for what it plays next, on a thread of its own.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* samples, uint length) => Speakers.Mix(new(samples, (int)length * 2));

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

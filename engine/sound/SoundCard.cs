using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>The device itself, where no server stands before it.</summary>
sealed unsafe class SoundCard : ISoundDevice
{
    /// <summary>The drawing library plays what stands in the middle, as all of ours does, softer by this.</summary>
    const float Middle = 0.6875f;

    readonly AudioStream stream;

    SoundCard()
    {
        Raylib.SetAudioStreamBufferSizeDefault(Speakers.Piece);
        stream = Raylib.LoadAudioStream(Qoa.Rate, 32, 2);
        Raylib.SetAudioStreamVolume(stream, 1 / Middle);
        Raylib.PlayAudioStream(stream);
    }

    public static SoundCard? Find()
    {
        if (OperatingSystem.IsLinux()) Hush();
        Raylib.InitAudioDevice();
        return Raylib.IsAudioDeviceReady() ? new SoundCard() : null;
    }

    public void Play(float[] piece)
    {
        while (!Raylib.IsAudioStreamProcessed(stream)) Thread.Sleep(2);
        fixed (float* data = piece) Raylib.UpdateAudioStream(stream, data, Speakers.Piece);
    }

    public void Close()
    {
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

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

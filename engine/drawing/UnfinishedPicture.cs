using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// Without a graphics card, a picture takes so long that a whole click fits into it, and the native library tells nothing of a
/// button that went down and up between two looks. So somebody listens until the picture is done.
/// </summary>
static class UnfinishedPicture
{
    const uint WhenAllIsDrawn = 0x9117, BeginNow = 1, StillDrawing = 0x911B;
    const ulong Pause = 3_000_000;    // in nanoseconds

    // Other systems hand these functions out one by one, and seldom draw by software.
    static readonly bool canBeAsked = Gpu.IsSoftware && OperatingSystem.IsLinux() &&
        NativeLibrary.TryLoad("libGL.so.1", out var graphics) && NativeLibrary.TryGetExport(graphics, nameof(glFenceSync), out _);

    public static void Await(Action listen)
    {
        if (!canBeAsked) return;
        var picture = glFenceSync(WhenAllIsDrawn, 0);
        while (glClientWaitSync(picture, BeginNow, Pause) == StillDrawing) listen();
        glDeleteSync(picture);
    }

    [DllImport("libGL.so.1")] static extern nint glFenceSync(uint condition, uint flags);
    [DllImport("libGL.so.1")] static extern uint glClientWaitSync(nint fence, uint flags, ulong nanoseconds);
    [DllImport("libGL.so.1")] static extern void glDeleteSync(nint fence);
}

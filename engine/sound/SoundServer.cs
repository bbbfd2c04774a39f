using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>
/// The program that collects the sounds of a Linux desktop. It is restarted by updates and by players who look for their
/// headphones: then the game finds it again.
/// </summary>
sealed unsafe class SoundServer
{
    const string Library = "libpulse-simple.so.0";
    const int Playback = 1, Floats = 5;

    /// <summary>In samples of each side: 10 milliseconds.</summary>
    const int Piece = Qoa.Rate / 100;

    /// <summary>
    /// What the server holds, in bytes. So late is a sound, and so long may this program or the machine be busy with something else
    /// before there is a gap.
    /// </summary>
    const int Ahead = 4 * Piece * 2 * sizeof(float);

    readonly float[] piece = new float[Piece * 2];
    nint connection = Connect();

    public bool IsThere => connection != 0;

    /// <summary>Hands on the next piece, and comes back when the server wants more.</summary>
    public void Play()
    {
        Speakers.Mix(piece);
        fixed (float* data = piece)
            if (IsThere && pa_simple_write(connection, data, piece.Length * sizeof(float), out _) >= 0) return;
        Close();
        Thread.Sleep(1000);
        connection = Connect();
        for (var missed = 0; missed < 100; missed++) Speakers.Mix(piece);    // or all that began meanwhile would begin at once
    }

    public void Close()
    {
        if (IsThere) pa_simple_free(connection);
        connection = 0;
    }

    static nint Connect()
    {
        if (!NativeLibrary.TryLoad(Library, out _)) return 0;
        var name = AppDomain.CurrentDomain.FriendlyName;
        return pa_simple_new(null, name, Playback, null, name, new Form(Floats, Qoa.Rate, 2), 0, new Buffer(-1, Ahead, -1, -1, -1), out _);
    }

    readonly record struct Form(int Kind, int Rate, byte Channels);

    /// <summary>The server chooses what is -1.</summary>
    readonly record struct Buffer(int Longest, int Length, int BeforeStart, int LeastRequest, int Recorded);

    [DllImport(Library)]
    static extern nint pa_simple_new(string? server, string program, int direction, string? device, string name, in Form form,
        nint channels, in Buffer buffer, out int error);
    [DllImport(Library)] static extern int pa_simple_write(nint connection, float* data, nint bytes, out int error);
    [DllImport(Library)] static extern void pa_simple_free(nint connection);
}

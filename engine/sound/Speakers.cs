namespace Lampwarden.Engine;

/// <summary>Mix what sounds, on a thread of their own. Where there are none, voices are silent but end in time all the same.</summary>
static class Speakers
{
    /// <summary>In samples of each side. A device holds two: so long may the thread be kept waiting, and so late is a sound.</summary>
    public const int Piece = Qoa.Rate / 25;

    static Voice[] voices = [];    // replaced as a whole, since the thread goes through it at any time
    static Thread? thread;
    static bool areMuted;

    public static bool AreOpen { get; private set; }

    public static void Open()
    {
        AreOpen = true;
        thread = new Thread(Sound) { Name = "Speakers", IsBackground = true };
        thread.Start();
    }

    /// <summary>A lost device may never come to rest: nobody waits for it long.</summary>
    public static void Close()
    {
        AreOpen = false;
        voices = [];
        thread?.Join(250);
    }

    public static void Mute(bool areMuted) => Speakers.areMuted = areMuted;

    public static Voice Play(AudioClip clip, bool loops)
    {
        var voice = new Voice(clip.Length, loops, AreOpen ? clip.Open() : null);
        if (AreOpen) voices = [.. voices, voice];
        return voice;
    }

    /// <summary>Called every few milliseconds: clears away what has ended.</summary>
    public static void Step()
    {
        if (Array.Exists(voices, static v => v.IsSilent)) voices = Array.FindAll(voices, static v => !v.IsSilent);
    }

    static void Sound()
    {
        if (FindDevice() is not { } device) return;
        var mix = new float[Piece * 2];
        while (AreOpen)
        {
            Array.Clear(mix);
            foreach (var voice in voices) voice.AddTo(mix);
            if (areMuted) Array.Clear(mix);
            device.Play(mix);
        }
        device.Close();
    }

    static ISoundDevice? FindDevice()
    {
        var server = SoundServer.Find();
        if (server is { IsThere: true }) return server;
        if (SoundCard.Find() is { } card) return card;
        Log.Warning("There is no sound device. The game goes on in silence.");
        return server;    // it may be about to start
    }
}

interface ISoundDevice
{
    /// <summary>Comes back when it wants more.</summary>
    void Play(float[] piece);

    void Close();
}

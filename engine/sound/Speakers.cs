namespace Lampwarden.Engine;

/// <summary>Mix what sounds. Where there are none, voices are silent but end in time all the same.</summary>
static class Speakers
{
    static Voice[] voices = [];    // replaced as a whole, since another thread goes through it at any time
    static Thread? thread;
    static bool areMuted;

    /// <summary>What nobody can hear is not even read.</summary>
    public static bool AreOpen { get; set; }

    public static void Open()
    {
        AreOpen = true;
        thread = new Thread(Serve) { Name = "Speakers", IsBackground = true };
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

    public static Voice Play(AudioClip clip, bool loops, float volume)
    {
        var voice = new Voice(clip.Length, loops, AreOpen ? clip.Open() : null) { Volume = volume };
        if (AreOpen) voices = [.. voices, voice];
        return voice;
    }

    /// <summary>Called every few milliseconds: clears away what has ended.</summary>
    public static void Step()
    {
        if (Array.Exists(voices, static v => v.IsSilent)) voices = Array.FindAll(voices, static v => !v.IsSilent);
    }

    /// <summary>The next moment of all voices together, left and right side by side.</summary>
    public static void Mix(Span<float> moment)
    {
        moment.Clear();
        foreach (var voice in voices) voice.AddTo(moment);
        if (areMuted) moment.Clear();
    }

    static void Serve()
    {
        var server = new SoundServer();
        if (!server.IsThere && SoundCard.Open())
        {
            while (AreOpen) Thread.Sleep(10);
            SoundCard.Close();
            return;
        }
        if (!server.IsThere) Log.Warning("There is no sound device. The game goes on in silence.");
        while (AreOpen) server.Play();    // one that is not there may be about to start
        server.Close();
    }
}

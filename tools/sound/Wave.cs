namespace Lampwarden.Tools;

/// <summary>A stretch of sound, left and right.</summary>
sealed class Wave(int length)
{
    /// <summary>Samples a second, everywhere: most devices run at it, so that nothing has to be converted while playing.</summary>
    public const int Rate = 48000;

    public readonly float[] Left = new float[length], Right = new float[length];
    public int Length => Left.Length;

    public static int Samples(float seconds) => (int)MathF.Round(seconds * Rate);
    public static float FromDecibels(float decibels) => MathF.Pow(10, decibels / 20);

    /// <summary>Mixes a sound in.</summary>
    /// <param name="pan">-1 is left, 1 right.</param>
    /// <param name="isRound">What goes over the end goes on at the beginning.</param>
    public void Add(float[] left, float[] right, int at, float gain, float pan, bool isRound = false)
    {
        Add(Left, left, at, gain * Math.Clamp(1 - pan, 0, 1), isRound);
        Add(Right, right, at, gain * Math.Clamp(1 + pan, 0, 1), isRound);
    }

    public static void Add(float[] to, float[] sound, int at, float gain, bool isRound = false)
    {
        if (isRound) at = (at % to.Length + to.Length) % to.Length;
        for (var i = Math.Max(0, -at); i < sound.Length; i++)
        {
            var place = at + i;
            if (place >= to.Length)
            {
                if (!isRound) return;
                place %= to.Length;
            }
            to[place] += sound[i] * gain;
        }
    }

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }

    public void Scale(float gain)
    {
        for (var i = 0; i < Length; i++) (Left[i], Right[i]) = (Left[i] * gain, Right[i] * gain);
    }

    /// <summary>As a .wav file.</summary>
    public void Write(Stream stream)
    {
        var file = new BinaryWriter(stream);
        file.Write("RIFF"u8);
        file.Write(36 + Length * 4);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write([1, 0, 2, 0]);
        file.Write(Rate);
        file.Write(Rate * 4);
        file.Write([4, 0, 16, 0]);
        file.Write("data"u8);
        file.Write(Length * 4);
        for (var i = 0; i < Length; i++)
        {
            file.Write((short)(Math.Clamp(Left[i], -1, 1) * 32767));
            file.Write((short)(Math.Clamp(Right[i], -1, 1) * 32767));
        }
        file.Flush();
    }

    public bool IsMono => Left.AsSpan().SequenceEqual(Right);
}

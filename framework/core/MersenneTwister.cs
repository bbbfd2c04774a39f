namespace Lampwarden.Framework;

/// <summary>The 32-bit MT19937 generator: the same key gives the same numbers on every machine.</summary>
sealed class MersenneTwister
{
    const int Length = 624, Middle = 397;

    readonly uint[] state = new uint[Length];
    int next = Length;

    public MersenneTwister(params ReadOnlySpan<uint> key)
    {
        Fill(19650218);
        int i = 1, j = 0;
        for (var k = Math.Max(Length, key.Length); k > 0; k--)
        {
            state[i] = (state[i] ^ Before(i) * 1664525) + key[j] + (uint)j;
            i = Step(i);
            j = (j + 1) % key.Length;
        }
        for (var k = Length - 1; k > 0; k--)
        {
            state[i] = (state[i] ^ Before(i) * 1566083941) - (uint)i;
            i = Step(i);
        }
        state[0] = 0x80000000;
    }

    public int Next31Bits() => (int)(Next() >> 1);

    /// <summary>From 0 to 1, both included.</summary>
    public double NextClosed() => Next() / 4294967295.0;

    public uint Next()
    {
        if (next == Length) Refill();
        var y = state[next++];
        y ^= y >> 11;
        y ^= y << 7 & 0x9D2C5680;
        y ^= y << 15 & 0xEFC60000;
        return y ^ y >> 18;
    }

    void Fill(uint seed)
    {
        state[0] = seed;
        for (var i = 1; i < Length; i++) state[i] = 1812433253 * (state[i - 1] ^ state[i - 1] >> 30) + (uint)i;
    }

    uint Before(int i) => state[i - 1] ^ state[i - 1] >> 30;

    int Step(int i)
    {
        if (i + 1 < Length) return i + 1;
        state[0] = state[Length - 1];
        return 1;
    }

    void Refill()
    {
        for (var i = 0; i < Length; i++)
        {
            var y = state[i] & 0x80000000 | state[(i + 1) % Length] & 0x7FFFFFFF;
            state[i] = state[(i + Middle) % Length] ^ y >> 1 ^ (y & 1) * 0x9908B0DF;
        }
        next = 0;
    }
}

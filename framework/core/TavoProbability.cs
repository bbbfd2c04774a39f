namespace Lampwarden.Framework;

/// <summary>
/// One roll, tested against outcomes in turn, each with its own chance; the first test that answers true is the outcome:
/// <c>var p = TavoProbability.New(100); if (p.Test(30)) … else if (p.Test(50)) …</c>
/// Nothing uses it at present.
/// </summary>
public class TavoProbability
{
    public static readonly TavoProbability instance = new();

    public int f, test;

    public static TavoProbability New(int max) => new() { f = TavoRandom.Range(0, max) };
    public static TavoProbability Create(int max) => New(max);

    public bool Test(int prob) => f < (test += prob);

    /// <summary>Rolls one that all callers share, for code that needs only one chain of tests at a time.</summary>
    public static TavoProbability FastNew(int max)
    {
        instance.f = TavoRandom.Range(0, max);
        instance.test = 0;
        return instance;
    }

    public static bool FastTest(int prob) => instance.Test(prob);
    public static bool FastNewAndTest(int prob, int max) => FastNew(max).Test(prob);
}

public class TavoProbabilityFloat
{
    public static readonly TavoProbabilityFloat instance = new();

    public float f, test;

    public static TavoProbabilityFloat New(float max) => new() { f = TavoRandom.Range(0f, max) };
    public static TavoProbabilityFloat Create(float max) => New(max);

    public bool Test(float prob) => f < (test += prob);

    public static TavoProbabilityFloat FastNew(float max)
    {
        instance.f = TavoRandom.Range(0f, max);
        instance.test = 0;
        return instance;
    }

    public static bool FastTest(float prob) => instance.Test(prob);
    public static bool FastNewAndTest(float prob, float max) => FastNew(max).Test(prob);
}

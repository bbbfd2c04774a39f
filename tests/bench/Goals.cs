namespace Lampwarden.Bench;

/// <summary>Prints what was measured, and the goals that it must meet.</summary>
static class Goals
{
    public static bool IsAnyMissed { get; private set; }

    public static void Report(string what, double value, double goal, string unit = "")
    {
        var isMet = value <= goal;
        IsAnyMissed |= !isMet;
        Console.WriteLine($"{(isMet ? "ok  " : "MISS")} {what,-66} {value,8:0.##}{unit}  (goal {goal:0.##}{unit})");
    }

    public static void Tell(string what, double milliseconds) => Console.WriteLine($"     {what,-66} {milliseconds,8:0.000} ms");
}

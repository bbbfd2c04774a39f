using System.Diagnostics;

namespace Lampwarden.Tests;

static class Frames
{
    /// <summary>Lets frames pass until it is so. What takes seconds takes minutes on a machine that has much else to do.</summary>
    public static void Until(Func<bool> condition, Action frame, Func<string> complaint)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); frame())
            if (watch.Elapsed.TotalMinutes > 10) Assert.Fail(complaint());
    }
}

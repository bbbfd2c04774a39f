using System.Collections.Concurrent;

namespace Lampwarden.Tests.Drive;

// Somebody plays by hand: they type a step, look at a picture, and think of the next one.
sealed partial class Driver
{
    const string ListenStep = "listen";

    static bool listens;

    /// <returns>The lines of the standard input until it ends, and null in each frame in which there is none.</returns>
    static IEnumerable<string> Listen()
    {
        listens = true;
        var typed = new ConcurrentQueue<string>();
        var reading = Task.Run(() =>
        {
            while (Console.ReadLine() is { } line) typed.Enqueue(line);
        });
        while (!reading.IsCompleted || !typed.IsEmpty) yield return typed.TryDequeue(out var line) ? line : null;
    }

    /// <summary>Whoever plays by hand is told what went wrong, and goes on.</summary>
    void ForgiveFailure()
    {
        Console.WriteLine($"  FAILED  {failure}");
        failure = null;
        errors.Clear();
    }
}

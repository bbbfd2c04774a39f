using System.Collections;
using System.Diagnostics;

namespace Lampwarden.Tests.Drive;

// A script with "kill" in it is played by one program after another, all on the same files.
sealed partial class Driver
{
    const string KillStep = "kill";

    /// <summary>The exit code of a program that the system has killed.</summary>
    const int KilledCode = 128 + 9;

    /// <summary>Tells every program how far the server's clock was ahead in the first.</summary>
    const string ClockOfLives = "DRIVE_CLOCK";

    static bool HasSeveralLives => lines.SkipLast(1).Contains(KillStep);

    static int PlayLives(string[] options)
    {
        Environment.SetEnvironmentVariable(ClockOfLives, timeSkipped.ToString());
        using var scripts = new TempFolder();
        var script = Path.Combine(scripts.Path, "life.txt");
        for (var left = lines; left.Length > 0;)
        {
            var length = left.Contains(KillStep) ? Array.IndexOf(left, KillStep) + 1 : left.Length;
            File.WriteAllLines(script, left[..length]);
            using var life = StartAnother(["drive", script, pictures, .. options]);
            while (life.StandardOutput.ReadLine() is { } line) Console.WriteLine(line);
            life.WaitForExit();
            if (life.ExitCode != (left[length - 1] == KillStep ? KilledCode : 0)) return 1;
            left = left[length..];
        }
        return 0;
    }

    /// <summary>Game and server end where they stand: nothing is saved, closed or said.</summary>
    IEnumerable Die()
    {
        ExpectNoSurprise();
        Console.WriteLine($"  {KillStep}");
        Process.GetCurrentProcess().Kill();
        yield break;
    }
}

using System.Diagnostics;

namespace Lampwarden.Tests.Campaign;

/// <summary>Spreads missions over several cores. A process holds one game, so each core gets a process of its own.</summary>
static class Cores
{
    /// <param name="options">What every process is told besides its missions.</param>
    /// <returns>The lines that they have printed, and whether all have ended well.</returns>
    public static (string[] Lines, bool IsClean) Play(int[] missions, int jobs, string[] options)
    {
        var shares = missions.Index().GroupBy(one => one.Index % jobs, one => one.Item);
        var runs = Task.WhenAll(shares.Select(share => PlayShare(share, options))).Result;
        return ([.. runs.SelectMany(run => run.Lines)], runs.All(run => run.IsClean));
    }

    static async Task<(List<string> Lines, bool IsClean)> PlayShare(IEnumerable<int> missions, string[] options)
    {
        string[] arguments = [typeof(Cores).Assembly.Location, "campaign", "--mission", string.Join(',', missions), .. options];
        using var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true });
        List<string> lines = [];
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            Console.WriteLine(line);
            lines.Add(line);
        }
        await process.WaitForExitAsync();
        return (lines, process.ExitCode == 0);
    }
}

using Lampwarden.Engine;

namespace Lampwarden.Tests.Campaign;

/// <summary>Says what the longest frames were spent on.</summary>
sealed class FrameLog(int frames)
{
    readonly List<(int Number, FrameCost Cost, double Rules)> log = new(frames);

    public void Watch(Action frame)
    {
        var start = FrameCost.Now;
        frame();
        log.Add((log.Count, FrameCost.Now.Since(start), Costs.Rules));
    }

    /// <summary>The most time that this thread took for a frame, in milliseconds.</summary>
    public double Longest => log.Max(frame => frame.Cost.Own);

    public void TellTheLongest(string name, int count)
    {
        var sorted = log.OrderByDescending(frame => frame.Cost.Own).ToList();
        var (median, slow) = (sorted[sorted.Count / 2].Cost.Own, sorted[sorted.Count / 100].Cost.Own);
        Console.WriteLine($"     {name}: in its own thread's time the median is {median:0.00} ms, 99 of 100 are within {slow / median:0.00}x");
        foreach (var (number, cost, rules) in sorted.Take(count))
            Console.WriteLine($"       frame {number,4}: {cost.Own / median,5:0.0}x; by the clock {rules,6:0.0} ms rules, " +
                $"{cost.Compiling,5:0.0} compiling, {cost.Collecting,5:0.0} collecting; {cost.Bytes / 1024} KB");
    }
}

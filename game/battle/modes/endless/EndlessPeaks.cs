using System.Globalization;

namespace Lampwarden.Game;

/// <summary>
/// The stages from which the player has fallen, and when: "2026-12-26 200 150;…" in a state of the player. The best stage falls by the
/// day, so a wrong clock takes stages for days that have not come. What is left once it is right follows from this list.
/// </summary>
public sealed class EndlessPeaks
{
    public const string state = "EndlessPeaks";
    const int kept = 8;

    /// <param name="Best">The best stage on that day.</param>
    /// <param name="Stage">The one at which the player stood.</param>
    public readonly record struct Peak(DateTime Day, int Best, int Stage)
    {
        public int BestOn(DateTime day) => KzEndlessData.Decayed(Best, (day - Day).Days);
    }

    readonly List<Peak> peaks = [];

    public static EndlessPeaks Read(string text)
    {
        var read = new EndlessPeaks();
        foreach (var entry in text.Split(';'))
        {
            if (entry.Split(' ') is not [var day, var best, var stage]) continue;
            if (!DateTime.TryParse(day, CultureInfo.InvariantCulture, out var date)) continue;
            if (int.TryParse(best, out var bestStage) && int.TryParse(stage, out var atStage)) read.peaks.Add(new Peak(date, bestStage, atStage));
        }
        return read;
    }

    public override string ToString() =>
        string.Join(';', peaks.Select(peak => string.Create(CultureInfo.InvariantCulture, $"{peak.Day:yyyy-MM-dd} {peak.Best} {peak.Stage}")));

    /// <summary>Notes where the player stood on a day, unless that follows from an earlier peak.</summary>
    public void Note(Peak latest)
    {
        if (peaks.Exists(peak => peak.Day <= latest.Day && peak.BestOn(latest.Day) >= latest.Best)) return;
        peaks.RemoveAll(peak => peak.Day <= latest.Day && peak.Best <= latest.Best);
        peaks.Add(latest);
        if (peaks.Count > kept) peaks.RemoveAt(0);
    }

    public bool HasAfter(DateTime day) => peaks.Exists(peak => peak.Day > day);
    public int Highest => peaks.Select(peak => peak.Best).DefaultIfEmpty().Max();
    public int BestOn(DateTime day) => peaks.Max(peak => peak.BestOn(day));

    /// <summary>Where the player would stand if he had not fallen too far. The stage after the best one is open.</summary>
    public int StageOn(DateTime day) => peaks.Max(peak => Math.Min(peak.Stage, peak.BestOn(day) + 1));
}

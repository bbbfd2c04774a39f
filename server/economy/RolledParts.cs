using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Tells how well a random part has turned out. To know how rare that is, others are drawn here: of a hundred parts, one is the best.
/// </summary>
static class RolledParts
{
    static readonly int[] crowds = [1, 9, 99];

    /// <summary>Whether the part is better than one other, than nine, and than ninety-nine.</summary>
    /// <param name="levels">Of the draw that has brought it.</param>
    public static IEnumerable<(int Others, bool IsBetter)> Compare(Shipyard.PartEntry part, ContentLevels levels)
    {
        var record = PartRules.Record(part);
        var own = Worth(part.I, part.P, record.affixIds.Sum(id => InfoAffix.Get(id).quality));
        var best = 0f;
        var drawn = 0;
        var affixes = InfoAffix.Of(record);
        var count = PartRules.MostAffixes(record);
        foreach (var others in crowds)
        {
            for (; drawn < others; drawn++) best = Math.Max(best, Draw());
            yield return (others, own > best);
        }

        float Draw()
        {
            var level = Random.Shared.Next(levels.Lowest, levels.Highest + 1);
            var itemLevel = Within(ConfigPartRandom._.Ilvl[part.Q].At(level));
            var potential = Within(ConfigPartRandom._.Protential.At(level));
            var quality = 0;
            for (var i = 0; i < count; i++) quality += DrawAffix(affixes, itemLevel);
            return Worth(itemLevel, potential, quality);
        }
    }

    static int Within((int Least, int Most) span) => Random.Shared.Next(span.Least, span.Most + 1);

    static int DrawAffix(List<(InfoAffix Affix, float Weight)> affixes, int itemLevel)
    {
        var roll = Random.Shared.NextSingle() * affixes.Sum(one => one.Affix.ilvl <= itemLevel ? one.Weight : 0);
        foreach (var (affix, weight) in affixes)
            if (affix.ilvl <= itemLevel && (roll -= weight) < 0) return affix.quality;
        return 0;
    }

    // Affixes make the greatest difference.
    static float Worth(int itemLevel, int potential, int qualityOfAffixes) => itemLevel / 100f + potential / 10f + qualityOfAffixes;
}

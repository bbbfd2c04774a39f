using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a part can be at all, wherever it comes from.</summary>
static class PartRules
{
    /// <summary>The part as the game's own rules read it.</summary>
    public static DataPart Record(Shipyard.PartEntry part) => Record(part.N, part.Q, part.I, part.L, part.S, part.P, part.A);
    public static DataPart Record(OwnedPart part) =>
        Record(part.Name, part.Quality, part.ItemLevel, part.Level, part.Star, part.Potential, part.Affixes);

    static DataPart Record(string name, int quality, int itemLevel, int level, int star, int potential, string affixes)
    {
        var record = new DataPart
        {
            name = name, quality = quality, ilvl = itemLevel, level = level, star = star, potential = potential, affixIds = [.. Affixes(affixes)],
        };
        record.CalcMemoryData();
        return record;
    }

    static IEnumerable<string> Affixes(string text) => text.Chunk(4).Select(id => new string(id));

    public static int MostAffixes(DataPart part) => ConfigPartQuality.Get_AffixCountPre(part.sub, part.quality) +
        ConfigPartQuality.Get_AffixCountPost(part.sub, part.quality) + ConfigPartQuality.Get_AffixCountRandom(part.sub, part.quality);

    public static void Check(Shipyard.PartEntry part)
    {
        if (PartDefine.GetItem(part.N) is not { partType: <= PartType.Module } define) throw new Refusal($"Nobody defines a part {part.N}.");
        if (part.Q is < PartQuality.Common0 or > PartQuality.Unique9) throw new Refusal($"A part of quality {part.Q}.");
        // From this quality on there is only one of each.
        if (Math.Max(part.Q, define.quality) >= PartQuality.Rare5 && PartRandom.CreatePart_DefaultQPI(part.N) is var only &&
            (part.Q, part.I, part.P, part.A) != (only.quality, only.ilvl, only.potential, only.affixStr))
            throw new Refusal($"{part.N} is not of quality {part.Q}, item level {part.I}, potential {part.P} and affixes {part.A}.");
        var highestItemLevel = Math.Max(define.ilvl, part.Q < PartQuality.Rare5 ? ConfigPartRandom.IlvlMax(part.Q) : 0);
        var isWithin = part.L >= 1 && part.L <= ConfigCommon._.PartMaxLevel && part.S >= 0 && part.S <= ConfigCommon._.PartMaxStar[part.Q]
            && part.I >= 0 && part.I <= highestItemLevel && part.P >= 0 && part.P <= Math.Max(define.potential, ConfigPartRandom._.Protential.stMax);
        if (!isWithin) throw new Refusal($"{part.N} of level {part.L}, {part.S} stars, item level {part.I} and potential {part.P}.");

        var record = Record(part with { A = "" });
        var most = MostAffixes(record);
        foreach (var affix in Affixes(part.A))
        {
            if (--most < 0 || !InfoAffix.Check(affix, record)) throw new Refusal($"{part.N} of quality {part.Q} cannot have the affixes {part.A}.");
            record.affixIds.Add(affix);
        }
    }
}

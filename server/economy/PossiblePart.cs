using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>A part that may come out of something: always the same one, or any of a kind.</summary>
sealed class PossiblePart
{
    readonly int quality, star;
    readonly string name = "";
    readonly PartRType kind = PartRType._Error;
    readonly ContentLevels levels = ContentLevels.Any;

    PossiblePart(DataPart exact) => Exact = exact;
    PossiblePart(int quality, string name, PartRType kind, int star, ContentLevels levels)
    {
        this.quality = quality;
        this.name = name;
        this.kind = kind;
        this.star = star;
        this.levels = levels;
    }

    /// <summary>The part, when there is no doubt about it.</summary>
    public DataPart? Exact { get; }

    public int Quality => Exact?.quality ?? quality;

    /// <summary>Whether chance decides which part it is, and not only how good it is.</summary>
    public bool IsAny => Exact == null && name == "";

    public static PossiblePart Always(DataPart part) => new(part);

    /// <summary>The part by its name, with affixes of its own where its quality has some; null when nobody defines it.</summary>
    public static PossiblePart? Special(string name, int star)
    {
        if (!PartDefine.Exists(name)) return null;
        if (PartDefine.GetDefaultQuality(name) is < PartQuality.Rare5 and var quality)
            return new PossiblePart(quality, name, PartRType._Error, star, ContentLevels.Any);
        var part = PartRandom.CreatePart_DefaultQPI(name);
        if (star > 0) part.star = star;
        return new PossiblePart(part);
    }

    /// <param name="name">Empty for any.</param>
    /// <param name="kind">_Error for any.</param>
    /// <param name="levels">Any where it is not known.</param>
    public static PossiblePart? Drawn(
        int quality, string name = "", PartRType kind = PartRType._Error, int star = 0, ContentLevels? levels = null) =>
        quality >= PartQuality.Rare5 && name != "" ? Special(name, star)
            : new PossiblePart(quality, name, kind, star, levels ?? ContentLevels.Any);

    /// <param name="levels">Any where it is not known.</param>
    public static PossiblePart? Of(InfoReward reward, ContentLevels? levels = null) => reward.partMode switch
    {
        RewardPartMode.Data => reward.partData == null ? null : Always(reward.partData.Create()),
        RewardPartMode.Template => InfoPartTemplate.CreatePartData(reward.partTemplate) is { } part ? Always(part) : null,
        RewardPartMode.Random => Drawn(reward.quality, reward.name, reward.partRType, reward.partStar, levels),
        _ => Special(reward.name, reward.partStar),
    };

    public bool Fits(Shipyard.PartEntry part)
    {
        if (Exact is { } exact)
            return (part.N, part.Q, part.I, part.L, part.S, part.P, part.A) == (exact.name, exact.quality,
                exact.ilvl, exact.level, exact.star, exact.potential, exact.affixStr);
        return part.L == 1 && part.S == star && (name == "" ? PartDefine.GetType(part.N) != PartType.MainFrame : part.N == name)
            && (kind == PartRType._Error || PartRTypeHelper.SubToRandomType(PartDefine.GetSub(part.N)) == kind)
            && part.Q == (quality == PartQuality.Common0 ? PartDefine.GetDefaultQuality(part.N) : quality) && (!IsRolled(part) || CanBeRolled(part));
    }

    // ---- how good it turns out ----

    static bool IsRolled(Shipyard.PartEntry part) => part.Q is >= PartQuality.Superior1 and <= PartQuality.Peerless4;

    // Affixes come up to the level of the part itself.
    bool CanBeRolled(Shipyard.PartEntry part) =>
        part.I <= ConfigPartRandom._.Ilvl[part.Q].At(levels.Highest).Most && part.P <= ConfigPartRandom._.Protential.At(levels.Highest).Most &&
        InfoAffix.SplitIds(part.A).TrueForAll(affix => InfoAffix.Get(affix)?.ilvl <= part.I);

    /// <summary>How well the part has turned out; nothing when chance had no part in that.</summary>
    public IEnumerable<(int Others, bool IsBetter)> CompareRoll(Shipyard.PartEntry part) =>
        Exact != null || !IsRolled(part) ? [] : RolledParts.Compare(part, levels);
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>A reward as it travels in a mail.</summary>
/// <param name="C">Its class.</param>
/// <param name="N">Its name.</param>
/// <param name="A">How many.</param>
/// <param name="Q">Its quality.</param>
/// <param name="Pm">How a part comes to be; with it the part's stars, its record or its template.</param>
public sealed record Attachment(string C, string N, int A, int Q = 0, string? Pm = null, int? Ps = null, InfoPartData? Pd = null, string? Pt = null)
{
    public static Attachment Of(InfoReward reward)
    {
        var quality = Math.Clamp(reward.quality, -1, PartQuality.Unique9);
        if (reward.clazz != RewardClazz.Part) return new(reward.clazz.ToString(), reward.name, reward.amount, quality);
        var mode = reward.partMode == RewardPartMode._Error ? RewardPartMode.Special : reward.partMode;
        if (mode == RewardPartMode.Special) quality = PartDefine.GetDefaultQuality(reward.name);
        return new(reward.clazz.ToString(), reward.name, 1, quality, mode.ToString(), reward.partStar,
            reward.partData, reward.partTemplate == "" ? null : reward.partTemplate);
    }

    /// <summary>Whether the tables have it.</summary>
    public bool IsThere() => C switch
    {
        nameof(RewardClazz.Blueprint) => InfoGenericUnitResearch.Has(N),
        nameof(RewardClazz.PlayerItem) => InfoPlayerItem.Get(N) != null,
        nameof(RewardClazz.PlayerCollection) => InfoPlayerCollection.Get(N) != null,
        nameof(RewardClazz.Part) => (Pd?.n ?? N) is var part && (part == "" || PartDefine.Exists(part)),
        _ => true,
    };

    public InfoReward ToReward() => new()
    {
        clazz = Enum.Parse<RewardClazz>(C), name = N, amount = A, quality = Q,
        partMode = Pm == null ? RewardPartMode.Special : Enum.Parse<RewardPartMode>(Pm), partStar = Ps ?? 0, partData = Pd, partTemplate = Pt ?? "",
    };
}

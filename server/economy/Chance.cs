using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>One thing that may be drawn: a part, or up to <paramref name="Most"/> of money, an item or the like. An empty name fits any.</summary>
/// <param name="Odds">In how many of all draws it comes, at most.</param>
sealed record Chance(RewardClazz Clazz, string Name = "", long Most = 0, PossiblePart? Part = null, float Odds = 1)
{
    /// <summary>How much one stroke of luck brings; less than the most where that is the sum of many.</summary>
    public long AtOnce { get; init; } = Most;

    public static Chance Of(InfoReward reward) =>
        reward.clazz == RewardClazz.Part ? new(reward.clazz, Part: PossiblePart.Of(reward)) : new(reward.clazz, reward.name, reward.amount);

    public static Chance PartOf(int quality, ContentLevels levels) => new(RewardClazz.Part, Part: PossiblePart.Drawn(quality, levels: levels));
    public static Chance Money(long most) => new(RewardClazz.Account, nameof(AccountType.Money), most);
    public static Chance Blueprints(long most) => new(RewardClazz.Blueprint, Most: most);

    /// <summary>The share of the most that comes on average.</summary>
    public float Average { get; init; } = 1;

    /// <summary>How much of this thing a draw brings on average.</summary>
    public float Usual => Odds * (Clazz == RewardClazz.Part ? 1 : Most * Average);

    /// <summary>The kind of all blueprints that are drawn, and of those that lie at a mission's planet.</summary>
    public const string AnyBlueprint = nameof(RewardClazz.Blueprint);

    /// <summary>Things of one kind are as lucky a find as each other.</summary>
    public string Kind { get => field ?? (Clazz == RewardClazz.Part ? KindOfPart(Part?.Quality ?? 0) : $"{Clazz} {Name}".Trim()); init; }
    public static string KindOfPart(int quality) => $"Part {quality}";
}

static class Making
{
    /// <summary>Adds rewards whose parts the game makes: how good one turns out is luck, too.</summary>
    public static Allowance AddMade(this Allowance allowance, IEnumerable<InfoReward> rewards, ContentLevels levels)
    {
        foreach (var reward in rewards)
            if (reward.clazz == RewardClazz.Part) allowance.Draw(1, new Chance(reward.clazz, Part: PossiblePart.Of(reward, levels)));
            else allowance.Add(reward);
        return allowance;
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a player has earned and not claimed yet. It is written down with whatever it follows from, since the tables of the next version may
/// not have it any more. Then it comes by mail.
/// </summary>
sealed class Unclaimed
{
    const string vipLevel = "VIP";

    /// <summary>By the name of the quest of the day, or of the state that tells of the other quests, or by the VIP level.</summary>
    public Dictionary<string, Attachment[]> Rewards = [];

    /// <summary>The money that his settlements bring in an hour.</summary>
    public long Income;

    public static bool FollowsFrom(string section) => section is "dailyQuests" or "playerStates" or "playerBase" or "missionPass" or "topUp";

    public static void Note(Player player)
    {
        var unclaimed = player.Get<Unclaimed>("unclaimed");
        (unclaimed.Rewards, unclaimed.Income) = (RewardsOf(player), Settlements.Income(player));
    }

    /// <summary>What he cannot claim any more, now that he is fitted to new tables. It is not his a second time when they have it again.</summary>
    public static List<Attachment> TakeOutGone(Player player, DateTime now)
    {
        var (unclaimed, gone) = (player.Get<Unclaimed>("unclaimed"), new List<Attachment>());
        var (rewards, income) = (unclaimed.Rewards, unclaimed.Income);
        Note(player);
        foreach (var (name, pay) in rewards.Where(reward => !unclaimed.Rewards.ContainsKey(reward.Key)))
        {
            gone.AddRange(pay);
            player.DailyQuests.Find(quest => quest.Name == name)?.IsClaimed = true;
            if (player.States.Find(state => state.Name == name) is { BehindTheEnd: { } place } state) state.BehindTheEnd = place[..^1] + "1";
            if (name.Split(' ') is [vipLevel, var level]) player.TopUp.VipLevelRewardClaim[int.Parse(level)] = true;
        }
        if (income > unclaimed.Income)
        {
            var hours = Math.Min(ConfigMisc._.SettlementMaxHoursAccumulate, player.Get<Settlements>("settlements").Count(now));
            var money = (int)((income - unclaimed.Income) * hours);
            if (money > 0) gone.Add(new Attachment(nameof(RewardClazz.Account), nameof(AccountType.Money), money));
        }
        return gone;
    }

    static Dictionary<string, Attachment[]> RewardsOf(Player player)
    {
        var unclaimed = new Dictionary<string, Attachment[]>();
        foreach (var quest in player.DailyQuests)
            if (DailyQuestEvents.IsToClaim(quest)) Add(quest.Name, InfoDailyQuestList.Get(quest.Id).rewards);
        foreach (var reward in DailyQuestEvents.MoreToClaim(player)) Add($"{DailyQuestEvents.Flags} {reward.count}", [reward.reward]);
        foreach (var chain in QuestChain.All)
            if (chain.ToClaim(player) is { } quest) Add(chain.State, quest.rewards);
        foreach (var level in Vip.ToClaim(player))
            if (ConfigPrivilege.GetVipReward(level) is { Length: > 0 } rewards) Add($"{vipLevel} {level}", rewards);
        return unclaimed;

        void Add(string name, IEnumerable<InfoReward> rewards) => unclaimed[name] = [.. rewards.Select(Attachment.Of)];
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a player has earned and not claimed yet. It is written down with whatever it follows from, since the tables of the next version may
/// not have it any more, or have other rewards. Then it comes by mail.
/// </summary>
sealed class Unclaimed
{
    const string vipLevel = "VIP";

    /// <summary>By the name of the quest of the day, or of the state that tells of the other quests, or by the VIP level.</summary>
    public Dictionary<string, Attachment[]> Rewards = [];

    /// <summary>The money that his settlements bring in an hour, and how many hours of it they hold.</summary>
    public long Income;
    public double Hours;

    public static bool FollowsFrom(string section) => section is "dailyQuests" or "playerStates" or "playerBase" or "missionPass" or "topUp";

    public static void Note(Player player)
    {
        var unclaimed = player.Get<Unclaimed>("unclaimed");
        unclaimed.Rewards = RewardsOf(player);
        (unclaimed.Income, unclaimed.Hours) = (Settlements.Income(player), ConfigMisc._.SettlementMaxHoursAccumulate);
    }

    /// <summary>What he cannot claim any more, now that he is fitted to new tables. It is not his a second time when they have it again.</summary>
    public static List<Attachment> TakeOutGone(Player player, DateTime now)
    {
        var (unclaimed, gone) = (player.Get<Unclaimed>("unclaimed"), new List<Attachment>());
        var (rewards, income, most) = (unclaimed.Rewards, unclaimed.Income, unclaimed.Hours);
        Note(player);
        foreach (var (name, pay) in rewards)
        {
            // An extra reward of the day that pays something else now is still to be claimed, and only that.
            var isThere = unclaimed.Rewards.TryGetValue(name, out var paysNow);
            if (isThere && (name.StartsWith(DailyQuestEvents.Flags) || WireFormat.Write(paysNow!) == WireFormat.Write(pay))) continue;
            gone.AddRange(pay);
            player.DailyQuests.Find(quest => quest.Name == name)?.IsClaimed = true;
            if (name.Split(' ') is [vipLevel, var level]) player.TopUp.VipLevelRewardClaim[int.Parse(level)] = true;
            if (player.States.Find(state => state.Name == name) is not { } state) continue;
            if (state.BehindTheEnd is { } place) state.BehindTheEnd = place[..^1] + "1";
            else if (isThere) state.Text = state.Text[..^1] + "1";
        }
        if (income * most > unclaimed.Income * unclaimed.Hours)
        {
            var hours = player.Get<Settlements>("settlements").Count(now);
            var money = (int)(income * Math.Min(hours, most) - unclaimed.Income * Math.Min(hours, unclaimed.Hours));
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

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a player has earned and not claimed yet. It is written down with whatever it follows from, since the tables of the next version may
/// not have it any more. Then it comes by mail.
/// </summary>
sealed class Unclaimed
{
    const string vip = "VIP";

    /// <summary>
    /// What the quests pay that he has done, by the name of the quest of the day, or of the state that tells of the others. VIP levels pay, too.
    /// </summary>
    public Dictionary<string, Attachment[]> Quests = [];

    /// <summary>The money that his settlements bring in an hour.</summary>
    public long Income;

    public static bool FollowsFrom(string section) => section is "dailyQuests" or "playerStates" or "playerBase" or "missionPass" or "topUp";

    public static void Note(Player player)
    {
        var unclaimed = player.Get<Unclaimed>("unclaimed");
        (unclaimed.Quests, unclaimed.Income) = (QuestsOf(player), Settlements.Income(player));
    }

    /// <summary>What he cannot claim any more, now that he is fitted to new tables. It is not his a second time when they have it again.</summary>
    public static List<Attachment> TakeOutGone(Player player, DateTime now)
    {
        var (unclaimed, gone) = (player.Get<Unclaimed>("unclaimed"), new List<Attachment>());
        var (quests, income) = (unclaimed.Quests, unclaimed.Income);
        Note(player);
        foreach (var (name, pay) in quests.Where(quest => !unclaimed.Quests.ContainsKey(quest.Key)))
        {
            gone.AddRange(pay);
            player.DailyQuests.Find(quest => quest.Name == name)?.IsClaimed = true;
            if (name.Split(' ') is [vip, var level]) player.TopUp.VipLevelRewardClaim[int.Parse(level)] = true;
            if (player.States.Find(state => state.Name == name) is { BehindTheEnd: { } place } state) state.BehindTheEnd = place[..^1] + "1";
        }
        // Tables that change to and fro pay him once for the same hours.
        var money = income <= unclaimed.Income ? 0 : (int)((income - unclaimed.Income) *
            Math.Min(ConfigMisc._.SettlementMaxHoursAccumulate, player.Get<Settlements>("settlements").Count(now)));
        if (money > 0) gone.Add(new Attachment(nameof(RewardClazz.Account), nameof(AccountType.Money), money));
        return gone;
    }

    static Dictionary<string, Attachment[]> QuestsOf(Player player)
    {
        var done = new Dictionary<string, Attachment[]>();
        foreach (var quest in player.DailyQuests)
            if (DailyQuestEvents.IsToClaim(quest)) Add(quest.Name, InfoDailyQuestList.Get(quest.Id).rewards);
        foreach (var reward in DailyQuestEvents.MoreToClaim(player)) Add($"{DailyQuestEvents.Flags} {reward.count}", [reward.reward]);
        foreach (var chain in QuestChain.All)
            if (chain.ToClaim(player) is { } quest) Add(chain.State, quest.rewards);
        foreach (var level in Vip.ToClaim(player))
            if (ConfigPrivilege.GetVipReward(level) is { Length: > 0 } rewards) Add($"{vip} {level}", rewards);
        return done;

        void Add(string name, IEnumerable<InfoReward> rewards) => done[name] = [.. rewards.Select(Attachment.Of)];
    }
}

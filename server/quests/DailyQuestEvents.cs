using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>The quests of the day. The game counts them and begins them anew at its own midnight.</summary>
static class DailyQuestEvents
{
    const int vipPoints = 2;
    const string flags = "DailyQuestProgressRewardClaim";
    static readonly TimeSpan shortestDay = TimeSpan.FromHours(23);

    /// <summary>
    /// Lets no more days of quests begin than have gone by. They begin at the player's own midnight, so a traveller may have some
    /// sooner.
    /// </summary>
    sealed class Days
    {
        const int mostAhead = 2;

        /// <summary>When the quests that have begun would be over if those of each day took a whole day.</summary>
        public Moment Until;

        public void Begin(DateTime now)
        {
            // A time further ahead was written by a clock that was wrong.
            var last = Until.Time is { } time && time > now.AddDays(-1) && time <= now.AddDays(mostAhead) ? time : now.AddDays(-1);
            Until = last.AddDays(1) is var until && until <= now.AddDays(mostAhead) ? until : throw new Refusal($"Quests would last until {until}.");
        }
    }

    internal record Progress(int Old, int Id, int P);
    internal record Claim(int Oldp, bool Oldc, int Id);

    static DailyQuest Quest(Player player, int id) =>
        player.DailyQuests.Find(q => q.Id == id) ?? throw new Refusal($"There is no daily quest {id}.");

    [Event("dailyQuests.progress", IsAutomatic = true)]
    static void Count(Request request)
    {
        var (old, id, progress) = request.Read<Progress>("dailyQuestProgress");
        var quest = Quest(request.Player, id);
        request.Expect(quest.Progress, old, $"progress of daily quest {id}");
        quest.Progress = Math.Clamp(progress, quest.Progress, Math.Max(quest.Progress, InfoDailyQuestList.Get(id).count));
    }

    [Event("dailyQuests.claim", Records = Event.Gain)]
    static void ClaimQuest(Request request)
    {
        var quest = Quest(request.Player, request.Read<Claim>("dailyQuestClaim").Id);
        var info = InfoDailyQuestList.Get(quest.Id);
        if (quest.IsClaimed || quest.Progress < info.count) throw new Refusal($"Daily quest {quest.Id} is not to be claimed.");
        quest.IsClaimed = true;
        request.MayGain(new Allowance().Add(info.rewards));
        Vip.AddPoints(request.Player, vipPoints, request.Now);
    }

    [Event("dailyQuests.reset", Records = "playerStateStr", IsAutomatic = true)]
    static void Begin(Request request)
    {
        var info = request.Player.Info;
        var day = request.Read<Moment>("dailyQuestTS");
        // The stored time is a midnight; what lies ahead was written by a clock that was wrong.
        if (info.DailyQuestTS.Time is { } last && last <= request.Now && request.Now - last < shortestDay)
            throw new Refusal($"The daily quests began only at {last}.");
        if (request.Read<Purse.StateText>("playerStateStr") is var change && (change.Id != InfoPlayerState.Get(flags).id || change.S.Contains('1')))
            throw new Refusal("This is not the state with which a day begins.");
        var days = request.Player.Get<Days>("dailyQuestDays");
        if (info.DailyQuestTS.IsAfter(request.Now)) days.Until = Moment.None;
        days.Begin(request.Now);
        info.DailyQuestTS = day.IsAfter(request.Now) || day.IsNone ? request.Now : day;
        foreach (var quest in request.Player.DailyQuests)
        {
            quest.Progress = 0;
            quest.IsClaimed = false;
        }
    }

    /// <summary>Pays an extra reward for having done several quests. Which were taken stands in a state: "1,0,0".</summary>
    [Event("dailyQuests.progressRewardClaim", Records = Event.Gain + "playerStateStr")]
    static void ClaimMore(Request request)
    {
        var state = Purse.StateOf(request.Player, flags);
        var change = request.Read<Purse.StateText>("playerStateStr");
        var rewards = InfoDailyQuestList.GetProgressRewards();
        var (before, after) = (Flags(state.Text), Flags(change.S));
        var taken = Enumerable.Range(0, rewards.Count).Where(i => before[i] != after[i]).ToArray();
        if (change.Id != state.Id || taken is not [var one] || !after[one] || request.Player.DailyQuests.Count(q => q.IsClaimed) < rewards[one].count)
            throw new Refusal($"From {state.Text} to {change.S}.");
        request.MayGain(new Allowance().Add(rewards[one].reward));

        bool[] Flags(string text) => [.. Enumerable.Range(0, rewards.Count).Select(i => text.Split(',').ElementAtOrDefault(i) == "1")];
    }
}

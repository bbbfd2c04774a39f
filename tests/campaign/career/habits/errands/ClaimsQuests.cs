using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

sealed class ClaimsQuests : Habit
{
    public override bool Act()
    {
        var (normal, daily) = (KzWorldData.normalQuests, KzWorldData.dailyQuests);
        normal.Refresh();
        daily.Refresh();
        DataQuestBase[] quests = [.. normal.GetQuestList(), normal.majorGrowth, .. daily.GetQuestList()];
        if (Array.Find(quests, quest => quest.isReady) is { } done) return Room.ForParts(1, out _) && done.dtrl.Claim(out _);
        return Enumerable.Range(0, InfoDailyQuestList.GetProgressRewards().Count).Any(step => daily.ProgressRewardClaim(step, out _));
    }
}

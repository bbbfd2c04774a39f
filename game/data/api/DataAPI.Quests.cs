using Lampwarden.Framework;

namespace Lampwarden.Game;

// Quests of all kinds. A claim is recorded before its rewards are handed out.
public static partial class DataAPI
{
    // ---- random quests ----

    public static TavoRequest RandomQuest_Refresh(List<DataRandomQuest> quests) =>
        Tell("randomQuests.refresh", body => KzWorldData.randomQuests.DP_Save(quests, body));
    public static TavoRequest RandomQuest_Progress(DataRandomQuest quest, int progress) =>
        Tell("randomQuests.progress", body => KzWorldData.randomQuests.AS_Progress(quest, progress, body));

    public static TavoRequest RandomQuest_Claim(DataRandomQuest quest, IEnumerable<IReward> rewards) =>
        Claim("randomQuests.claim", body => KzWorldData.randomQuests.AS_Claim(quest, body), rewards, How.RefusalIsRequest);

    // ---- daily quests ----

    public static TavoRequest DailyQuest_Reset(string stateName, string valueStr) => Tell("dailyQuests.reset", body =>
    {
        KzWorldData.dailyQuests.AS_Reset(body);
        KzWorldData.states.AS_SetStrOne(stateName, valueStr, body);
    });

    public static TavoRequest DailyQuest_Progress(DataDailyQuest quest, int progress) =>
        Tell("dailyQuests.progress", body => KzWorldData.dailyQuests.AS_Progress(quest, progress, body));

    public static TavoRequest DailyQuest_Claim(DataDailyQuest quest, IEnumerable<IReward> rewards) => WithVipPoints(Claim("dailyQuests.claim", body =>
    {
        body.Add("dailyQuest", new Json { { "id", quest.id } });
        return KzWorldData.dailyQuests.AS_Claim(quest, body);
    }, rewards));

    /// <summary>Claims the extra reward for having claimed a number of quests in one day.</summary>
    public static TavoRequest DailyQuest_ProgressRewardClaim(IEnumerable<IReward> rewards, string stateName, string valueStr) =>
        Claim("dailyQuests.progressRewardClaim", body => KzWorldData.states.AS_SetStrOne(stateName, valueStr, body), rewards, How.RefusalIsRequest);

    // ---- the long chains ----

    /// <param name="valueStr">The chain, one quest further.</param>
    public static TavoRequest Quest_ClaimMajor(string questType, int questId, int questDiffcult,
        IEnumerable<IReward> rewards, string stateName, string valueStr) => WithVipPoints(Claim("quest.claimMajor", body =>
    {
        body.Add("quest", new Json { { "type", questType }, { "id", questId } });
        return KzWorldData.states.AS_SetStrOne(stateName, valueStr, body);
    }, rewards, How.RefusalIsRequest));

    // The server adds VIP points to each quest of the day and of the chains. They may lead to the next VIP level, which acts at once.
    static TavoRequest WithVipPoints(TavoRequest claim) => RewardTopUpPoint.FetchAfter(claim);
}

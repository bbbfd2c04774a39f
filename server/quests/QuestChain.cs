using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// A long chain of quests, one at a time: every mission, every level, the steps of learning the game. Its place stands in
/// a state of the player, as "difficulty,mission,progress,claimed" or without the difficulty.
/// </summary>
sealed class QuestChain(string type, string state, bool hasDifficulty, Func<QuestChain.Place, InfoQuest?> quest,
    Func<Player, QuestChain.Place, bool> isReached)
{
    /// <param name="Difficulty">Only of the chain of missions.</param>
    public readonly record struct Place(int Difficulty, int Position, int Progress, bool IsClaimed);

    public static readonly QuestChain[] All =
    [
        new("MajorMission", "MajorQuestMission", true,
            at => at.Position < KzMissionDefine.misssionLength ? InfoMajorQuestList.GetMission(at.Difficulty, at.Position) : null,
            (player, at) => StarChart.IsPassed(player, at.Difficulty, at.Position)),
        new("MajorBaseLevel", "MajorQuestBaseLevel", false,
            at => at.Position <= ConfigCommon._.PlayerBaseMaxLevel ? InfoMajorQuestList.GetBaseLevel(at.Position) : null,
            (player, at) => player.Base.Level >= at.Position),
        // In this chain what the player owns decides: see GrowthSteps.
        new("MajorGrowth", "MajorQuestGrowth", false,
            at => at.Position >= 1 && at.Position <= InfoMajorQuestList.GetGrowthCount() ? InfoMajorQuestList.GetGrowth(at.Position) : null,
            (_, _) => true),
    ];

    public string Type => type;
    public string State => state;

    public InfoQuest? QuestAt(Place place) => quest(place);
    public bool IsComplete(Player player, Place place) => QuestAt(place) is { } quest && place.Progress >= quest.count && isReached(player, place);

    public Place Read(string text) => Find(text) ?? throw new Refusal($"\"{text}\" is no place in {State}.");

    // An empty text is the beginning of the chain.
    Place? Find(string text)
    {
        if (text == "") return new Place(0, 1, 0, false);
        var fields = text.Split(',').Select(field => int.TryParse(field, out var number) ? number : -1).ToArray();
        if (fields.Length != (hasDifficulty ? 4 : 3) || fields[^1] is not (0 or 1) || Array.Exists(fields, field => field < 0)) return null;
        return new Place(hasDifficulty ? fields[0] : 0, fields[^3], fields[^2], fields[^1] == 1);
    }

    /// <summary>A player who stands beyond the end, since the chain was longer once, has done its last quest.</summary>
    public void BringBack(NamedState state)
    {
        // The game reports a text that it cannot read.
        if (Find(state.Text) is not { } place || QuestAt(place) != null) return;
        while (QuestAt(place) == null && place.Position > 1) place = place with { Position = place.Position - 1 };
        if (QuestAt(place) is { } last) state.Text = $"{(hasDifficulty ? $"{place.Difficulty}," : "")}{place.Position},{last.count},1";
    }

    /// <summary>Whether the chain can have gone from one place to the other: on with a quest, or from a claimed one to the next.</summary>
    public bool MayGo(Place before, Place after) => after with { Progress = 0 } == before with { Progress = 0 }
        ? after.Progress >= before.Progress && after.Progress <= (QuestAt(after)?.count ?? 0)
        : before.IsClaimed && IsNext(before, after);

    /// <summary>The state after a claim: the next quest, or the same one for ever when it was the last.</summary>
    public bool IsAfterClaim(Place before, Place after) => Next(before) is { } next && QuestAt(next) != null
        ? IsNext(before, after)
        : after == before with { IsClaimed = true };

    static Place? Next(Place before) => new Place(before.Difficulty, before.Position + 1, 0, false);
    bool IsNext(Place before, Place after) =>
        after with { Progress = 0 } == Next(before) && QuestAt(after) is { } quest && after.Progress <= quest.count;
}

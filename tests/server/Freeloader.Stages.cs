using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Its way through the endless mode, as deep as it is believed.</summary>
sealed partial class Freeloader
{
    const string present = KzEndlessData.stateEndlessCurrentLevel, best = KzEndlessData.stateEndlessBestLevel;

    // The last stage that it was not believed to have won; 0 while there is none.
    int refusedStage;

    /// <summary>Whether it spends its fuel in the endless mode once it is deep enough there.</summary>
    public bool Climbs { get; init; }

    int StageNow => See(player => Purse.StateOf(player, present).Number);

    /// <summary>The money that it hopes to get for each fuel.</summary>
    float Worth(Target target)
    {
        if (target.Mode == KzGameMode.Endless && !Climbs) return 0;
        if (target.Mode == KzGameMode.Endless && refusedStage == 0) return float.MaxValue;    // the first stages lead to better ones
        var hasQuest = target is { Mode: KzGameMode.Mission, Difficulty: 0 } && !See(player => StarChart.IsPassed(player, 0, target.Id));
        return target.Pay * (3 + (hasQuest ? 1 : 0)) / target.Fuel;
    }

    Json StagesAfter(int won) =>
        Json.Array([State(present, won + 1), State(best, Math.Max(won, See(player => Purse.StateOf(player, best).Number)))]);

    /// <summary>Begins, or goes back no further than it must.</summary>
    async Task ChooseStage()
    {
        var stage = StageNow;
        if (stage > 0 && stage != refusedStage) return;
        for (var wanted = Math.Max(stage - 1, 1); wanted > 0 && StageNow == stage; wanted--)
            await Says("playerStates.setIntOne", new Json
            {
                { "playerStateInt", new Json { { "id", InfoPlayerState.Get(present).id }, { "old", stage }, { "i", wanted } } },
            });
    }
}

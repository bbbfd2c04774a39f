using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Its way through the endless mode, which pays little at first, and more than all others in its depth.</summary>
sealed partial class Freeloader
{
    const string present = KzEndlessData.stateEndlessCurrentLevel, best = KzEndlessData.stateEndlessBestLevel;

    // The last stage that it was not believed to have won; 0 while there is none.
    int refusedStage;

    /// <summary>After this stage it turns back by itself.</summary>
    public int LastStage { get; init; }

    int StageNow => See(player => Purse.StateOf(player, present).Number);

    /// <summary>The money that it hopes to get for each fuel.</summary>
    float Worth(Target target)
    {
        var isStage = target.Mode == KzGameMode.Endless;
        if (isStage && target.Id > LastStage) return 0;
        if (isStage && refusedStage == 0) return float.MaxValue;    // the first ones lead to better ones
        var hasQuest = target is { Mode: KzGameMode.Mission, Difficulty: 0 } && !See(player => StarChart.IsPassed(player, 0, target.Id));
        return target.Pay * ((isStage ? 3.5f : 2.7f) + (hasQuest ? 1 : 0)) / target.Fuel;
    }

    Json StagesAfter(int won) =>
        Json.Array([State(present, won + 1), State(best, Math.Max(won, See(player => Purse.StateOf(player, best).Number)))]);

    /// <summary>Begins, or goes back no further than it must.</summary>
    async Task ChooseStage()
    {
        var stage = StageNow;
        if (stage > 0 && stage != refusedStage && stage <= LastStage) return;
        for (var wanted = Math.Clamp(stage - 1, 1, Math.Max(1, LastStage)); wanted > 0 && StageNow == stage; wanted--)
            await Says("playerStates.setIntOne", new Json
            {
                { "playerStateInt", new Json { { "id", InfoPlayerState.Get(present).id }, { "old", stage }, { "i", wanted } } },
            });
    }
}

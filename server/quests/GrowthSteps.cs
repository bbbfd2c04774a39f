using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// The steps of growth ask for ships and parts that the player has. The game notes a step a moment before the server hears of the
/// part, and when it is claimed the part may be sold. So a step that was noted is looked at whenever something has changed until then.
/// </summary>
sealed class GrowthSteps
{
    const string chain = "MajorGrowth";

    /// <summary>The step that the game has noted and the server has not seen yet; no progress when there is none.</summary>
    public int Position, Progress;

    static GrowthSteps Of(Player player) => player.Get<GrowthSteps>("growthSteps");

    public static void Note(Request request, QuestChain quests, QuestChain.Place place)
    {
        if (quests.Type != chain || place.Progress == 0) return;
        var steps = Of(request.Player);
        steps.Position = place.Position;
        steps.Progress = place.Progress;
        LookAgain(request.Player);
    }

    public static void LookAgain(Player player)
    {
        var steps = Of(player);
        if (steps.Progress > 0 && Count(player, InfoMajorQuestList.GetGrowth(steps.Position)) >= steps.Progress) steps.Progress = 0;
    }

    /// <summary>Refuses the reward of a step that was never made.</summary>
    public static void Claim(Request request, QuestChain quests, QuestChain.Place place)
    {
        var steps = Of(request.Player);
        if (quests.Type == chain && steps.Progress > 0 && steps.Position == place.Position)
            request.Doubt(new Refusal($"Step {place.Position} of growth was never made."));
    }

    // How far the player has come with a step. Where a part is built in reaches the server later than the part, so it is enough to own
    // it.
    static int Count(Player player, InfoQuest quest)
    {
        var parts = player.Parts.ConvertAll(PartRules.Record);
        var types = player.ShipTypes.ConvertAll(type => new DataGenericUnitEx(Json.Parse(WireFormat.Write(type))));
        return Math.Max(quest.CountParts([parts], parts), quest.CountUnits(types));
    }
}

using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What the game writes down by itself: named states, stories that were seen, levels that were reached.</summary>
static class ProgressEvents
{
    record Seen(int Id, string Name);

    [Event("playerStates.setStrOne", Records = "playerStateStr", IsAutomatic = true)]
    [Event("playerStates.setIntOne", Records = "playerStateInt", IsAutomatic = true)]
    [Event("playerStates.setValue", Records = "playerStateValues", IsAutomatic = true)]
    static void SetState(Request request) => StateRules.Check(request);

    [Event("userState.dialogAdd", IsAutomatic = true)]
    static void SeeDialog(Request request) => See(request.Player.UserState.Dialog, request.Find<Seen>("dialogAdd"));

    [Event("userState.tutorialAdd", IsAutomatic = true)]
    static void EndTutorial(Request request) => See(request.Player.UserState.Tutorial, request.Find<Seen>("tutorialAdd"));

    // Notes a name that was seen. A second time changes nothing, whatever count the game sends.
    static void See(List<string> names, Seen? seen)
    {
        if (seen == null || names.Contains(seen.Name)) return;
        // All names of the game are short and plain. Anybody can come as thousands of guests, and would fill the disk with others.
        if (names.Count >= 500 || seen.Name.Length > 20 || !seen.Name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'))
            throw new Refusal("Too many names, or none of the game's.");
        names.Add(seen.Name);
    }

    /// <summary>The new level follows from the stored experience, not from the game's sum.</summary>
    [Event("playerBase.levelUp", IsAutomatic = true)]
    static void LevelUp(Request request)
    {
        var standing = request.Player.Base;
        (standing.Level, standing.Exp) = DataPlayerBase.Rise(standing.Level, standing.Exp);
    }
}

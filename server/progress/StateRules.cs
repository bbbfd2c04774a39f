using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How the game may change some of the player's named states by itself. The others only change with the requests they belong to.</summary>
static class StateRules
{
    readonly record struct Change(int Number, int NewNumber, string Text, string NewText);

    delegate bool Rule(Request request, Change change);

    static readonly Dictionary<string, Rule> rules = new()
    {
        // The counters of a day begin anew with it.
        ["BlackMarketRefreshCount"] = IsNewDay,
        ["P5v5ShopRefreshCount"] = IsNewDay,
        // The best stage of the endless mode falls day by day. The present one may go back, or ahead to those that were reached.
        ["EndlessBestLevel"] = (request, change) => change.NewNumber <= Math.Max(change.Number, ConfigMisc._.EndlessBestReduceMinLimit)
            && (change.NewText == change.Text || request.Server.Calendar.IsToday(change.NewText)),
        ["EndlessCurrentLevel"] = (request, change) => change.NewText == change.Text && change.NewNumber >= 1 &&
            change.NewNumber <= Math.Max(change.Number, Purse.StateOf(request.Player, "EndlessBestLevel").Number + 1),
    };

    static StateRules()
    {
        foreach (var chain in QuestChain.All)
        {
            rules[chain.State] = (request, change) =>
            {
                var (before, after) = (chain.Read(change.Text), chain.Read(change.NewText));
                if (change.NewNumber != change.Number || !chain.MayGo(before, after)) return false;
                GrowthSteps.Note(request, chain, after);
                return true;
            };
        }
    }

    static bool IsNewDay(Request request, Change change) =>
        change.NewNumber == 0 && request.Server.Calendar.MayFollow(change.NewText, change.Text);

    public static void Check(Request request)
    {
        if (request.Find<Purse.StateNumber>("playerStateInt") is { } number) Check(request, number.Id, number.I, null);
        if (request.Find<Purse.StateText>("playerStateStr") is { } text) Check(request, text.Id, null, text.S);
        foreach (var value in request.Find<Purse.State[]>("playerStateValues") ?? []) Check(request, value.Id, value.I, value.S);
    }

    static void Check(Request request, int id, int? number, string? text)
    {
        var name = InfoPlayerState.Get(id)?.name ?? throw new Refusal($"There is no state {id}.");
        var state = Purse.StateOf(request.Player, name);
        var change = new Change(state.Number, number ?? state.Number, state.Text, text ?? state.Text);
        if (!rules.TryGetValue(name, out var rule) || !rule(request, change)) throw new Refusal($"{name} does not go to {change} by itself.");
    }
}

namespace Lampwarden.Server;

/// <summary>Claiming the quests of the long chains.</summary>
static class MajorQuestEvents
{
    const int vipPoints = 1;

    record Claim(string Type, int Id);

    [Event("quest.claimMajor", Records = Event.Gain + "playerStateStr")]
    static void ClaimMajor(Request request)
    {
        var (type, id) = request.Read<Claim>("quest");
        var chain = Array.Find(QuestChain.All, c => c.Type == type) ?? throw new Refusal($"There is no chain {type}.");
        var state = Purse.StateOf(request.Player, chain.State);
        var place = chain.Read(state.Text);
        var change = request.Read<Purse.StateText>("playerStateStr");
        if (place.Position != id || place.IsClaimed || !chain.IsComplete(request.Player, place))
            throw new Refusal($"Quest {id} of {type} is not to be claimed: {state.Text}.");
        if (change.Id != state.Id || !chain.IsAfterClaim(place, chain.Read(change.S))) throw new Refusal($"{change.S} does not follow {state.Text}.");
        GrowthSteps.Claim(request, chain, place);
        GrowthSteps.Note(request, chain, chain.Read(change.S));
        request.MayGain(new Allowance().Add(chain.QuestAt(place)!.rewards));
        Vip.AddPoints(request.Player, vipPoints, request.Now);
    }
}

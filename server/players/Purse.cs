using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Currencies, items, collections and named states.</summary>
static class Purse
{
    internal record Money(string Type, int Amount);
    internal record Goods(int Id, int Old, int Amount, string? Name = null);
    internal record State(int Id, int? Oldi = null, int? I = null, string? Olds = null, string? S = null);
    internal record StateNumber(int Id, int I, int Old);
    internal record StateText(int Id, string S, string Old);

    /// <summary>Refuses a body that pays less of a currency than the price. Whether the player has it is seen when it is taken.</summary>
    public static void MustPay(this Request request, AccountType type, long price)
    {
        var word = DataAccount.GetJsonType(type);
        var paid = (request.Find<Money[]>("accountCosts") ?? []).Where(c => c.Type == word).Sum(c => (long)ChangeRecords.CheckedAmount(c.Amount));
        if (paid < price) throw new Refusal($"{paid} {word} for a price of {price}.");
    }

    static ref int Balance(Player player, string type)
    {
        var account = player.Account;
        switch (type)
        {
            case "money": return ref account.Money;
            case "bill": return ref account.Bill;
            case "crystal": return ref account.Crystal;
            case "productPoint": return ref account.ProductPoint;
            default: throw new Refusal($"There is no currency \"{type}\".");
        }
    }

    [Record("accountCosts")]
    static void Pay(Request request, Money[] costs)
    {
        foreach (var cost in costs)
        {
            ref var balance = ref Balance(request.Player, cost.Type);
            if (ChangeRecords.CheckedAmount(cost.Amount) > balance) throw new Refusal($"{cost.Amount} {cost.Type} of {balance}.");
            balance -= cost.Amount;
        }
    }

    [Record("accountAdds")]
    static void Earn(Request request, Money[] gains)
    {
        foreach (var gain in gains)
        {
            ref var balance = ref Balance(request.Player, gain.Type);
            balance = ChangeRecords.Sum(balance, ChangeRecords.CheckedAmount(gain.Amount));
        }
    }

    [Record("playerItemCosts")] static void PayItems(Request request, Goods[] costs) => Take(request, request.Player.Items, costs, "item");
    [Record("playerItemAdds")] static void GainItems(Request request, Goods[] gains) => Give(request, request.Player.Items, gains, "item");
    [Record("playerCollectionCosts")] static void PayCollections(Request request, Goods[] costs) => Take(request, request.Player.Collections, costs, "collection");
    [Record("playerCollectionAdds")] static void GainCollections(Request request, Goods[] gains) => Give(request, request.Player.Collections, gains, "collection");

    static void Take(Request request, List<Holding> held, Goods[] costs, string what)
    {
        foreach (var cost in costs)
        {
            var holding = Find(request, held, cost, what);
            if (ChangeRecords.CheckedAmount(cost.Amount) > holding.Amount) throw new Refusal($"{cost.Amount} of {what} {cost.Id}, of which there are {holding.Amount}.");
            holding.Amount -= cost.Amount;
        }
    }

    static void Give(Request request, List<Holding> held, Goods[] gains, string what)
    {
        foreach (var gain in gains)
        {
            var holding = Find(request, held, gain, what);
            holding.Amount = ChangeRecords.Sum(holding.Amount, ChangeRecords.CheckedAmount(gain.Amount));
        }
    }

    static Holding Find(Request request, List<Holding> held, Goods change, string what)
    {
        var holding = held.Find(h => h.Id == change.Id) ?? throw new Refusal($"There is no {what} {change.Id}.");
        request.Expect(holding.Amount, change.Old, $"{what} {change.Id}");
        return holding;
    }

    [Record("playerStateValues")]
    static void SetStates(Request request, State[] changes)
    {
        foreach (var change in changes)
        {
            if (change.I is { } number) Set(request, new StateNumber(change.Id, number, change.Oldi ?? throw new Refusal("\"oldi\" is missing.")));
            if (change.S is { } text) Set(request, new StateText(change.Id, text, change.Olds ?? throw new Refusal("\"olds\" is missing.")));
        }
    }

    [Record("playerStateInt")]
    static void Set(Request request, StateNumber change)
    {
        var state = Find(request, change.Id);
        request.Expect(state.Number, change.Old, $"state {change.Id}");
        state.Number = change.I;
    }

    [Record("playerStateStr")]
    static void Set(Request request, StateText change)
    {
        var state = Find(request, change.Id);
        request.Expect(state.Text, change.Old, $"state {change.Id}");
        state.Text = change.S.Length <= 200 ? change.S : throw new Refusal($"{change.S.Length} characters for state {change.Id}.");
    }

    static NamedState Find(Request request, int id) => request.Player.States.Find(s => s.Id == id) ?? throw new Refusal($"There is no state {id}.");
}

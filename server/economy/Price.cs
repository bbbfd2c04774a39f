using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What something costs by the tables. Several prices add up to one.</summary>
sealed class Price
{
    readonly Dictionary<(AmountClazz Clazz, string Name), long> amounts = [];
    readonly List<ConsumePart> parts = [];

    public static Price Of(AmountChange? amount) => new Price().Add(amount);

    public Price Add(AmountClazz clazz, string name, long amount)
    {
        amounts[(clazz, name)] = amounts.GetValueOrDefault((clazz, name)) + amount;
        return this;
    }

    public Price Add(AmountChange? amount) => amount == null ? this : Add(amount.clazz, amount.type, amount.amount);

    public Price Add(Price other)
    {
        foreach (var ((clazz, name), amount) in other.amounts) Add(clazz, name, amount);
        return this;
    }

    public Price Add(AmountChangeList list)
    {
        foreach (var amount in list.amountChanges) Add(amount);
        return this;
    }

    public Price Money(long amount) => Add(AmountClazz.Account, nameof(AccountType.Money), amount);
    public Price Bill(long amount) => Add(AmountClazz.Account, nameof(AccountType.Bill), amount);
    public Price Item(string name, long amount) => Add(AmountClazz.PlayerItem, name, amount);

    /// <param name="step">How far the growth of the cost has come.</param>
    /// <param name="target">The part that it is paid for: some costs ask for one that belongs to it.</param>
    public Price Add(InfoConsume cost, int step = 0, DataPart? target = null)
    {
        if (cost.clazz != RewardClazz.Part) return Add((AmountClazz)cost.clazz, cost.name, cost.GetAmount(step, 0));
        parts.Add(new ConsumePart().Init(cost, target, null));
        return this;
    }

    /// <summary>The same as gifts, for somebody who gets it back.</summary>
    public InfoReward[] Back() => [.. amounts.Where(part => part.Value > 0).Select(part =>
        new InfoReward { clazz = (RewardClazz)part.Key.Clazz, name = part.Key.Name, amount = Gains.Sum(0, part.Value) })];

    /// <summary>Refuses a request that pays less than this price. Whether the player has that much is seen when it is taken.</summary>
    public void MustBePaidBy(Request request)
    {
        foreach (var ((clazz, name), amount) in amounts)
            if (Paid(request, clazz, name) is var paid && paid < amount) throw new Refusal($"{paid} {name} for a price of {amount}.");
        if (parts.Count == 0) return;
        var given = (request.Find<Shipyard.PartEntry[]>("partCosts") ?? [])
            .Select(entry => PartRules.Record(Shipyard.Part(request.Player, entry.Id))).ToList();
        foreach (var wanted in parts)
            if (given.FindIndex(wanted.CheckType) is >= 0 and var found) given.RemoveAt(found);
            else throw new Refusal("A part of the price is missing.");
    }

    static long Paid(Request request, AmountClazz clazz, string name) => clazz switch
    {
        AmountClazz.Account => Sum(request.Find<Purse.Money[]>("accountCosts"), c => c.Type == Purse.WordOf(name), c => c.Amount),
        AmountClazz.PlayerItem => Sum(request.Find<Purse.Goods[]>("playerItemCosts"), c => c.Id == InfoPlayerItem.Get(name)?.id, c => c.Amount),
        AmountClazz.PlayerCollection =>
            Sum(request.Find<Purse.Goods[]>("playerCollectionCosts"), c => c.Id == InfoPlayerCollection.Get(name)?.id, c => c.Amount),
        _ => request.Find<ShipTypeRecords.Blueprints>("blueprintCost") is { } cost && cost.Id == InfoGenericUnitResearch.Get(name)?.id
            ? cost.Amount
            : 0,
    };

    static long Sum<T>(T[]? costs, Func<T, bool> isMeant, Func<T, int> amount) =>
        (costs ?? []).Where(isMeant).Sum(c => (long)ChangeRecords.CheckedAmount(amount(c)));
}

static class Paying
{
    public static void MustPay(this Request request, Price price) => price.MustBePaidBy(request);
    public static void MustPay(this Request request, AmountChange? price) => Price.Of(price).MustBePaidBy(request);
}

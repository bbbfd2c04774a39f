using System.Runtime.CompilerServices;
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

    /// <summary>A currency as messages write it, and back; null for a word that names no currency.</summary>
    public static string WordOf(string currency) => DataAccount.GetJsonType(Enum.Parse<AccountType>(currency));
    public static string? NameOf(string word) => Enum.GetNames<AccountType>().FirstOrDefault(name => WordOf(name) == word);

    /// <summary>Gives what the game does not add by itself, such as the rest of a mail.</summary>
    public static void Give(Player player, RewardClazz clazz, string name, long amount)
    {
        ref var held = ref Held(player, clazz, name);
        if (!Unsafe.IsNullRef(ref held)) held = Gains.Sum(held, amount);
    }

    static ref int Held(Player player, RewardClazz clazz, string name)
    {
        switch (clazz)
        {
            case RewardClazz.Account: return ref Balance(player, WordOf(name));
            case RewardClazz.PlayerItem: return ref Own(player.Items, name).Amount;
            case RewardClazz.PlayerCollection: return ref Own(player.Collections, name).Amount;
            case RewardClazz.Blueprint: return ref Own(player.ShipTypes, name).Blueprints;
            case RewardClazz.PlayerBaseExp when player.Base.Level < ConfigCommon._.PlayerBaseMaxLevel: return ref player.Base.Exp;
            default: return ref Unsafe.NullRef<int>();
        }
    }

    static T Own<T>(List<T> rows, string name) where T : OfTable => rows.Find(row => row.Name == name)!;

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
            balance = Gains.Sum(balance, ChangeRecords.CheckedAmount(gain.Amount));
        }
    }

    [Record("playerItemCosts")] static void PayItems(Request request, Goods[] costs) => Take(request, request.Player.Items, costs, "item");
    [Record("playerItemAdds")] static void GainItems(Request request, Goods[] gains) => Give(request, request.Player.Items, gains, "item");
    [Record("playerCollectionCosts")] static void PayCollections(Request request, Goods[] costs) =>
        Take(request, request.Player.Collections, costs, "collection");
    [Record("playerCollectionAdds")] static void GainCollections(Request request, Goods[] gains) =>
        Give(request, request.Player.Collections, gains, "collection");

    static void Take(Request request, List<Holding> held, Goods[] costs, string what)
    {
        foreach (var cost in costs)
        {
            var holding = Find(request, held, cost, what);
            if (ChangeRecords.CheckedAmount(cost.Amount) > holding.Amount)
                throw new Refusal($"{cost.Amount} of {what} {cost.Id}, of which there are {holding.Amount}.");
            holding.Amount -= cost.Amount;
        }
    }

    static void Give(Request request, List<Holding> held, Goods[] gains, string what)
    {
        foreach (var gain in gains)
        {
            var holding = Find(request, held, gain, what);
            holding.Amount = Gains.Sum(holding.Amount, ChangeRecords.CheckedAmount(gain.Amount));
        }
    }

    static Holding Find(Request request, List<Holding> held, Goods change, string what)
    {
        var holding = held.Find(h => h.Id == change.Id) ?? throw new Refusal($"There is no {what} {change.Id}.");
        request.Expect(holding.Amount, change.Old, $"{what} {change.Id}");
        return holding;
    }

    /// <summary>Refuses a request that changes other named states than those whose names begin like these.</summary>
    public static void MayOnlySet(this Request request, params string[] names)
    {
        foreach (var change in request.Find<State[]>("playerStateValues") ?? [])
            if (InfoPlayerState.Get(change.Id) is not { } state || !Array.Exists(names, state.name.StartsWith))
                throw new Refusal($"State {change.Id} does not belong here.");
    }

    /// <summary>What a state will be when the request is through.</summary>
    public static int NumberAfter(this Request request, string state)
    {
        var now = StateOf(request.Player, state);
        return (request.Find<State[]>("playerStateValues") ?? []).LastOrDefault(change => change.Id == now.Id && change.I != null)?.I ?? now.Number;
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

    static NamedState Find(Request request, int id) =>
        request.Player.States.Find(s => s.Id == id) ?? throw new Refusal($"There is no state {id}.");

    /// <summary>A state by its name, such as "MajorQuestMission".</summary>
    public static NamedState StateOf(Player player, string name) => player.States.Find(s => s.Name == name)!;
}

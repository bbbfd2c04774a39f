using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum AmountClazz { Account, Blueprint, PlayerItem, PlayerCollection }

/// <summary>How a text names what is counted, beside the number.</summary>
public enum AmountStringFormat { No, PrefixInlineIcon, PostfixName, TextFormatName }

/// <summary>One amount, or several together: a price or a gain.</summary>
public interface IAmountChange
{
    bool CheckBalance();
    bool CheckBalance(out string message);
    string ToString(TavoAmount.Format amountFormat, string separator, bool errorCheck, bool costAndBalanceFormat, AmountStringFormat strFormat);

    /// <summary>Pays it, and writes that into a request; false, and nothing is changed, when the player has not enough.</summary>
    bool AS_Cost(Json request);
    void AS_Add(Json request);
}

/// <summary>
/// An amount of one thing that can be counted: a currency, the blueprints of a ship, an item. What a table holds is
/// shared by all its readers, so every change is made on a copy; keep what the changing operation returns.
/// </summary>
public class AmountChange : INaming, IAmountChange
{
    [XmlAttribute("class")] public AmountClazz clazz;

    /// <summary>The name of the currency, ship or item.</summary>
    [XmlAttribute] public string type = "";
    [XmlAttribute] public string name { get => type; set => type = value; }
    [XmlAttribute] public int amount;

    bool isInstance;

    IEnumerable<(Type Table, string Name)> INaming.Named => [(RewardClazzHelper.TableOf((RewardClazz)clazz), type)];

    public static AmountChange Create(AmountClazz clazz, string name, int amount) =>
        new() { clazz = clazz, type = name, amount = amount, isInstance = true };

    public AmountChange Instantiate() => Create(clazz, type, amount);
    AmountChange Own => isInstance ? this : Instantiate();

    /// <summary>Takes over another amount. On a shared value this does nothing, and neither does <see cref="CopyAmountFrom"/>.</summary>
    public AmountChange CopyFrom(AmountChange src)
    {
        if (isInstance)
        {
            clazz = src.clazz;
            type = src.type;
            amount = src.amount;
        }
        return this;
    }

    public AmountChange CopyAmountFrom(AmountChange src)
    {
        if (isInstance) amount = src.amount;
        return this;
    }

    public AmountChange Amount0() => With(0);
    public AmountChange Multiply(float m) => With((int)(amount * m));
    public AmountChange Add(int a) => With(amount + a);
    public AmountChange Add(AmountChange other) => With(IsSameThing(other) ? amount + other.amount : amount);

    /// <summary>Says whose blueprints are meant; other things know their name.</summary>
    public AmountChange BindType(string type)
    {
        if (clazz != AmountClazz.Blueprint) return this;
        var own = Own;
        own.type = type;
        return own;
    }

    public bool IsSameThing(AmountChange other) => clazz == other.clazz && type == other.type;

    AmountChange With(int newAmount)
    {
        var own = Own;
        own.amount = newAmount;
        return own;
    }

    // ---- the player's side ----

    RewardClazz kind => (RewardClazz)clazz;
    bool isBlueprint => clazz == AmountClazz.Blueprint;
    string thing => isBlueprint ? InfoGenericUnitResearch.GetNameText(type) : TavoLocalization.Get(clazz.ToString(), type);

    public int balance => Holdings.Of(kind, type);
    public string nameText => isBlueprint ? TavoLocalization.Format("BlueprintFullname", thing) : named;
    string named => Worth.Word(amount, clazz.ToString(), type) ?? thing;
    public string textFormat => TavoLocalization.Get(isBlueprint ? "BlueprintTextFormat" : "AmountTextFormat");
    public string iconPrefix => ConfigInlineIcon.Get(isBlueprint ? "Blueprint" : type);
    public string balanceNoEnoughMsg =>
        TavoLocalization.Format(TavoLocalization.Scene, "Msg", "AmountNoEnough", [isBlueprint ? TavoLocalization.Get("Blueprint") : thing]);

    public bool CheckBalance() => balance >= amount;

    public bool CheckBalance(out string message)
    {
        var isEnough = CheckBalance();
        message = isEnough ? "" : balanceNoEnoughMsg;
        return isEnough;
    }

    public override string ToString() => ToString(TavoAmount.Format.Abbreviated, "", true, false, AmountStringFormat.PrefixInlineIcon);

    public string ToString(TavoAmount.Format amountFormat, string separator, bool errorCheck, bool costAndBalanceFormat, AmountStringFormat strFormat)
    {
        var held = balance;
        var text = new TavoAmount(amount) { format = amountFormat, error = errorCheck && held < amount };
        switch (strFormat)
        {
            case AmountStringFormat.PrefixInlineIcon: text.Prefix(iconPrefix); break;
            case AmountStringFormat.PostfixName: text.Postfix(nameText); break;
            case AmountStringFormat.TextFormatName: text.TextFormat(textFormat, named); break;
        }
        return costAndBalanceFormat ? text.ToString(held) : text.ToString();
    }

    public bool AS_Cost(Json request) => amount < 1 || clazz switch
    {
        AmountClazz.Account =>
            Enum.TryParse<AccountType>(type, out var currency)
                ? KzWorldData.account.AS_Cost(new AccountChange(currency, amount), request) : Unknown(),
        AmountClazz.PlayerItem => KzWorldData.items.AS_Cost(new PlayerItemChange(type, amount), request),
        AmountClazz.PlayerCollection => KzWorldData.collections.AS_Cost(new PlayerCollectionChange(type, amount), request),
        AmountClazz.Blueprint => type == "" ? Unknown() : KzWorldData.units.AS_BlueprintCostOne(type, amount, request),
        _ => false,
    };

    public void AS_Add(Json request)
    {
        if (amount < 1) return;
        switch (clazz)
        {
            case AmountClazz.Account when Enum.TryParse<AccountType>(type, out var currency):
                KzWorldData.account.AS_Add(new AccountChange(currency, amount), request);
                break;
            case AmountClazz.PlayerItem: KzWorldData.items.AS_Add(new PlayerItemChange(type, amount), request); break;
            case AmountClazz.PlayerCollection: KzWorldData.collections.AS_Add(new PlayerCollectionChange(type, amount), request); break;
            case AmountClazz.Blueprint when type != "": KzWorldData.units.AS_BlueprintAdd(type, amount, request); break;
            default: Unknown(); break;
        }
    }

    bool Unknown()
    {
        TavoLog.Error(isBlueprint ? "AmountChange: call BindType() when using Blueprint" : $"AmountChange: change amount type fail:{type}");
        return false;
    }
}

/// <summary>Several amounts in their order. As with a single amount, changes are made on a copy of what tables share.</summary>
public class AmountChangeList : IAmountChange
{
    [XmlElement("Amount")] public List<AmountChange> amountChanges = [];
    bool isInstance;

    public static AmountChangeList Create() => new() { isInstance = true };
    public static AmountChangeList Create(IEnumerable<AmountChange> own) => new() { amountChanges = [.. own], isInstance = true };

    public AmountChangeList Instantiate() => Create(amountChanges.Select(a => a.Instantiate()));
    AmountChangeList Own => isInstance ? this : Instantiate();

    public AmountChangeList CopyFrom(AmountChangeList src) => CopyEach(src, (own, other) => own.CopyFrom(other));
    public AmountChangeList CopyAmountFrom(AmountChangeList src) => CopyEach(src, (own, other) => own.CopyAmountFrom(other));

    public AmountChangeList Amount0() => Change((a, _) => a.Amount0());
    public AmountChangeList Multiply(float m) => Change((a, _) => a.Multiply(m));
    public AmountChangeList Add(int added) => Change((a, _) => a.Add(added));

    /// <summary>Adds member by member, if both lists are equally long.</summary>
    public AmountChangeList Add(AmountChangeList other) =>
        other.amountChanges.Count == amountChanges.Count ? Change((a, i) => a.Add(other.amountChanges[i])) : Own;

    public AmountChangeList BindType(string type) =>
        amountChanges.Exists(a => a.clazz == AmountClazz.Blueprint) ? Change((a, _) => a.BindType(type)) : this;

    AmountChangeList CopyEach(AmountChangeList src, Action<AmountChange, AmountChange> copy)
    {
        if (!isInstance) return this;
        for (var i = 0; i < amountChanges.Count; i++) copy(amountChanges[i], src.amountChanges[i]);
        return this;
    }

    AmountChangeList Change(Func<AmountChange, int, AmountChange> change)
    {
        var own = Own;
        for (var i = 0; i < own.amountChanges.Count; i++) own.amountChanges[i] = change(own.amountChanges[i], i);
        return own;
    }

    // ---- the player's side ----

    IEnumerable<AmountChange> real => amountChanges.Where(a => a.amount > 0);

    // Two prices in one currency must be covered together.
    IEnumerable<AmountChange> sums =>
        real.GroupBy(a => (a.clazz, a.type)).Select(same => AmountChange.Create(same.Key.clazz, same.Key.type, same.Sum(a => a.amount)));

    public bool CheckBalance() => sums.All(sum => sum.CheckBalance());

    public bool CheckBalance(out string message)
    {
        message = sums.FirstOrDefault(sum => !sum.CheckBalance())?.balanceNoEnoughMsg ?? "";
        return message == "";
    }

    public override string ToString() => ToString(TavoAmount.Format.Abbreviated, " ", true, false, AmountStringFormat.PrefixInlineIcon);

    public string ToString(TavoAmount.Format amountFormat, string separator, bool errorCheck, bool costAndBalanceFormat,
        AmountStringFormat strFormat) =>
        string.Join(separator, real.Select(a => a.ToString(amountFormat, separator, errorCheck, costAndBalanceFormat, strFormat)));

    /// <summary>Pays all amounts, or none of them.</summary>
    public bool AS_Cost(Json request) => CanBePaid() && amountChanges.All(a => a.AS_Cost(request));

    /// <summary>A request has room for one cost in blueprints; a second would be taken without the server's hearing of it.</summary>
    public bool CanBePaid()
    {
        if (real.Count(a => a.clazz == AmountClazz.Blueprint) <= 1) return CheckBalance();
        TavoLog.Error("A price names blueprints more than once.");
        return false;
    }

    public void AS_Add(Json request) => amountChanges.ForEach(a => a.AS_Add(request));
}

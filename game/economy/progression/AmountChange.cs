using System.Xml.Serialization;

namespace Lampwarden.Game;

public enum AmountClazz { Account, Blueprint, PlayerItem, PlayerCollection }

/// <summary>
/// An amount of one thing that can be counted: a currency, the blueprints of a ship, an item. What a table holds is
/// shared by all its readers, so every change is made on a copy; keep what the changing operation returns.
/// </summary>
public partial class AmountChange
{
    [XmlAttribute("class")] public AmountClazz clazz;

    /// <summary>The name of the currency, ship or item.</summary>
    [XmlAttribute] public string type = "";
    [XmlAttribute] public string name { get => type; set => type = value; }
    [XmlAttribute] public int amount;

    bool isInstance;

    public static AmountChange Create(AmountClazz clazz, string name, int amount) =>
        new() { clazz = clazz, type = name, amount = amount, isInstance = true };

    public AmountChange Instantiate() => Create(clazz, type, amount);
    AmountChange Own => isInstance ? this : Instantiate();

    /// <summary>Does nothing to a shared value, as the next one.</summary>
    public AmountChange CopyFrom(AmountChange src)
    {
        if (isInstance) (clazz, type, amount) = (src.clazz, src.type, src.amount);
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

    bool IsSameThing(AmountChange other) => clazz == other.clazz && type == other.type;

    AmountChange With(int newAmount)
    {
        var own = Own;
        own.amount = newAmount;
        return own;
    }
}

/// <summary>Several amounts in their order. The same rule holds: changes are made on a copy of what tables share.</summary>
public partial class AmountChangeList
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

    /// <summary>Adds member by member, when there are as many.</summary>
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
}

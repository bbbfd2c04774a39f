using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One of the things that something costs: an amount, or a part that the player picks for it.</summary>
public interface IConsume
{
    /// <summary>Pays it and writes that into a request; false, and nothing is changed, when the player cannot.</summary>
    bool AS_ApplyCost(Json request);

    /// <summary>The cost as an amount; null for what is not counted.</summary>
    AmountChange ToAmountChange();
    void Pick(DataPart data);
    void Unpick();
    void Reset();

    Sprite image { get; }
    Sprite glow { get; }
    Sprite frame { get; }
    Sprite gridBottom { get; }
    string stateText { get; }
    string desc { get; }
    string descInlineIcon { get; }
    string nameText { get; }
    string shortDesc { get; }
    string amountStr { get; }
    string longDesc { get; }
    string balanceStr { get; }
    string balanceTextStr { get; }
    Color qualityColor { get; }
    Color qualityIconColor { get; }
    int quality { get; }
    int amount { get; }
    string name { get; }
    RewardClazz clazz { get; }
    int balance { get; }

    string checkFailMsg { get; }
    bool CheckBalanceOrPick(out string message);
    bool isBalanceEnoughOrPicked { get; }
    bool isNeedPick { get; }
    bool isPicked { get; }
}

public abstract class ConsumeBase : Worth, IConsume
{
    public abstract bool AS_ApplyCost(Json request);

    public AmountChange ToAmountChange() => isCounted ? AmountChange.Create((AmountClazz)clazz, name, amount) : null;
    public virtual void Pick(DataPart data) { }
    public virtual void Unpick() { }
    public virtual void Reset() { }

    // ---- whether the player can pay ----

    public string checkFailMsg => Complain("AmountNoEnough", "PartNoEnough", "InventoryNoEnough");
    public bool isNeedPick => RewardClazzHelper.IsConsumeNeedPick(clazz);
    public virtual bool isPicked => !isNeedPick;
    public bool isBalanceEnoughOrPicked => isCounted ? balance >= amount : isNeedPick && isPicked;

    public bool CheckBalanceOrPick(out string message)
    {
        message = isBalanceEnoughOrPicked || !isCounted && !isNeedPick ? "" : checkFailMsg;
        return isBalanceEnoughOrPicked;
    }

    // ---- words ----

    public virtual string stateText => StateText(TavoAmount.Format.None, true, true);

    public string StateText(TavoAmount.Format amountFormat, bool errorCheck, bool costAndBalanceFormat)
    {
        if (!isCounted) return isNeedPick ? stateText : "";
        var text = new TavoAmount(amount) { format = amountFormat, error = errorCheck && balance < amount };
        return costAndBalanceFormat ? text.ToString(balance) : text.ToString();
    }

    public override string longDesc => TavoLocalization.Format("ConsumeCostTextFormat", Coloured(desc) + "\n") + clazz switch
    {
        RewardClazz.Account or RewardClazz.PlayerItem => TavoLocalization.Get(clazz + "Desc", name),
        RewardClazz.Blueprint => InfoGenericUnitResearch.GetInfoDesc(name),
        _ => "",
    };
}

/// <summary>A price of several things.</summary>
public class ConsumeList : List<IConsume>
{
    public ConsumeList() { }
    public ConsumeList(IEnumerable<IConsume> consumes) : base(consumes.Where(consume => consume != null)) { }

    // Two prices in one currency must be covered together.
    AmountChangeList counted => AmountChangeList.Create(this.Select(consume => consume.ToAmountChange()).Where(amount => amount != null));

    public bool isAllBalanceEnoughOrPicked => CheckBalanceOrPick(out _);

    public bool CheckBalanceOrPick(out string message)
    {
        foreach (var consume in this)
            if (!consume.CheckBalanceOrPick(out message)) return false;
        return counted.CheckBalance(out message);
    }

    /// <summary>Pays all costs, or none of them.</summary>
    public bool AS_ApplyCost(Json request) =>
        counted.CanBePaid() && this.All(consume => consume.isPicked) && this.All(consume => consume.AS_ApplyCost(request));

    public AmountChangeList ToAmountList(RewardClazz clazz) =>
        AmountChangeList.Create(this.Where(consume => consume.clazz == clazz).Select(consume => consume.ToAmountChange())
            .Where(amount => amount != null));
    public ConsumeList Cull(RewardClazz clazz) => new(this.Where(consume => consume.clazz != clazz));
    public void Reset() => ForEach(consume => consume.Reset());
}

using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Something the player gets, whatever brings it: a battle, a quest, a mail, a purchase.</summary>
public abstract class RewardBase : Worth, IReward
{
    public bool showDouble { get; set; }
    public bool isValid { get; protected set; } = true;

    public abstract void AS_ApplyAdd(Json request);

    // ---- words ----

    public string amountStrForDouble => isCounted && clazz != RewardClazz.PlayerCollection ? doubled : "";

    public string shortDescForDouble => clazz switch
    {
        RewardClazz.PlayerCollection => "",
        RewardClazz.Part => TavoLocalization.GetCore(PartDefine.GetType(name).ToString(), name),
        _ => isCounted ? Counted(doubled) : "",
    };

    string doubled => $"{Number(amount * 2)}(+{Number(amount)})";

    public override string longDesc =>
        $"<size=34>{Coloured(desc)}</size>{(string.IsNullOrEmpty(userOtherInfo) ? "" : $" ({userOtherInfo})")}\n{explanation}";

    string explanation => clazz switch
    {
        RewardClazz.Account or RewardClazz.PlayerItem => TavoLocalization.Get(clazz + "Desc", name),
        RewardClazz.PlayerBaseExp or RewardClazz.TopUpPoint => TavoLocalization.Get("DefaultDesc", clazz.ToString()),
        RewardClazz.Blueprint => shipMark + TavoLocalization.GetCore("UnitDesc", name),
        _ => "",
    };

    string shipMark => TavoLocalization.GetEmptyIfNull(TavoLocalization.Core, "UnitSubMark", name) is { Length: > 0 } mark
        ? TavoLocalization.Format("DefinitionHelpTextFormat", mark) + "\n" : "";

    protected override IReadOnlyList<Color> plainColors => clazz == RewardClazz.Blueprint ? Common.blueprintColors : base.plainColors;
    protected override IReadOnlyList<Color> iconColors => clazz == RewardClazz.Blueprint ? Common.blueprintColors : base.iconColors;

    // ---- how much fits ----

    public string overMaxLimitMsg => Complain("AmountLimit", "PartCapacityLimit", "InventoryCapacityLimit");
    public bool isOverMaxLimit => IsOverMaxLimit(out _);

    /// <summary>Nothing can be taken while nobody is logged in. What has no limit always fits.</summary>
    public bool IsOverMaxLimit(out string message)
    {
        message = "";
        if (!GameClient.isLoginOK) return true;
        var isOver = clazz == RewardClazz.Part ? KzWorldData.parts.isFull : Holdings.Limit(clazz, name) < balance + amount;
        if (isOver) message = overMaxLimitMsg;
        return isOver;
    }

    // ---- several of them ----

    public bool Merge(IReward other) => other.clazz == clazz && other.name == name && AmountAdd(other.amount);

    public bool AmountAdd(int added)
    {
        if (isCounted) amount += added;
        return isCounted;
    }

    public IReward Copy() => (IReward)MemberwiseClone();

    public virtual void Reset() { }
}

namespace Lampwarden.Game;

/// <summary>All that can be gained or paid. The names are sections of the texts and icons, too.</summary>
public enum RewardClazz
{
    Account, Blueprint, PlayerItem, PlayerCollection, Inventory, PlayerBaseExp, TopUpPoint, Part, Driver, CustomUnit, _Error = 99,
}

/// <summary>How a part that is given away comes to be.</summary>
public enum RewardPartMode { Random, Special, Data, Template, _Error = 99 }

public static class RewardClazzHelper
{
    public static bool IsAmountType(RewardClazz clazz) => clazz is RewardClazz.Account or RewardClazz.Blueprint or RewardClazz.PlayerItem
        or RewardClazz.PlayerCollection or RewardClazz.PlayerBaseExp or RewardClazz.TopUpPoint;

    public static bool IsNameVar(RewardClazz clazz) =>
        clazz is RewardClazz.Blueprint or RewardClazz.Part or RewardClazz.Driver or RewardClazz.CustomUnit;

    /// <summary>Where the names of the class are defined.</summary>
    public static Type TableOf(RewardClazz clazz) => clazz switch
    {
        RewardClazz.Account => typeof(AccountType),
        RewardClazz.Blueprint => typeof(InfoGenericUnitResearch),
        RewardClazz.PlayerItem => typeof(InfoPlayerItem),
        RewardClazz.PlayerCollection => typeof(InfoPlayerCollection),
        RewardClazz.Part => typeof(PartDefine),
        RewardClazz.CustomUnit => typeof(CustomUnitTemplateDefine),
        _ => null,
    };

    /// <summary>Paid with a thing that the player picks, not with an amount.</summary>
    public static bool IsConsumeNeedPick(RewardClazz clazz) => clazz == RewardClazz.Part;
}

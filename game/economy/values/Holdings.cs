using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the player has of all that is counted.</summary>
public static class Holdings
{
    public static int Of(RewardClazz clazz, string name)
    {
        switch (clazz)
        {
            case RewardClazz.Account:
                if (Enum.TryParse<AccountType>(name, out var type)) return KzWorldData.account[type];
                TavoLog.Error($"There is no currency \"{name}\".");
                return 0;
            case RewardClazz.Blueprint:
                if (!string.IsNullOrEmpty(name)) return KzWorldData.units.Get(name)?.blueprint ?? 0;
                TavoLog.Error("Blueprints of which ship? Say so with BindType.");
                return 0;
            case RewardClazz.PlayerItem: return KzWorldData.items[name];
            case RewardClazz.PlayerCollection: return KzWorldData.collections[name];
            case RewardClazz.TopUpPoint: return KzWorldData.topUp.topUpPoint;
            default: return 0;
        }
    }

    /// <summary>The most that the player can have, or null where there is no limit.</summary>
    public static int? Limit(RewardClazz clazz, string name) => clazz switch
    {
        RewardClazz.Account => ConfigMisc._.AccountLimit,
        RewardClazz.Blueprint => ConfigMisc._.BlueprintLimit,
        RewardClazz.PlayerItem => InfoPlayerItem.Get(name)?.maxCount,
        RewardClazz.PlayerCollection => InfoPlayerCollection.Get(name)?.maxCount,
        _ => null,
    };
}

using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Makes prices of what the tables say.</summary>
public static class ConsumeFactory
{
    /// <param name="growthX">The level, star or step that a growing price is for.</param>
    /// <param name="bindTarget">The part, or the name of the ship, that the price is for.</param>
    public static IConsume Create(InfoConsume info, int growthX, int growthY, object bindTarget = null, ConsumeLock consumeLock = null)
    {
        var amount = info.GetAmount(growthX, growthY);
        switch (info.clazz)
        {
            case RewardClazz.Account: return new ConsumeAccount(info.name, amount, info.quality);
            case RewardClazz.Blueprint: return new ConsumeBlueprint(info.name, amount, info.quality, bindTarget as string ?? "");
            case RewardClazz.PlayerItem: return new ConsumePlayerItem(info.name, amount, info.quality);
            case RewardClazz.PlayerCollection: return new ConsumePlayerCollection(info.name, amount, info.quality);
            case RewardClazz.Part: return new ConsumePart().Init(info, bindTarget as DataPart, consumeLock);
            default:
                TavoLog.Error($"RewardFactory: unknown info type: {info.clazz}:{info.name}");
                return null;
        }
    }

    /// <param name="filter">Leaves out what does not count this time.</param>
    public static ConsumeList Create(IEnumerable<InfoConsume> infos, int growthX, int growthY, object bindTarget = null,
        ConsumeLock consumeLock = null, Func<InfoConsume, bool> filter = null) =>
        new(infos.Where(info => filter?.Invoke(info) != false).Select(info => Create(info, growthX, growthY, bindTarget, consumeLock)));
}
